/** Light top, full middle, deep foot. The deep one is also the outline. */
export type Tone = readonly [light: string, full: string, deep: string];

/** Colours with a job of their own. */
export const colour = {
  white: '#ffffff',
  /** The darkest line there is: eyes, small signs. Never black. */
  ink: '#5b3a29',
  text: '#7a4a2a',
  cream: '#fff6df',
  /** The rim of cream-coloured things. */
  line: '#c9884a',
  /** Blush on cheeks, tongues, inner ears. */
  blush: '#ff9d9d',
} as const;

/** Every colour family of the suite. Pick from here; a picture with a colour of its own looks like a guest. */
export const tone = {
  leaf: ['#b4e66a', '#63b93f', '#3f8a35'],
  pine: ['#8fd08a', '#3f9a63', '#24684a'],
  lime: ['#e6f59a', '#b3d94a', '#76a02c'],
  soil: ['#b97f53', '#94603d', '#5d3722'],
  wood: ['#f0c48a', '#c98a4e', '#8f5a30'],
  bark: ['#c99a6c', '#9a6a45', '#694328'],
  gold: ['#ffe98f', '#ffb52e', '#d97e12'],
  orange: ['#ffd08a', '#ff9a3c', '#cf6418'],
  red: ['#ff9a78', '#f0523f', '#b02c2f'],
  rose: ['#ffa094', '#ee4545', '#9c1f2b'],
  pink: ['#ffc0d6', '#ff6fa3', '#c93f78'],
  blush: ['#ffe3ec', '#ffb3cd', '#dc6f99'],
  violet: ['#ddc8ff', '#a37bf0', '#6b45bd'],
  blue: ['#c4ecff', '#5fb9f0', '#2c7dbd'],
  indigo: ['#b9c4ff', '#6f7fe8', '#3f4cae'],
  water: ['#c5f3ff', '#74d3f4', '#3fa9dd'],
  teal: ['#b5f2df', '#4cc9ac', '#23897a'],
  stone: ['#e6e9f2', '#a9b2c8', '#6c7690'],
  slate: ['#8792b0', '#5a6482', '#363f58'],
  cream: ['#fffaf0', '#ffe7bd', '#c9884a'],
  milk: ['#ffffff', '#fff3e0', '#d9b78c'],
  night: ['#8a6aa8', '#5a4a8a', '#382d60'],
} as const satisfies Record<string, Tone>;

const channels = (hex: string) => [1, 3, 5].map((i) => Number.parseInt(hex.slice(i, i + 2), 16));
const hex = (values: number[]) =>
  `#${values
    .map((value) =>
      Math.round(Math.min(255, Math.max(0, value)))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;

/** A colour on the way from one to another; `share` 0 is the first. */
export function mix(from: string, to: string, share: number): string {
  const target = channels(to);
  return hex(channels(from).map((value, i) => value + (target[i]! - value) * share));
}

/** The same colour, partly see-through: `opacity` from 0 to 1. */
export const clear = (of: string, opacity: number): string =>
  of +
  Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0');

/** How a colour looks on something switched off: its lightness only, slightly cool. */
export function grey(of: string): string {
  const [r, g, b] = channels(of) as [number, number, number];
  const light = 0.3 * r + 0.59 * g + 0.11 * b;
  return hex([light * 0.94 + 8, light * 0.95 + 9, light + 10]);
}

/** A tone pushed towards another colour, all three steps alike. */
export const tinted = (of: Tone, towards: string, share: number): Tone => [
  mix(of[0], towards, share),
  mix(of[1], towards, share),
  mix(of[2], towards, share),
];
