import { clear, colour, mix, type Tone, tone } from './colours';
import { type FlowerName, flowers } from './flowers';
import { down, slant } from './paint';
import type { Shapes } from './recipes';
import { at, box, circle, clipped, each, ellipse, type Line, path, stroke } from './shapes';

// Houses stand on the tilted ground of the plots, where two steps aside are one step down. We see the wall
// to the lower left, which has the light, and the one to the lower right.

type Point = readonly [x: number, y: number];

const form = (...points: Point[]) => `M${points.map((point) => point.join(' ')).join('L')}Z`;
const between = (a: Point, b: Point, share: number): Point => [
  a[0] + (b[0] - a[0]) * share,
  a[1] + (b[1] - a[1]) * share,
];
const up = ([x, y]: Point, height: number): Point => [x, y - height];

/** Corners of a rectangle on the ground, `a` wide along the left wall and `b` along the right one. */
const corners = (a: number, b: number) => ({
  left: [-(a + b) / 2, (b - a) / 4] as Point,
  front: [(a - b) / 2, (a + b) / 4] as Point,
  right: [(a + b) / 2, (a - b) / 4] as Point,
  back: [(b - a) / 2, -(a + b) / 4] as Point,
});

/** Lays a flat drawing onto a wall. Its (0, 0) is the middle of the wall's foot. */
const onWall = (side: 'left' | 'right', [x, y]: Point, shapes: Shapes): Shapes =>
  `<g transform="matrix(1 ${side === 'left' ? 0.5 : -0.5} 0 1 ${x} ${y})">${shapes}</g>`;

interface Walls {
  /** Lengths of the left and the right wall, seen from the side, and their height. */
  a: number;
  b: number;
  height: number;
  of?: Tone;
  /** What is on the walls: doors, windows, planks. Drawn flat, upwards from the middle of the wall's foot. */
  left?: Shapes;
  right?: Shapes;
}

/** Two walls around a footprint whose middle is (0, 0). */
export function walls({ a, b, height, of = tone.milk, left = '', right = '' }: Walls): Shapes {
  const at = corners(a, b);
  const [light, full, deep] = of;
  const line: Line = [deep, 3];
  return (
    path(
      form(at.left, at.front, up(at.front, height), up(at.left, height)),
      down(light, mix(light, full, 0.7)),
      line,
    ) +
    path(
      form(at.front, at.right, up(at.right, height), up(at.front, height)),
      down(mix(light, full, 0.8), mix(full, deep, 0.3)),
      line,
    ) +
    onWall('left', between(at.left, at.front, 0.5), left) +
    onWall('right', between(at.front, at.right, 0.5), right)
  );
}

interface Roof {
  a: number;
  b: number;
  /** Height of the eaves above the ground, and of the ridge above the eaves. */
  eaves: number;
  height: number;
  of?: Tone;
  /** How far it stands out over the walls. */
  over?: number;
  /** A tent comes to a point; a gable has a ridge along the left wall. */
  shape?: 'tent' | 'gable';
  /** The wall below a gable. */
  wall?: Tone;
}

/** A round beam through some points. */
const beam = (points: Point[], [light, full, deep]: Tone, width: number): Shapes => {
  const way = `M${points.map((point) => point.join(' ')).join('L')}`;
  return (
    stroke(way, deep, width + 5) + stroke(way, full, width) + at(0, -1.2, stroke(way, light, width / 2.5))
  );
};

const atticWindow = (wall: Tone): Shapes =>
  circle(0, 0, 8, slant('#dff6ff', '#8fd0f2'), [wall[2], 2.5]) + stroke('M0 -6 V6 M-6 0 H6', wall[0], 2);

/** A tiled roof for `walls` of the same lengths. */
export function roof({
  a,
  b,
  eaves,
  height,
  of = tone.red,
  over = 12,
  shape = 'gable',
  wall = tone.milk,
}: Roof): Shapes {
  const at = corners(a + over * 2, b + over * 2);
  const inner = corners(a, b);
  const [left, front, right, back] = [at.left, at.front, at.right, at.back].map((point) =>
    up(point, eaves),
  ) as [Point, Point, Point, Point];
  const [light, full, deep] = of;
  const line: Line = [deep, 3];
  // Rows of round tiles, each row half a tile further than the one below.
  const tiles = (from: Point, to: Point, fromTop: Point, toTop: Point) =>
    each([0.18, 0.39, 0.6, 0.81], (share, row) => {
      const [start, end] = [between(from, fromTop, share), between(to, toTop, share)];
      const count = Math.max(1, Math.round(Math.abs(end[0] - start[0]) / 19));
      const [dx, dy] = [(end[0] - start[0]) / count, (end[1] - start[1]) / count];
      const shift = row % 2 ? -0.5 : 0;
      const [sagX, sagY] = [(from[0] + to[0] - fromTop[0] - toTop[0]) * 0.07, 10];
      const arcs = `q${dx / 2 + sagX} ${dy / 2 + sagY} ${dx} ${dy}`.repeat(count + 1);
      const rim = (lift: number) => `M${start[0] + dx * shift} ${start[1] + dy * shift - lift}${arcs}`;
      return clipped(
        path(form(from, to, toTop, fromTop), colour.white),
        stroke(rim(2.5), clear(colour.white, 0.35), 2) + stroke(rim(0), clear(deep, 0.55), 2.4),
      );
    });
  const edge = (from: Point, to: Point) =>
    path(form(from, to, up(to, -7), up(from, -7)), mix(full, deep, 0.7), line);
  if (shape === 'tent') {
    const top: Point = up([0, 0], eaves + height);
    return (
      edge(left, front) +
      edge(front, right) +
      path(form(left, front, top), slant(light, full), line) +
      tiles(left, front, top, top) +
      path(form(front, right, top), down(full, mix(full, deep, 0.5)), line) +
      tiles(front, right, top, top)
    );
  }
  const [near, far] = [up(between(front, right, 0.5), height), up(between(left, back, 0.5), height)];
  const peak = up(between(inner.front, inner.right, 0.5), eaves + height - over * 0.4);
  return (
    path(
      form(up(inner.front, eaves), up(inner.right, eaves), peak),
      down(mix(wall[0], wall[1], 0.8), wall[1]),
      [wall[2], 3],
    ) +
    onWall('right', up(between(inner.front, inner.right, 0.5), eaves + height * 0.32), atticWindow(wall)) +
    edge(left, front) +
    path(form(left, front, near, far), slant(light, full), line) +
    tiles(left, front, far, near) +
    beam([far, near], of, 7) +
    beam([up(front, -3), up(near, -2), up(between(near, right, 0.92), -3)], tone.milk, 7)
  );
}

/** Boards side by side, `w` wide and `h` high, standing on (0, 0). */
export const planks = (w: number, h: number, of: Tone = tone.wood, board = 18): Shapes => {
  const count = Math.max(1, Math.round(w / board));
  return (
    path(`M${-w / 2} 0 V${-h} H${w / 2} V0Z`, down(of[0], of[1]), [of[2], 2.5]) +
    each(
      Array.from({ length: count - 1 }, (_, i) => -w / 2 + ((i + 1) * w) / count),
      (x) => stroke(`M${x} ${-h + 2} V-2`, clear(of[2], 0.5), 2.2),
    )
  );
};

/** A door with a round top, standing on (0, 0). */
export const door = (w = 34, h = 58, of: Tone = tone.wood): Shapes => {
  const outline = (grow: number) =>
    `M${-w / 2 - grow} 0 V${-h + w / 2} A${w / 2 + grow} ${w / 2 + grow} 0 0 1 ${w / 2 + grow} ${-h + w / 2} V0Z`;
  return (
    path(outline(5), of[2], [mix(of[2], colour.ink, 0.4), 2]) +
    path(outline(0), down(of[0], of[1]), [of[2], 2]) +
    stroke(`M0 ${-h + 4} V-2`, clear(of[2], 0.6), 2) +
    circle(w * 0.26, -h * 0.4, 3, tone.gold[1], [tone.gold[2], 1.5])
  );
};

/** A window about (0, 0), with a box of flowers below if wanted. */
export const pane = (w = 36, h = 36, frame: Tone = tone.milk, flower?: FlowerName): Shapes =>
  box(0, 0, w, h, 7, frame[1], [frame[2], 2.5]) +
  box(0, 0, w - 9, h - 9, 3, slant('#dff6ff', '#8fd0f2'), [frame[2], 2]) +
  stroke(`M0 ${-h / 2 + 5} V${h / 2 - 5} M${-w / 2 + 5} 0 H${w / 2 - 5}`, frame[0], 3.5) +
  (flower
    ? each([-1, 0, 1], (i) => at(i * w * 0.32, h / 2 + 1, flowers[flower](), 0.17)) +
      box(0, h / 2 + 9, w + 8, 10, 4, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 2.2])
    : '');

/** A striped awning that hangs down from (0, 0). */
export const awning = (w: number, h = 26, of: Tone = tone.red): Shapes => {
  const count = Math.max(3, Math.round(w / 16));
  const step = w / count;
  return each(
    Array.from({ length: count }, (_, i) => i),
    (i) => {
      const x = -w / 2 + i * step;
      const strip: Tone = i % 2 ? tone.milk : of;
      return path(
        `M${x} 0 H${x + step} V${h - step / 2} A${step / 2} ${step / 2} 0 0 1 ${x} ${h - step / 2}Z`,
        down(strip[0], strip[1]),
        [i % 2 ? of[2] : strip[2], 2],
      );
    },
  );
};

/** A wooden board to hang words on; the words are a label's. */
export const board = (w: number, h: number, of: Tone = tone.wood): Shapes =>
  box(0, 3, w, h, 10, of[2]) +
  box(0, 0, w, h, 10, down(of[0], of[1]), [of[2], 3]) +
  box(0, 0, w - 10, h - 10, 6, 'none', [clear('#fff0cf', 0.5), 2]) +
  each([-1, 1], (side) => circle(side * (w / 2 - 8), 0, 2.6, of[2]));

/** A basin of water on the tilted ground, `w` wide. */
export const basin = (w: number, height = 18, rim: Tone = tone.stone): Shapes => {
  const [rx, ry] = [w / 2, w / 4];
  const side = path(
    `M${-rx} 0 V${height} A${rx} ${ry} 0 0 0 ${rx} ${height} V0Z`,
    slant(rim[0], rim[1], rim[2]),
    [rim[2], 3],
  );
  const water = ellipse(0, 2, rx - 11, ry - 6, down(tone.water[1], tone.water[0]), [tone.water[2], 2.5]);
  return (
    side +
    ellipse(0, 0, rx, ry, down(rim[0], mix(rim[0], rim[1], 0.6)), [rim[2], 3]) +
    clipped(ellipse(0, 0, rx - 10, ry - 5, colour.white), ellipse(0, 0, rx, ry, rim[2]) + water)
  );
};
