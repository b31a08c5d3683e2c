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
    void this.play(data?.seconds);
  }

  override onClose(): void {
    this._begin();
    FishingSfxService.instance.stop('countdown');
    super.onClose();
  }

  /** Starts to count, also anew. */
  async play(seconds = COUNTDOWN_SECONDS): Promise<void> {
    const isLatest = this._begin();
    const left = clamp(Math.floor(seconds), 1, COUNTDOWN_SECONDS);
    const spine = this.node.find('Spine')!.ensure(Skeleton);
    const name = await loadAnimation(
      spine,
      FishingUiPaths.spineCountdown,
      ['count_down'],
      'FishingCountdown',
    );
    if (!isLatest() || !this.isValid) return;
    // The animation ends with the count.
    spine.play(name, false, spine.durationOf(name) - left);
    FishingSfxService.instance.play('countdown');
    this.after(left, () => {
      if (!isLatest()) return;
      this.closeSelf();
      this._onFinished?.();
    });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    FishingCountdownOverlay: FishingCountdownOverlay;
  }
}
