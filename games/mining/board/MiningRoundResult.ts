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
