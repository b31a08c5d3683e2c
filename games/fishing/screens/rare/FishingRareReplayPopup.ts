/*
 * Opens the offer of another game, tells the opener when it is accepted, and closes on either
 * button.
 */
import { hideHostControls } from '#framework/room/host/hideHostControls';
import { BasePopup } from '#framework/ui/BasePopup';

/** Offers another game when its first fish will be a rare one. */
export class FishingRareReplayPopup extends BasePopup {
  override prefabPath = 'prefab/fishing/FishingRareReplayPopup';
  override panelFit = { height: 0.7, min: 1 };

  override onOpen(data?: { onReady?: () => void }): Promise<void> {
    hideHostControls(this, 'FishingRareReplayPopup');
    this.onTap('Close', () => this.closeSelf());
    this.onTap('Ready', () => {
      // Runs before the popup closes. An opener that passed no onReady gets a popup that merely
      // closes.
      data?.onReady?.();
      this.closeSelf();
    });
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    FishingRareReplayPopup: FishingRareReplayPopup;
  }
}
