/*
 * Shows one splash at a time, worked out afresh each frame from the seconds since play. play
 * resets the clock and shows the pivot; update shapes crown and drops, and hides the pivot when
 * the time is up. As the shapes depend on nothing but clock, size and fixed flights, a play during
 * a splash simply begins it again.
 */
import { InstancedMesh, Matrix4, Mesh, type Object3D } from 'three';
import type { Component } from '#engine/scene/Component';
import { randomBetween } from '#framework/core/helpers/numbers';
import { offerTuning, summaryOf, takeNumbers } from '#games/fishing/pond/scene/tuning';

const CROWN_SECONDS = 1.1;
const SECONDS = 1.6;
const GRAVITY = 26;

/** The splash: a crown of water that rises and falls, and drops that fly out of it. */
export class CastWaterFxPresenter {
  private readonly _pivot: Object3D;
  private readonly _crown: Object3D | undefined;
  private readonly _drops: InstancedMesh | null = null;
  /**
   * Each drop heads 2.4 radians, about 137.5 degrees, on from the one before, which spreads them
   * round without lining them up.
   */
  private readonly _flights = Array.from({ length: 26 }, (_, i) => ({
    heading: i * 2.4,
    size: randomBetween(0.14, 0.36),
    out: randomBetween(4, 11),
    up: randomBetween(11, 23),
  }));
  private readonly _matrix = new Matrix4();
  private _time = 0;
  private _size = 1;

  constructor(owner: Component, pivot: Object3D) {
    this._pivot = pivot;
    const drop = pivot.getObjectByName('drop');
    if (drop instanceof Mesh) {
      this._drops = new InstancedMesh(drop.geometry, drop.material, this._flights.length);
      // The drops fly out of the bounds that culling would go by, so it is off.
      pivot.add(Object.assign(this._drops, { renderOrder: drop.renderOrder + 1, frustumCulled: false }));
      drop.removeFromParent();
    }
    // Read after the single drop has been taken out and its instances added at the end, so that
    // the crown comes first.
    this._crown = pivot.children[0];
    this.stop();
    offerTuning(owner, '__castWaterFx', (changes) => {
      const { x, y, z } = pivot.position;
      const place = { x, y, z, scale: pivot.scale.x };
      takeNumbers(place, changes);
      pivot.position.copy(place);
      pivot.scale.setScalar(place.scale);
      if (changes.play) this.play();
      return summaryOf(place);
    });
  }

  /** How wide it stirs the water now, in world units. */
  get reach(): number {
    // A splash of size 0.6 reaches 252 at first and 372 from half a second on.
    return this._pivot.visible ? this._size * (420 + 400 * Math.min(this._time, 0.5)) : 0;
  }

  /** Bursts anew, from nothing. */
  play(size = 1): void {
    this._size = size;
    this._time = 0;
    this._pivot.visible = true;
  }

  stop(): void {
    this._pivot.visible = false;
  }

  update(seconds: number): void {
    this._time += seconds;
    const time = this._time;
    if (time >= SECONDS) this.stop();
    if (!this._pivot.visible) return;
    // The crown is largest after 0.55 seconds. The share is capped at 1 because the sine would
    // then turn negative, and its square root would be NaN.
    this._crown?.scale.setScalar(
      1.3 * this._size * Math.sqrt(Math.sin(Math.min(time / CROWN_SECONDS, 1) * Math.PI)),
    );
    if (!this._drops) return;
    this._drops.scale.setScalar(this._size);
    for (const [i, { heading, size, out, up }] of this._flights.entries()) {
      const scale = size * (1 - time / SECONDS);
      const away = 1 + out * time;
      // A drop with up = 20 is highest after 20 / 26, about 0.77 seconds, and back at height 0
      // after 1.54.
      const height = up * time - (GRAVITY / 2) * time ** 2;
      this._matrix
        .makeScale(scale, scale, scale)
        .setPosition(away * Math.cos(heading), height, away * Math.sin(heading));
      this._drops.setMatrixAt(i, this._matrix);
    }
    this._drops.instanceMatrix.needsUpdate = true;
  }
}
