import { MINING_CHALLENGE_TIERS, type MineTier } from '#games/mining/match/MiningChallengePolicy';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';

/** The mines that a tower can unlock. Online only the server's count, even if it has named none. */
export function mineTiers(): readonly MineTier[] {
  return MINING_LOCAL_MOCK ? MINING_CHALLENGE_TIERS : dataCenter().mining.mineTiers;
}
