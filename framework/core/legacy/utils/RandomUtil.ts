/** From above 0 to below 1. */
const aboveZero = (): number => Math.random() || aboveZero();

/** Draws from the platform's random source. `GFM.RandomUtil` is not this, but a `SeededRandom`. */
export const RandomUtil = {
  /** Both ends are included. */
  randomInt: (min: number, max: number): number => min + Math.floor(Math.random() * (max - min + 1)),

  randomFloat: (min: number, max: number): number => min + Math.random() * (max - min),

  /** By the Box–Muller transform. */
  randomNormal: (mean = 0, deviation = 1): number =>
    Math.sqrt(-2 * Math.log(aboveZero())) * Math.cos(2 * Math.PI * aboveZero()) * deviation + mean,

  randomPick: <T>(list: readonly T[]): T | undefined => list[RandomUtil.randomInt(0, list.length - 1)],

  /** A shuffled copy. */
  shuffle<T>(list: readonly T[]): T[] {
    const copy = [...list];
    for (let i = copy.length - 1; i > 0; i--) {
      const other = RandomUtil.randomInt(0, i);
      [copy[i], copy[other]] = [copy[other] as T, copy[i] as T];
    }
    return copy;
  },

  /** Undefined unless there is a weight for each item. */
  weightedRandom<T>(items: readonly T[], weights: readonly number[]): T | undefined {
    if (items.length !== weights.length) return undefined;
    let left = Math.random() * weights.reduce((sum, weight) => sum + weight, 0);
    for (const [index, weight] of weights.entries()) {
      left -= weight;
      if (left <= 0) return items[index];
    }
    return items.at(-1);
  },

  randomSample: <T>(list: readonly T[], count: number): T[] => RandomUtil.shuffle(list).slice(0, count),

  randomBool: (probability = 0.5): boolean => Math.random() < probability,

  randomColor: (): string => `#${RandomUtil.randomInt(0, 0xffffff).toString(16).padStart(6, '0')}`,

  /** Version 4, but no secret. `crypto.randomUUID` is missing in pages that aren't served over HTTPS. */
  uuid: (): string =>
    'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) =>
      (place === 'x' ? RandomUtil.randomInt(0, 15) : RandomUtil.randomInt(8, 11)).toString(16),
    ),
};
