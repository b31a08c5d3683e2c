import { perGame } from '#engine/scene/perGame';
import type { MiningSettleData } from '#games/mining/match/MiningSettleTypes';
import { untilClosed } from '#games/mining/popups/untilClosed';
import { MiningSettlePopup } from './MiningSettlePopup';

const stateOfGame = perGame((): { pending?: Promise<void> } => ({}));

/** Resolves when the settlement has closed. A call while one is pending joins it, and its data is ignored. */
export function openMiningSettle(data: MiningSettleData): Promise<void> {
  const state = stateOfGame();
  state.pending ??= untilClosed(MiningSettlePopup, data)
    .then(() => {})
    .finally(() => delete state.pending);
  return state.pending;
}
