/*
 * Plays the game's sounds by name through one shared RoomEffects, which gets each sound's path and
 * volume from the callbacks given here. Callers pass a FishingSound, or a grade that is first
 * turned into one. The volumes come from the model handed to initialize, and each FISHING_EVENT
 * has them applied again. While no model is set, the base scale alone counts.
 */
import { program } from '#framework/core/program';
import { RoomEffects } from '#framework/room/sound/RoomEffects';
import { FISHING_EVENT, type FishingModel } from '#games/fishing/core/FishingModel';

/** Each sound's file in "fishing/audio". */
const FILES = {
  strike: '00_strike',
  detour: '03_detour',
  harvest: '04_harvest',
  ui_button: 'ui_button',
  ui_button_hold: 'ui_button_hold',
  countdown: 'countdown',
  tip_perfect: 'tip_perfect',
  tip_great: 'tip_great',
  tip_normal: 'tip_normal',
  tip_miss: 'tip_miss',
  popup_normal: 'popup_normal',
  popup_rare: 'popup_rare',
  fish_escape: 'fish_escape',
};

export type FishingSound = keyof typeof FILES;

const SOUNDS = Object.keys(FILES) as FishingSound[];
const pathOf = (name: FishingSound) => `fishing/audio/${FILES[name]}`;
export const FISHING_SFX_PATHS = SOUNDS.map(pathOf);

/**
 * The grade 'good' has the sound tip_great; the other grades share their word with their sound.
 */
const GRADE_TIPS = new Map<string, FishingSound>([
  ['perfect', 'tip_perfect'],
  ['good', 'tip_great'],
  ['normal', 'tip_normal'],
  ['miss', 'tip_miss'],
]);

/** Leaves room for the members' voices. */
const BASE_SCALE = 0.72;

/** The game's sound effects, at the volumes that the server sets. */
export class FishingSfxService {
  static get instance(): FishingSfxService {
    return program.getInstance(FishingSfxService);
  }

  private _model: FishingModel | null = null;
  private _preloading: Promise<void> | null = null;
  private readonly _effects = new RoomEffects<FishingSound>({
    name: 'FishingSfx',
    hostTest: 'inPage',
    pathOf,
    // A model volume of 0.5 gives 0.36, and one of 2 gives 1.44, which is cut to 1. With no model
    // the factor is 1, which leaves 0.72.
    scaleOf: (name) => {
      const scale = name.startsWith('tip_') ? this._model?.tipVolume : this._model?.sfxVolume;
      return Math.min(1, BASE_SCALE * (scale ?? 1));
    },
    mergesRepeats: true,
  });

  initialize(model: FishingModel): void {
    // Takes the old listener off first, so that a second call, even with the same model, leaves
    // just one.
    this._model?.targetOff(this);
    this._model = model;
    model.on(FISHING_EVENT, () => this._effects.applyVolumes(), this);
    void this.preload();
  }

  preload(): Promise<void> {
    // Later callers share the first call's promise; dispose forgets it, and the next call loads
    // anew.
    this._preloading ??= this._effects.preload(SOUNDS);
    return this._preloading;
  }

  play(name: FishingSound, { loop = false, volume = 1 } = {}): void {
    if (loop) this._effects.loop(name, { volume });
    else this._effects.play(name, volume);
  }

  stop(name: FishingSound): void {
    this._effects.stop(name);
  }

  stopAll(): void {
    this._effects.stopAll();
  }

  setPlaybackAllowed(isAllowed: boolean): void {
    this._effects.setPlaybackAllowed(isAllowed);
  }

  dispose(): void {
    this._model?.targetOff(this);
    this._model = null;
    this._preloading = null;
    this._effects.dispose();
  }
}

/** Plays a grade's sound; nothing for what is no grade. */
export function playGradeTipSfx(grade: string): void {
  const sound = GRADE_TIPS.get(grade);
  if (sound) FishingSfxService.instance.play(sound);
}
