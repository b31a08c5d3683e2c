import { type Object3D, type ShaderMaterial, Vector3 } from 'three';
import { Component } from '#engine/scene/Component';
import { loadModel } from '#games/fishing/pond/scene/loadModel';
import { discard, flat, materialsIn, paint } from '#games/fishing/pond/scene/materials';
import { CAST_SPOT, type PondStage } from '#games/fishing/pond/scene/PondStage';
import { SCENE_LAYER } from '#games/fishing/pond/scene/sceneLayers';
import { waterMaterial } from './waterShader';

export const LEGACY_WATER_NODE_NAME = 'waterSurface';
/** Shader time starts anew before a phone's numbers grow coarse. All waves repeat within it, so nothing jumps. */
const TIME_PERIOD = 200 * Math.PI;

/** Shows the moving water or, on the slowest devices, a still picture of it. */
export class WaterSurfacePresenter extends Component {
  stage!: PondStage;
  /** The rings around the line: x, z and reach. */
  readonly stir = new Vector3(CAST_SPOT.x, CAST_SPOT.z, 0);
  private _surface: Object3D | null = null;
  private _moving: ShaderMaterial[] = [];
  private _isStill = false;
  private _time = 0;

  async showMoving(): Promise<void> {
    const model = await loadModel('water');
    if (!model || !this.isValid || this._isStill) return;
    this._show(
      'WaterSurface3D',
      paint(model, SCENE_LAYER.water, (texture) => waterMaterial(texture, this.stir)),
    );
    this._moving = materialsIn(model);
  }

  /** For good: the quality only ever goes down. */
  async applyLegacyStaticWater(): Promise<void> {
    if (this._isStill) return;
    this._isStill = true;
    const model = await loadModel('still_water');
    if (!model || !this.isValid) return;
    this._show(LEGACY_WATER_NODE_NAME, paint(model, SCENE_LAYER.water, flat));
    this._moving = [];
    console.log('Fishing water downgraded to legacy static');
  }

  override update(seconds: number): void {
    this._time = (this._time + seconds) % TIME_PERIOD;
    for (const { uniforms } of this._moving) uniforms.time!.value = this._time;
  }

  private _show(name: string, model: Object3D): void {
    if (this._surface) discard(this._surface);
    this._surface = this.stage.water.place(this.stage.add(name, model));
  }
}
