import { seededRandom } from '#apps/host/server/random';

/** Random choices that a seed repeats. */
export class Dice {
  /** From 0 up to 1, with few digits, which keeps scripts short. */
  readonly share = () => Math.floor(this._random() * 1000) / 1000;
  private readonly _random: () => number;

  constructor(seed: number) {
    this._random = seededRandom(seed * 7919);
  }

  chance(share: number): boolean {
    return this._random() < share;
  }

  below(limit: number): number {
    return Math.floor(this._random() * limit);
  }

  oneOf<T>(choices: readonly T[]): T {
    return choices[this.below(choices.length)]!;
  }

  weighted<T>(choices: T[], weightOf: (choice: T) => number): T {
    const weights = choices.map(weightOf);
    let left = this._random() * weights.reduce((sum, weight) => sum + weight, 0);
    return choices.find((_, i) => {
      left -= weights[i]!;
      return left < 0;
    })!;
  }
}
