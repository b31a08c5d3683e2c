import { merged, screensIn } from '#apps/collect';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import type { GameProfile } from '#framework/core/GameProfile';
import { models } from '#games/fishing/models';

export const profile: Partial<GameProfile> = {
  name: 'fishing',
  // The garden's own, so on one origin the two games share their settings.
  storagePrefix: 'orlune_slg_',
  reportName: 'varno-fishing',
  strictAnswers: true,
  firstScene: 'FishingRoom',
  toast: { centerOffset: -90, rewrite: (text) => text.replaceAll('钓鱼券', '入场券') },
  hostEvents: { LoginSuccess: () => ApiConfig.init() },
  models,
  userModel: 'fishing',
  screens: screensIn(
    import.meta.glob(
      '/games/fishing/**/*{Popup,PopupView,Dialog,Screen,UI,HUD,Panel,Overlay,Card,Bar,Btn,Mask}.ts',
      { eager: true },
    ),
  ),
  prefabs: merged(
    import.meta.glob('/{framework,games/fishing,apps/fishing}/**/*.prefab.ts', {
      eager: true,
      import: 'prefabs',
    }),
  ),
  texts: merged(import.meta.glob('/games/fishing/**/*.texts.ts', { eager: true, import: 'texts' })),
};
