/*
 * Builds the chat line for a message that the viewer sends, from the host's flat payload. The kind
 * follows from the meta type and the quote fields, and the sender is put together from the
 * payload, the restaurant's own data and the member record in the room.
 */
import { type Fields, firstOf, numberOf, textOf, toFlag } from '#framework/core/helpers/record';
import {
  type ChatMessage,
  ChatMessageType,
  type ChatSender,
  ChatSendStatus,
} from '#games/restaurant/chat/ChatMessage';
import { isQuoteMediaMeta } from '#games/restaurant/chat/ChatQuoteMedia';
import { dataCenter } from '#games/restaurant/models';
import { mapChatSender, roomMember } from './chatSender';
import { mapMentions, normalizeQuoteFields } from './lineFields';

/** The line of the host's report on what the viewer has typed. */
export function ownLineOf(payload: Fields): ChatMessage {
  const id = textOf(payload, 'localMsgId', 'id');
  const metaType = textOf(payload, 'metaType').toLowerCase();
  const isPicture = isQuoteMediaMeta(metaType);
  // Any one of these makes a quote, but a picture's meta type takes precedence over it.
  const isQuote = textOf(payload, 'quoteSummary', 'quoteSenderNickname', 'quoteMetaType') !== '';
  const wordsType = isQuote ? ChatMessageType.Quote : ChatMessageType.Text;
  // A further report with the same id keeps the time of the line already in the chat, so a change
  // of send status doesn't move its time.
  return {
    id,
    type: isPicture ? ChatMessageType.Image : wordsType,
    sourceMetaType: isPicture ? metaType : undefined,
    timestampMs: dataCenter().chat.messages.find((line) => line.id === id)?.timestampMs ?? Date.now(),
    text: textOf(payload, 'text') || undefined,
    imageUrl: textOf(payload, 'imageUrl') || undefined,
    ...normalizeQuoteFields(payload),
    sendStatus: numberOf(payload, 'sendStatus', ChatSendStatus.Sending),
    riskRejected: toFlag(payload.riskRejected),
    riskTip: textOf(payload, 'riskTip') || undefined,
    mentions: mapMentions(payload.mentions ?? firstOf(payload.extra, 'mentions')),
    sender: mapSenderFromSelf(payload),
  };
}

function mapSenderFromSelf(payload: Fields): ChatSender | undefined {
  const { avatar, selfMemberId, selfUid } = dataCenter().restaurant;
  const userId = textOf(payload, 'memberId') || 'self';
  const uid = textOf(payload, 'uid');
  // The payload's avatar wins, then the restaurant's, and last the one in the viewer's member
  // record.
  const avatarUrl =
    textOf(payload, 'avatarUrl') ||
    avatar ||
    textOf(roomMember(selfMemberId || selfUid), 'avatar_url', 'avatar');
  return mapChatSender(
    userId,
    textOf(payload, 'nickname') || '我',
    roomMember(uid || userId),
    avatarUrl,
    uid,
  );
}
