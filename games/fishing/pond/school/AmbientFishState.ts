/*
 * Moves one fish through the school's area, frame by frame, and keeps its position, heading, tilt
 * and speed for whoever draws it. Each swim() steers towards a random target, turns away from near
 * edges, derives speed and roll from the turn, and moves the fish on. The position is then held
 * within the bounds before the depth is worked out, as the water's height depends on x and z.
 * Depth passes through three stages: the home depth, a base depth drawn around it with each
 * target, and a centre depth that eases after the base.
 */
import { MathUtils, Vector3 } from 'three';
import { randomBetween } from '#framework/core/helpers/numbers';
import type { WaterPlane } from '#games/fishing/pond/water/WaterPlane';

const { clamp, degToRad, radToDeg, euclideanModulo, inverseLerp, lerp } = MathUtils;

/** Where and how the school swims: world units, degrees and seconds. The area narrows as the camera's view does. */
export const SCHOOL = {
  farZ: 180,
  nearZ: 2050,
  farHalfX: 2050,
  nearHalfX: 900,
  speedMin: 130,
  speedMax: 320,
  turnSpeed: 72,
  minDepth: 90,
  maxDepth: 300,
};
type SchoolArea = typeof SCHOOL;
const { turnSpeed } = SCHOOL;
/** However it bobs, a fish stays so far below the surface. */
export const LEAST_DEPTH = 60;
/** How far a fish may overshoot the area. */
const MARGIN = 40;
const MOST_ROLL = 22;

/**
 * Half the area's width at a depth into the scene. Midway, at z 1115, it is 1475; beyond either
 * edge it keeps that edge's width.
 */
export const halfXAt = ({ farZ, nearZ, farHalfX, nearHalfX }: SchoolArea, z: number) =>
  lerp(farHalfX, nearHalfX, clamp(inverseLerp(farZ, nearZ, z), 0, 1));

/** Points lean towards the far edge, where the area is wider. */
function randomPoint(area: SchoolArea, point: Vector3): void {
  const far = area.farZ + 80;
  // The exponent pulls the draw towards 0: a draw of 0.5 becomes 0.38 and gives z 931 instead of
  // 1145. The max keeps the range from turning round if the area gets very short.
  point.z = lerp(far, Math.max(far + 1, area.nearZ - 20), Math.random() ** 1.4);
  point.x = randomBetween(-1, 1) * Math.max(40, halfXAt(area, point.z));
}

/** One fish of the school, wandering from one random target to the next. */
export class AmbientFishState {
  readonly pos = new Vector3();
  readonly target = new Vector3();
  /**
   * A new value shows from the next target on, when the base depth is drawn anew.
   */
  homeDepth: number;
  readonly cruiseSpeed = randomBetween(SCHOOL.speedMin, SCHOOL.speedMax);
  speed = this.cruiseSpeed;
  /** 0 heads towards the viewer, 90 to the right. Not wrapped. */
  yaw = randomBetween(0, 360);
  pitch = 0;
  roll = 0;

  private readonly _water: WaterPlane;
  /**
   * Kept by reference and read at each use, so changed bounds reach a fish that is already
   * swimming.
   */
  private readonly _area: SchoolArea;
  private readonly _speedHz = randomBetween(0.18, 0.42);
  private readonly _bobAmp = randomBetween(8, 22);
  private readonly _bobSpeed = randomBetween(0.45, 1);
  private _speedPhase = randomBetween(0, 2 * Math.PI);
  private _bobPhase = randomBetween(0, 2 * Math.PI);
  private _turnBoost = 0;
  private _retargetLeft = 0;
  private _baseDepth = 0;
  private _centerDepth: number;

  constructor(water: WaterPlane, area: SchoolArea) {
    this._water = water;
    this._area = area;
    this.homeDepth = randomBetween(area.minDepth, area.maxDepth);
    randomPoint(area, this.pos);
    this._pickTarget();
    // Starting at the base depth spares the fish a dive in its first moments.
    this._centerDepth = this._baseDepth;
    this.pos.y = water.yAt(this.pos.x, this.pos.z) - this._centerDepth;
  }

  swim(seconds: number): void {
    // Both the turn and the sinking are divided by the time step below, so it must not be zero.
    if (seconds <= 0) return;
    const { pos, target } = this;
    this._retargetLeft -= seconds;
    if (this._retargetLeft <= 0 || Math.hypot(target.x - pos.x, target.z - pos.z) < 160) this._pickTarget();
    const turned = this._steerYaw(radToDeg(Math.atan2(target.x - pos.x, target.z - pos.z)), seconds);
    this._steerAwayFromEdges(seconds);

    // The share of the full turning rate, from -1 to 1. Turns made to avoid the edges are not in
    // it, so they cause neither roll nor boost.
    const turning = turned / seconds / turnSpeed;
    this._turnBoost = clamp(this._turnBoost + (Math.abs(turning) > 0.35 ? 2.4 : -1.5) * seconds, 0, 1);
    this._speedPhase += seconds * this._speedHz * 2 * Math.PI;
    const pulse = 1 + 0.28 * Math.sin(this._speedPhase);
    // Speed peaks just before the brake sets in: at cruise speed 200 and an even pulse, a boost of
    // 0.8 gives 304, a boost of 1 only 280.5.
    const brake = this._turnBoost > 0.8 ? 0.85 : 1;
    this.speed = this.cruiseSpeed * pulse * (1 + 0.65 * this._turnBoost) * brake;
    this.roll = lerp(this.roll, clamp(-turning, -1, 1) * MOST_ROLL, Math.min(1, 3 * seconds));

    pos.x += Math.sin(degToRad(this.yaw)) * this.speed * seconds;
    pos.z += Math.cos(degToRad(this.yaw)) * this.speed * seconds;
    this._clampToArea();
    this._dive(seconds);
  }

  /** After the school's depths were changed. */
  keepInBand(): void {
    // The centre depth is left alone, so the fish glides into the new band instead of jumping.
    this.homeDepth = this._inBand(this.homeDepth);
    this._baseDepth = this._inBand(this._baseDepth);
  }

  private _inBand(depth: number): number {
    return clamp(depth, this._area.minDepth, this._area.maxDepth);
  }

  private _pickTarget(): void {
    randomPoint(this._area, this.target);
    this._retargetLeft = randomBetween(2.5, 6.5);
    this._baseDepth = this._inBand(this.homeDepth + randomBetween(-40, 40));
  }

  /** Turns the short way for so long at most, and says by how much. */
  private _steerYaw(wanted: number, seconds: number): number {
    const most = turnSpeed * seconds;
    // Wraps the difference into -180 to 180. From yaw 350 to a wanted 10 it is 20, not -340; in
    // 0.1 seconds the fish turns 7.2 of that.
    const turned = clamp(euclideanModulo(wanted - this.yaw + 180, 360) - 180, -most, most);
    this.yaw += turned;
    return turned;
  }

  private _steerAwayFromEdges(seconds: number): void {
    const { x, z } = this.pos;
    const { farZ, nearZ } = this._area;
    // Grows from 0 at z 2002 to 1 at the near edge. The stretched time lets the fish turn back 1.4
    // to 3.2 times as fast as it steers to its target, so the edge wins.
    const near = (z - (nearZ - 48)) / 48;
    const far = (farZ + 120 - z) / 120;
    if (near > 0) this._steerYaw(180, seconds * (1.4 + 1.8 * Math.min(near, 1)));
    else if (far > 0) this._steerYaw(0, seconds * (1.6 + 2 * Math.min(far, 1)));
    if (Math.abs(x) > halfXAt(this._area, z) - 120) this._steerYaw(-90 * Math.sign(x), seconds * 2);
  }

  /** A fish that heads out of the area bounces off its bound. */
  private _clampToArea(): void {
    const { pos, _area: area } = this;
    const z = clamp(pos.z, area.farZ - MARGIN, area.nearZ + MARGIN);
    const mostX = halfXAt(area, z) + MARGIN;
    const x = clamp(pos.x, -mostX, mostX);
    if (z === pos.z && x === pos.x) return;
    // Mirrors the heading only if it points outwards, or a fish already on its way back would be
    // turned out again. At the near bound a yaw of 30 becomes 150, which keeps its sideways part.
    if ((pos.z - z) * Math.cos(degToRad(this.yaw)) > 0) this.yaw = 180 - this.yaw;
    if ((pos.x - x) * Math.sin(degToRad(this.yaw)) > 0) this.yaw = -this.yaw;
    pos.set(x, pos.y, z);
    if (this._retargetLeft < 1.2) this._pickTarget();
  }

  private _dive(seconds: number): void {
    // Closes about the whole gap's worth per second, less as it shrinks; the cap prevents
    // overshooting in a long step.
    const sunk = (this._baseDepth - this._centerDepth) * Math.min(1, seconds);
    this._centerDepth += sunk;
    this._bobPhase += this._bobSpeed * seconds;
    const depth = Math.max(LEAST_DEPTH, this._centerDepth + Math.sin(this._bobPhase) * this._bobAmp);
    this.pos.y = this._water.yAt(this.pos.x, this.pos.z) - depth;
    // Follows the sinking but not the bobbing: 30 units a second at speed 200 tilt the fish by
    // about 8.5 degrees. The floor of 40 keeps a slow fish from tipping steeply.
    this.pitch = clamp(radToDeg(Math.atan2(sunk / seconds, Math.max(40, this.speed))), -10, 10);
  }
}
