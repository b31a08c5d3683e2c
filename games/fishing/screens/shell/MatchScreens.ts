import { Game } from '#engine/scene/Game';
import { secondsUntil } from '#framework/core/serverClock';
import { closeScreen } from '#framework/ui/closeScreen';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase, isMatchPlaying } from '#games/fishing/core/FishingPhase';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import {
  COUNTDOWN_SECONDS,
  FishingCountdownOverlay,
} from '#games/fishing/screens/countdown/FishingCountdownOverlay';
import { ESCAPE_PREFAB } from '#games/fishing/screens/escape/FishingEscapeOverlay';
import { FishingPlayHUD } from '#games/fishing/screens/hud/FishingPlayHUD';
import { MARQUEE_PICTURES } from '#games/fishing/screens/marquee/FishingHitMarquee.prefab';
import { openScreen } from './openScreen';

/** What a match shows without waiting for it. */
const SHOWN_IN_MATCH = [
  FishingUiPaths.prefabPlayHUD,
  FishingUiPaths.prefabTurnTip,
  FishingUiPaths.prefabReelPullTip,
  ...MARQUEE_PICTURES,
  FishingUiPaths.prefabFishResult,
  FishingUiPaths.spineRareWindow,
  FishingUiPaths.spineHighLevel,
  ESCAPE_PREFAB,
  FishingUiPaths.spineFishRun,
  FishingUiPaths.prefabSettlePopup,
];

/** Opens and closes the screens that come and go with a phase: the countdown and the play HUD. */
export class MatchScreens {
  private _lastPhase: FishingPhase | null = null;

  sync(model: FishingModel): void {
    const { phase } = model;
    const previous = this._lastPhase;
    if (phase === previous) return;
    this._lastPhase = phase;

    if (phase === FishingPhase.Countdown) {
      void Game.running.assets.prepare(SHOWN_IN_MATCH);
      const seconds = countdownSeconds(model, previous);
      void openScreen(FishingCountdownOverlay, '倒计时打开失败', { seconds });
    } else {
      void closeScreen(FishingCountdownOverlay);
    }

    if (isMatchPlaying(phase)) {
      void openScreen(FishingPlayHUD, 'PlayHUD 打开失败', { hp: model.hp, hpMax: model.hpMax });
    } else {
      void closeScreen(FishingPlayHUD);
    }
  }

  async closeAll(): Promise<void> {
    await Promise.all([closeScreen(FishingCountdownOverlay), closeScreen(FishingPlayHUD)]);
  }
}

/** Who saw the players get ready counts in full, whatever the device's clock says; a latecomer counts the rest. */
function countdownSeconds({ phaseEndAt }: FishingModel, previous: FishingPhase | null): number {
  if (previous === FishingPhase.Ready || phaseEndAt <= 0) return COUNTDOWN_SECONDS;
  return secondsUntil(phaseEndAt);
}
