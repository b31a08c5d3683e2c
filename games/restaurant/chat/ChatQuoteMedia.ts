import { toText } from '#framework/core/helpers/record';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';

/** Quotes of these show a picture, or a word for it, in place of their text. */
export function isQuoteMediaMeta(metaType: string | undefined): boolean {
  return ['image', 'gif', 'dice'].includes(toText(metaType).toLowerCase());
}

export function quoteMediaPlaceholder(metaType: string | undefined): string {
  return toText(metaType).toLowerCase() === 'gif' ? '[表情]' : '[图片]';
}

/** The words that a quote shows; none when `suppressed`, because the picture is shown. */
export function quoteDisplaySummary(line: ChatMessage | null | undefined, suppressed = false): string {
  if (!line || suppressed) return '';
  const summary = toText(line.quoteSummary);
  const hidden = isQuoteMediaMeta(line.quoteMetaType) && (!summary || looksLikeHttpUrl(summary));
  return hidden ? quoteMediaPlaceholder(line.quoteMetaType) : summary;
}

/** The quoted picture: from the quote itself, else from the quoted line if it is among `messages`. */
export function resolveQuoteImageUrl(
  line: ChatMessage | null | undefined,
  messages: readonly ChatMessage[],
): string | undefined {
  if (!line) return undefined;
  const own = toText(line.quoteImageUrl);
  if (own) return own;
  const summary = toText(line.quoteSummary);
  if (isQuoteMediaMeta(line.quoteMetaType) && looksLikeHttpUrl(summary)) return summary;
  if (!line.quoteMsgId) return undefined;
  return toText(messages.find((message) => message.id === line.quoteMsgId)?.imageUrl) || undefined;
}
