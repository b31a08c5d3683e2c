import type { GameProfile } from '#framework/core/GameProfile';
import { QUALITY_TUNING } from '#framework/core/quality/QualityTuning';

export const profile: Partial<GameProfile> = {
  storagePrefix: 'mining_',
  reportName: 'varno-mining',
  qualityTuning: { ...QUALITY_TUNING, discardDtSec: 1 },
};
