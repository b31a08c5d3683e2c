import { compareDecimal } from '#framework/core/helpers/record';

/**
 * Ids and sequence numbers come as numbers, texts or big integers. As decimal text they stay exact and can be
 * compared at any length; "" means that there is none.
 */
export function wireIntKey(value: unknown): string {
  if (typeof value === 'number') return Number.isFinite(value) ? String(BigInt(Math.trunc(value))) : '';
  const text = String(value ?? '').trim();
  return text.startsWith('[object') ? '' : text;
}

/** The number that a key denotes; NaN when there is none. */
export function wireNs(value: unknown): number {
  const key = wireIntKey(value);
  return key === '' ? Number.NaN : Number(key);
}

function compareWireKeys(a: string, b: string): number {
  return a.startsWith('-') || b.startsWith('-') ? Number(a) - Number(b) : compareDecimal(a, b);
}

/** Tells new messages from repeated and overtaken ones by their sequence numbers. */
export class WireOrder {
  /** The number of the last message taken, "" before the first. */
  last = '';

  /** Below, at or above 0: before, at or after the last one taken. Without a number it always comes after. */
  compare(seq: unknown): number {
    const key = wireIntKey(seq);
    return key && this.last ? compareWireKeys(key, this.last) : 1;
  }

  /** Moves on to a message, unless it isn't new. */
  take(seq: unknown): boolean {
    if (this.compare(seq) <= 0) return false;
    this.last = wireIntKey(seq) || this.last;
    return true;
  }
}
