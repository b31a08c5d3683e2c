import { build } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { BasePopup } from '#framework/ui/BasePopup';
import { showWaitingSign } from '#framework/ui/showWaitingSign';

/** A popup that waits unseen for its data and then stands there complete, without an animation. */
export abstract class LoadFirstPopupBase extends BasePopup {
  /** Hides the popup and swallows all touches until `loading` has settled. Check `isClosing` afterwards. */
  protected async hiddenWhile<T>(loading: Promise<T>): Promise<T> {
    const blocker = this.node.addChild(build({ name: 'Blocker', blocksTouch: true, with: [FillScreen] }));
    this.node.opacity = 0;
    showWaitingSign(loading, this.node);
    try {
      return await loading;
    } finally {
      if (!this.isClosing) {
        blocker.destroy();
        this.node.opacity = 255;
      }
    }
  }

  override async playOpenAnim(): Promise<void> {}

  override async playCloseAnim(): Promise<void> {}
}
