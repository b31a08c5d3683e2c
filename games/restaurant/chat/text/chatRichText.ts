import type { WordsRun } from '#engine/text/TextRun';
import { buildAtClickParam, type ChatMention, normalizeAtMentions } from '#games/restaurant/chat/ChatMention';

/** What members write becomes runs directly and never passes through markup, so no tag in it can act. */

export const TEXT_COLOR = '#333333';
const MENTION_COLOR = '#0095FF';

/** A line's text with its mentions in blue. Only those that the server has listed lead to a profile. */
export function formatChatMentionRichText(text = '', mentions?: unknown): WordsRun[] {
  return cutAtMentions(text, mentions).flatMap((part) =>
    typeof part === 'string' ? colourAtWords(part) : part,
  );
}

/** A text as the runs of its mentions and the stretches between them. */
export function cutAtMentions(text: string, mentions: unknown, color = MENTION_COLOR): (string | WordsRun)[] {
  const parts: (string | WordsRun)[] = [];
  let from = 0;
  for (const mention of normalizeAtMentions(text, mentions)) {
    parts.push(
      text.slice(from, mention.start),
      mentionRun(text.slice(mention.start, mention.end), mention, color),
    );
    from = mention.end;
  }
  return [...parts, text.slice(from)];
}

export function mentionRun(
  text: string,
  { id, nickname, isAll }: Partial<ChatMention>,
  color = MENTION_COLOR,
): WordsRun {
  const param = isAll ? null : buildAtClickParam(id, nickname);
  return param ? { text, color, tap: `onAtNameClick:${param}` } : { text, color };
}

/** "回复 阿柚：…" above the answer to a line. */
export function formatQuoteHeader(nickname: string, summary: string): string {
  return !nickname && summary ? `回复：${summary}` : `回复 ${nickname}：${summary}`;
}

function colourAtWords(text: string): WordsRun[] {
  return text
    .split(/(@所有人|@[^\s@]+)/)
    .map((piece, i) => ({ text: piece, color: i % 2 ? MENTION_COLOR : TEXT_COLOR }))
    .filter((run) => run.text);
}
