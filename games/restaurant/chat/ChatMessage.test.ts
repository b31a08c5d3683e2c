/*
 * Checks the time labels of chat lines, and which words and which picture a quote shows. Each
 * quote case runs through both quote functions, so that the words and the picture are seen to
 * agree.
 */
import { expect, test } from 'vitest';
import { type ChatMessage, ChatMessageType, formatChatTime } from '#games/restaurant/chat/ChatMessage';
import { quoteDisplaySummary, resolveQuoteImageUrl } from '#games/restaurant/chat/ChatQuoteMedia';

/**
 * Built from local parts, as the label is, so the time zone doesn't matter. Month 2 is March.
 */
const NOW = new Date(2024, 2, 8, 12, 0).getTime();
// The same day a year earlier must still show its date. 1e300 is beyond what a `Date` can hold.
test.each([
  [new Date(2024, 2, 8, 9, 5).getTime(), '09:05'],
  [new Date(2024, 2, 7, 23, 59).getTime(), '03-07 23:59'],
  [new Date(2023, 2, 8, 9, 5).getTime(), '03-08 09:05'],
  [0, ''],
  [-1, ''],
  [Number.NaN, ''],
  [1e300, ''],
])('the time %d reads %j', (time, text) => {
  expect(formatChatTime(time, NOW)).toBe(text);
});

const quote = (fields: Partial<ChatMessage>): ChatMessage => ({
  id: 'q',
  type: ChatMessageType.Quote,
  ...fields,
});
const PICTURE = 'https://a.b/c.png';
const held = [
  { id: '1', type: ChatMessageType.Image, imageUrl: PICTURE },
  { id: '2', type: ChatMessageType.Text },
];

// An address in the summary is a picture only if the meta type says so, in whatever case;
// otherwise it stays text.
test.each<[Partial<ChatMessage>, string, string | undefined]>([
  [{ quoteSummary: ' hello ' }, 'hello', undefined],
  [{ quoteSummary: PICTURE }, PICTURE, undefined],
  [{ quoteMetaType: 'GIF', quoteSummary: PICTURE }, '[表情]', PICTURE],
  [{ quoteMetaType: 'dice' }, '[图片]', undefined],
  [{ quoteImageUrl: 'own.png', quoteMsgId: '1' }, '', 'own.png'],
  [{ quoteMsgId: '1' }, '', PICTURE],
  [{ quoteMsgId: '2' }, '', undefined],
  [{ quoteMsgId: '3' }, '', undefined],
])('the quote %j shows %j and the picture %j', (fields, summary, picture) => {
  expect(quoteDisplaySummary(quote(fields))).toBe(summary);
  expect(resolveQuoteImageUrl(quote(fields), held)).toBe(picture);
});

test('a quote says nothing beside its picture', () => {
  expect(quoteDisplaySummary(quote({ quoteSummary: 'hello' }), true)).toBe('');
  expect(quoteDisplaySummary(null)).toBe('');
  expect(resolveQuoteImageUrl(null, held)).toBeUndefined();
});
