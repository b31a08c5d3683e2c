import { createHash } from 'node:crypto';
import type { Paint } from './paint';
import type { Shapes } from './recipes';

/** An outline: its paint, width and dashes. Three units is the usual width for a thing about 100 units tall. */
export type Line = readonly [paint: Paint, width?: number, dashes?: string];

const painted = (fill: Paint, [paint, width = 3, dashes]: Line = ['none']) =>
  paint === 'none'
    ? `fill="${fill}"`
    : `fill="${fill}" stroke="${paint}" stroke-width="${width}" stroke-linejoin="round" stroke-linecap="round"${dashes ? ` stroke-dasharray="${dashes}"` : ''}`;

/** Rounds what ends up in the markup, so that pictures stay small and equal on every machine. */
const n = (value: number) => Math.round(value * 100) / 100;

/** Puts shapes somewhere, scaled and turned (degrees, clockwise) about their own (0, 0). */
export function at(
  x: number,
  y: number,
  shapes: Shapes,
  scale: number | [x: number, y: number] = 1,
  turn = 0,
): Shapes {
  const size = typeof scale === 'number' ? [scale, scale] : scale;
  const more = `${turn ? ` rotate(${n(turn)})` : ''}${size[0] === 1 && size[1] === 1 ? '' : ` scale(${size.map(n).join(' ')})`}`;
  return `<g transform="translate(${n(x)} ${n(y)})${more}">${shapes}</g>`;
}

/** A closed or open form from SVG path commands. */
export const path = (d: string, fill: Paint, line?: Line): Shapes =>
  `<path d="${d}" ${painted(fill, line)}/>`;

/** A stroke without a fill: stalks, ropes, mouths, creases. */
export const stroke = (d: string, paint: Paint, width = 3): Shapes => path(d, 'none', [paint, width]);

export const circle = (x: number, y: number, r: number, fill: Paint, line?: Line): Shapes =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" ${painted(fill, line)}/>`;

export const ellipse = (x: number, y: number, rx: number, ry: number, fill: Paint, line?: Line): Shapes =>
  `<ellipse cx="${n(x)}" cy="${n(y)}" rx="${n(rx)}" ry="${n(ry)}" ${painted(fill, line)}/>`;

/** A rectangle with round corners about (x, y). */
export const box = (
  x: number,
  y: number,
  w: number,
  h: number,
  r: number,
  fill: Paint,
  line?: Line,
): Shapes =>
  `<rect x="${n(x - w / 2)}" y="${n(y - h / 2)}" width="${n(w)}" height="${n(h)}" rx="${n(Math.min(r, w / 2, h / 2))}" ${painted(fill, line)}/>`;

/** See-through shapes; overlapping parts don't show. */
export const faded = (opacity: number, shapes: Shapes): Shapes => `<g opacity="${opacity}">${shapes}</g>`;

/** Only what lies inside `outline`, which is one shape of any fill. */
export function clipped(outline: Shapes, shapes: Shapes): Shapes {
  const id = `clip-${createHash('md5').update(outline).digest('hex').slice(0, 10)}`;
  return `<clipPath id="${id}">${outline}</clipPath><g clip-path="url(#${id})">${shapes}</g>`;
}

/** The same shape again and again around (0, 0): petals, rays, spikes. */
export const around = (count: number, shapes: Shapes, turn = 0): Shapes =>
  Array.from({ length: count }, (_, i) => at(0, 0, shapes, 1, turn + (i * 360) / count)).join('');

/** One drawing for each item, in order. */
export const each = <T>(items: readonly T[], draw: (item: T, index: number) => Shapes): Shapes =>
  items.map(draw).join('');

/** The soft shadow of something that stands on the ground at (0, 0). */
export const shade = (rx: number, ry = rx * 0.3, opacity = 0.2): Shapes =>
  faded(opacity, ellipse(0, 0, rx, ry, '#23401a'));

/** A white gleam on a glossy surface. */
export const gleam = (d: string, opacity = 0.5): Shapes => faded(opacity, path(d, '#ffffff'));

/** Dots at fixed but uneven places inside a box about (0, 0): freckles, seeds, specks, grass. */
export function scattered(
  count: number,
  w: number,
  h: number,
  draw: (index: number) => Shapes,
  seed = 1,
): Shapes {
  // The golden ratio and its like spread points evenly without a pattern that the eye would find.
  const spread = (i: number, step: number) => ((i + seed) * step) % 1;
  return Array.from({ length: count }, (_, i) =>
    at((spread(i, 0.618034) - 0.5) * w, (spread(i, 0.7548777) - 0.5) * h, draw(i)),
  ).join('');
}

/** A picture cut out like a sticker, with a rim: for icons on busy or equally coloured ground. */
export function sticker(shapes: Shapes, width = 5, rim = '#ffffff'): Shapes {
  const id = `rim_${width}_${rim.slice(1)}`;
  // A blurred silhouette, made sharp again where a tenth of it is left, is the same form grown by `width`.
  const grown = `<feGaussianBlur in="SourceAlpha" stdDeviation="${n(width * 0.8)}"/><feComponentTransfer><feFuncA type="linear" slope="14" intercept="-0.97"/></feComponentTransfer>`;
  return (
    `<filter id="${id}" x="-25%" y="-25%" width="150%" height="150%" color-interpolation-filters="sRGB">${grown}` +
    `<feComposite in2="SourceAlpha" operator="over" result="grown"/><feFlood flood-color="${rim}"/><feComposite in2="grown" operator="in"/>` +
    `<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter><g filter="url(#${id})">${shapes}</g>`
  );
}
