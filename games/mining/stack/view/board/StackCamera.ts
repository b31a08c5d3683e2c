import type { Point } from '#engine/scene/geometry';
import { lerp } from '#framework/core/helpers/numbers';
import type { StackBlock } from '#games/mining/stack/StackTypes';

/** Board units for one unit of the tower: sideways, and upwards for a block's height. */
export const ISO_WIDTH = 58;
export const ISO_HEIGHT = 82;

const LEAST_ZOOM = 0.78;

/** The isometric projection of the tower. It zooms out as the tower grows, and then follows its top. */
export class StackCamera {
  x = 0;
  y = 0;
  zoom = 1;
  /** The visible band, in board units. */
  bottom = -720;
  top = 720;
  compact = false;
  baseOverride: number | null = null;

  /** Where the foundation's top face lies while the camera is at rest. */
  get baseY(): number {
    return this.baseOverride ?? this.bottom + (this.compact ? 326 : 415);
  }

  get unitScale(): number {
    return this._baseScale * this.zoom;
  }

  reset(): void {
    this.x = 0;
    this.y = 0;
    this.zoom = 1;
  }

  follow(top: StackBlock, blockHeight: number, seconds: number): void {
    const share = 1 - Math.exp(-7 * Math.max(0, seconds));
    const layer = blockHeight * ISO_HEIGHT;
    const towerHeight = (top.level + 1) * layer * this._baseScale + 108;
    const room = this._upperLimit - this.baseY;
    this.zoom = lerp(this.zoom, towerHeight <= room ? 1 : Math.max(LEAST_ZOOM, room / towerHeight), share);
    this.x = lerp(this.x, ISO_WIDTH * (top.x - top.z) * this.unitScale, share);
    this.y = lerp(this.y, Math.max(0, top.level * layer * this.unitScale - this._rise), share);
  }

  project(x: number, z: number, elevation: number): Point {
    return {
      x: ISO_WIDTH * (x - z) * this.unitScale - this.x,
      y: ((ISO_WIDTH / 2) * (x + z) + elevation) * this.unitScale - this.y + this.baseY,
    };
  }

  /** The middle of a block's top face. */
  centreOf(block: StackBlock): Point {
    return this.project(block.x, block.z, elevationOf(block));
  }

  /** The corners of a block's top face: front, right, back and left. */
  faceOf(block: StackBlock, grownBy = 0): Point[] {
    const [x, z] = [(block.width + grownBy) / 2, (block.depth + grownBy) / 2];
    const corner = (dx: number, dz: number) => this.project(block.x + dx, block.z + dz, elevationOf(block));
    return [corner(-x, -z), corner(x, -z), corner(x, z), corner(-x, z)];
  }

  /** How far a block's top face is above the ground, which stays in its place when the camera goes up. */
  heightOf(block: StackBlock): number {
    return elevationOf(block) - this.y / this.unitScale;
  }

  sees(block: StackBlock): boolean {
    return this.heightOf(block) > 0 && this.centreOf(block).y < this._upperLimit;
  }

  private get _baseScale(): number {
    return this.compact ? 0.84 : 1;
  }

  private get _upperLimit(): number {
    return this.top - (this.compact ? 30 : 640);
  }

  /** How high the tower grows before the camera goes up with it. */
  private get _rise(): number {
    return this.compact
      ? Math.max(0, this._upperLimit - 120 - this.baseY)
      : Math.max(60, this.top - 790 - this.baseY);
  }
}

const elevationOf = ({ level, height }: StackBlock) => level * height * ISO_HEIGHT;
