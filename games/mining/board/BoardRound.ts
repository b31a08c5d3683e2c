import type { MiningRoundResult } from './MiningRoundResult';

/** The rules behind the board: those of a round on this device, or the mirror of a server's. */
export interface BoardRound {
  /** Lays out the ores. With seconds of 0 or less no clock runs. */
  start(seconds: number): void;
  update(): void;
  tap(): void;
  stopClock(): void;
  /** Forgets the returns and the end that were waiting for their animations. */
  dropPending(): void;
  result(): MiningRoundResult;
}

/** What a round tells the board. */
export interface RoundListener {
  tick(secondsLeft: number): void;
  /** By slot; null while they aren't known. */
  coins(coins: readonly number[] | null): void;
  ended(how: 'timeout' | 'cleared'): void;
}
