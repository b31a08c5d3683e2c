import {
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  RingGeometry,
  type ShaderMaterial,
  type Texture,
  Vector4,
} from 'three';
import { Component } from '#engine/scene/Component';
import { type Fields, toFlag } from '#framework/core/helpers/record';
import { loadModel, loadPart } from '#games/fishing/pond/scene/loadModel';
import { discard, materialsIn, paint } from '#games/fishing/pond/scene/materials';
import { CAST_SPOT, type PondStage } from '#games/fishing/pond/scene/PondStage';
import { SCENE_LAYER } from '#games/fishing/pond/scene/sceneLayers';
import { offerTuning, summaryOf, takeNumbers } from '#games/fishing/pond/scene/tuning';
import { freezeRipples, rippleMaterial } from './rippleShader';
import { WATER, waterMaterial, waterParameters } from './waterShader';

export const LEGACY_WATER_NODE_NAME = 'waterSurface';
/** Shader time starts anew before a phone's numbers grow coarse. All waves repeat within it, so nothing jumps. */
const TIME_PERIOD = 200 * Math.PI;

/** Shows the full water. The plain one stands in where that is missing, and stands still on the slowest devices. */
export class WaterSurfacePresenter extends Component {
  stage!: PondStage;
  /** A water has joined the scene, still in its model's own picture. */
  onAdded?: () => void;
  /** The rings around the line: x, z and reach, and from 0 to 1 how hard a fish fights there. */
  readonly stir = new Vector4(CAST_SPOT.x, CAST_SPOT.z, 0, 0);
  private readonly _settings = { ...WATER };
  private _full: Object3D | null = null;
  private _plain: Object3D | null = null;
  private _plainLoad: Promise<void> | null = null;
  private _wantsPlain = false;
  private _isStill = false;
  /** The still water's one ring around the line. */
  private _ring: Mesh | null = null;
  private _moving: ShaderMaterial[] = [];
  private _time = 0;

  override onLoad(): void {
    offerTuning(this, '__water', (changes) => this._tune(changes));
  }

  async showMoving(): Promise<void> {
    const model = await loadPart('water');
    if (!this.isValid || this._isStill) return;
    if (!model) return this._loadPlain();
    this._full = this._add('WaterSurface3D', model, (texture) => waterMaterial(texture, this.stir));
    this.apply();
    this._choose();
  }

  /** For good: the quality only ever goes down. */
  async applyLegacyStaticWater(): Promise<void> {
    if (this._isStill) return;
    this._isStill = true;
    await this._loadPlain();
    if (!this._plain) return;
    materialsIn(this._plain).forEach(freezeRipples);
    if (this._full) discard(this._full);
    this._full = null;
    this._choose();
    this._addRing();
    console.log('Fishing water downgraded to legacy static');
  }

  /** Hands the settings to the full water's shader. */
  apply(): void {
    const { patternMeters } = this._settings;
    if (patternMeters <= 0) {
      console.warn('[WaterSurfacePresenter] patternMeters 必须为正数', patternMeters);
      return;
    }
    for (const { uniforms } of this._full ? materialsIn(this._full) : []) {
      for (const [name, value] of Object.entries(waterParameters(this._settings)))
        uniforms[name]!.value = value;
    }
  }

  override update(seconds: number): void {
    this._time = (this._time + seconds) % TIME_PERIOD;
    for (const { uniforms } of this._moving) uniforms.time!.value = this._time;
    const { x, y: z, z: reach } = this.stir;
    this._ring?.position.set(x, this.stage.water.yAt(x, z), z);
    this._ring?.scale.setScalar(Math.max(reach, 1));
  }

  /** Most visits never need it, so it is fetched only when one does. */
  private _loadPlain(): Promise<void> {
    this._plainLoad ??= loadModel('still_water').then((model) => {
      if (!this.isValid) return;
      this._plain = this._add(LEGACY_WATER_NODE_NAME, model, rippleMaterial);
      this._choose();
    });
    return this._plainLoad;
  }

  private _add(name: string, model: Object3D, material: (texture: Texture) => ShaderMaterial): Object3D {
    this.stage.water.place(this.stage.add(name, paint(model, SCENE_LAYER.water, material)));
    this.onAdded?.();
    return model;
  }

  private _addRing(): void {
    const shape = new RingGeometry(0.34, 0.38, 48).rotateX(-Math.PI / 2);
    const paint = new MeshBasicMaterial({ transparent: true, opacity: 0.6, depthWrite: false });
    this._ring = this.stage.water.place(this.stage.add('stillRing', new Mesh(shape, paint)));
    this._ring.renderOrder = SCENE_LAYER.water + 0.5;
  }

  /** Shows the wanted water, or else the one that is there. */
  private _choose(): void {
    const shown = this._wantsPlain ? (this._plain ?? this._full) : (this._full ?? this._plain);
    for (const water of [this._full, this._plain]) if (water) water.visible = water === shown;
    this._moving = shown ? materialsIn(shown) : [];
  }

  private _tune(changes: Fields): string {
    if (changes.legacy === undefined) {
      takeNumbers(this._settings, changes);
      this.apply();
      return summaryOf(this._settings);
    }
    this._wantsPlain = toFlag(changes.legacy);
    if (this._wantsPlain) void this._loadPlain();
    this._choose();
    return `legacy=${this._wantsPlain}`;
  }
}
