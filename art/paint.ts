import type { Shapes } from './recipes';

/** A fill or line colour: six hex digits after "#", eight with opacity, or a gradient made here. */
export type Paint = string;

/**
 * A gradient's id spells out the gradient: equal ids are equal gradients, whatever picture they stand in,
 * and `svg` can write the definitions from the drawing alone.
 */
const gradient = (kind: string, numbers: number[], colours: readonly string[]): Paint =>
  `url(#${[kind, ...numbers, ...colours.map((colour) => colour.slice(1))].join('_')})`;

/** From top to bottom: the usual fill, since light comes from above. */
export const down = (...colours: string[]): Paint => gradient('down', [], colours);

/** From left to right: trunks, poles and whatever else is round about an upright axis. */
export const across = (...colours: string[]): Paint => gradient('across', [], colours);

/** From the upper left to the lower right: facets and flat sides. */
export const slant = (...colours: string[]): Paint => gradient('slant', [], colours);

/** A round body lit from the upper left. */
export const ball = (...colours: string[]): Paint => gradient('ball', [35, 28, 85], colours);

/** From the middle outwards. Ending in a colour with opacity 00 it makes a glow. */
export const glow = (...colours: string[]): Paint => gradient('ball', [50, 50, 50], colours);

/** From the foot upwards: petals, which are deep at the heart. */
export const petal = (...colours: string[]): Paint => gradient('ball', [50, 95, 100], colours);

const axes: Record<string, string> = {
  down: 'x1="0" y1="0" x2="0" y2="1"',
  across: 'x1="0" y1="0" x2="1" y2="0"',
  slant: 'x1="0" y1="0" x2="1" y2="1"',
};

function definition(id: string): string {
  const [kind = '', ...rest] = id.split('_');
  const numbers = kind === 'ball' ? rest.splice(0, 3).map((n) => Number(n) / 100) : [];
  const stops = rest
    .map((colour, i) => `<stop offset="${i / Math.max(1, rest.length - 1)}" stop-color="#${colour}"/>`)
    .join('');
  if (kind !== 'ball') return `<linearGradient id="${id}" ${axes[kind]}>${stops}</linearGradient>`;
  const [cx, cy, r] = numbers;
  return `<radialGradient id="${id}" cx="${cx}" cy="${cy}" r="${r}">${stops}</radialGradient>`;
}

/** A whole SVG picture of the given size in pixels. `box` is the part of the drawing that it shows. */
export function svg(
  width: number,
  height: number,
  box: { x: number; y: number; width: number; height: number },
  shapes: Shapes,
): string {
  const ids = new Set(
    Array.from(shapes.matchAll(/url\(#((?:down|across|slant|ball)_[^)]+)\)/g), (m) => m[1]!),
  );
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" preserveAspectRatio="none"` +
    ` viewBox="${box.x} ${box.y} ${box.width} ${box.height}">` +
    `<defs>${Array.from(ids, definition).join('')}</defs>${shapes}</svg>`
  );
}

/** The same shapes with every colour passed through `change`. */
export const recoloured = (shapes: Shapes, change: (colour: string) => string): Shapes =>
  shapes.replace(/(?<=[#_])[0-9a-f]{6}(?=([0-9a-f]{2})?[_")])/g, (digits) => change(`#${digits}`).slice(1));
