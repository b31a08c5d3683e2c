import type { GameProfile } from '#framework/core/GameProfile';

export const profile: Partial<GameProfile> = {
  storagePrefix: 'mining_',
  reportName: 'varno-mining',
};
