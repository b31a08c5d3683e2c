/*
 * Shows and hides the shadow teaser through one Overlay per program, and sends its isWanted flag
 * to the host after each change, and again when the prefab fails to load.
 */
import { GFM } from '#framework/core/GFM';
import { eachProgram } from '#framework/core/program';
import { EWebGameEvent, StageEvent } from '#games/fishing/messages';
import { Overlay } from '#games/fishing/ui/Overlay';

export const SHADOW_HINT_PREFAB = 'prefab/fishing/FishingFishShadowHint';

let overlay: Overlay;
eachProgram(() => {
  overlay = new Overlay(SHADOW_HINT_PREFAB, () => {
    console.warn('[FishingFishShadowHint] prefab 加载失败');
    FishingFishShadowHint.resync();
  });
});

/** The teaser of a rare fish: its shadow in the pond. The host is told whenever it comes or goes. */
export class FishingFishShadowHint {
  static async show(): Promise<void> {
    // Awaited only after resync, so that the host hears of the teaser at once and not when its
    // loading ends.
    const shown = overlay.show();
    FishingFishShadowHint.resync();
    await shown;
  }

  static hide(): void {
    overlay.hide();
    FishingFishShadowHint.resync();
  }

  static resync(): void {
    GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.GAME_STAGE, {
      event: StageEvent.fishing_rare_shadow_visible,
      eventData: JSON.stringify({ visible: overlay.isWanted }),
    });
  }

  static toggleMock(): void {
    if (overlay.isWanted) FishingFishShadowHint.hide();
    else void FishingFishShadowHint.show();
  }
}
