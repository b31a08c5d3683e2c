import { RichText } from '#engine/view/RichText';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';
import { formatChatMentionRichText } from '#games/restaurant/chat/text/chatRichText';
import { ChatMemberCell } from './ChatMemberCell';
import { writeClamped } from './writeClamped';

/** `rest` is the card's height without the words that say who gets the gift. */
export const GIFT_CARD = { width: 396, textWidth: 266, padTop: 12, rest: 80, icon: [96, 72] } as const;
const GAP_NAME_CARD = 6;

/** A card that says who has got which gift, and what it is worth. */
export class ChatGiftCell extends ChatMemberCell {
  protected onBind(line: ChatMessage): void {
    const { giveText, giftName = '', count = 1, coin = 0, iconUrl } = line.gift ?? {};
    const give = this.part('GiveLine').ensure(RichText);
    give.runs = formatChatMentionRichText(giveText, line.mentions);
    write(this.node, 'GiftCount', `X${Math.max(1, count)}`);
    writeClamped(this.part('GiftName'), giftName, GIFT_CARD.textWidth - this.part('GiftCount').width);
    write(this.node, 'Amount', Math.max(0, coin));

    const card = this.part('Card');
    card.height = GIFT_CARD.rest + give.node.height;
    const icon = this.part('GiftIcon');
    icon.y = -card.height / 2;
    void setPicture(icon, iconUrl, { meanwhile: null, inside: GIFT_CARD.icon });
    this.layOutAround(card, GAP_NAME_CARD, line);
  }
}
