import { Object3D } from 'three';
import type { Component } from '#engine/scene/Component';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import { Clips } from '#games/fishing/pond/scene/Clips';
import { Delay } from '#games/fishing/pond/scene/Delay';
import { type RodMotion, RodPose } from './RodPose';

const CLIPS = {
  cast: { aliases: ['00_strike', 'strike', 'cast'], loop: false, speed: 1 },
  idle: { aliases: ['01_idle'], loop: true, speed: 1 },
  reel: { aliases: ['02_pull', 'pull'], loop: true, speed: 2 },
  hold: { aliases: ['03_detour', 'detour', 'reel_hold'], loop: true, speed: 1 },
  landed: { aliases: ['04_harvest', 'harvest', 'release'], loop: false, speed: 1 },
} as const;

/** Between holding and reeling the clip waits until the rod has nearly turned. */
const SWITCH_SECONDS = 0.12;

/** What the rod is doing, with each motion's clip, pose and sound. Without a model, the sounds still play. */
export class RodMotions {
  readonly pose: RodPose;
  private readonly _clips: Clips | null;
  private readonly _switch: Delay;
  private readonly _clipEnd: Delay;
  private readonly _warned = new Set<string>();
  private _motion: RodMotion = 'none';

  constructor(owner: Component, rod: Object3D | null) {
    this.pose = new RodPose(owner, rod ?? new Object3D());
    this._clips = rod && new Clips(rod);
    this._switch = new Delay(owner);
    this._clipEnd = new Delay(owner);
  }

  get motion(): RodMotion {
    return this._motion;
  }

  /** Changes to a motion, unless the rod is in it already. A cast only winds up; `swing` throws. */
  play(motion: Exclude<RodMotion, 'none'>): void {
    const from = this._motion;
    if (motion === from) return;
    this._motion = motion;
    this._switch.cancel();
    this.pose.setMotion(motion);

    const sounds = FishingSfxService.instance;
    if (motion === 'hold') {
      sounds.play('detour', { loop: true });
      this.pose.yank.start();
    } else {
      // Also when it isn't this rod that was held, but that of the pond before.
      sounds.stop('detour');
      this.pose.yank.stop(motion !== 'idle');
    }
    if (motion === 'landed') sounds.play('harvest');

    const isReversal = (from === 'reel' && motion === 'hold') || (from === 'hold' && motion === 'reel');
    if (isReversal) this._switch.start(SWITCH_SECONDS, () => this._playClip(motion));
    else if (motion !== 'cast') this._playClip(motion);
  }

  /** `done` follows the swing, unless another clip has cut it short. */
  swing(done: () => void): void {
    FishingSfxService.instance.play('strike');
    const seconds = this._playClip('cast');
    if (seconds === null) done();
    else this._clipEnd.start(seconds, done);
  }

  update(seconds: number): void {
    this.pose.update(seconds);
    this._clips?.advance(seconds);
  }

  /** Gives the clip's length, or null if the rod lacks it. */
  private _playClip(motion: keyof typeof CLIPS): number | null {
    const { aliases, loop, speed } = CLIPS[motion];
    const clip = this._clips?.find(aliases);
    if (!clip) {
      if (this._clips && !this._warned.has(motion))
        console.warn('[World3DPresenter] 找不到鱼竿动画片段', aliases, this._clips.names);
      this._warned.add(motion);
      return null;
    }
    this._clipEnd.cancel();
    this._clips?.play(clip, loop, speed);
    return clip.duration / speed;
  }
}
