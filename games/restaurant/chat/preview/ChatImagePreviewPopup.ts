import { settledOrLate } from '#engine/scene/settledOrLate';
import { Sprite } from '#engine/view/Sprite';
import { ZoomView } from '#engine/view/ZoomView';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { setPicture } from '#framework/ui/pictures/setPicture';

declare module '#framework/ui/screens' {
  interface Screens {
    ChatImagePreviewPopup: ChatImagePreviewPopup;
  }
}

export interface ChatImagePreviewData {
  url?: string;
}

/** How much of the screen the picture takes before it is zoomed. */
const SCREEN_SHARE = 0.96;
/** A pinch that ends below this was no zoom; above the second, a tap zooms out instead of closing. */
const SNAP_BACK_BELOW = 1.02;
const ZOOMED_ABOVE = 1.05;

/** A picture of the chat on the whole screen, to be pinched and panned. */
export class ChatImagePreviewPopup extends BasePopup {
  private get _viewer(): ZoomView {
    return componentIn(this.node, 'Viewer', ZoomView);
  }

  override async onOpen(data: ChatImagePreviewData = {}): Promise<void> {
    await super.onOpen(data);
    // The chat's cell holds the same picture in the cache, so it is usually there at once.
    const { width, height } = this.node;
    const inside = [SCREEN_SHARE * width, SCREEN_SHARE * height] as const;
    await settledOrLate(setPicture(this._viewer.content, data.url, { inside }));
    if (!this.isValid) return;
    this.watchViewportResize(() => this._fit());
    this._viewer.onEnd = (tap) => {
      if (tap) this.onMaskClick();
      else if (this._viewer.zoom < SNAP_BACK_BELOW) this._viewer.zoom = 1;
    };
  }

  override onMaskClick(): void {
    if (this._viewer.zoom > ZOOMED_ABOVE) this._viewer.zoom = 1;
    else this.closeSelf();
  }

  override async playOpenAnim(): Promise<void> {}

  override async playCloseAnim(): Promise<void> {}

  private _fit(): void {
    const { content } = this._viewer;
    const frame = content.getComponent(Sprite)?.frame;
    if (!frame) return;
    const scale = SCREEN_SHARE * Math.min(this.node.width / frame.width, this.node.height / frame.height);
    content.setSize(frame.width * scale, frame.height * scale);
  }
}
