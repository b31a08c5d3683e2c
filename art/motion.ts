import type { Key } from './skeleton';

type Turn = Key<[number]>;
type Pair = Key<[number, number]>;

/** Swings to and fro between two times, and comes to rest at the end. */
export function sway(degrees: number, from: number, to: number, period: number): Turn[] {
  const half = period / 2;
  const swings = Math.max(1, Math.floor((to - from) / half) - 1);
  const keys = Array.from({ length: swings }, (_, i): Turn => {
    const fading = Math.min(1, (swings - i) / 4);
    return [from + (i + 1) * half, (i % 2 ? degrees : -degrees) * fading];
  });
  return [[from, 0], ...keys, [to, 0]];
}

/** Springs up from a small size to its own, with a little too much swing. */
export const pop = (at: number, size = 1, seconds = 0.5, from = 0): Pair[] => [
  ...(at > 0 ? [[0, from, from, 'steady'] as Pair] : []),
  [at, from, from, 'fast'],
  [at + seconds * 0.45, size * 1.14, size * 1.22],
  [at + seconds * 0.72, size * 1.03, size * 0.93],
  [at + seconds, size, size],
];
