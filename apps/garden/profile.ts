import { merged, screensIn } from '#apps/collect';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { legacyServices } from '#framework/core/legacy/legacyServices';
import { QualityManager } from '#framework/core/quality/QualityManager';
import { ReportManager } from '#framework/core/reports/ReportManager';
import { DEV_LANG, WEB_USE_TEST } from '#games/garden/farmDef';
import { hostEvents, pushes } from '#games/garden/hostEvents';
import { startJankMonitor } from '#games/garden/jankMonitor';
import { models } from '#games/garden/models';
import { RemoteConfig } from '#games/garden/RemoteConfig';
import { SceneName } from '#games/garden/SceneName';

export const profile: Partial<GameProfile> = {
  name: 'garden',
  storagePrefix: 'orlune_slg_',
  reportName: 'Lunthar',
  createReporter: () => new ReportManager(),
  WEB_USE_TEST,
  firstSteps: { '画质设置 QualityManager.init': () => QualityManager.init() },
  startSteps: { 'JankMonitor.start': startJankMonitor },
  lastSteps: {
    '配置表 ConfigManager.loadAll': () => App.instance.configManager.loadAll(),
    '网络 NetManager.init': () => App.instance.netManager.init(),
    // The game doesn't wait for it.
    'RemoteConfig.init': () =>
      void RemoteConfig.init().catch((error) => console.warn('[App] RemoteConfig init failed:', error)),
  },
  bootLabels: {
    load: 'App 组件 onLoad（管理器即将创建）',
    handshake: '原生鉴权 ApiConfig.init（等用户信息）',
    texts: '多语言加载 i18n/',
    end: '业务启动 startGame 结束（即将切 DaDuzaru）',
  },
  hostMessageNeeds: 'type',
  legacyServices,
  strictAnswers: true,
  loginTokenFirst: 'answer',
  designSize: [828, 1840],
  firstScene: SceneName.Entry,
  mainScene: SceneName.DaDuzaru,
  sceneBundles: { [SceneName.Battle]: ['battle'] },
  secondSceneSwitch: 'fails',
  language: DEV_LANG,
  models,
  wantedFirst: ['spine/daduzaru/flowers', 'daduzaru/flowers'],
  userModel: 'user',
  lastingModels: ['config', 'signMic'],
  hostEvents,
  pushes,
  toast: { repeats: true },
  // A short screen shows more of the garden, at a smaller scale; popups keep their share of its width.
  popupFit: { height: 0.88 },
  screens: screensIn(
    import.meta.glob(
      '/games/garden/**/*{Popup,PopupView,Dialog,Screen,UI,HUD,Panel,Overlay,Card,Bar,Btn,Mask,Tip}.ts',
      { eager: true },
    ),
  ),
  prefabs: merged(
    import.meta.glob('/{framework,games/garden,apps/garden}/**/*.prefab.ts', {
      eager: true,
      import: 'prefabs',
    }),
  ),
  texts: merged(import.meta.glob('/games/garden/**/*.texts.ts', { eager: true, import: 'texts' })),
};
