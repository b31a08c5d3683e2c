import { Euler, MathUtils, type Object3D } from 'three';
import type { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';
import { setTurn, towards, wave } from '#games/fishing/pond/scene/space';
import { offerTuning, summaryOf, takeNumbers } from '#games/fishing/pond/scene/tuning';
import { RodYank } from './RodYank';

export type RodMotion = 'none' | 'idle' | 'cast' | 'hold' | 'reel' | 'landed';
/** Ready is the rod's resting place, action the one for fishing. */
export type RodStance = 'ready' | 'action';

type Angles = readonly [x: number, y: number, z: number];

export const STANCE_SECONDS = 0.28;
const MOTION_SECONDS = 0.16;
const ACTION_SHIFT = -120;
const NO_OFFSET: Angles = [0, 0, 0];

/** Degrees that are added in the action stance. */
const ROD_MOTION_POSE_OFFSETS: Partial<Record<RodMotion, Angles>> = {
  hold: [30, -20, 40],
  reel: [0, -20, 0],
  landed: [0, -20, 0],
};

/** The wobble of the held rod: two waves about each of two axes, which swell and fade like breath. */
const ROD_SHAKE_TUNING = {
  xDeg: 2,
  xHz: 1.7,
  x2Deg: 0.9,
  x2Hz: 3.1,
  zDeg: 3.2,
  zHz: 2.6,
  z2Deg: 1.3,
  z2Hz: 4.3,
  breathHz: 0.37,
  breathDepth: 0.45,
} as const;
const SHAKE_RAMP_SECONDS = 0.2;

/** Where the whole rod stands and how it is turned: its stance, its motion's offset, the yanks and the wobble. */
export class RodPose {
  readonly yank: RodYank;
  private readonly _owner: Component;
  private readonly _rod: Object3D;
  private readonly _home;
  private readonly _pose;
  private _stance: RodStance | null = null;
  private _motion: RodMotion = 'none';
  private _offset = NO_OFFSET;
  private _shakeWeight = 0;
  private _shakeTime = 0;

  /** The rod's place in its model is its ready pose. */
  constructor(owner: Component, rod: Object3D) {
    this._owner = owner;
    this._rod = rod;
    this.yank = new RodYank(owner);
    const { x, y, z } = rod.position;
    const turn = new Euler().setFromQuaternion(rod.quaternion, 'YZX');
    const [ex, ey, ez] = [turn.x, turn.y, turn.z].map(MathUtils.radToDeg) as [number, number, number];
    this._home = { x, y, z, ex, ey, ez };
    this._pose = { ...this._home };
    offerTuning(owner, '__rodPose', (changes) => {
      takeNumbers(this._home, changes);
      this._move(0);
      return summaryOf(this._home);
    });
  }

  /** True if the rod now slides there. */
  setStance(stance: RodStance, animate = true): boolean {
    if (stance === this._stance) return false;
    this._stance = stance;
    this._move(animate ? STANCE_SECONDS : 0);
    return animate;
  }

  setMotion(motion: RodMotion): void {
    this._motion = motion;
    // A cast takes its pose along with its stance.
    if (motion !== 'cast' && this._wantedOffset !== this._offset) this._move(MOTION_SECONDS);
  }

  update(seconds: number): void {
    const isTilted = this._offset === ROD_MOTION_POSE_OFFSETS.hold;
    this._shakeWeight = towards(this._shakeWeight, isTilted ? 1 : 0, seconds / SHAKE_RAMP_SECONDS);
    if (this._shakeWeight > 0) this._shakeTime += seconds;
    const { xDeg, xHz, x2Deg, x2Hz, zDeg, zHz, z2Deg, z2Hz, breathHz, breathDepth } = ROD_SHAKE_TUNING;
    const time = this._shakeTime;
    const force = this._shakeWeight * (1 - breathDepth * (0.5 + 0.5 * wave(breathHz, time)));
    const shakeX = (wave(xHz, time) * xDeg + wave(x2Hz, time, 1.7) * x2Deg) * force;
    const shakeZ = (wave(zHz, time) * zDeg + wave(z2Hz, time, 0.9) * z2Deg) * force;
    const { x, y, z, ex, ey, ez } = this._pose;
    const { yank } = this;
    this._rod.position.set(x + yank.offset(0), y + yank.offset(1), z + yank.offset(2));
    setTurn(
      this._rod.quaternion,
      ex + yank.offset(3) + shakeX,
      ey + yank.offset(4),
      ez + yank.offset(5) + shakeZ,
    );
  }

  private get _wantedOffset(): Angles {
    return (this._stance === 'action' && ROD_MOTION_POSE_OFFSETS[this._motion]) || NO_OFFSET;
  }

  private _move(seconds: number): void {
    this._offset = this._wantedOffset;
    const [dx, dy, dz] = this._offset;
    const { x, ex, ey, ez, ...home } = this._home;
    const target = {
      ...home,
      x: x + (this._stance === 'action' ? ACTION_SHIFT : 0),
      ex: ex + dx,
      ey: ey + dy,
      ez: ez + dz,
    };
    stopTweens(this._pose);
    if (seconds > 0) void this._owner.tween(this._pose).to(seconds, target, 'cubicInOut').run();
    else Object.assign(this._pose, target);
  }
}
