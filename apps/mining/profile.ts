import { merged, screensIn } from '#apps/collect';
import { roomGame } from '#apps/roomGame';
import type { GameProfile } from '#framework/core/GameProfile';
import { QUALITY_TUNING } from '#framework/core/quality/QualityTuning';
import { models } from '#games/mining/models';
import { WEB_USE_TEST } from '#games/mining/projectDef';
import { matchLooks } from '#games/mining/resources/matchLooks';

export const profile: Partial<GameProfile> = {
  ...roomGame,
  name: 'mining',
  WEB_USE_TEST,
  storagePrefix: 'mining_',
  reportName: 'varno-mining',
  firstScene: 'MiningRoom',
  toast: { centerOffset: -90 },
  awaitOnOpen: true,
  wantedFirst: Object.values(matchLooks).flat(),
  models,
  userModel: 'mining',
  screens: screensIn(
    import.meta.glob(
      '/games/mining/**/*{Popup,PopupView,Dialog,Screen,UI,HUD,Panel,Overlay,Card,Bar,Btn,Mask}.ts',
      { eager: true },
    ),
  ),
  prefabs: merged(
    import.meta.glob('/{framework,games/mining,apps/mining}/**/*.prefab.ts', {
      eager: true,
      import: 'prefabs',
    }),
  ),
  texts: merged(import.meta.glob('/games/mining/**/*.texts.ts', { eager: true, import: 'texts' })),
  qualityTuning: { ...QUALITY_TUNING, discardDtSec: 1 },
};
