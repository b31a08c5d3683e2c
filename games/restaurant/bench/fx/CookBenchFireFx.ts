import type { Node } from '#engine/scene/Node';
import { COOK_FIRE_SPINE_SCALE, CookBenchAssetPaths } from '#games/restaurant/bench/CookBenchAssets';
import { CookBenchToolFx } from './CookBenchToolFx';

export type CookFireMode = 'big' | 'small';

const FIRES = {
  big: { path: CookBenchAssetPaths.fireBig, anims: ['animation', 'idle', 'fire', 'add'] },
  small: { path: CookBenchAssetPaths.fireSmall, anims: ['animation', 'idle', 'fire_less', 'fire', 'add'] },
};

/** The fire under the pot. The host's own picture stands in while no skeleton plays. */
export class CookBenchFireFx {
  private readonly _player: CookBenchToolFx;

  constructor(host: Node, onLate: () => void) {
    this._player = new CookBenchToolFx(host, 'FireSpine', onLate);
  }

  /** A fire that burns already goes on without a restart. */
  async play(mode: CookFireMode): Promise<boolean> {
    const { path, anims } = FIRES[mode];
    if (this._player.figure?.path !== path)
      return this._player.play(path, { anims, scale: COOK_FIRE_SPINE_SCALE[mode] });
    this._player.dropLoad();
    return true;
  }

  stop(): void {
    this._player.stop();
  }
}
