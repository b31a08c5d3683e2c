const ALPHABET = [...'0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ'];
const MODULUS = 233_280;

/** A linear congruential generator, `GFM.RandomUtil`: the same seed gives the same sequence. */
export class SeededRandom {
  constructor(public seed: string | number = SeededRandom.getSeed()) {}

  /** Not seeded. Null for an empty list. */
  static arrayRand<T>(list: readonly T[]): T | null {
    return list[Math.floor(Math.random() * list.length)] ?? null;
  }

  static hashCode(text?: string | null, start = 0): number {
    return (text ?? '')
      .split('')
      .reduce((hash, unit) => (131 * hash + unit.charCodeAt(0)) % 19_260_817, start);
  }

  static getSeed(length = 8): string {
    return Array.from({ length }, () => SeededRandom.arrayRand(ALPHABET)).join('');
  }

  /** From 0 to below 1. */
  random(): number {
    const seed = typeof this.seed === 'string' ? SeededRandom.hashCode(this.seed) : this.seed;
    // Reduced first, so that the product is exact for a large seed and positive for a negative one.
    this.seed = (9301 * ((seed % MODULUS) + MODULUS) + 49_297) % MODULUS;
    return this.seed / MODULUS;
  }

  /** Both ends are included; with one argument, from 0 to it. */
  getInt(min: number, max?: number): number {
    if (max === undefined) return this.getInt(0, min);
    const first = Math.ceil(min);
    return first + Math.floor(this.random() * (Math.floor(max) - first + 1));
  }

  /** The upper end is left out; with one argument, from 0 to it. */
  getFloat(min: number, max?: number): number {
    return max === undefined ? this.getFloat(0, min) : min + this.random() * (max - min);
  }

  randWeightIdx(weights: readonly number[]): number {
    const drawn = this.getFloat(weights.reduce((sum, weight) => sum + weight, 0));
    let sum = 0;
    for (const [index, weight] of weights.entries()) {
      sum += weight;
      if (drawn < sum) return index;
    }
    return weights.length - 1;
  }

  /** In place. The last round moves nothing, but its draw belongs to the sequence. */
  shuffle<T>(list: T[]): T[] {
    for (let i = list.length - 1; i >= 0; i--) {
      const other = this.getInt(i);
      [list[i], list[other]] = [list[other] as T, list[i] as T];
    }
    return list;
  }
}
