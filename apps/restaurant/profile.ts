import type { GameProfile } from '#framework/core/GameProfile';

export const profile: Partial<GameProfile> = {
  storagePrefix: 'restaurant_',
  reportName: 'brasquel',
};
