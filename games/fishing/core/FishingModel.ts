import { ApiConfig } from '#framework/bridge/ApiConfig';
import type { BaseModel } from '#framework/core/BaseModel';
import { type Fields, firstOf, ifPresent, isRecord, toNumber, toText } from '#framework/core/helpers/record';
import { secondsUntil } from '#framework/core/serverClock';
import { MATCH_SEC_DEFAULT } from './FishingPhase';
import { FishingState } from './FishingState';
import type { FishingEndedInfo, FishingEvents, FishingFloatHit, FishingGestureEvent } from './FishingTypes';
import {
  normalizeSeatId,
  parseCursorSpeed,
  parseFishCategory,
  parseGaugeAsset,
  parseIntimacyLevel,
  parseRareLevel,
  parseReelPressMinMs,
  parseReelResumeDelayMs,
  parseSeatProfile,
  parseThemeAssets,
  parseVolume,
} from './fishingFields';

/** Any field changed. */
export const FISHING_EVENT = 'fishing:updated';
/** A line for the hit marquee. */
export const FISHING_HIT_EVENT = 'fishing:hit';
/** A player swings the rod, or presses or releases the reel. */
export const FISHING_GESTURE_EVENT = 'fishing:gesture';
/** The reeler's pull tip shows or goes. */
export const FISHING_PULL_TIP_EVENT = 'fishing:pullTip';

type Field = Exclude<keyof FishingState, keyof BaseModel>;

/** Some of the model's fields. */
export type FishingPatch = { -readonly [F in Field]?: FishingState[F] } & {
  ended?: FishingEndedInfo | null;
  gameRemainSec?: number;
};

/** For these a null says something: it clears them. */
const CLEARED_BY_NULL = new Set<string>(['inviteWait', 'nextRare', 'roundNo'] satisfies Field[]);

/** Names that a patch may use beside a field's own in camelCase and snake_case. */
const ALIASES: { [F in Field]?: string[] } = {
  hp: ['hpLeft', 'hp_left'],
  themeBgName: ['bg_name'],
  fishCategory: ['category'],
  currentFishCoin: ['myFishCoin', 'self_fish_coin', 'selfFishCoin'],
  roundFishCoin: ['fishCoin'],
};

/** For the fields whose type alone doesn't say how to read a value. Undefined keeps the old one. */
const READERS: { [F in Field]?: (value: unknown) => FishingState[F] | undefined } = {
  nextRare: (value) => value === true,
  hostId: normalizeSeatId,
  reelerId: normalizeSeatId,
  casterId: normalizeSeatId,
  reeler: parseSeatProfile,
  caster: parseSeatProfile,
  hpMax: (value) => toNumber(value) || undefined,
  rareLevel: parseRareLevel,
  fishCategory: parseFishCategory,
  catchList: (value) => (Array.isArray(value) ? value : undefined),
  castGauge: parseGaugeAsset,
  reelGauge: parseGaugeAsset,
  castCursorSpeed: parseCursorSpeed,
  reelCursorSpeed: parseCursorSpeed,
  reelPressMinMs: parseReelPressMinMs,
  reelResumeDelayMs: parseReelResumeDelayMs,
  intimacyLevel: parseIntimacyLevel,
  themeAssets: parseThemeAssets,
  bgmVolume: parseVolume,
  sfxVolume: parseVolume,
  tipVolume: parseVolume,
};

const FIELDS = (Object.keys(new FishingState()) as Field[]).map((field) => {
  const snakeCase = field.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
  return { field, names: [field, snakeCase, ...(ALIASES[field] ?? [])] };
});

/** What a new match leaves as it is: the room, its members and its looks. */
const KEPT_BY_NEW_ROUND = new Set<string>([
  'inviteWait',
  'mockSolo',
  'selfSeat',
  'selfNick',
  'selfAvatar',
  'hostId',
  'reelerId',
  'casterId',
  'reeler',
  'caster',
  'rodBonus',
  'currentFishCoin',
  'pondId',
  'intimacyLevel',
  'themeBgName',
  'themeAssets',
  'bgmVolume',
  'sfxVolume',
  'tipVolume',
] satisfies Field[]);

/**
 * What the game knows of its room. The server decides everything; its news arrives as patches, and screens,
 * sounds and the pond read the fields and listen to the events above.
 */
export class FishingModel extends FishingState {
  private _remainSec = MATCH_SEC_DEFAULT;
  private _ended: FishingEndedInfo | null = null;
  private _endedRoundId = '';

  /** Takes over the fields that the patch names and says so once. Values that can't be used do no harm. */
  updateFromServer(patch: Fields | null | undefined): void {
    if (!patch) return;
    const { hp } = patch;
    const source = isRecord(hp) ? { ...patch, hp: hp.left, hpMax: toNumber(patch.hpMax) || hp.max } : patch;
    const state = this as Fields;
    for (const { field, names } of FIELDS) {
      const value = CLEARED_BY_NULL.has(field) && source[field] === null ? null : firstOf(source, ...names);
      if (value !== undefined) state[field] = readField(field, value, state[field]);
    }
    if (firstOf(patch, 'rodBonusBp', 'rod_bonus_bp') !== undefined) state.rodBonus = this.rodBonusBp / 10_000;
    this._remainSec = ifPresent(patch.gameRemainSec, toNumber) ?? this._remainSec;
    if (patch.ended !== undefined) {
      this._ended = patch.ended as FishingEndedInfo | null;
      this._endedRoundId = this.roundId;
    }
    this.notify(FISHING_EVENT);
  }

  patch(patch: Fields | null | undefined): void {
    this.updateFromServer(patch);
  }

  /** Forgets the match: every field but those of the room gets its first value again. */
  resetRound(): void {
    for (const [field, value] of Object.entries(new FishingModel())) {
      if (!KEPT_BY_NEW_ROUND.has(field)) (this as Fields)[field] = value;
    }
    this.notify(FISHING_EVENT);
  }

  emitHit(hit: FishingFloatHit | null | undefined): void {
    if (hit?.floatText) this._tell(FISHING_HIT_EVENT, [hit], '飘屏事件处理失败', hit.floatText);
  }

  emitGesture(gesture: FishingGestureEvent): void {
    this._tell(FISHING_GESTURE_EVENT, [gesture], '手势事件处理失败', gesture.kind);
  }

  emitPullTip(visible: boolean): void {
    this._tell(FISHING_PULL_TIP_EVENT, [visible], '「拉！」提示事件处理失败', visible);
  }

  /** The result of the finished match, unless the member has moved on to another room's match since. */
  get ended(): FishingEndedInfo | null {
    const elsewhere = this._endedRoundId && this.roundId && this._endedRoundId !== this.roundId;
    return elsewhere ? null : this._ended;
  }

  /** Seconds left in the match. */
  get gameRemainSec(): number {
    return this.gameEndAt > 0 ? secondsUntil(this.gameEndAt) : this._remainSec;
  }

  /** The member's coins of this match; a spectator sees the better player's. */
  get selfFishCoin(): number {
    const { ended } = this;
    return ended ? this._own(ended.fishCoinReeler, ended.fishCoinCaster) : this.roundFishCoin;
  }

  get selfFishSilver(): number {
    const { ended } = this;
    return ended ? this._own(ended.fishSilverReeler, ended.fishSilverCaster) : 0;
  }

  get peerEncryptedId(): string {
    if (this.selfSeat === 2) return this.caster.encryptedId;
    return this.selfSeat === 3 ? this.reeler.encryptedId : '';
  }

  get fishCoin(): number {
    return this.roundFishCoin;
  }

  get bothReady(): boolean {
    return this.ready2 && this.ready3;
  }

  get bothSeatsFilled(): boolean {
    return this.reelerId !== '' && this.casterId !== '';
  }

  get isPlayerSeat(): boolean {
    return this.selfSeat === 2 || this.selfSeat === 3;
  }

  get isHost(): boolean {
    const memberId = normalizeSeatId(ApiConfig.memberId);
    return memberId !== '' && memberId === this.hostId;
  }

  get canOperateCast(): boolean {
    return this.mockSolo || this.selfSeat === 3;
  }

  get canOperateReel(): boolean {
    return this.mockSolo || this.selfSeat === 2;
  }

  private _own(reelers: number, casters: number): number {
    if (this.selfSeat === 2) return reelers;
    return this.selfSeat === 3 ? casters : Math.max(reelers, casters);
  }

  /** These events only dress the game up: a listener that fails must not stop the caller. */
  private _tell<K extends keyof FishingEvents>(
    event: K,
    payload: FishingEvents[K],
    complaint: string,
    detail: unknown,
  ): void {
    try {
      this.notify(event, ...payload);
    } catch (error) {
      console.error(`[FishingModel] ${complaint}`, detail, error);
    }
  }
}

function readField(field: Field, value: unknown, old: unknown): unknown {
  const read = READERS[field];
  if (read) return read(value) ?? old;
  if (typeof old === 'string') return toText(value);
  if (typeof old === 'number') return toNumber(value);
  return typeof old === 'boolean' ? Boolean(value) : value;
}
