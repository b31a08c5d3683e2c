import {
  type Fields,
  isRecord,
  optionalNumber,
  textOf,
  toFlag,
  toId,
  toText,
} from '#framework/core/helpers/record';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import type { ChatMention } from '#games/restaurant/chat/ChatMention';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';
import { isQuoteMediaMeta, quoteMediaPlaceholder } from '#games/restaurant/chat/ChatQuoteMedia';
import { UNKNOWN_NAME } from './chatSender';

/** Readers for the fields that several kinds of line have. */

type QuoteFields = Pick<ChatMessage, Extract<keyof ChatMessage, `quote${string}`>>;

/** The mentions that name somebody; undefined for none. */
export function mapMentions(list: unknown): ChatMessage['mentions'] {
  const mentions = (Array.isArray(list) ? list : [])
    .filter(isRecord)
    .map((entry) => ({
      id: toId(entry.id) || undefined,
      memberId: textOf(entry, 'member_id') || undefined,
      nickname: textOf(entry, 'nickname') || undefined,
      start: optionalNumber(entry, 'start'),
      end: optionalNumber(entry, 'end'),
      isAll: toFlag(entry.is_all) || toFlag(entry.isAll) || undefined,
    }))
    .filter(({ id, nickname, isAll }) => id || nickname || isAll);
  return mentions.length > 0 ? mentions : undefined;
}

/** The preview of a quoted picture is its address, which must not be shown as text. */
export function normalizeQuoteFields(quote: { [Name in keyof QuoteFields]?: unknown }): QuoteFields {
  const metaType = toText(quote.quoteMetaType).toLowerCase();
  const preview = toText(quote.quoteSummary);
  const isMedia = isQuoteMediaMeta(metaType);
  return {
    quoteSummary: isMedia ? quoteMediaPlaceholder(metaType) : preview || undefined,
    quoteSenderNickname: toText(quote.quoteSenderNickname) || undefined,
    quoteMetaType: metaType || undefined,
    quoteMsgId: toText(quote.quoteMsgId) || undefined,
    quoteImageUrl:
      toText(quote.quoteImageUrl) || (isMedia && looksLikeHttpUrl(preview) ? preview : undefined),
  };
}

/** Joins words and member records into a text in which each member is an "@name", with its mentions. */
export function composeWithMentions(parts: readonly (string | Fields)[]) {
  let text = '';
  const mentions: ChatMention[] = [];
  for (const part of parts) {
    if (typeof part === 'string') {
      text += part;
      continue;
    }
    const nickname = textOf(part, 'nickname', 'name') || UNKNOWN_NAME;
    const start = text.length;
    text += `@${nickname}`;
    mentions.push({
      id: toId(part.id ?? part.uid) || undefined,
      memberId: textOf(part, 'member_id', 'memberId') || undefined,
      nickname,
      start,
      end: text.length,
      isAll: false,
    });
  }
  return { text, mentions };
}
