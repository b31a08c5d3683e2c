/** A mine that a stack score unlocks. Lists of tiers are ordered by rising `minScore`. */
export interface MineTier {
  id: string;
  mineId: number;
  name: string;
  minScore: number;
}

/** Without a host; online the room state brings its own list, and an empty one stays empty. */
export const MINING_CHALLENGE_TIERS: readonly MineTier[] = [
  { id: 'stone', mineId: 1, name: '石场', minScore: 0 },
  { id: 'copper', mineId: 2, name: '铜矿区', minScore: 10 },
  { id: 'silver', mineId: 3, name: '银矿区', minScore: 28 },
  { id: 'gold', mineId: 4, name: '金矿区', minScore: 55 },
  { id: 'diamond', mineId: 5, name: '钻石矿区', minScore: 105 },
];

export const STACK_TOTAL_SECONDS = 60;
export const STACK_TURN_SECONDS = 5;
export const MINING_ROUND_SECONDS = 300;
export const MATCH_COUNTDOWN_SECONDS = 5;

/** The last tier that the score reaches; the first tier when it reaches none. */
export function miningTierForScore(
  score: number,
  tiers: readonly MineTier[] = MINING_CHALLENGE_TIERS,
): MineTier | undefined {
  const points = Number.isFinite(score) ? Math.max(0, score) : 0;
  return tiers.filter((tier) => tier.minScore <= points).at(-1) ?? tiers[0];
}

export function nextMiningTier(
  tier: MineTier | undefined,
  tiers: readonly MineTier[] = MINING_CHALLENGE_TIERS,
): MineTier | undefined {
  const index = tiers.findIndex(({ id }) => id === tier?.id);
  return index < 0 ? undefined : tiers[index + 1];
}
