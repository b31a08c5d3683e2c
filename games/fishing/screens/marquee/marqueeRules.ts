/** When and where the marquee's banners fly. Times are milliseconds of the wall clock unless they say otherwise. */

export const ROWS = 3;
export const STAGGER_MS = 150;
const MOST_WAITING = 6;

export const rowY = (row: number) => -167 - 88 * row;

/** The queue with one more at its end. A flood drops the oldest. */
export const enqueued = <T>(queue: readonly T[], hit: T): T[] => [...queue, hit].slice(-MOST_WAITING);

/** How long a banner stands still: the busier the marquee, the shorter. `taken` counts its own row too. */
export function holdSeconds(waiting: number, taken: number): number {
  if (waiting >= 2 || taken === ROWS) return 0.25;
  return waiting > 0 || taken > 1 ? 0.35 : 1;
}

/** The pictures that spell a damage, or a healing with a minus; none for nothing. */
export function glyphsOf(damage: number): string[] {
  const whole = Math.floor(damage);
  return whole ? [whole < 0 ? 'minus' : 'plus', ...String(Math.abs(whole))] : [];
}
