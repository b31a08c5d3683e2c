import { type Fields, listOf } from '#framework/core/helpers/record';

type Pair = readonly [number, number];

/** The levels at which features open, where a server would say so. None does, so the fallbacks hold. */
export class RemoteConfig {
  static _entryLevelConfig: Fields | undefined;

  static async init(): Promise<void> {}

  static getMonopolyLevel(fallback: Pair): Pair {
    return pairOf('monopoly_level') ?? fallback;
  }

  static getMillLevel(fallback: Pair): Pair {
    return pairOf('mill_level') ?? fallback;
  }
}

function pairOf(name: string): Pair | undefined {
  const [first, second] = listOf(RemoteConfig._entryLevelConfig, name);
  return Number.isFinite(first) && Number.isFinite(second) ? ([first, second] as Pair) : undefined;
}
