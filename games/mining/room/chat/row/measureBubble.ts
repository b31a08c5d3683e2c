import { clamp } from '#framework/core/helpers/numbers';
import { fitChatDecoration } from '#games/mining/room/chat/ChatDecoration';
import {
  type MiningChatAction,
  type MiningChatMessage,
  SendStatus,
} from '#games/mining/room/chat/MiningChatMessage';

export const SIDE_PADDING = 18;
/** What lies at the top of a bubble, a picture say, keeps this distance from its edge. */
export const TOP_PADDING = 12;
export const BUTTON_HEIGHT = 44;
export const GAP = 10;
export const GIFT_ART = 56;
export const CARD_ART = 120;
/** The avatar of an entry line, with its gap. */
const JOIN_INSET = 51;
const FAILURE_INSET = 44;
const FLEET_INSET = 90;
const LINE_HEIGHT = 30;
const CARD_HEIGHTS: Partial<Record<string, number>> = { task: 92, invite: 96, fleet: 110 };

interface Size {
  width: number;
  height: number;
}

export type BubbleMeasures = ReturnType<typeof measureBubble>;

export const cardHeightOf = ({ cardStyle = '' }: MiningChatMessage): number => CARD_HEIGHTS[cardStyle] ?? 0;

export const tallestRunOf = ({ runs = [] }: MiningChatMessage): number =>
  Math.max(0, ...runs.map(({ height = 0 }) => height));

/**
 * The size of a message's bubble in a row of this width, and where things stand in it, counted from its top left and
 * downwards. `layOutBody` is given the room for the words and tells what they take of it.
 */
export function measureBubble(
  message: MiningChatMessage,
  rowWidth: number,
  layOutBody: (maxWidth: number) => Size,
) {
  const { runs, cardStyle } = message;
  const widest = Math.max(120, rowWidth - 18);
  const actions = (message.nativeId && message.actions) || [];
  const inlineAction = runs ? inlineActionWidth(actions) : 0;
  const hasGiftArt = Boolean(message.giftIconUrl) && !runs;
  const hasCardArt = Boolean(message.cardImageUrl) && !runs;
  const gift = hasGiftArt ? GIFT_ART + GAP : 0;
  const cardHeight = cardHeightOf(message);
  const media = mediaBox(message, Math.min(260, widest - 2 * SIDE_PADDING));

  const left = message.rowLayout === 'join' ? JOIN_INSET : 0;
  const limit = widest - left - (message.sendStatus === SendStatus.Failed ? FAILURE_INSET : 0);
  const bodyLeft = SIDE_PADDING + gift + (cardStyle === 'fleet' ? FLEET_INSET : 0);
  const body = layOutBody(Math.max(1, limit - bodyLeft - SIDE_PADDING - (inlineAction && inlineAction + 24)));
  const snug = Math.max(media?.width ?? 0, Math.ceil(body.width) + gift) + 2 * SIDE_PADDING + 4;
  const isWide = actions.length > 0 || hasCardArt || cardHeight > 0;

  const aboveMedia = body.height && body.height + 6;
  const beside = Math.max(hasGiftArt ? GIFT_ART : 0, inlineAction && BUTTON_HEIGHT, tallestRunOf(message));
  const content = media ? aboveMedia + media.height : Math.max(LINE_HEIGHT, body.height, beside, cardHeight);
  const aboveActions = content + (hasCardArt ? CARD_ART + GAP : 0);
  const inner = aboveActions + (actions.length > 0 && !inlineAction ? BUTTON_HEIGHT + GAP : 0);
  const isKeepsake = cardStyle === 'keepsake';
  const padding = isKeepsake ? 20 : TOP_PADDING;
  const [gapAbove, gapBelow] = !runs ? [6, 20] : isKeepsake ? [12, 24] : [0, 12];
  // A short text stands level with the gift or button beside it, but keeps clear of a team card's faces.
  const lowered = media || cardStyle === 'fleet' ? 0 : (content - body.height) / 2;

  return {
    left,
    width: isWide ? limit : Math.min(limit, snug),
    height: inner + 2 * padding,
    gapAbove,
    gapBelow,
    bodyLeft,
    bodyTop: padding + lowered,
    media: media && { ...media, top: TOP_PADDING + aboveMedia },
    hasGiftArt,
    cardArtTop: hasCardArt ? TOP_PADDING + content + GAP : null,
    actions,
    /** The width of a notice's only button, which stands beside the words; 0 where buttons have their own row. */
    inlineAction,
    actionsTop: TOP_PADDING + (inlineAction ? (inner - BUTTON_HEIGHT) / 2 : aboveActions + GAP),
  };
}

function inlineActionWidth([only, second]: readonly MiningChatAction[]): number {
  return only && !second ? clamp(20 * [...only.text].length + 32, 92, 148) : 0;
}

function mediaBox(message: MiningChatMessage, maxWidth: number): Size | null {
  const { dice, imageUrl, imageWidth = 120, imageHeight = 120 } = message;
  if (dice) return fitChatDecoration(80, 1, maxWidth);
  return imageUrl ? fitChatDecoration(200, imageWidth / imageHeight, maxWidth) : null;
}
