import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { everywhere } from '#framework/ui/kit/specs';
import { ChatAtBodyClick } from '#games/restaurant/chat/text/ChatAtBodyClick';
import { HINT_COLORS } from '#games/restaurant/chat/text/ChatHintFormat';
import { ChatHintLinkClick } from '#games/restaurant/chat/text/ChatHintLinkClick';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { COIN } from '#games/restaurant/ui/specs';
import { ChatGiftCell, GIFT_CARD } from './ChatGiftCell';
import { ChatImageCell } from './ChatImageCell';
import { ChatNoticeCell, HINT_PAD } from './ChatNoticeCell';
import { BUBBLE, ChatTextCell } from './ChatTextCell';
import { cell, memberCell, plain, riskHint, TOP_LEFT } from './cellSpecs';

const art = RestaurantUiPaths.chat;
const VALUE = { color: '#7a5a3e', lineHeight: 24 };
const GIFT_TEXT_X = 18;

const body = (name: string, x: number, y: number, maxWidth: number): NodeSpec => ({
  name,
  x,
  y,
  anchor: TOP_LEFT,
  richText: { fontSize: 24, lineHeight: 28, align: 'left', maxWidth },
  with: [ChatAtBodyClick],
});

const bubble: NodeSpec = {
  name: 'Bubble',
  sprite: art.bubble,
  children: [
    row(
      'QuoteRow',
      [
        plain('QuoteLabel', 22, { color: '#999999' }),
        // It keeps its touches, so that a press on it never quotes the line.
        { name: 'QuoteThumb', size: [BUBBLE.quoteThumb, BUBBLE.quoteThumb], button: 1, blocksTouch: true },
      ],
      { gap: BUBBLE.quoteGap, x: BUBBLE.padX, y: -BUBBLE.padY, anchor: TOP_LEFT },
    ),
    body('Body', BUBBLE.padX, -BUBBLE.padY, BUBBLE.maxText),
  ],
};

const picture: NodeSpec = {
  name: 'MessageImage',
  children: [{ name: 'Placeholder', sprite: art.hintBox, opacity: 150, pin: everywhere }],
};

const hintBox: NodeSpec = {
  name: 'HintBox',
  anchor: [0.5, 1],
  sprite: art.hintBox,
  children: [
    {
      name: 'BodyRt',
      pin: { left: HINT_PAD.x, top: HINT_PAD.y },
      richText: {
        fontSize: 23,
        lineHeight: 31,
        align: 'left',
        color: HINT_COLORS.text,
      },
      with: [ChatHintLinkClick],
    },
  ],
};

const giftCard: NodeSpec = {
  name: 'Card',
  size: [GIFT_CARD.width, 108],
  sprite: art.giftCard,
  children: [
    body('GiveLine', GIFT_TEXT_X, -GIFT_CARD.padTop, GIFT_CARD.textWidth),
    row(
      'GiftRow',
      [plain('GiftName', 24, { bold: true }), plain('GiftCount', 24, { bold: true, color: '#ff488a' })],
      { gap: 6, pin: { left: GIFT_TEXT_X, bottom: 36 } },
    ),
    row(
      'ValueRow',
      [
        plain('ValueLabel', 21, { ...VALUE, text: '价值' }),
        { name: 'Coin', size: [22, 22], sprite: COIN },
        plain('Amount', 21, { ...VALUE, bold: true }),
      ],
      { gap: 4, pin: { left: GIFT_TEXT_X, bottom: 8 } },
    ),
    { name: 'GiftIcon', x: GIFT_CARD.width - 58 },
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.chatTextCell]: memberCell(ChatTextCell, bubble),
  [RestaurantPrefabPaths.chatImageCell]: memberCell(ChatImageCell, picture),
  [RestaurantPrefabPaths.chatNoticeCell]: cell(ChatNoticeCell, [hintBox, riskHint]),
  [RestaurantPrefabPaths.chatGiftCell]: memberCell(ChatGiftCell, giftCard),
};
