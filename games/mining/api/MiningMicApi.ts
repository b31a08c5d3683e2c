import { hostPresent } from '#framework/bridge/hostPresent';
import { toNumber } from '#framework/core/helpers/record';
import { askRoomId } from '#framework/room/host/askRoomId';
import { dataCenter } from '#games/mining/models';
import { call, type Numeric, refuseRoom, withToast } from './call';
import { MiningAPI } from './MiningAPI';

const ROOM_INFO_TIMEOUT_MS = 2500;

interface Seat {
  roomId: Numeric;
  micNum: Numeric;
}

const refuseSeat = ({ roomId, micNum }: Seat) => refuseRoom(roomId) || (toNumber(micNum) <= 0 && '麦位无效');

const apply = call<[seat: Seat & { micCookType?: number; type?: number }]>({
  send: 'form',
  path: MiningAPI.MIC_APPLY,
  refusal: refuseSeat,
  fields: ({ roomId, micNum, micCookType, type = 1 }) => ({
    room_id: toNumber(roomId),
    type,
    mic_cook_type: micCookType ?? (toNumber(micNum) === 3 ? 1 : 0),
    mic_num: toNumber(micNum),
  }),
});

const jump = call<[seat: Seat]>({
  send: 'form',
  path: MiningAPI.MIC_JUMP,
  refusal: refuseSeat,
  fields: ({ roomId, micNum }) => ({ room_id: toNumber(roomId), mic_num: toNumber(micNum) }),
});

const leave = call<[room: { roomId: Numeric }]>({
  send: 'form',
  path: MiningAPI.MIC_OFF,
  refusal: ({ roomId }) => refuseRoom(roomId),
  fields: ({ roomId }) => ({ room_id: toNumber(roomId) }),
});

/** Taking a seat (`apply`), moving to another one (`jump`) and leaving it. */
export const MiningMicApi = {
  apply,
  jump,
  leave,
  applyAndToast: withToast(apply),
  jumpAndToast: withToast(jump),
  leaveAndToast: withToast(leave),

  /** The room's id, for which the host is asked while no room is joined; -1 if there is none. */
  async resolveRoomId(): Promise<number> {
    const { mining } = dataCenter();
    if (mining.roomId > 0) return mining.roomId;
    const roomId = hostPresent('usable') && (await askRoomId(ROOM_INFO_TIMEOUT_MS));
    if (!roomId) return -1;
    mining.roomId = roomId;
    return roomId;
  },
};
