import { readMarkup } from '#engine/text/markup';
import type { TextRun, WordsRun } from '#engine/text/TextRun';
import { toText } from '#framework/core/helpers/record';
import type { ChatHintLink } from '#games/restaurant/chat/ChatMessage';
import { cutAtMentions } from './chatRichText';

export const HINT_COLORS = { text: '#9A7939', danger: '#E3170C', safe: '#5C9E48', link: '#0095FF' };

/** A notice with its ***dangers*** in red and **reassurances** in green, unless the server has tagged it itself. */
export function formatHintRichText(
  text = '',
  link?: ChatHintLink,
  mentions?: unknown,
  colors = HINT_COLORS,
): TextRun[] {
  const runs = isVantorRichTagged(text, mentions)
    ? readMarkup(text)
    : cutAtMentions(text, mentions, colors.link).flatMap((part) =>
        typeof part === 'string' ? stressMarked(part, colors) : part,
      );
  const [title, url] = [toText(link?.title), toText(link?.url)];
  if (!title || !url) return runs;
  const caption = { text: title, color: colors.link, tap: `onHintLinkClick:${url}` };
  return text ? [...runs, { text: ' ' }, caption] : [caption];
}

/** Whether the server has written markup. A tag in a mention is only somebody's nickname. */
export function isVantorRichTagged(text: string, mentions?: unknown): boolean {
  return cutAtMentions(text, mentions).some(
    (part) => typeof part === 'string' && /<color|<b>|<on /.test(part),
  );
}

export const stripHintMarkers = (text = ''): string => text.replaceAll('***', '').replaceAll('**', '');

export const stripTags = (text = ''): string => text.replace(/<[^<>]*>/g, '');

export const formatViolationHintText = (): string => '该消息涉及违规内容，仅你可见';

function stressMarked(text: string, colors: typeof HINT_COLORS): WordsRun[] {
  return text
    .split(/(\*\*\*[^*]+\*\*\*|\*\*[^*]+\*\*)/)
    .map((piece, i): WordsRun => {
      if (i % 2 === 0) return { text: piece, color: colors.text };
      return {
        text: stripHintMarkers(piece),
        color: piece.startsWith('***') ? colors.danger : colors.safe,
        bold: true,
      };
    })
    .filter((run) => run.text);
}
