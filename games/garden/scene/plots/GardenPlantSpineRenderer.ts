import { Component } from '#engine/scene/Component';
import { Skeleton } from '#engine/view/Skeleton';
import { clamp } from '#framework/core/helpers/numbers';
import { getPlantSpineConfig } from './GardenPlantSpineConfig';

const STAGES = 3;
/** The animation in which the flower is picked, numbered like a stage. */
const HARVEST = 4;
/** Moves the plant in the wind, whatever its stage. */
const SWAY = 'sway';

/** Shows a flower in one of its growth stages. */
export class GardenPlantSpineRenderer extends Component {
  private _path = '';
  private _prefix = '';
  private _isReady = false;
  /** 0 while none shows. */
  private _stage = 0;
  /** Plays when the skeleton has come. */
  private _pendingStage = 1;
  private _baseSize: [width: number, height: number] | null = null;

  async setFlower(flowerId?: number | string): Promise<void> {
    const { skeletonDataPath: path, animationPrefix, scale } = getPlantSpineConfig(flowerId);
    this._applyScale(scale);
    // One that hasn't come yet is asked for again.
    if (path === this._path) return this._skeleton.load(path);
    this._path = path;
    this._prefix = animationPrefix;
    this._stage = 0;
    this._isReady = false;
    await this._skeleton.load(path);
    if (!this.isValid || path !== this._path) return;
    this._isReady = true;
    this.playStage(this._pendingStage, true);
  }

  showFlower(flowerId?: number | string): Promise<void> {
    return this.setFlower(flowerId);
  }

  /** Lets the plant grow into a stage from 1 to 3; one that it has already reached isn't played again. */
  playStage(stage: number, force = false): void {
    const wanted = clamp(Math.floor(stage || 1), 1, STAGES);
    this._pendingStage = wanted;
    if ((wanted === this._stage && !force) || !this._isReady) return;
    this._play(wanted);
    this._stage = wanted;
  }

  clear(): void {
    this._path = '';
    this._isReady = false;
    this._stage = 0;
    this._pendingStage = 1;
    this._skeleton.clear();
  }

  /** Settles when the flower has been picked; false when there is none to pick. */
  async playHarvestOnce(): Promise<boolean> {
    const name = this._isReady && this._play(HARVEST);
    if (!name) return false;
    this._stage = 0;
    const seconds = this._skeleton.durationOf(name) || 0.8;
    // Not the component's own time, which stands still when the plot is hidden meanwhile.
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
    return true;
  }

  private get _skeleton(): Skeleton {
    return this.node.ensure(Skeleton);
  }

  /** Gives the name of what plays. */
  private _play(number: number): string | undefined {
    const skeleton = this._skeleton;
    const wanted = this._prefix + number;
    const name = skeleton.hasAnimation(wanted)
      ? wanted
      : skeleton.animations.find((other) => !/^\d*$/.test(other));
    if (name) skeleton.play(name, false);
    this._sway();
    return name;
  }

  private _sway(): void {
    const { state } = this._skeleton;
    if (!state || state.tracks[1] || !this._skeleton.hasAnimation(SWAY)) return;
    const sway = state.setAnimation(1, SWAY, true);
    // Plants that move together look like one picture.
    sway.trackTime = Math.random() * sway.animationEnd;
  }

  /** The size is what can be touched; the node's own scale makes it smaller still. */
  private _applyScale(scale: number): void {
    this._baseSize ??= [this.node.width, this.node.height];
    const [width, height] = this._baseSize;
    this.node.scale = scale;
    this.node.setSize(width * scale, height * scale);
  }
}
