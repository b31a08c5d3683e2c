import { merged, screensIn } from '#apps/collect';
import { roomGame } from '#apps/roomGame';
import type { GameProfile } from '#framework/core/GameProfile';
import { models } from '#games/restaurant/models';
import { WEB_USE_TEST } from '#games/restaurant/projectDef';

export const profile: Partial<GameProfile> = {
  ...roomGame,
  name: 'restaurant',
  WEB_USE_TEST,
  storagePrefix: 'restaurant_',
  reportName: 'brasquel',
  firstScene: 'RestaurantRoom',
  toast: { centerOffset: -90 },
  models,
  wantedFirst: ['guide', 'order', 'station', 'cook'].map((folder) => `restaurant/ui/${folder}`),
  userModel: 'restaurant',
  timedModels: ['cookEvent', 'cookSeatRoom'],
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
