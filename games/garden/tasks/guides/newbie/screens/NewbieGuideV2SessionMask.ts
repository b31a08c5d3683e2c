import { App } from '#framework/core/App';
import { BaseUI } from '#framework/ui/BaseUI';
import { UILayer } from '#framework/ui/UILayer';
import { GUIDE_V2_FADE_SEC } from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Types';
import { Fader } from '#games/garden/tasks/guides/overlay/Fader';

/** Dims the garden between the newbie guide's steps. It takes every touch, whether its dim shows or not. */
export class NewbieGuideV2SessionMask extends BaseUI {
  override layer: UILayer = UILayer.Guide;
  private readonly _fader = new Fader(this);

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

  private _fadeTo(opacity: number, seconds: number): Promise<void> {
    return this._fader.fade(this.node.child('SessionDim'), opacity, seconds);
  }
}
