/** The value, kept between the two bounds. */
export const clamp = (value: number, low: number, high: number): number =>
  Math.min(high, Math.max(low, value));

/** Linear interpolation: `from` at share 0, `to` at share 1. */
export const lerp = (from: number, to: number, share: number): number => from + (to - from) * share;

export const randomBetween = (low: number, high: number): number => lerp(low, high, Math.random());
