/*
 * Turns the kitchen's states and events into sound ids and hands them to RoomEffects. States such
 * as cooking, fire and tips run as loops, each on its own channel, and all pass through _playLoop,
 * where a null id means silence. Events play as one-shots without a channel. The id lists at the
 * top also give the types, so a misspelt id fails to compile.
 */
import { program } from '#framework/core/program';
import { RoomEffects } from '#framework/room/sound/RoomEffects';
import type { MicCookKind } from '#games/restaurant/mic/MicCookType';
import { normalizeAudioVolumeMul } from './normalizeAudioVolumeMul';

const COOK_LOOPS = ['cook_fry', 'cook_pan', 'cook_boil', 'cook_steam', 'cook_roast'] as const;
const LOOPS = [...COOK_LOOPS, 'fire_big', 'fire_small', 'tip_remind'] as const;
const ONE_SHOTS = ['flip', 'oil', 'plate', 'season', 'rare_fish', 'bug_catch', 'event_alert'] as const;
/**
 * A new id also needs a recipe of the same name in sounds.art.ts, whose folder matches sfxPath.
 */
export const RESTAURANT_SFX_IDS = [...LOOPS, ...ONE_SHOTS];

type CookSfxId = (typeof COOK_LOOPS)[number];
type LoopId = (typeof LOOPS)[number];
type OneShotId = (typeof ONE_SHOTS)[number];
export type RestaurantSfxId = LoopId | OneShotId;

export const sfxPath = (id: RestaurantSfxId): string => `restaurant/audio/sfx/${id}`;

/** Each plays one loop at a time. */
export type SfxChannel = 'cook' | 'fire' | 'tip';

const BASE_VOLUME = 0.7;
/** Hissing fat would drown the members' voices. */
const FACTORS: Partial<Record<RestaurantSfxId, number>> = { cook_fry: 0.4, cook_pan: 0.4 };

/** Null for the chat seat, where nothing cooks. */
export function cookKindToSfxId(kind: MicCookKind | null | undefined): CookSfxId | null {
  // 'fry' becomes 'cook_fry'. The return type checks the built name, so a new cooking kind without
  // a loop in COOK_LOOPS won't compile.
  return !kind || kind === 'hang' ? null : `cook_${kind}`;
}

/** The kitchen's sounds. */
export class RestaurantSfx {
  static get instance(): RestaurantSfx {
    return program.getInstance(RestaurantSfx);
  }

  private _serverMul = 1;
  private readonly _effects = new RoomEffects<RestaurantSfxId>({
    name: 'RestaurantSfx',
    hostTest: 'inPage',
    pathOf: sfxPath,
    // With a server factor of 0.5, cook_fry gets 0.7 * 0.4 * 0.5 = 0.14 and flip, which has no
    // factor of its own, 0.35.
    scaleOf: (id) => BASE_VOLUME * (FACTORS[id] ?? 1) * this._serverMul,
    maxOneShots: 6,
  });

  get playbackAllowed(): boolean {
    return this._effects.playbackAllowed;
  }

  /** Loops that were asked for meanwhile begin with the permission. */
  setPlaybackAllowed(isAllowed: boolean): void {
    this._effects.setPlaybackAllowed(isAllowed);
  }

  setServerVolumeMul(value: unknown): void {
    // The field must be set before applyVolumes, because scaleOf reads it whenever a volume is
    // worked out.
    this._serverMul = normalizeAudioVolumeMul(value);
    this._effects.applyVolumes();
  }

  /**
   * A null kind or 'hang' stops the loop that was cooking.
   */
  playCookLoop(kind: MicCookKind | null | undefined): void {
    this._playLoop('cook', cookKindToSfxId(kind));
  }

  playFire(level: 'big' | 'small' | null | undefined): void {
    this._playLoop('fire', level ? (level === 'big' ? 'fire_big' : 'fire_small') : null);
  }

  playTipRemind(isOn: boolean): void {
    this._playLoop('tip', isOn ? 'tip_remind' : null);
  }

  playFlipOnce(): void {
    this._effects.play('flip');
  }

  playOilOnce(): void {
    this._effects.play('oil');
  }

  playPlateOnce(): void {
    this._effects.play('plate');
  }

  playSeasonOnce(): void {
    this._effects.play('season');
  }

  playRareFishOnce(): void {
    this._effects.play('rare_fish');
  }

  playBugCatchOnce(): void {
    this._effects.play('bug_catch');
  }

  playEventAlertOnce(): void {
    this._effects.play('event_alert');
  }

  stopLoop(channel: SfxChannel): void {
    this._effects.stop(channel);
  }

  stopAll(): void {
    this._effects.stopAll();
  }

  dispose(): void {
    this._effects.dispose();
    this._serverMul = 1;
  }

  private _playLoop(channel: SfxChannel, id: LoopId | null): void {
    if (id) this._effects.loop(id, { channel });
    else this.stopLoop(channel);
  }
}
