/*
 * Maps the envelope of a chat message to the line that the chat shows. A ChatRecord wraps the
 * envelope, and its meta type picks the path: bug cards have their own mapper, gift cards go
 * through mapGiftUnit, and the rest become a notice, a picture, a quote or plain words. Each path
 * may give null, which drops the message. The id, the risk verdict and the time are laid over the
 * content last, so they win over what a path has set.
 */
import {
  asRecord,
  type Fields,
  numberOf,
  recordOf,
  textOf,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { mapBugHelpFromChatEnvelope } from '#games/restaurant/chat/bugHelp/ChatBugHelpSync';
import { type ChatMessage, ChatMessageType, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { isQuoteMediaMeta } from '#games/restaurant/chat/ChatQuoteMedia';
import { nextBridgeSeq } from '#games/restaurant/host/nextBridgeSeq';
import { ChatRecord } from './ChatRecord';
import { mapChatSender, senderOf } from './chatSender';
import { mapGiftUnit } from './giftLines';
import { mapMentions, normalizeQuoteFields } from './lineFields';

/**
 * A line before otherLine gives it an id.
 */
type Content = Omit<ChatMessage, 'id'>;

/** The `status` of a message that the server has refused for what it says. */
const RISK_REJECTED = 2;

/** The line of a pushed chat message or of an entry in the history; null if it has nothing to show. */
export function mapChatMessage(envelope: Fields): ChatMessage | null {
  const record = new ChatRecord(envelope);
  const line = record.metaType === 'bug_card' ? bugHelpLine(record) : otherLine(record);
  const { message } = record;
  // Milliseconds come first, then seconds turned into milliseconds: a created_timestamp of 17
  // gives 17000. If neither is above zero, the time stays undefined.
  const times = [numberOf(message, 'timestamp_ms'), numberOf(message, 'created_timestamp') * 1000];
  return line && { ...line, timestampMs: times.find((time) => time > 0) };
}

/**
 * The card keeps the id that its own mapper chose. Its sender is built anew, so that the member
 * record of the message can add what the card lacks.
 */
function bugHelpLine({ envelope, member }: ChatRecord): ChatMessage | null {
  const line = mapBugHelpFromChatEnvelope(envelope);
  if (!line?.sender) return null;
  const { userId, name, avatarUrl } = line.sender;
  const sender = mapChatSender(userId, name, member, avatarUrl);
  return { ...line, sender, sendStatus: ChatSendStatus.Success, timeText: undefined };
}

function otherLine(record: ChatRecord): ChatMessage | null {
  const isGift = record.metaType === 'gift_card';
  const content = isGift ? giftCard(record) : contentOf(record);
  if (!content) return null;
  const id =
    textOf(record.message, 'id', 'msg_id', 'addTimeStamp') ||
    textOf(record.envelope, 'msgId') ||
    `${Date.now()}_${nextBridgeSeq()}`;
  // The id comes last to replace the generated one that a gift card has from mapGiftUnit. A gift
  // takes no risk verdict: even with status 2 it stays a success.
  return { ...content, ...(isGift ? {} : riskVerdict(record)), id };
}

function giftCard(record: ChatRecord): Content | null {
  const card = asRecord(record.extra('gift_card'));
  // Renames the card's fields to those mapGiftUnit reads. The unit price stands in as the gift's
  // own, so 5 with a gift_num of 2 makes 10 coins.
  const gift = { id: card.gift_id, name: card.gift_name, icon_url: card.icon_url, price: card.unit_price };
  const line = mapGiftUnit({ gift, targets: card.targets }, record.member);
  return line && { ...line, sourceMetaType: 'gift_card' };
}

function contentOf(record: ChatRecord): Content | null {
  const { metaType } = record;
  // A hint with neither text nor link title falls through to words, which may still find a quote
  // to show. A notice returns early and so has no sender.
  const notice = metaType === 'hint' || metaType === 'hint_text' ? hint(record) : null;
  if (notice) return notice;
  const content = isQuoteMediaMeta(metaType) ? picture(record) : words(record);
  const sender = senderOf(record.member, textOf(record.envelope, 'member_id'));
  return content && { ...content, sender, sourceMetaType: metaType };
}

function picture({ meta }: ChatRecord): Content | null {
  const imageUrl = textOf(meta, 'url', 'gif_url', 'content');
  return imageUrl ? { type: ChatMessageType.Image, imageUrl } : null;
}

/** Also what a kind of message that this client doesn't know is shown as. */
function words(record: ChatRecord): Content | null {
  // Only a string counts as data here; a structured value is no text to show.
  const data = [record.message.data, record.envelope.data].filter((value) => typeof value === 'string');
  const text = [record.meta.content, record.text('content'), ...data].map(toText).find(Boolean);
  const quote = record.metaType === 'gift_tip' ? {} : quoteOf(record);
  // A quote's meta type or message id alone has nothing to show, so it doesn't make the line a
  // quote.
  const isQuote = Boolean(quote.quoteSummary || quote.quoteSenderNickname || quote.quoteImageUrl);
  if (!text && !isQuote) return null;
  return {
    type: isQuote ? ChatMessageType.Quote : ChatMessageType.Text,
    text,
    mentions: mapMentions(record.fieldOrExtra('mentions') ?? record.meta.mentions),
    ...quote,
  };
}

function quoteOf(record: ChatRecord) {
  const quote = record.fieldOrExtra('quote');
  const { envelope } = record;
  return normalizeQuoteFields({
    quoteSummary: textOf(quote, 'preview') || envelope.quoteSummary,
    quoteSenderNickname: textOf(quote, 'sender_nickname') || envelope.quoteSenderNickname,
    quoteMetaType: textOf(quote, 'meta_type') || envelope.quoteMetaType,
    quoteMsgId: textOf(quote, 'msg_id') || envelope.quoteMsgId,
  });
}

function hint(record: ChatRecord): Content | null {
  const { meta, envelope } = record;
  const hint = asRecord(record.fieldOrExtra('hint') ?? meta.hint);
  // The nested link wins over the flat link_ fields, and title and url are looked up separately,
  // so they may come from different records.
  const ofLink = (name: string) =>
    [recordOf(hint, 'link')[name], ...[hint, envelope, meta].map((source) => source[`link_${name}`])]
      .map(toText)
      .find(Boolean);
  const text = [hint.content, meta.content, record.text('content')].map(toText).find(Boolean);
  const [title, url] = [ofLink('title'), ofLink('url')];
  if (!text && !title) return null;
  return {
    type: ChatMessageType.Notice,
    noticeStyle: 'fraud',
    sourceMetaType: 'hint',
    text,
    hintLink: title && url ? { title, url } : undefined,
    mentions: mapMentions(record.fieldOrExtra('mentions') ?? hint.mentions),
  };
}

function riskVerdict(record: ChatRecord): Partial<ChatMessage> {
  // Without a refusal nothing is returned, which leaves the send status of the content as it was.
  if (toNumber(record.field('status')) !== RISK_REJECTED) return {};
  const riskTip = record.text('risk_tip') || toText(record.extra('risk_tip')) || undefined;
  return { sendStatus: ChatSendStatus.Failed, riskRejected: true, riskTip };
}
