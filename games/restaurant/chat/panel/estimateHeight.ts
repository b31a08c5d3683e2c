import { ChatCellMetrics } from '#games/restaurant/chat/ChatCellMetrics';
import { type ChatMessage, ChatMessageType } from '#games/restaurant/chat/ChatMessage';
import { ChatViolationHint, isRiskRejected } from '#games/restaurant/chat/cells/ChatViolationHint';
import { stripHintMarkers, stripTags } from '#games/restaurant/chat/text/ChatHintFormat';

const { quoteBase, noticeBase, imageChrome, imageMaxH } = ChatCellMetrics;
const BUG_HELP_HEIGHT = 258;

const linesOf = (text: string, perLine: number) => Math.max(1, Math.ceil(text.length / perLine));

/** How high a line will be, without laying it out. It counts until the line comes near the view and is measured. */
export function estimateHeight(line: ChatMessage): number {
  const { text = '' } = line;
  const hint = ChatViolationHint.extraHeight(isRiskRejected(line));
  switch (line.type) {
    case ChatMessageType.Quote:
      return quoteBase + hint;
    case ChatMessageType.Image:
      return imageChrome + (line.imageDisplayH || imageMaxH) + hint;
    case ChatMessageType.Notice:
      return Math.max(
        noticeBase,
        40 + 31 * linesOf(stripTags(stripHintMarkers(text)) + (line.hintLink?.title ?? ''), 24),
      );
    case ChatMessageType.BugHelp:
      return BUG_HELP_HEIGHT;
    case ChatMessageType.Gift:
      return 148 + 28 * linesOf(text, 10);
    default:
      return 100 + Math.min(220, 28 * linesOf(text, 18)) + hint;
  }
}
