import { onLongPress } from '#engine/input/onLongPress';
import type { Node } from '#engine/scene/Node';
import { beginningOf } from '#engine/text/letters';
import { toText } from '#framework/core/helpers/record';
import { type ChatMessage, ChatMessageType, type ChatSender } from '#games/restaurant/chat/ChatMessage';
import { isQuoteMediaMeta, quoteMediaPlaceholder } from '#games/restaurant/chat/ChatQuoteMedia';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';

/** Cells are reused, so each press asks for the line that is shown at that moment. */

const PRESS = { ms: 450, slop: 12, allows: () => true };
const PREVIEW_LENGTH = 40;

/** A tap on an avatar opens the sender's profile, a long press the host's input with an @ of them. */
export function bindChatAvatarLongAt(avatar: Node, senderOf: () => ChatSender | undefined): void {
  let isTap = false;
  onLongPress(avatar, {
    ...PRESS,
    pressed() {
      isTap = false;
      address(senderOf());
    },
  });
  avatar.on('touch-start', () => {
    isTap = true;
  });
  avatar.on('touch-end', ({ x, y, startX, startY }) => {
    if (isTap && Math.hypot(x - startX, y - startY) <= PRESS.slop) openProfile(senderOf());
  });
}

/** A long press opens the host's input with a quote of the line and an @ of its sender. */
export function bindChatBubbleLongQuote(
  node: Node,
  lineOf: () => ChatMessage | null,
  { onFired }: { onFired?: () => void } = {},
): void {
  onLongPress(node, {
    ...PRESS,
    pressed() {
      const line = lineOf();
      if (!line) return;
      const { name = '', uid, userId = '' } = line.sender ?? {};
      const isPicture = line.type === ChatMessageType.Image || Boolean(line.imageUrl);
      const metaType = line.sourceMetaType?.toLowerCase() || (isPicture ? 'image' : 'text');
      const preview = previewOf(line, metaType, isPicture);
      if (!preview && !name) return;
      onFired?.();
      const quote = {
        msgId: line.id,
        senderId: userId,
        senderNickname: name,
        metaType,
        preview: preview || '[消息]',
      };
      RestaurantBridge.openInput('text', name, quote, uid, userId);
    },
  });
}

function previewOf(
  { text, imageUrl, quoteSummary = '' }: ChatMessage,
  metaType: string,
  isPicture: boolean,
): string {
  if (text) return beginningOf(text, PREVIEW_LENGTH);
  if (isPicture || isQuoteMediaMeta(metaType)) return toText(imageUrl) || quoteMediaPlaceholder(metaType);
  return quoteSummary;
}

function address(sender: ChatSender | undefined): void {
  const name = toText(sender?.name);
  if (!sender || !name || RestaurantBridge.isSelfSender(sender.userId)) return;
  RestaurantBridge.openInput('text', name, undefined, sender.uid, sender.userId);
}

function openProfile(sender: ChatSender | undefined): void {
  const { userId, uid, name } = sender ?? {};
  const [isSelfById, isSelfByUid] = [userId, uid].map(RestaurantBridge.isSelfSender);
  const selfUid = RestaurantBridge.selfEncUid();
  const memberId = ((isSelfById || isSelfByUid) && selfUid) || toText(uid);
  console.warn('[profile-self] avatarTap', { userId, uid, name, isSelfById, isSelfByUid, selfUid, memberId });
  if (memberId) RestaurantBridge.openMemberProfile({ memberId, nickname: name });
  else console.warn('[profile-self] avatarTap abort: empty memberId');
}
