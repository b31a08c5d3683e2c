type Curve = (t: number) => number;

const flip =
  (curve: Curve): Curve =>
  (t) =>
    1 - curve(1 - t);
const both =
  (curve: Curve): Curve =>
  (t) =>
    t < 0.5 ? curve(2 * t) / 2 : 1 - curve(2 - 2 * t) / 2;

const quad: Curve = (t) => t * t;
const cubic: Curve = (t) => t * t * t;
const sine: Curve = (t) => 1 - Math.cos((t * Math.PI) / 2);
const back: Curve = (t) => t * t * (2.70158 * t - 1.70158);

export const easings = {
  linear: (t: number) => t,
  quadIn: quad,
  quadOut: flip(quad),
  quadInOut: both(quad),
  cubicIn: cubic,
  cubicOut: flip(cubic),
  cubicInOut: both(cubic),
  sineIn: sine,
  sineOut: flip(sine),
  sineInOut: both(sine),
  backIn: back,
  backOut: flip(back),
} satisfies Record<string, Curve>;

export type Easing = keyof typeof easings;
