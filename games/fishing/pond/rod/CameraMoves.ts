/*
 * Moves the camera around the place it had when this object was made. `punch` and `setRolling`
 * only set the course; `update`, called with the seconds passed, rebuilds the camera's position
 * and turn from the stored ones, so the effects combine and do not pile up. Any other change to
 * the camera's position or turn is overwritten by the next update.
 */
import { MathUtils, type Object3D, type Quaternion, Vector3 } from 'three';
import type { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';
import { towards, wave } from '#games/fishing/pond/scene/space';

const PUNCH = new Vector3(0, 300, -420);
const ROLL = MathUtils.degToRad(1.1);
const ROLL_HZ = 2.2;

/** The camera leans after a cast, and rolls while the reeler is told to pull. */
export class CameraMoves {
  private readonly _owner: Component;
  private readonly _camera: Object3D;
  private readonly _home: Vector3;
  private readonly _homeRot: Quaternion;
  private readonly _punch = { k: 0 };
  private _isRolling = false;
  private _rollWeight = 0;
  private _rollTime = 0;

  constructor(owner: Component, camera: Object3D) {
    this._owner = owner;
    this._camera = camera;
    this._home = camera.position.clone();
    this._homeRot = camera.quaternion.clone();
  }

  punch(): void {
    // A second cast may come during the first one's 1.5 seconds, so the old tween must stop before
    // `k` starts again from 0.
    stopTweens(this._punch);
    this._punch.k = 0;
    void this._owner
      .tween(this._punch)
      .to(0.45, { k: 1 }, 'quadOut')
      .delay(0.3)
      .to(0.75, { k: 0 }, 'cubicInOut')
      .run();
  }

  setRolling(isRolling: boolean): void {
    // Restarts the wave only when rolling begins, so repeating the same call does not disturb it.
    if (isRolling && !this._isRolling) this._rollTime = 0;
    this._isRolling = isRolling;
  }

  update(seconds: number): void {
    // The roll fades in over 0.18 seconds and out over 0.25, while its wave goes on.
    this._rollWeight = this._isRolling
      ? towards(this._rollWeight, 1, seconds / 0.18)
      : towards(this._rollWeight, 0, seconds / 0.25);
    this._rollTime += seconds;
    this._camera.position.copy(this._home).addScaledVector(PUNCH, this._punch.k);
    this._camera.quaternion.copy(this._homeRot);
    if (this._rollWeight > 0) this._camera.rotateZ(wave(ROLL_HZ, this._rollTime) * ROLL * this._rollWeight);
  }
}
