import { hostRequest, newRequestId } from '#framework/bridge/hostRequest';
import type { GameMessage } from '#framework/bridge/messages';
import { firstOf, isRecord, parsed, textOf, toText, withoutGaps } from '#framework/core/helpers/record';
import { asSnapshot, failedJoin, JOIN_ROOM_CODE, type JoinRoomResult } from './JoinRoomResult';
import { MockJoinRoom } from './MockJoinRoom';

/** How a game and its host speak of a join. */
export interface RoomJoinOptions {
  /** Stands before its lines in the log. */
  name: string;
  event: GameMessage;
  answer: string;
  /** What its request ids begin with. */
  idPrefix: string;
  /** Whether an answer without a request id settles the requests that wait; a garbled one then fails them. */
  acceptsUnmarked?: boolean;
  timeoutMs: number;
  /** What the result says when the host doesn't answer; the code is 2 unless it names another. */
  timedOut(timeoutMs: number): Partial<JoinRoomResult>;
  /** Reads an answer's code. By default, whatever isn't a number is a failure. */
  readCode?(code: unknown): number;
  /** Whether the player's family id is always a text, empty for none, in place of what was given. */
  familyIdAsText?: boolean;
}

export interface JoinRequest {
  /** Asks the host not to answer from what it holds. */
  fetchServer?: boolean;
  timeoutMs?: number;
}

const strictCode = (code: unknown) => (typeof code === 'number' ? code : JOIN_ROOM_CODE.FETCH_FAILED);

/** Joins the voice room through the host, or without one by the developer's way. Several joins may wait at once. */
export class RoomJoin {
  private readonly _options: RoomJoinOptions;

  constructor(options: RoomJoinOptions) {
    this._options = options;
  }

  /** Never rejects: a failure is a result too. */
  async fetch(request: JoinRequest = {}): Promise<JoinRoomResult> {
    const result = await (MockJoinRoom.shouldUse() ? MockJoinRoom.fetch() : this.fetchByBridge(request));
    if (!result.data || !this._options.familyIdAsText) return result;
    return { ...result, data: { ...result.data, self_family_id: toText(result.data.self_family_id) } };
  }

  async fetchByBridge(request: JoinRequest = {}): Promise<JoinRoomResult> {
    const { name, event, answer, idPrefix, acceptsUnmarked, timedOut } = this._options;
    const { fetchServer = false, timeoutMs = this._options.timeoutMs } = request;
    const requestId = newRequestId(idPrefix);
    console.log(`[${name}] send bridge`, { requestId, fetchServer });
    const payload = await hostRequest({
      event,
      data: { fetchServer },
      answer,
      timeoutMs,
      requestId,
      acceptsUnmarked,
      acceptsGarbled: acceptsUnmarked,
    });
    if (payload === undefined) {
      console.warn(`[${name}] bridge timeout`, { requestId, timeoutMs });
      return failedJoin('', { requestId, ...timedOut(timeoutMs) });
    }
    const result = this._read(payload);
    const { code, fromServer, degraded } = result;
    const roomId = firstOf(result.data?.room, 'id', 'room_id');
    console.log(`[${name}] bridge back`, { requestId, code, fromServer, degraded, roomId });
    return result;
  }

  private _read(answer: unknown): JoinRoomResult {
    if (typeof answer === 'string') return failedJoin('invalid join_room_back payload');
    if (!isRecord(answer)) return failedJoin('empty join_room_back');
    const { readCode = strictCode } = this._options;
    return withoutGaps({
      requestId: textOf(answer, 'requestId', 'request_id') || undefined,
      code: readCode(answer.code),
      msg: textOf(answer, 'msg'),
      fromServer: Boolean(answer.fromServer),
      degraded: Boolean(answer.degraded),
      data: asSnapshot(parsed(answer.data)),
    });
  }
}
