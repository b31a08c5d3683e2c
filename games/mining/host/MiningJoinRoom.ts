import { toNumber } from '#framework/core/helpers/record';
import { JOIN_ROOM_CODE } from '#framework/room/join/JoinRoomResult';
import { RoomJoin } from '#framework/room/join/RoomJoin';
import { EWebGameEvent, EWebGameEventBack } from '#games/mining/messages';

/** The code of a join that the host hasn't answered. */
export const JOIN_TIMED_OUT = 3;

/** Joins the room through the host, or without one by the developer's way. */
export const MiningJoinRoom = new RoomJoin({
  name: 'MiningJoinRoom',
  event: EWebGameEvent.QZ_MINING_JOIN_ROOM,
  answer: EWebGameEventBack.QZ_MINING_JOIN_ROOM_BACK,
  idPrefix: 'mining_join',
  timeoutMs: 12_000,
  timedOut: () => ({ code: JOIN_TIMED_OUT, msg: 'join_room timeout', degraded: true }),
  readCode: (code) => toNumber(code ?? JOIN_ROOM_CODE.OK, JOIN_ROOM_CODE.FETCH_FAILED),
  familyIdAsText: true,
});
