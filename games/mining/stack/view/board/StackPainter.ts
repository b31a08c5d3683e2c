import type { Point } from '#engine/scene/geometry';
import type { Graphics } from '#engine/view/Graphics';
import type { StackBlock } from '#games/mining/stack/StackTypes';
import type { StackBoardLog } from './StackBoardLog';
import { ISO_HEIGHT, type StackCamera } from './StackCamera';

/** No shape may be larger, or lie further out: a damaged state must not cover the screen. */
export const LARGEST_SHAPE = 2000;
const FURTHEST_CORNER = 4096;
const GRID_REACH = 7;
const SLAB_THICKNESS = 46;

/** The colours of a box's right side, left side, top and outline. */
type Faces = readonly [string, string, string, string];

function facesOf(...rgb: number[]): Faces {
  const hex = (value: number) => Math.round(value).toString(16).padStart(2, '0');
  const shaded = (brightness: number) => `#${rgb.map((channel) => hex(channel * brightness)).join('')}`;
  return [shaded(0.66), shaded(0.81), shaded(1), shaded(0.46)];
}

const SLAB = facesOf(38, 54, 79);
const PILLAR = facesOf(163, 145, 224);
const LIGHT = facesOf(255, 246, 208);
const PALETTE = [
  facesOf(216, 162, 254),
  facesOf(255, 247, 212),
  facesOf(254, 146, 133),
  facesOf(253, 131, 177),
  facesOf(244, 205, 226),
  facesOf(255, 186, 59),
  facesOf(248, 239, 103),
];

/** How far a falling piece has come. `turn` is in radians, about the middle of its top face. */
export interface Fall {
  dx: number;
  dy: number;
  turn: number;
  opacity: number;
}

const AT_REST: Fall = { dx: 0, dy: 0, turn: 0, opacity: 255 };

/** Draws the shapes that the tower is made of. */
export class StackPainter {
  constructor(
    private readonly _pen: Graphics,
    private readonly _camera: StackCamera,
    private readonly _log: StackBoardLog,
  ) {}

  /** Begins a frame with the faint grid of the ground. */
  ground(): void {
    const at = (x: number, z: number) => this._camera.project(x, z, 0);
    this._pen.clear();
    for (let i = -GRID_REACH; i <= GRID_REACH; i++) {
      this._pen.line(...flat([at(i, -GRID_REACH), at(i, GRID_REACH)]));
      this._pen.line(...flat([at(-GRID_REACH, i), at(GRID_REACH, i)]));
    }
    this._pen.stroke('#6e92be', 1, 17);
  }

  block(block: StackBlock, fall = AT_REST): void {
    const faces = PALETTE.at((Math.round(block.level) - 1) % PALETTE.length)!;
    this._box(block, faces, ISO_HEIGHT * block.height, fall);
  }

  slab(foundation: StackBlock): void {
    this._box(foundation, SLAB, SLAB_THICKNESS, AT_REST);
  }

  /** One box from the ground up to a block's top face. */
  pillar(block: StackBlock): void {
    this._box(block, PILLAR, this._camera.heightOf(block), AT_REST);
  }

  /** Dims all that has been drawn before, and the room behind it. */
  darken(opacity: number): void {
    const [x, size] = [-FURTHEST_CORNER, 2 * FURTHEST_CORNER];
    this._pen.rect(x, x, size, size).fill('#0c0628', Math.round(opacity));
  }

  /** A block of light. */
  light(block: StackBlock, fall: Fall): void {
    this._box(block, LIGHT, ISO_HEIGHT * block.height, fall);
  }

  ring(block: StackBlock, grownBy: number, opacity: number): void {
    const outline = this._camera.faceOf(block, grownBy);
    if (isDrawable(outline)) this._pen.polygon(...flat(outline)).stroke('#a7ffe2', 2, opacity);
    else this._log.rejected('ring', block);
  }

  private _box(block: StackBlock, faces: Faces, thickness: number, { dx, dy, turn, opacity }: Fall): void {
    const centre = this._camera.centreOf(block);
    const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
    const top = this._camera.faceOf(block).map(({ x, y }) => ({
      x: centre.x + (x - centre.x) * cos - (y - centre.y) * sin + dx,
      y: centre.y + (x - centre.x) * sin + (y - centre.y) * cos + dy,
    }));
    const bottom = top.map(({ x, y }) => ({ x, y: y - thickness * this._camera.unitScale }));
    if (!isDrawable(top) || !isDrawable(bottom)) {
      this._log.rejected('box', block);
      return;
    }
    const side = (from: number, to: number) => flat([top[from]!, top[to]!, bottom[to]!, bottom[from]!]);
    const pen = this._pen;
    const outline = [top[3]!, top[2]!, top[1]!, bottom[1]!, bottom[0]!, bottom[3]!];
    pen.polygon(...flat(outline)).stroke(faces[3], 5, opacity);
    pen.polygon(...side(0, 1)).fill(faces[0], opacity);
    pen.polygon(...side(3, 0)).fill(faces[1], opacity);
    pen.polygon(...flat(top)).fill(faces[2], opacity);
    pen.stroke('#ffffff', 2, Math.round(0.45 * opacity));
  }
}

const flat = (points: Point[]) => points.flatMap(({ x, y }) => [x, y]);

function isDrawable(corners: Point[]): boolean {
  const fits = (values: number[]) =>
    values.every((value) => Math.abs(value) <= FURTHEST_CORNER) &&
    Math.max(...values) - Math.min(...values) <= LARGEST_SHAPE;
  return fits(corners.map(({ x }) => x)) && fits(corners.map(({ y }) => y));
}
