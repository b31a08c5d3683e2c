import type { GameProfile } from '#framework/core/GameProfile';

export const profile: Partial<GameProfile> = {
  // The garden's own, so on one origin the two games share their settings.
  storagePrefix: 'orlune_slg_',
  reportName: 'varno-fishing',
  strictAnswers: true,
};
