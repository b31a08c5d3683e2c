import { merged, screensIn } from '#apps/collect';
import { roomGame } from '#apps/roomGame';
import type { GameProfile } from '#framework/core/GameProfile';
import { models } from '#games/fishing/models';
import { WEB_USE_TEST } from '#games/fishing/projectDef';

export const profile: Partial<GameProfile> = {
  ...roomGame,
  name: 'fishing',
  WEB_USE_TEST,
  // The garden's own, so on one origin the two games share their settings.
  storagePrefix: 'orlune_slg_',
  reportName: 'varno-fishing',
  strictAnswers: true,
  compatibleBrands: ['varno', 'krelvandor'],
  // The host's seats stay in sight behind most popups; those that cover them call the guard themselves.
  popupNativeUiHooks: null,
  needsWebGL2: true,
  firstScene: 'FishingRoom',
  toast: { centerOffset: -90, rewrite: (text) => text.replaceAll('钓鱼券', '入场券') },
  models,
  wantedFirst: ['fishing/spine/count_down', 'fishing/ui/hud'],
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
