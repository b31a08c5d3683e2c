import { readMarkup } from '#engine/text/markup';
import type { TextRun } from '#engine/text/TextRun';
import { toText } from '#framework/core/helpers/record';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';
import { mentionRun, TEXT_COLOR } from '#games/restaurant/chat/text/chatRichText';
import { BUG_CARD_CONTENT_TEMPLATE } from './ChatBugHelpSync';

const FAMILY_COLOR = '#E3170C';
const UNKNOWN = '—';

/** A card's text with the attacker and their family filled in, unless the server has written it as markup. */
export function bugHelpText({ text, bugHelp }: ChatMessage): TextRun[] {
  const template = toText(text) || BUG_CARD_CONTENT_TEMPLATE;
  if (/<color|<b>/.test(template)) return readMarkup(template);
  const { familyName, attackerName, attackerMemberId } = bugHelp ?? {};
  const nickname = attackerName || UNKNOWN;
  return template
    .split(/(\{family_name\}|\{user_name\})/)
    .filter(Boolean)
    .map((piece) => {
      if (piece === '{family_name}') return { text: `「${familyName || UNKNOWN}」`, color: FAMILY_COLOR };
      if (piece === '{user_name}') return mentionRun(`@${nickname}`, { id: attackerMemberId, nickname });
      return { text: piece, color: TEXT_COLOR };
    })
    .map((run) => ({ ...run, bold: true }));
}
