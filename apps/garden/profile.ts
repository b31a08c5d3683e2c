import { merged, screensIn } from '#apps/collect';
import type { GameProfile } from '#framework/core/GameProfile';
import { QualityManager } from '#framework/core/quality/QualityManager';
import { ReportManager } from '#framework/core/reports/ReportManager';
import { screensToCome } from '#games/garden/ComingSoonScreen';
import { DEV_LANG } from '#games/garden/farmDef';
import { hostEvents, pushes } from '#games/garden/hostEvents';
import { startJankMonitor } from '#games/garden/jankMonitor';
import { models } from '#games/garden/models';

export const profile: Partial<GameProfile> = {
  name: 'garden',
  storagePrefix: 'orlune_slg_',
  reportName: 'Lunthar',
  createReporter: () => new ReportManager(),
  startSteps: {
    '画质设置 QualityManager.init': () => QualityManager.init(),
    'JankMonitor.start': startJankMonitor,
  },
  hostMessageNeeds: 'type',
  strictAnswers: true,
  loginTokenFirst: 'answer',
  designSize: [828, 1840],
  firstScene: 'Entry',
  language: DEV_LANG,
  models,
  hostEvents,
  pushes,
  toast: { repeats: true },
  screens: {
    ...screensToCome,
    ...screensIn(
      import.meta.glob(
        '/games/garden/**/*{Popup,PopupView,Dialog,Screen,UI,HUD,Panel,Overlay,Card,Bar,Btn,Mask}.ts',
        { eager: true },
      ),
    ),
  },
  prefabs: merged(
    import.meta.glob('/{framework,games/garden,apps/garden}/**/*.prefab.ts', {
      eager: true,
      import: 'prefabs',
    }),
  ),
  texts: merged(import.meta.glob('/games/garden/**/*.texts.ts', { eager: true, import: 'texts' })),
};
