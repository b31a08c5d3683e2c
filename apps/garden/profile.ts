import type { GameProfile } from '#framework/core/GameProfile';

export const profile: Partial<GameProfile> = {
  storagePrefix: 'orlune_slg_',
  reportName: 'Lunthar',
  hostMessageNeeds: 'type',
  strictAnswers: true,
  loginTokenFirst: 'answer',
};
