import { settledOrLate } from '#engine/scene/settledOrLate';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { compareDecimal, type Fields, firstOf, toId, toText } from '#framework/core/helpers/record';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import {
  JOIN_ROOM_CODE,
  type JoinRoomResult,
  type JoinRoomSnapshot,
} from '#framework/room/join/JoinRoomResult';
import { MiningRoomStateApi } from '#games/mining/api/MiningRoomStateApi';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { MiningJoinRoom } from '#games/mining/host/MiningJoinRoom';
import { EWebSocketMessageType, MiningMessage } from '#games/mining/messages';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { roomStateIn } from '#games/mining/sync/syncFields';
import type { JoinedRoom } from './JoinedRoom';
import { pushTypeOf, roomOfPush } from './net/envelope';
import { MINING_SESSION_RECOVERING } from './sessionEvents';

/** One entering of a room. The epoch grows with each room, and the attempt with each try at the same one. */
export interface RoomAttempt {
  roomId: string;
  roomEpoch: string;
  attemptId: string;
}

interface Loaded {
  result: JoinRoomResult;
  snapshot: JoinRoomSnapshot;
  /** Still in its wrapper, where the revision may stand. */
  roomState: unknown;
}

const JOIN_TRIES = 3;
/** If the room's screen or the player's name hasn't come by then, the host shouldn't wait for the room any longer. */
const LONGEST_WAIT_MS = 60_000;
/** The pushes that may outdate the answers of a join which is under way. */
const ROOM_CHANGES: string[] = [
  EWebSocketMessageType.MIC_CHANGE,
  EWebSocketMessageType.ROOM_INFO_CHANGE,
  EWebSocketMessageType.ENTER_ROOM,
  EWebSocketMessageType.QUIT_ROOM,
  EWebSocketMessageType.FORCE_QUIT_ROOM,
  EWebSocketMessageType.QZ_MINING,
  EWebSocketMessageType.QZ_MINING_ROOM_STATE,
];

const isDigits = (text: string) => /^\d+$/.test(text);

/**
 * The room protocol, by which a host moves the game from room to room. The host names each attempt, and hears of the
 * newest one whether it succeeded. Until it has, all that is said of a room is dropped; the join stands in for it.
 */
export class RoomProtocol {
  /** Once the host has used the protocol, it is the only way into a room. */
  isActive = false;
  private readonly _room: JoinedRoom;
  private _roomPhase: 'unbound' | 'loading' | 'ready' | 'error' = 'unbound';
  /** Null outside a room. */
  private _attempt: RoomAttempt | null = null;
  private _lastRoomEpoch = '';
  private _loadingChangeSeq = 0;
  private _isUiReady = false;
  private _resolveUiReady = () => {};
  private readonly _uiReady = new Promise<void>((resolve) => {
    this._resolveUiReady = resolve;
  });

  constructor(room: JoinedRoom) {
    this._room = room;
  }

  /** Whether the room may be shown, as far as the protocol goes. */
  get isSettled(): boolean {
    return !this.isActive || this._roomPhase === 'ready';
  }

  markUiReady(): void {
    this._isUiReady = true;
    this._resolveUiReady();
  }

  /** Whether a message of the host counts; `roomId` is empty for one that names no room. */
  admitsMessage(roomId: string): boolean {
    return !this.isActive || (this.isSettled && (!roomId || roomId === this._attempt?.roomId));
  }

  admitsPush(envelope: Fields): boolean {
    if (!this.isActive) return true;
    const roomId = toId(roomOfPush(envelope));
    if (roomId && roomId !== this._attempt?.roomId) return false;
    if (this._roomPhase === 'loading' && ROOM_CHANGES.includes(pushTypeOf(envelope)))
      this._loadingChangeSeq += 1;
    return this.isSettled;
  }

  reenter(attempt: RoomAttempt): void {
    if (!toId(attempt.roomId) || !isDigits(attempt.attemptId)) return;
    this.isActive = true;
    if (!this._isNew(attempt)) return;
    const isResumed = this._isCurrentRoom(attempt);
    if (!isResumed) this._reset();
    else if (this._roomPhase === 'ready') {
      GFM.EventMgr.emit(MINING_SESSION_RECOVERING);
      this._room.hide();
      MiningGameSync.instance.suspendForPage();
    }
    this._attempt = attempt;
    this._lastRoomEpoch = attempt.roomEpoch;
    this._roomPhase = 'loading';
    void this._enter(attempt, isResumed);
  }

  leave(room: Omit<RoomAttempt, 'attemptId'>): void {
    if (this._isCurrentRoom(room)) this._reset();
  }

  private _isCurrentRoom({ roomId, roomEpoch }: Omit<RoomAttempt, 'attemptId'>): boolean {
    return roomId === this._attempt?.roomId && roomEpoch === this._attempt.roomEpoch;
  }

  /** The last attempt may be repeated, though not while it runs. */
  private _isNew(attempt: RoomAttempt): boolean {
    if (!isDigits(attempt.roomEpoch)) return false;
    if (!this._attempt || !this._isCurrentRoom(attempt))
      return compareDecimal(attempt.roomEpoch, this._lastRoomEpoch) > 0;
    const order = compareDecimal(attempt.attemptId, this._attempt.attemptId);
    return order > 0 || (order === 0 && this._roomPhase !== 'loading');
  }

  private _reset(): void {
    this._roomPhase = 'unbound';
    this._attempt = null;
    this._room.reset();
  }

  private async _enter(attempt: RoomAttempt, isResumed: boolean): Promise<void> {
    const isLatest = this._room.newJoin();
    const ready = Promise.all([this._uiReady, App.instance.whenPlayerNamed()]);
    await Promise.all([this._room.popupsClosed, settledOrLate(ready, LONGEST_WAIT_MS)]);
    for (let tries = 0; tries < JOIN_TRIES && this._isUiReady && isLatest(); tries++) {
      const changes = this._loadingChangeSeq;
      const loaded = await this._load(attempt.roomId, isLatest);
      if (!loaded || !isLatest()) break;
      if (changes === this._loadingChangeSeq) return this._succeed(attempt, loaded, isResumed);
    }
    if (!isLatest()) return;
    this._roomPhase = 'error';
    this._report(attempt, false);
  }

  /** Undefined unless both the host and the server answer for this very room. */
  private async _load(roomId: string, isLatest: () => boolean): Promise<Loaded | undefined> {
    const result = await MiningJoinRoom.fetch({ fetchServer: true });
    const snapshot = result.code === JOIN_ROOM_CODE.OK && result.data;
    if (!isLatest() || !snapshot || toText(firstOf(snapshot.room, 'id', 'room_id')) !== roomId)
      return undefined;
    MiningRoomStateApi.invalidate();
    const answer = await MiningRoomStateApi.fetch(roomId);
    const state = roomStateIn(answer);
    if (!state || !isStateOf(roomId, state)) return undefined;
    return { result, snapshot, roomState: answer.data ?? answer };
  }

  private _succeed(attempt: RoomAttempt, { result, snapshot, roomState }: Loaded, isResumed: boolean): void {
    const room = this._room;
    room.isStarted = true;
    room.lastResult = result;
    room.apply(snapshot, { isResumed, roomState });
    this._roomPhase = 'ready';
    if (isResumed) MiningGameSync.instance.resumeAfterPage();
    room.open();
    NativeUiGuard.resync();
    MiningBridge.requestDoubleEntry();
    this._report(attempt, true);
  }

  private _report(attempt: RoomAttempt, success: boolean): void {
    GFM.NativeWebBridge.sendGameEvent(MiningMessage.PL_MiningRoomReady, { ...attempt, success });
  }
}

/** A record that names no room must at least look like a room state. */
function isStateOf(roomId: string, state: Fields): boolean {
  const named = firstOf(state, 'room_id', 'roomId');
  if (named !== undefined) return toText(named) === roomId;
  return firstOf(state, 'phase', 'phase_name') !== undefined || Array.isArray(state.players);
}
