/*
 * Runs a timer and an animation side by side for the last seconds before a match. The timer alone
 * decides when the count ends; the animation may load late or not at all. Each start or close
 * takes a new mark from `_begin`, and work that holds an older mark does nothing.
 */
import { Game } from '#engine/scene/Game';
import { Skeleton } from '#engine/view/Skeleton';
import { latest } from '#framework/core/helpers/latest';
import { clamp } from '#framework/core/helpers/numbers';
import { BaseUI } from '#framework/ui/BaseUI';
import { loadAnimation } from '#framework/ui/loadAnimation';
import { UILayer } from '#framework/ui/UILayer';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';

export const COUNTDOWN_SECONDS = 5;

/** Counts the last seconds before a match and closes itself. */
export class FishingCountdownOverlay extends BaseUI {
  override layer: UILayer = UILayer.Popup;
  override prefabPath: string = FishingUiPaths.prefabCountdownOverlay;
  private _onFinished?: () => void;
  private readonly _begin = latest();

  override onOpen(data?: { seconds?: number; onFinished?: () => void }): void {
    super.onOpen(data);
    this._onFinished = data?.onFinished;
    this.play(data?.seconds);
  }

  override onClose(): void {
    // Makes the running count stale, so that closing early doesn't call `_onFinished` later.
    this._begin();
    FishingSfxService.instance.stop('countdown');
    super.onClose();
  }

  /** Starts to count, also anew. The animation joins in when it has come, and ends with the count. */
  play(seconds = COUNTDOWN_SECONDS): void {
    const isLatest = this._begin();
    // Whole seconds from 1 to 5: 7.8 becomes 5, and 0 becomes 1.
    const left = clamp(Math.floor(seconds), 1, COUNTDOWN_SECONDS);
    const end = Game.running.time + left;
    FishingSfxService.instance.play('countdown');
    this.after(left, () => {
      if (!isLatest()) return;
      // Closes first, so the callback runs after the overlay has been told to go.
      this.closeSelf();
      this._onFinished?.();
    });
    const spine = this.node.find('Spine')!.ensure(Skeleton);
    void loadAnimation(spine, FishingUiPaths.spineCountdown, ['count_down'], 'FishingCountdown').then(
      (name) => {
        // Skips what the count has already used up. With a 5-second animation and 2.6 seconds
        // left, it starts at 2.4.
        if (isLatest()) spine.play(name, false, spine.durationOf(name) - (end - Game.running.time));
      },
    );
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    FishingCountdownOverlay: FishingCountdownOverlay;
  }
}
