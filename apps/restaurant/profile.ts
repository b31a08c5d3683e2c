import { merged, screensIn } from '#apps/collect';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import type { GameProfile } from '#framework/core/GameProfile';
import { models } from '#games/restaurant/models';

export const profile: Partial<GameProfile> = {
  name: 'restaurant',
  storagePrefix: 'restaurant_',
  reportName: 'brasquel',
  firstScene: 'RestaurantRoom',
  toast: { centerOffset: -90 },
  hostEvents: { LoginSuccess: () => ApiConfig.init() },
  models,
  userModel: 'restaurant',
  screens: screensIn(
    import.meta.glob(
      '/games/restaurant/**/*{Popup,PopupView,Dialog,Screen,UI,HUD,Panel,Overlay,Card,Bar,Btn,Mask}.ts',
      { eager: true },
    ),
  ),
  prefabs: merged(
    import.meta.glob('/{framework,games/restaurant,apps/restaurant}/**/*.prefab.ts', {
      eager: true,
      import: 'prefabs',
    }),
  ),
  texts: merged(import.meta.glob('/games/restaurant/**/*.texts.ts', { eager: true, import: 'texts' })),
};
