/*
 * Plays the mining room's short effects through one shared RoomEffects. The list of names yields
 * the type, the paths and what initialize preloads, so a new effect starts there.
 */
import { program } from '#framework/core/program';
import { RoomEffects } from '#framework/room/sound/RoomEffects';
import { toVolumeScale } from '#games/mining/session/model/MiningRoomModel';

const SOUNDS = ['shoot', 'clamp', 'rock_break', 'coin', 'ui_button', 'countdown'] as const;
export type MiningSound = (typeof SOUNDS)[number];

const pathOf = (name: MiningSound) => `mining/audio/${name}`;
export const MINING_SFX_PATHS = SOUNDS.map(pathOf);

/** Leaves room for the members' voices. */
const BASE_SCALE = 0.72;

/** The room's sound effects, at the volume that the server sets. */
export class MiningSfx {
  static get instance(): MiningSfx {
    return program.getInstance(MiningSfx);
  }

  private _volumeScale = 1;
  private readonly _effects = new RoomEffects<MiningSound>({
    name: 'MiningSfx',
    hostTest: 'inPageAndUsable',
    pathOf,
    // Worked out from the current field whenever it is called, so a later setVolumeScale counts
    // without a new RoomEffects. A scale of 1 gives 0.72, and the cap at 1 takes hold above about
    // 1.39.
    scaleOf: () => Math.min(1, BASE_SCALE * this._volumeScale),
  });

  get playbackAllowed(): boolean {
    return this._effects.playbackAllowed;
  }

  get volumeScale(): number {
    return this._volumeScale;
  }

  initialize(): void {
    void this._effects.preload(SOUNDS);
  }

  play(name: MiningSound, volume = 1): void {
    this._effects.play(name, volume);
  }

  stop(): void {
    this._effects.stopAll();
  }

  setPlaybackAllowed(isAllowed: boolean): void {
    this._effects.setPlaybackAllowed(isAllowed);
  }

  /**
   * A missing scale is left to toVolumeScale to settle.
   */
  setVolumeScale(scale?: number): void {
    this._volumeScale = toVolumeScale(scale);
  }
}
