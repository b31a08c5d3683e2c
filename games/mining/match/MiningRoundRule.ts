export interface MiningRoundProgress {
  mapPlaced: boolean;
  aliveOres: number;
  busyHooks: number;
}

/** A local round is cleared when nothing is left on the field or on its way up. */
export function shouldEndMiningRound({ mapPlaced, aliveOres, busyHooks }: MiningRoundProgress): boolean {
  return mapPlaced && Number.isFinite(aliveOres) && aliveOres <= 0 && !(busyHooks > 0);
}
