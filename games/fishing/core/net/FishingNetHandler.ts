import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  textOf,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { learnFromLateStamp } from '#framework/core/serverClock';
import type { FishingStateMachine } from '#games/fishing/core/FishingStateMachine';
import { EWebGameEventBack, EWebSocketMessageType } from '#games/fishing/messages';
import { envelopeOfPush, type FishingImEnvelope } from './FishingImEnvelope';

/** Called before a push is merged, even for one that is then dropped. The key names the occasion. */
export interface FishingNetCallbacks {
  onFishCaught?: (key: string) => unknown;
  onCountdown?: (key: string) => unknown;
  onGameEnded?: (key: string) => unknown;
}

const COMPLAINTS: Record<keyof FishingNetCallbacks, { failed: string; missing: string }> = {
  onFishCaught: {
    failed: 'fish_result room_state 补拉回调异常',
    missing: 'fish_result catch 但没挂 onFishCaught 回调',
  },
  onCountdown: { failed: 'countdown room_state 补拉回调异常', missing: 'countdown 但没挂 onCountdown 回调' },
  onGameEnded: { failed: 'room_state 补拉回调异常', missing: 'ended 但没挂 onGameEnded 回调' },
};

const { MIC_CHANGE, QUIT_ROOM, ROOM_RELATION_BIND, QZ_FISHING } = EWebSocketMessageType;
const ROOM_PUSHES: string[] = [MIC_CHANGE, QUIT_ROOM, ROOM_RELATION_BIND];

const wrappedIn = (message: unknown) => firstOf(message, 'qz_fishing', 'qzFishing');
const hasEvent = (record: unknown) => textOf(record, 'event') !== '';

/** Picks the fishing server's pushes out of all that the host relays, and hands them to the state machine. */
export class FishingNetHandler {
  private _isBound = false;

  constructor(
    private readonly _sm: FishingStateMachine,
    private readonly _callbacks: FishingNetCallbacks = {},
  ) {}

  bind(): void {
    if (this._isBound) return;
    this._isBound = true;
    GFM.EventMgr.on(EWebGameEventBack.WebSocketMessageTrans, this._onSocketMessage, this);
    GFM.EventMgr.on(EWebGameEventBack.onRecvFrame, this._onFrame, this);
    GFM.EventMgr.on(EWebGameEventBack.GC_SocketTransBusiness, this._onFrame, this);
  }

  unbind(): void {
    this._isBound = false;
    GFM.EventMgr.targetOff(this);
  }

  private _onSocketMessage(data: unknown): void {
    const message = asRecord(data);
    const type = textOf(message, 'msgType', 'msg_type');
    if (ROOM_PUSHES.includes(type)) return;
    const isOurs = type
      ? type === QZ_FISHING || wrappedIn(message)
      : hasEvent(message) || hasEvent(message.data);
    if (isOurs) this._ingestQzFishing(message);
  }

  private _onFrame(data: unknown): void {
    const message = asRecord(data);
    if (message.msgType === QZ_FISHING || wrappedIn(message)) this._ingestQzFishing(message);
  }

  private _ingestQzFishing(message: Fields): void {
    const { data } = message;
    const push = wrappedIn(message) ?? wrappedIn(data) ?? (hasEvent(data) ? data : message);
    if (!isRecord(push) || !hasEvent(push)) {
      console.warn('[FishingNet] QZ_FISHING missing event', maskCredentials(message));
      return;
    }
    const sentAtMs = toNumber(push.triggered_ms);
    if (sentAtMs > 0) learnFromLateStamp(sentAtMs);
    const envelope = envelopeOfPush(push);
    this._announce(envelope);
    this._sm.applyImEvent(envelope);
  }

  private _announce({ event, game_id, payload }: FishingImEnvelope): void {
    const name = event.toLowerCase();
    const gameId = toText(game_id);
    if (name === 'countdown') this._call('onCountdown', gameId);
    if (name === 'ended') this._call('onGameEnded', gameId);
    if (name === 'fish_result' && textOf(payload, 'result', 'last_result') === 'catch') {
      this._call('onFishCaught', [gameId, toText(payload.fish_id), toNumber(payload.coin)].join('|'));
    }
  }

  private _call(name: keyof FishingNetCallbacks, key: string): void {
    const callback = this._callbacks[name];
    try {
      if (callback) callback(key);
      else console.warn(`[FishingNet] ${COMPLAINTS[name].missing}`);
    } catch (error) {
      console.error(`[FishingNet] ${COMPLAINTS[name].failed}`, error);
    }
  }
}
