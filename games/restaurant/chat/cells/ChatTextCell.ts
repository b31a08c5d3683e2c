import { RichText } from '#engine/view/RichText';
import { clamp } from '#framework/core/helpers/numbers';
import { toText } from '#framework/core/helpers/record';
import { setPicture } from '#framework/ui/pictures/setPicture';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';
import { quoteDisplaySummary, resolveQuoteImageUrl } from '#games/restaurant/chat/ChatQuoteMedia';
import { openChatImagePreview } from '#games/restaurant/chat/preview/openChatImagePreview';
import { formatChatMentionRichText, formatQuoteHeader } from '#games/restaurant/chat/text/chatRichText';
import { dataCenter } from '#games/restaurant/models';
import { ChatMemberCell } from './ChatMemberCell';
import { bindChatBubbleLongQuote } from './chatPresses';
import { writeClamped } from './writeClamped';

export const BUBBLE = { padX: 20, padY: 16, minText: 24, maxText: 436, quoteThumb: 40, quoteGap: 8 };
const GAP_NAME_BUBBLE = 6;

/** A member's words in a bubble, below the line that they answer, if any. */
export class ChatTextCell extends ChatMemberCell {
  private _quoteImageUrl = '';

  override onLoad(): void {
    super.onLoad();
    bindChatBubbleLongQuote(this.part('Bubble'), () => this.data);
    this.listen(this.part('QuoteThumb'), 'click', () => openChatImagePreview(this._quoteImageUrl));
  }

  protected onBind(line: ChatMessage): void {
    const { padX, padY, minText, maxText, quoteGap } = BUBBLE;
    const quote = this.part('QuoteRow');
    quote.active = this._showQuote(line);
    const [quoteWidth, quoteHeight] = quote.active ? [quote.width, quote.height + quoteGap] : [0, 0];

    const body = this.part('Body').ensure(RichText);
    body.runs = formatChatMentionRichText(line.text, line.mentions);
    body.node.y = -padY - quoteHeight;
    body.node.width = clamp(Math.max(body.block.width, quoteWidth), minText, maxText);

    const bubble = this.part('Bubble');
    bubble.setSize(body.node.width + 2 * padX, quoteHeight + body.node.height + 2 * padY);
    this.layOutAround(bubble, GAP_NAME_BUBBLE, line);
  }

  /** Says whether the line quotes anything. */
  private _showQuote(line: ChatMessage): boolean {
    const { maxText, quoteThumb, quoteGap } = BUBBLE;
    const imageUrl = resolveQuoteImageUrl(line, dataCenter().chat.messages) ?? '';
    const nickname = toText(line.quoteSenderNickname);
    const summary = quoteDisplaySummary(line, imageUrl !== '');
    this._quoteImageUrl = imageUrl;
    const thumb = this.part('QuoteThumb');
    void setPicture(thumb, imageUrl, { meanwhile: null });
    if (!nickname && !summary && !imageUrl) return false;
    thumb.active = imageUrl !== '';
    const room = maxText - (imageUrl ? quoteThumb + quoteGap : 0);
    writeClamped(this.part('QuoteLabel'), formatQuoteHeader(nickname, summary), room);
    return true;
  }
}
