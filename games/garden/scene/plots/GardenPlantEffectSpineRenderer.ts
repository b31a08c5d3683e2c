import { Component } from '#engine/scene/Component';
import { Skeleton } from '#engine/view/Skeleton';
import { latest } from '#framework/core/helpers/latest';
import { PLANT_EFFECT_ANIMATION } from './GardenPlantSpineConfig';

/** Plays an effect over a plant. Its node shows only meanwhile. */
export class GardenPlantEffectSpineRenderer extends Component {
  private readonly _plays = latest();
  /** What plays in a loop, so that a redrawn plot doesn't start it anew. */
  private _looping = '';

  override onLoad(): void {
    this.listen(this.node, 'animation-complete', () => {
      if (!this._looping) this.stop();
    });
  }

  playLoop(path: string): void {
    if (path === this._looping) return;
    void this._play(path, true);
  }

  playOnce(path: string): void {
    void this._play(path, false);
  }

  stop(): void {
    this._plays();
    this._looping = '';
    this.node.ensure(Skeleton).clear();
    this.node.active = false;
  }

  private async _play(path: string, loop: boolean): Promise<void> {
    const isLatest = this._plays();
    this._looping = loop ? path : '';
    this.node.active = true;
    const skeleton = this.node.ensure(Skeleton);
    // What plays once belongs to this moment.
    await (loop ? skeleton.load(path) : skeleton.loadInTime(path));
    if (!this.isValid || !isLatest()) return;
    const name = skeleton.hasAnimation(PLANT_EFFECT_ANIMATION)
      ? PLANT_EFFECT_ANIMATION
      : skeleton.animations[0];
    if (name) skeleton.play(name, loop);
    else {
      const reason = skeleton.skeleton ? 'no playable animation' : 'load spine failed:';
      console.warn(`[GardenPlantEffectSpineRenderer] ${reason}`, path);
      this.stop();
    }
  }
}
