import { type Fields, firstOf, isRecord, toNumber, toText } from '#framework/core/helpers/record';
import type { MineTier } from '#games/mining/match/MiningChallengePolicy';

/** Readers for what a room state says of the stacking stage. */

export interface StackingResult {
  instanceId: string;
  score: number;
  layers: number;
  maxCombo: number;
  comboScore: number;
}

/** An exact whole number of at least 0; anything else is undefined, not rounded. */
export function exactCount(value: unknown): number | undefined {
  const number = toNumber(value, -1);
  return Number.isSafeInteger(number) && number >= 0 ? number : undefined;
}

/** The usable tiers, one for each mine, by rising score. */
export function readMineTiers(entries: unknown[]): MineTier[] {
  const tiers: MineTier[] = [];
  for (const entry of entries.filter(isRecord)) {
    const mineId = exactCount(firstOf(entry, 'mine_id', 'mineId'));
    const minScore = exactCount(firstOf(entry, 'min_score', 'minScore'));
    const name = toText(firstOf(entry, 'mine_name', 'mineName'));
    if (!mineId || !name || minScore === undefined || tiers.some((tier) => tier.mineId === mineId)) continue;
    tiers.push({ id: String(mineId), mineId, name, minScore });
  }
  return tiers.sort((a, b) => a.minScore - b.minScore || a.mineId - b.mineId);
}

export function readStackingResult(result: Fields): StackingResult {
  const count = (...names: string[]) => exactCount(firstOf(result, ...names)) ?? 0;
  return {
    instanceId: toText(firstOf(result, 'instance_id', 'instanceId')),
    score: count('score'),
    layers: count('layers'),
    maxCombo: count('max_combo', 'maxCombo'),
    comboScore: count('combo_score', 'comboScore'),
  };
}
