import { minutesClock } from '#framework/core/helpers/format';
import { firstOf, numberOf, textOf } from '#framework/core/helpers/record';
import { secondsUntil } from '#framework/core/helpers/secondsUntil';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import { guestEntryLog } from '#games/mining/room/mic/guestEntryLog';
import { MicState } from '#games/mining/room/mic/MicModel';
import { type GuestOffer, NO_OFFER } from '#games/mining/room/mic/seat/guestOffer';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';

const FIND_POLL_MS = 5000;

/** The host's words: "idle", "inviting", "matching" or "cooldown". */
type SummonState = string;

export function summonText(state: SummonState, seconds: number): string {
  if (state === 'idle') return 'Velkaro召集';
  return state === 'cooldown' ? `冷却中 (${seconds}S)` : `邀请中 (${seconds}s)`;
}

export function findText(micNum: number, seconds: number): string {
  if (seconds > 0) return minutesClock(seconds);
  return micNum === 2 ? '寻找男嘉宾' : '寻找女嘉宾';
}

/** All that belongs to one room. Times are the local clock's, in milliseconds. */
const freshState = (roomId: number) => ({
  roomId,
  summon: { state: 'idle' as SummonState, id: '', endsAt: 0, score: 0, isInfoRequested: false },
  find: { isAllowed: false, score: 0, requestedAt: 0, maleEndsAt: 0, femaleEndsAt: 0 },
});

/**
 * The two ways to fill an empty player seat, both run by the host: the leader's summon while one seat is empty, and
 * the search for a guest while both are. This keeps their countdowns.
 */
export class GuestInvitations {
  private _room = freshState(0);
  private _isSummonExposed = false;
  private readonly _onChange: () => void;
  private readonly _log = guestEntryLog('sync');

  constructor(onChange: () => void) {
    this._onChange = onChange;
  }

  /** Follows the room, and sends the host the requests that are due. */
  sync(stageVisible: boolean): void {
    const { mining, mic } = dataCenter();
    const roomId = Math.max(0, mining.roomId);
    if (roomId !== this._room.roomId) this._room = freshState(roomId);
    const { summon, find } = this._room;
    const owner = mining.canChangeRoomType;
    if (roomId > 0 && Date.now() - find.requestedAt >= FIND_POLL_MS) {
      find.requestedAt = Date.now();
      MiningBridge.requestFindGuestState();
    }
    if (roomId > 0 && owner && !summon.isInfoRequested) {
      summon.isInfoRequested = true;
      MiningBridge.requestSummonInfo();
    }
    const summonAvailable = PLAYER_SEATS.some((micNum) => this.offerFor(micNum).action === 'summon');
    const isNewlyExposed = summonAvailable && !this._isSummonExposed;
    this._isSummonExposed = summonAvailable;
    if (isNewlyExposed) MiningBridge.summonExpose();
    const [mic2, mic3] = PLAYER_SEATS.map((micNum) => mic.seatAt(micNum)?.state ?? 'missing');
    const facts = { roomId, bridge: MiningBridge.available, owner, findAllowed: find.isAllowed, mic2, mic3 };
    this._log({ ...facts, summonAvailable, summonState: summon.state, stageVisible });
  }

  /** What the player seat of this number offers. */
  offerFor(micNum: number): GuestOffer {
    const { mining, mic } = dataCenter();
    const { summon, find } = this._room;
    const other = mic.seatAt(micNum === 2 ? 3 : 2);
    if (!other || mic.seatAt(micNum)?.state !== MicState.Empty) return NO_OFFER;
    if (other.state === MicState.Occupied) {
      if (!mining.canChangeRoomType) return NO_OFFER;
      const text = summonText(summon.state, secondsUntil(summon.endsAt));
      return { text, enabled: summon.state === 'idle', action: 'summon', score: summon.score };
    }
    if (!find.isAllowed) return NO_OFFER;
    const seconds = secondsUntil(micNum === 2 ? find.maleEndsAt : find.femaleEndsAt);
    return {
      text: findText(micNum, seconds),
      enabled: seconds === 0,
      action: 'findGuest',
      score: find.score,
    };
  }

  /** To be called every second. */
  tick(): void {
    const { summon } = this._room;
    const { state } = summon;
    if (state !== 'idle' && Date.now() >= summon.endsAt) {
      summon.state = 'idle';
      summon.id = '';
      if (state === 'inviting' || state === 'matching') MiningBridge.summonTimeout();
      if (state === 'cooldown') Object.assign(summon, { score: 0, isInfoRequested: false });
    }
    this._onChange();
  }

  onFindState(state: unknown): void {
    if (!this._isOurs(state)) {
      const rooms = { expected: this._room.roomId, received: numberOf(state, 'room_id') };
      console.warn('[MiningGuestEntry] state room mismatch', rooms);
      return;
    }
    const { find } = this._room;
    find.isAllowed = Boolean(firstOf(state, 'allowed'));
    find.score = Math.max(0, numberOf(state, 'score'));
    find.maleEndsAt = Date.now() + 1000 * numberOf(state, 'male_seconds');
    find.femaleEndsAt = Date.now() + 1000 * numberOf(state, 'female_seconds');
    this._onChange();
  }

  /** A countdown that runs already is newer than this answer. */
  onSummonInfo(info: unknown): void {
    if (!this._isOurs(info)) return;
    const { summon } = this._room;
    summon.score = numberOf(info, 'task_score_bonus');
    const state = textOf(info, 'state') || 'idle';
    const deadline = state === 'cooldown' ? 'cooldown_end_at' : 'join_expires_at';
    if (summon.state === 'idle')
      this._setSummon(state, textOf(info, 'summon_id'), secondsLeft(info, deadline));
    else this._onChange();
  }

  onSummonState(state: unknown): void {
    if (!this._isOurs(state) || textOf(state, 'state') !== 'inviting') return;
    this._setSummon('inviting', textOf(state, 'summon_id'), numberOf(state, 'seconds'));
  }

  /** The server's word that a summon is over and cools down. */
  onSummonPush(push: unknown): void {
    const [id, knownId] = [textOf(push, 'summon_id'), this._room.summon.id];
    if (!this._isOurs(push) || !id || (knownId && id !== knownId)) return;
    this._setSummon('cooldown', id, secondsLeft(push, 'cooldown_end_at'));
  }

  private _setSummon(state: SummonState, id: string, seconds: number): void {
    const { summon } = this._room;
    summon.state = seconds > 0 ? state : 'idle';
    summon.id = summon.state === 'idle' ? '' : id;
    summon.endsAt = Date.now() + 1000 * Math.max(0, seconds);
    this._onChange();
  }

  private _isOurs(message: unknown): boolean {
    return numberOf(message, 'room_id', Number.NaN) === this._room.roomId;
  }
}

/** Until a deadline in the server's seconds, by the server's own clock where the message tells it. */
function secondsLeft(message: unknown, deadline: string): number {
  const serverTime = numberOf(message, 'server_time');
  return numberOf(message, deadline) - (serverTime > 0 ? serverTime : Date.now() / 1000);
}
