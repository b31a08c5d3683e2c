import { eachProgram } from '#framework/core/program';
import type { MiningSettleData } from '#games/mining/match/MiningSettleTypes';
import { untilClosed } from '#games/mining/popups/untilClosed';
import { MiningSettlePopup } from './MiningSettlePopup';

let pending: Promise<void> | undefined;
eachProgram(() => {
  pending = undefined;
});

/** Resolves when the settlement has closed. A call while one is pending joins it, and its data is ignored. */
export function openMiningSettle(data: MiningSettleData): Promise<void> {
  pending ??= untilClosed(MiningSettlePopup, data)
    .then(() => {})
    .finally(() => {
      pending = undefined;
    });
  return pending;
}
