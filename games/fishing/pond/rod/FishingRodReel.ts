/*
 * Keeps the reel on the rod and turns its wheel. Events from the model lead to `_sync`, which only
 * decides the direction of the spin; `lateUpdate` then places the reel and turns the wheel by that
 * direction. The model, reel and rod must be set before `onLoad` runs.
 */
import { MathUtils, type Object3D } from 'three';
import { Component } from '#engine/scene/Component';
import { FISHING_EVENT, FISHING_GESTURE_EVENT, type FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { setTurn } from '#games/fishing/pond/scene/space';
import { offerTuning, summaryOf, takeNumbers } from '#games/fishing/pond/scene/tuning';

const SPIN = MathUtils.degToRad(480);
/** The reel's place on the rod's first bone, its turn towards the camera in degrees, and its size. */
const SEAT = { x: -46, y: 220, z: 24, ex: -64, ey: -32, ez: 0, scale: 1 };

/** The reel, which follows the rod. Its wheel turns one way while the reeler presses, and the other between presses. */
export class FishingRodReel extends Component {
  model!: FishingModel;
  reel!: Object3D;
  rod!: Object3D;
  /**
   * A copy, so that tuning changes this reel and not the shared defaults.
   */
  private readonly _seat = { ...SEAT };
  private _grip!: Object3D;
  private _wheel: Object3D | undefined;
  private _holding = false;
  private _didSpin = false;
  private _spinDir = 0;

  /** After the rod has moved. */
  override get executionOrder(): number {
    return 1;
  }

  override onLoad(): void {
    this._grip = this.rod.getObjectByName('rod_0') ?? this.rod;
    this._wheel = this.reel.getObjectByName('Wheel');
    if (!this._wheel) console.warn('[FishingRodReel] 预制体缺 Wheel 节点，卷线器不会转');
    this._takeSeat();
    offerTuning(this, '__rodReel', (changes) => {
      takeNumbers(this._seat, changes);
      this._takeSeat();
      return summaryOf(this._seat);
    });
    this.listen(this.model, FISHING_EVENT, this._sync);
    this.listen(this.model, FISHING_GESTURE_EVENT, ({ kind }) => {
      // The start of a cast leaves the hold as it is; any other gesture but a press ends it.
      if (kind === 'cast_start') return;
      this._holding = kind === 'reel_press';
      this._sync();
    });
    this._sync();
  }

  override lateUpdate(seconds: number): void {
    // The seat becomes a world position and is stored as the reel's own, so the reel's parent must
    // not be moved, turned or scaled. The rod's turn is not copied.
    this._grip.localToWorld(this.reel.position.copy(this._seat));
    if (this._wheel) this._wheel.rotation.z += SPIN * this._spinDir * seconds;
  }

  private _takeSeat(): void {
    const { ex, ey, ez, scale } = this._seat;
    setTurn(this.reel.quaternion, ex, ey, ez);
    this.reel.scale.setScalar(scale);
  }

  private _sync(): void {
    const { phase, hp, hitSeq, reelPressing, canOperateReel } = this.model;
    if (phase !== FishingPhase.Reel) {
      this._didSpin = false;
      this._wheel?.rotation.set(0, 0, 0);
    }
    if (phase !== FishingPhase.Reel || hp <= 0) {
      this._holding = false;
      this._spinDir = 0;
      return;
    }
    const isPressed = canOperateReel ? this._holding : reelPressing;
    // The wheel rests until the first press or hit of a fight. From then on it keeps turning, at
    // 480° a second: -1 while pressed, 1 between presses. Where the player can't operate the reel,
    // the model's own press state decides.
    this._didSpin ||= isPressed || hitSeq >= 1;
    if (this._didSpin) this._spinDir = isPressed ? -1 : 1;
  }
}
