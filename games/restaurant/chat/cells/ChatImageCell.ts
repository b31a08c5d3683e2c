import type { TouchEvent } from '#engine/input/TouchEvent';
import { Sprite } from '#engine/view/Sprite';
import { toText } from '#framework/core/helpers/record';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { ChatCellMetrics } from '#games/restaurant/chat/ChatCellMetrics';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';
import { openChatImagePreview } from '#games/restaurant/chat/preview/openChatImagePreview';
import { ChatMemberCell } from './ChatMemberCell';
import { bindChatBubbleLongQuote } from './chatPresses';

const { imageMaxW, imageMaxH } = ChatCellMetrics;
const GAP_NAME_IMAGE = 12;

/** A picture that a member has sent. It takes the largest box until its real size is known. */
export class ChatImageCell extends ChatMemberCell {
  private _skipNextPreview = false;

  override onLoad(): void {
    super.onLoad();
    const picture = this.part('MessageImage');
    const onFired = () => {
      this._skipNextPreview = true;
    };
    bindChatBubbleLongQuote(picture, () => this.data, { onFired });
    // A finger that the list or the system has taken never ended here.
    this.listen(picture, 'touch-start', () => {
      this._skipNextPreview = false;
    });
    this.listen(picture, 'touch-end', this._onRelease);
  }

  protected onBind(line: ChatMessage): void {
    const loading = setPicture(this.part('MessageImage'), line.imageUrl, { meanwhile: null });
    // A picture that was in the cache is there already.
    if (this._layOut(line)) return;
    void loading.then((isShown) => {
      if (!isShown || this.data !== line) return;
      this._layOut(line);
      this.onHeightChanged?.();
    });
  }

  /** Says whether the picture is there. Its size is kept on the line, so that the list knows it next time. */
  private _layOut(line: ChatMessage): boolean {
    const picture = this.part('MessageImage');
    const { frame } = picture.ensure(Sprite);
    if (frame) {
      const [width, height] = [Math.max(1, frame.width), Math.max(1, frame.height)];
      const scale = Math.min(imageMaxW / width, imageMaxH / height);
      line.imageDisplayW = Math.max(1, Math.round(width * scale));
      line.imageDisplayH = Math.max(1, Math.round(height * scale));
    }
    picture.setSize(line.imageDisplayW || imageMaxW, line.imageDisplayH || imageMaxH);
    this.part('Placeholder').active = !frame;
    this.layOutAround(picture, GAP_NAME_IMAGE, line);
    return frame !== null;
  }

  private _onRelease({ x, y }: TouchEvent): void {
    if (!this.part('MessageImage').hits(x, y)) return;
    const url = toText(this.data?.imageUrl);
    if (url && !this._skipNextPreview) void openChatImagePreview(url);
    this._skipNextPreview = false;
  }
}
