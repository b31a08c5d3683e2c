import { ApiUtil } from '#framework/bridge/ApiUtil';
import type { CallPath } from '#framework/bridge/callPaths';
import { hostPresent } from '#framework/bridge/hostPresent';
import { LocalDevConfig } from '#framework/bridge/LocalDevConfig';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord, type Fields, isRecord, numberOf } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { learnServerTime } from '#framework/core/serverClock';
import { askRoomId } from '#framework/room/host/askRoomId';
import { apiCalls } from '#framework/room/http/apiCalls';
import type { FishingRoomSnapshot } from '#games/fishing/core/FishingRoomSnapshot';
import { fishLog } from '#games/fishing/projectDef';
import { FishingAPI, ROOM_NOT_READY } from './fishingRoutes';

/** The waits between the attempts at a room that isn't ready. */
const RETRY_DELAYS_MS = [2000, 4000];

export interface SnapshotOptions {
  /** True once the caller has moved on: no further attempt is made, and nothing is shown. */
  shouldAbort?: () => boolean;
  /** Whether a room that isn't ready is asked for again; true by default. */
  retryCacheInternal?: boolean;
}

let cachedRoomId: number | null;
eachProgram(() => {
  cachedRoomId = null;
});

/** The data of a successful answer. Null after a failure, of which a toast has told the player. */
export async function fishingApiCall(answer: unknown, failureText: string): Promise<Fields | null> {
  const data = await ApiUtil.wrap(Promise.resolve(answer), failureText);
  return data === null ? null : asRecord(data);
}

const call = apiCalls((answer) => answer);

const where = (roomId?: number, gameId?: string): Fields => ({
  room_id: roomId ?? FishingApi.getRoomId(),
  game_id: gameId || undefined,
});

const gesture = (path: CallPath<'json'>, action: string, failureText: string) =>
  call({
    send: 'json',
    path,
    fields: (roomId?: number, gameId?: string) => ({ action, ...where(roomId, gameId) }),
    read: (answer) => fishingApiCall(answer, failureText),
  });

const barStop = (path: CallPath<'json'>, failureText: string) =>
  call({
    send: 'json',
    path,
    fields: (barPosBp: number, roomId?: number, gameId?: string) => ({
      bar_pos_bp: Math.round(barPosBp),
      ...where(roomId, gameId),
    }),
    read: (answer) => fishingApiCall(answer, failureText),
  });

/** The state of a room tells the server's time, too. */
const callForState = apiCalls((answer, _row, askedAtMs) => {
  const sentAtMs = numberOf(asRecord(answer).data, 'triggered_ms');
  if (sentAtMs > 0) learnServerTime(sentAtMs, askedAtMs);
  return answer;
});

const askRoomState = callForState({
  send: 'query',
  path: FishingAPI.ROOM_STATE,
  fields: (roomId: number) => ({ room_id: roomId }),
});

/** The fishing server's client, and the room that it speaks of. No request rejects. */
export class FishingApi {
  static readonly ready = call({
    send: 'json',
    path: FishingAPI.READY,
    fields: (ready: boolean, roomId?: number) => ({ ready, ...where(roomId) }),
    read: (answer, [ready]) => fishingApiCall(answer, ready ? '准备失败' : '取消准备失败'),
  });
  static readonly castGesture = gesture(FishingAPI.CAST_GESTURE, 'start', '抛竿动画同步失败');
  static readonly cast = barStop(FishingAPI.CAST, '抛竿失败');
  static readonly reelGesture = gesture(FishingAPI.REEL_GESTURE, 'press', '拉杆按压同步失败');
  static readonly reel = barStop(FishingAPI.REEL, '拉杆失败');

  static setRoomId(roomId: number): void {
    if (Number.isFinite(roomId) && roomId > 0) cachedRoomId = roomId;
  }

  static clearRoomId(): void {
    cachedRoomId = null;
  }

  /** The room in use, else the developer's. A number that isn't positive means none. */
  static getRoomId(): number {
    return cachedRoomId ?? LocalDevConfig.getRoomId(-1);
  }

  static hasNativeBridge(): boolean {
    return hostPresent();
  }

  /** Asks the host for the room, unless it is known. A forced lookup forgets the known one, and gives 0 for none. */
  static async resolveRoomIdFromNative(timeoutMs = 3000, force = false): Promise<number> {
    if (force) FishingApi.clearRoomId();
    if (cachedRoomId !== null || !FishingApi.hasNativeBridge()) return FishingApi.getRoomId();
    const roomId = await askRoomId(timeoutMs);
    if (roomId) {
      FishingApi.setRoomId(roomId);
      return roomId;
    }
    if (roomId === undefined) console.error('[FishingApi] 等待 GC_GetRoomInfoBack 超时');
    const fallback = force ? 0 : FishingApi.getRoomId();
    console.warn('[FishingApi] Android room_id 无效', { roomId, force, fallback });
    return fallback;
  }

  /** The room's whole state; null if it can't be had. Unless `quiet`, a refusal shows a toast. */
  static async fetchSnapshot(
    roomId: number = FishingApi.getRoomId(),
    quiet = false,
    { shouldAbort, retryCacheInternal = true }: SnapshotOptions = {},
  ): Promise<FishingRoomSnapshot | null> {
    if (!(roomId > 0)) {
      console.warn('[FishingApi] skip room_state: invalid room_id', roomId);
      return null;
    }
    FishingApi.setRoomId(roomId);
    for (let attempt = 1; ; attempt++) {
      if (shouldAbort?.()) {
        fishLog('[FishingApi] room_state aborted before attempt', attempt, roomId);
        return null;
      }
      fishLog('[FishingApi] GET room_state', roomId, attempt);
      const answer = await askRoomState(roomId);
      // Before the answer's room is taken over: the member may be in another by now.
      if (shouldAbort?.()) {
        fishLog('[FishingApi] room_state aborted after attempts');
        return null;
      }
      const code = numberOf(answer, 'code', -1);
      if (code === 0) return takeSnapshot(asRecord(answer).data);
      console.warn('[FishingApi] room_state FAIL', code, maskCredentials(asRecord(answer).error ?? answer));
      if (code !== ROOM_NOT_READY) {
        if (!quiet) ApiUtil.checkResp(answer, '同步对局失败');
        return null;
      }
      const delayMs = retryCacheInternal && RETRY_DELAYS_MS[attempt - 1];
      if (!delayMs) {
        console.warn('[FishingApi] room_state 6004 exhausted, skip toast', roomId);
        return null;
      }
      fishLog('[FishingApi] room_state 6004 retry scheduled', attempt, delayMs);
      await new Promise((resolve) => setTimeout(resolve, delayMs));
    }
  }
}

function takeSnapshot(data: unknown): FishingRoomSnapshot | null {
  FishingApi.setRoomId(numberOf(data, 'room_id'));
  return isRecord(data) ? data : null;
}
