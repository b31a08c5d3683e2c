import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { App } from '#framework/core/App';
import { BaseUI } from '#framework/ui/BaseUI';
import { UILayer } from '#framework/ui/UILayer';
import { GUIDE_V2_FADE_SEC } from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Types';

/** Dims the garden between the newbie guide's steps. It takes every touch, whether its dim shows or not. */
export class NewbieGuideV2SessionMask extends BaseUI {
  override layer: UILayer = UILayer.Guide;
  private _fade: Tween<Node> | null = null;

  override onOpen(): void {
    super.onOpen();
    this.sendToBack();
    // Toasts say why a step has failed, and would lie behind the build card.
    const toasts = App.instance.uiManager.getLayerRoot(UILayer.Toast);
    const { siblingIndex } = toasts;
    toasts.toFront();
    this.atEnd(() => {
      if (toasts.isAttached) toasts.siblingIndex = siblingIndex;
    });
  }

  sendToBack(): void {
    this.node.toBack();
  }

  setDimVisible(isVisible: boolean, seconds = GUIDE_V2_FADE_SEC): void {
    void this._fadeTo(isVisible ? 255 : 0, seconds);
  }

  fadeOutAndWait(seconds = GUIDE_V2_FADE_SEC): Promise<void> {
    return this._fadeTo(0, seconds);
  }

  private async _fadeTo(opacity: number, seconds: number): Promise<void> {
    const dim = this.node.child('SessionDim');
    if (!dim) return;
    this._fade?.stop();
    if (seconds <= 0) {
      dim.opacity = opacity;
      return;
    }
    this._fade = this.tween(dim).to(seconds, { opacity });
    await this._fade.run();
  }
}
