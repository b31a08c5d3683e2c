import { MathUtils, type Object3D } from 'three';
import { wave } from '#games/fishing/pond/scene/space';

const BOB = 26;
const BOB_HZ = 0.55;
const TILT = MathUtils.degToRad(4);

/** The bobber, which rocks where the line went in. */
export class BobberPresenter {
  private readonly _pivot: Object3D;
  private readonly _homeY: number;
  private _time = 0;

  constructor(pivot: Object3D) {
    this._pivot = pivot;
    this._homeY = pivot.position.y;
    this.disappear();
  }

  get isFloating(): boolean {
    return this._pivot.visible;
  }

  appear(): void {
    this._pivot.visible = true;
  }

  disappear(): void {
    this._pivot.visible = false;
    this._time = 0;
  }

  update(seconds: number): void {
    if (!this.isFloating) return;
    this._time += seconds;
    this._pivot.position.y = this._homeY + BOB * wave(BOB_HZ, this._time);
    this._pivot.rotation.z = TILT * wave(0.8 * BOB_HZ, this._time);
  }
}
