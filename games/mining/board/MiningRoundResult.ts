import type { CaughtOre, MiningPlayerResult } from '#games/mining/match/MiningSettleTypes';

/** What a round brought in. Ores, coin and silver are the player's own; for a spectator, both players' together. */
export interface MiningRoundResult {
  ores: CaughtOre[];
  coin: number;
  silver: number;
  /** In the order of the slots. */
  players: MiningPlayerResult[];
  spectator: boolean;
}

export function sumOf(items: readonly { coin: number; silver?: number }[], field: 'coin' | 'silver'): number {
  return items.reduce((sum, item) => sum + (item[field] ?? 0), 0);
}
