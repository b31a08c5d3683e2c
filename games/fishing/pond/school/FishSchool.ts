import { type AnimationAction, MathUtils, type Object3D } from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { Component } from '#engine/scene/Component';
import { randomBetween } from '#framework/core/helpers/numbers';
import type { Fields } from '#framework/core/helpers/record';
import { Clips } from '#games/fishing/pond/scene/Clips';
import { discard, dress, materialsIn } from '#games/fishing/pond/scene/materials';
import type { PondStage } from '#games/fishing/pond/scene/PondStage';
import { SCENE_LAYER } from '#games/fishing/pond/scene/sceneLayers';
import { setTurn } from '#games/fishing/pond/scene/space';
import { offerTuning, summaryOf, takeNumbers } from '#games/fishing/pond/scene/tuning';
import { AmbientFishState, LEAST_DEPTH, SCHOOL } from './AmbientFishState';

const { clamp, inverseLerp, lerp } = MathUtils;

const BASE_SCALE = 190;
const SCALE_JITTER = 0.22;
const UPDATE_EVERY_N_FRAMES = 2;
/** Of a fish of the shallowest layer. */
const UNDERWATER = { alpha: 0.58, brightness: 0.48 };
/** What the console may change. */
const TUNABLE = [
  'minDepth',
  'maxDepth',
  'alpha',
  'brightness',
  'nearZ',
  'farZ',
  'farHalfX',
  'nearHalfX',
] as const;
const DIM_FACTOR = 0.28;
/** Our paint is lit already, so this brings a shallow fish back to its own colours. */
const GAIN = 2.1;

interface AmbientFish {
  prefab: Object3D;
  node: Object3D;
  state: AmbientFishState;
  brightness: number;
  clips: Clips;
  tailBeat: AnimationAction | null;
  swimBaseSpeed: number;
}

/** A few fish that swim below the surface. They are scenery: the match knows nothing of them. */
export class FishSchool extends Component {
  stage!: PondStage;
  private readonly _settings = { ...SCHOOL, ...UNDERWATER };
  private _count = 0;
  private _fishPrefabs: Object3D[] = [];
  private _prefabQueue: Object3D[] = [];
  private readonly _fish: AmbientFish[] = [];
  private _dimmed = false;
  private _frame = 0;
  private _accumDt = 0;

  override onLoad(): void {
    offerTuning(this, '__fishSchool', (changes) => this._tune(changes));
  }

  /** Gives it the models to choose from. A new one is given to a fish whose kind swims there more than once. */
  stock(fishPrefabs: Object3D[]): void {
    const kinds = () => this._fish.map(({ prefab }) => prefab);
    this._fishPrefabs = fishPrefabs;
    this._prefabQueue = fishPrefabs.filter((prefab) => !kinds().includes(prefab));
    for (const [index, { prefab, node, state }] of this._fish.entries()) {
      const isTwin = kinds().indexOf(prefab) < index;
      if (!isTwin || this._prefabQueue.length === 0) continue;
      discard(node);
      this._spawn(index, state);
    }
    this.setTargetCount(this._count);
  }

  /** The newest fish go first. */
  setTargetCount(count: number): void {
    this._count = Math.max(0, Math.trunc(count));
    for (const { node } of this._fish.splice(this._count)) discard(node);
    while (this._fishPrefabs.length > 0 && this._fish.length < this._count) this._spawn(this._fish.length);
  }

  /** Dimmed, they leave the stage to the fish on the hook. */
  setDimmed(dimmed: boolean): void {
    this._dimmed = dimmed;
    for (const fish of this._fish) this._light(fish);
  }

  override update(seconds: number): void {
    if (this._fish.length === 0) return;
    for (const { clips } of this._fish) clips.advance(seconds);
    // A stall must not throw the fish across the pond.
    this._accumDt += Math.min(seconds, 0.1);
    if (++this._frame % UPDATE_EVERY_N_FRAMES !== 0) return;
    for (const fish of this._fish) this._swim(fish, this._accumDt);
    this._accumDt = 0;
  }

  private _swim({ node, state, tailBeat, swimBaseSpeed }: AmbientFish, seconds: number): void {
    state.swim(seconds);
    node.position.copy(state.pos);
    setTurn(node.quaternion, state.pitch, state.yaw, state.roll);
    const rate = swimBaseSpeed * clamp(state.speed / state.cruiseSpeed, 0.75, 1.4);
    if (tailBeat) tailBeat.timeScale = lerp(tailBeat.timeScale, rate, Math.min(1, 4 * seconds));
  }

  /** Deals the models like cards, so that none comes twice before all have come. */
  private _pickPrefab(): Object3D {
    if (this._prefabQueue.length === 0) this._prefabQueue = [...this._fishPrefabs];
    return this._prefabQueue.splice(Math.floor(randomBetween(0, this._prefabQueue.length)), 1)[0]!;
  }

  private _spawn(index: number, state = new AmbientFishState(this.stage.water, this._settings)): void {
    const { minDepth, maxDepth, alpha, brightness } = this._settings;
    const depth = inverseLerp(minDepth, maxDepth, state.homeDepth);
    const look = { outline: 1.5, gain: GAIN, transparencyFactor: alpha * lerp(1, 0.68, depth) };
    const prefab = this._pickPrefab();
    const node = dress(clone(prefab), SCENE_LAYER.school + index, look);
    this.stage.add(`AmbientFish_${index}`, node, this.stage.school);
    node.scale.setScalar(BASE_SCALE * randomBetween(1 - SCALE_JITTER, 1 + SCALE_JITTER));

    const clips = new Clips(node);
    const clip = clips.find(['swim']) ?? clips.find(['idle']) ?? clips.all[0];
    const swimBaseSpeed = randomBetween(0.75, 1.25);
    const tailBeat = clip ? clips.play(clip, true, swimBaseSpeed) : null;
    if (tailBeat) tailBeat.time = randomBetween(0, tailBeat.getClip().duration);
    else console.warn('[FishSchool] 鱼预制体上没有可播的片段', clips.all.length);

    const fish = {
      prefab,
      node,
      state,
      clips,
      tailBeat,
      swimBaseSpeed,
      brightness: brightness * lerp(1, 0.58, depth),
    };
    this._fish[index] = fish;
    this._light(fish);
    this._swim(fish, 0);
  }

  private _tune(changes: Fields): string {
    const settings = this._settings;
    takeNumbers(settings, changes, TUNABLE);
    settings.minDepth = Math.max(LEAST_DEPTH, settings.minDepth);
    settings.maxDepth = Math.max(settings.minDepth, settings.maxDepth);
    for (const { state } of this._fish) state.keepInBand();
    const surfaceAt = (z: number) => Math.round(this.stage.water.yAt(0, z));
    return summaryOf({
      ...Object.fromEntries(TUNABLE.map((key) => [key, settings[key]])),
      farY: surfaceAt(settings.farZ),
      nearY: surfaceAt(settings.nearZ),
      fish: this._fish.length,
      materials: materialsIn(this.stage.school).length,
    });
  }

  private _light({ node, brightness }: AmbientFish): void {
    for (const { uniforms } of materialsIn(node))
      uniforms.albedoScale!.value = brightness * (this._dimmed ? DIM_FACTOR : 1);
  }
}
