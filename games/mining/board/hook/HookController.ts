import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { clamp } from '#framework/core/helpers/numbers';
import type { OreItem } from '#games/mining/board/ore/OreItem';
import {
  HOOK_RETURN_SPEED_EMPTY,
  HOOK_SHOOT_SPEED,
  HOOK_WEIGHT_K,
  positiveOr,
} from '#games/mining/match/MiningMath';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { HookLook } from './HookLook';
import { hookSwingAngleAt } from './HookSwing';

export const HookPhase = { Aim: 'aim', Shoot: 'shoot', Pull: 'pull' } as const;
export type HookPhase = (typeof HookPhase)[keyof typeof HookPhase];

/** `from` is the claw's place in world space. */
export type CatchListener = (ore: OreItem | null, value: number, from: Point) => void;

const PULL_SPEED_EMPTY = 820;
const PULL_SPEED_LOADED = 360;
/** From the rope's end to the middle of the claw, and how far around that point it catches. */
const GRAB_EXTEND = 46;
const HOOK_RADIUS = 36;
const MAX_FRAME_SEC = 0.25;
/** Short enough that the claw can't jump over an ore. */
const MAX_STEP_SEC = 1 / 60;

/**
 * One miner's hook. In a local round it swings, catches and pulls by itself; in a server's round it only takes the
 * poses it is given. Lengths are in its node's units, angles in radians from straight down, positive to the right.
 */
export class HookController extends Component {
  private _phase: HookPhase = HookPhase.Aim;
  private _angle = 0;
  private _length = 56;
  private _caught: OreItem | null = null;
  private _swingMs = 0;

  private _restLen = 56;
  private _maxLen = 900;
  private _speedScale = 1;
  private _shootUnitScale: number | null = null;
  private _swingOffsetMs = 0;

  private _remoteDriven = false;
  private _remoteHasOre = false;
  private _remotePullSpeed = HOOK_RETURN_SPEED_EMPTY;
  /** The quick retraction with which the rope catches up when the server's hook is swinging again. */
  private _catchUp: { speed: number; aimAngle: number } | null = null;

  private _oresProvider: () => readonly OreItem[] = () => [];
  private _onCatch: CatchListener | null = null;
  private _onPhase: ((phase: HookPhase, hasOre: boolean) => void) | null = null;

  get phase(): HookPhase {
    return this._phase;
  }

  get busy(): boolean {
    return this._phase !== HookPhase.Aim;
  }

  get caught(): OreItem | null {
    return this._caught;
  }

  get angle(): number {
    return this._angle;
  }

  get ropeLength(): number {
    return this._length;
  }

  get remoteReturning(): boolean {
    return this._catchUp !== null;
  }

  get grabWorld(): Point {
    const reach = this._length + GRAB_EXTEND;
    return this.node.toWorld(Math.sin(this._angle) * reach, -Math.cos(this._angle) * reach);
  }

  get oreGripWorld(): Point {
    return this._look.gripWorld ?? this.grabWorld;
  }

  get pullSpeed(): number {
    if (!this._caught) return PULL_SPEED_EMPTY;
    return PULL_SPEED_LOADED / (1 + HOOK_WEIGHT_K * positiveOr(this._caught.weight, 0));
  }

  /** How fast the winch turns; 1 when it pulls an empty hook. */
  get windRate(): number {
    if (this._phase !== HookPhase.Pull) return this.busy ? 0.7 : 0;
    return this._remoteDriven
      ? Math.max(0.05, this._remotePullSpeed / HOOK_RETURN_SPEED_EMPTY)
      : Math.max(0.28, this.pullSpeed / PULL_SPEED_EMPTY);
  }

  private get _look(): HookLook {
    return this.node.ensure(HookLook);
  }

  // Setting up

  setMaxLength(length: number): void {
    this._maxLen = Math.max(200, length);
  }

  setRestLength(length: number): void {
    this._restLen = Math.max(20, length);
    if (!this.busy) this._pose(this._restLen);
  }

  setSpeedScale(scale: number): void {
    this._speedScale = clamp(scale, 0.2, 2.5);
  }

  /** The node's units per field unit, so that a shot crosses the field in the same time on any screen. */
  setShootUnitScale(scale: number): void {
    this._shootUnitScale = positiveOr(scale, 0) || null;
  }

  setSwingOffset(ms: number): void {
    this._swingOffsetMs = ms;
  }

  bindOres(provider: () => readonly OreItem[]): void {
    this._oresProvider = provider;
  }

  /** Hears when a local pull has ended, with or without an ore. */
  onCatch(listener: CatchListener): void {
    this._onCatch = listener;
  }

  onPhaseChange(listener: (phase: HookPhase, hasOre: boolean) => void): void {
    this._onPhase = listener;
  }

  setRemoteDriven(remoteDriven: boolean): void {
    if (remoteDriven === this._remoteDriven) return;
    this._remoteDriven = remoteDriven;
    this.reset();
  }

  // Playing

  /** False while the hook is out. */
  fire(): boolean {
    if (this.busy) return false;
    this._enter(HookPhase.Shoot, false);
    return true;
  }

  /** Back to rest at once, with an empty claw. */
  reset(): void {
    this._catchUp = null;
    this._remoteHasOre = false;
    this.attachCaught(null);
    this._pose(this._restLen);
    if (this.busy) this._enter(HookPhase.Aim, false);
  }

  /** Takes an ore into the claw, and puts the one that it held back onto the field. */
  attachCaught(ore: OreItem | null): void {
    if (ore !== this._caught) {
      this._caught?.releaseFromHook();
      this._caught = ore;
      if (ore?.isValid) {
        ore.mountToHook(this.node);
        ore.node.siblingIndex = this._look.head.siblingIndex;
      }
    }
    this._carry();
  }

  playBiteFx(kind: string): void {
    const isRock = /^(stone|copper)/.test(kind);
    MiningSfx.instance.play(isRock ? 'rock_break' : 'clamp');
    this._look.bite(this.grabWorld, isRock);
  }

  /** Shows what the server's hook does; `target` is its claw in world space, null while it swings. */
  applyRemotePose(
    angle: number,
    target: Point | null,
    phase: HookPhase,
    hasOre: boolean,
    speed = HOOK_RETURN_SPEED_EMPTY,
  ): void {
    if (!this._remoteDriven) return;
    const newAngle = Number.isFinite(angle) ? angle : this._angle;
    if (phase === HookPhase.Aim && this.busy && this._length > this._restLen + 1) {
      this._catchUpTo(newAngle);
      return;
    }
    const hasGotOre = hasOre && !this._remoteHasOre;
    this._catchUp = null;
    this._remoteHasOre = hasOre;
    this._remotePullSpeed = positiveOr(speed, HOOK_RETURN_SPEED_EMPTY);
    if (phase !== this._phase || (phase === HookPhase.Pull && hasGotOre)) this._enter(phase, hasOre);
    this._angle = newAngle;
    if (target) this._aimAt(target);
    else this._pose(this._restLen);
  }

  override update(seconds: number): void {
    if (this._remoteDriven) {
      this._stepCatchUp(seconds);
      return;
    }
    for (let left = Math.min(seconds, MAX_FRAME_SEC); left > 1e-5; left -= MAX_STEP_SEC) {
      const step = Math.min(left, MAX_STEP_SEC);
      if (this._phase === HookPhase.Aim) this._swing(step);
      else if (this._phase === HookPhase.Shoot) this._extend(step);
      else this._pull(step);
    }
  }

  /** The claw's skeleton has moved by now. */
  override lateUpdate(): void {
    this._carry();
  }

  private _swing(seconds: number): void {
    this._swingMs += seconds * 1000;
    this._angle = hookSwingAngleAt(this._swingMs + this._swingOffsetMs);
    this._pose(this._restLen);
  }

  private _extend(seconds: number): void {
    this._pose(this._length + HOOK_SHOOT_SPEED * (this._shootUnitScale ?? this._speedScale) * seconds);
    const claw = this.grabWorld;
    const ore = this._oresProvider().find(
      ({ worldPos, radius }) => Math.hypot(worldPos.x - claw.x, worldPos.y - claw.y) <= HOOK_RADIUS + radius,
    );
    if (ore) {
      this.attachCaught(ore);
      this.playBiteFx(ore.kind);
    }
    if (ore || this._length >= this._maxLen) this._enter(HookPhase.Pull, !!ore);
  }

  private _pull(seconds: number): void {
    this._pose(Math.max(this._restLen, this._length - this.pullSpeed * this._speedScale * seconds));
    if (this._length > this._restLen) return;
    const ore = this._caught;
    this.reset();
    this._onCatch?.(ore, ore?.coin ?? 0, this.oreGripWorld);
  }

  private _catchUpTo(aimAngle: number): void {
    const distance = this._length - this._restLen;
    const seconds = clamp(distance / Math.max(1, this._remotePullSpeed), 0.12, 0.32);
    this._catchUp = { speed: this._catchUp?.speed ?? distance / seconds, aimAngle };
    if (this._phase !== HookPhase.Pull) this._enter(HookPhase.Pull, this._remoteHasOre);
  }

  /** The ore stays in the claw afterwards: the board takes it out when it shows the gain. */
  private _stepCatchUp(seconds: number): void {
    if (!this._catchUp) return;
    const length = Math.max(this._restLen, this._length - this._catchUp.speed * seconds);
    if (length === this._restLen) {
      this._angle = this._catchUp.aimAngle;
      this._catchUp = null;
      this._remoteHasOre = false;
      this._enter(HookPhase.Aim, false);
    }
    this._pose(length);
  }

  /** The server's hook starts at the anchor, ours at rest length: near the winch the two are blended. */
  private _aimAt(target: Point): void {
    const { x, y } = this.node.toLocal(target.x, target.y);
    const distance = Math.hypot(x, y);
    if (!Number.isFinite(distance)) return;
    const restReach = this._restLen + GRAB_EXTEND;
    const share = Math.min(1, distance / (2 * restReach));
    const reach = distance + restReach * (1 - share) ** 2 * (1 + share);
    if (distance > 0.001) this._angle = Math.atan2(x, -y);
    this._pose(Math.max(this._restLen, reach - GRAB_EXTEND));
  }

  private _enter(phase: HookPhase, hasOre: boolean): void {
    this._phase = phase;
    if (phase === HookPhase.Aim) this._look.idle();
    else if (phase === HookPhase.Pull) this._look.close(hasOre);
    else {
      this._look.launch();
      MiningSfx.instance.play('shoot', 0.9);
    }
    this._onPhase?.(phase, hasOre);
  }

  private _pose(length: number): void {
    this._length = length;
    this._look.pose(this._angle, length);
  }

  private _carry(): void {
    if (this._caught?.isValid) this._caught.follow(this.oreGripWorld);
  }
}
