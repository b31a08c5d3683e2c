import { MathUtils, type Object3D } from 'three';
import { Component } from '#engine/scene/Component';
import { FISHING_EVENT, FISHING_GESTURE_EVENT, type FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { setTurn } from '#games/fishing/pond/scene/space';

const SPIN = MathUtils.degToRad(480);
/** The reel's place on the rod's first bone, and its turn towards the camera. */
const SEAT = [-46, 220, 24] as const;
const FACING = [-64, -32, 0] as const;

/** The reel, which follows the rod. Its wheel turns one way while the reeler presses, and the other between presses. */
export class FishingRodReel extends Component {
  model!: FishingModel;
  reel!: Object3D;
  rod!: Object3D;
  private _grip!: Object3D;
  private _wheel: Object3D | undefined;
  private _holding = false;
  private _didSpin = false;
  private _spinDir = 0;

  /** After the rod has moved. */
  override get order(): number {
    return 1;
  }

  override onLoad(): void {
    this._grip = this.rod.getObjectByName('rod_0') ?? this.rod;
    this._wheel = this.reel.getObjectByName('Wheel');
    if (!this._wheel) console.warn('[FishingRodReel] 预制体缺 Wheel 节点，卷线器不会转');
    setTurn(this.reel.quaternion, ...FACING);
    this.listen(this.model, FISHING_EVENT, this._sync);
    this.listen(this.model, FISHING_GESTURE_EVENT, ({ kind }) => {
      if (kind === 'cast_start') return;
      this._holding = kind === 'reel_press';
      this._sync();
    });
    this._sync();
  }

  override lateUpdate(seconds: number): void {
    this._grip.localToWorld(this.reel.position.set(...SEAT));
    if (this._wheel) this._wheel.rotation.z += SPIN * this._spinDir * seconds;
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
    this._didSpin ||= isPressed || hitSeq >= 1;
    if (this._didSpin) this._spinDir = isPressed ? -1 : 1;
  }
}
