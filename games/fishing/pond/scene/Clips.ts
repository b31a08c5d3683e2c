import {
  type AnimationAction,
  type AnimationClip,
  AnimationMixer,
  LoopOnce,
  LoopRepeat,
  type Object3D,
} from 'three';

/** Modelling tools write names like "Armature|02_Pull.animation". */
const plainName = ({ name }: AnimationClip) =>
  name
    .replace(/\.animation$/i, '')
    .replace(/^.*\|/, '')
    .toLowerCase();

/** Plays a model's clips, one at a time. */
export class Clips {
  readonly all: readonly AnimationClip[];
  private readonly _mixer: AnimationMixer;

  constructor(model: Object3D) {
    this.all = model.animations;
    this._mixer = new AnimationMixer(model);
  }

  get names(): string[] {
    return this.all.map(({ name }) => name);
  }

  /** The first clip whose name ends with one of these. */
  find(aliases: readonly string[]): AnimationClip | undefined {
    return this.all.find((clip) => aliases.some((alias) => plainName(clip).endsWith(alias)));
  }

  /** Cuts to a clip's start. One that doesn't loop keeps its last pose. */
  play(clip: AnimationClip, loop: boolean, speed = 1): AnimationAction {
    this.stop();
    const action = this._mixer
      .clipAction(clip)
      .setLoop(loop ? LoopRepeat : LoopOnce, Number.POSITIVE_INFINITY);
    return Object.assign(action, { clampWhenFinished: true, timeScale: speed }).play();
  }

  stop(): void {
    this._mixer.stopAllAction();
  }

  advance(seconds: number): void {
    this._mixer.update(seconds);
  }
}
