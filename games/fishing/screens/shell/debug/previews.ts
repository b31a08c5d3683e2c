import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { FishingCountdownOverlay } from '#games/fishing/screens/countdown/FishingCountdownOverlay';
import { FishingEscapeOverlay } from '#games/fishing/screens/escape/FishingEscapeOverlay';
import { FishingReelPullTip } from '#games/fishing/screens/hud/tips/FishingReelPullTip';
import { FishingFishShadowHint } from '#games/fishing/screens/rare/FishingFishShadowHint';
import { FishingRareReplayPopup } from '#games/fishing/screens/rare/FishingRareReplayPopup';
import { FishingSettlePopup } from '#games/fishing/screens/settle/FishingSettlePopup';
import { showDebugDelayedFish, showDebugSpine } from './cardPreviews';
import { previewSkeleton } from './previewSkeleton';

const ui = () => App.instance.uiManager;

function replayPondEffect(): void {
  const { __pondFx } = globalThis as { __pondFx?: (options: { bgName: string; replay: boolean }) => unknown };
  if (__pondFx) __pondFx({ bgName: '西湖', replay: true });
  else console.warn('[FishingShellUi] __pondFx 未就绪，稍后重试西湖');
}

/** The developer's buttons by label, in their order. Each shows a screen without a match. */
export const previews: Record<string, () => unknown> = {
  必中稀有鱼: () => ui().open(FishingRareReplayPopup, { onReady: () => Toast.show('Mock：已准备再玩一局') }),
  鱼影: () => FishingFishShadowHint.toggleMock(),
  西湖: replayPondEffect,
  蓝钮: () => previewSkeleton('蓝钮', FishingUiPaths.spineButtonBlue),
  '拉!': () => FishingReelPullTip.show(),
  逃跑: () => FishingEscapeOverlay.show(),
  稀有SSS: () => showDebugSpine('rare_SSS'),
  鱼图延迟: showDebugDelayedFish,
  稀有SS: () => showDebugSpine('rare_SS'),
  稀有S: () => showDebugSpine('rare_S'),
  稀有A: () => showDebugSpine('rare_A'),
  low: () => showDebugSpine('low_level'),
  high: () => showDebugSpine('high_level'),
  结算有关系: () =>
    ui().open(FishingSettlePopup, { relation: 'friend', showDoubleBtn: false, nextRare: true }),
  结算无关系: () => ui().open(FishingSettlePopup, { relation: 'none', showDoubleBtn: true, nextRare: true }),
  倒计时: () => ui().open(FishingCountdownOverlay, { seconds: 5 }),
};
