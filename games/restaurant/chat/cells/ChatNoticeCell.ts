import type { Node } from '#engine/scene/Node';
import { RichText } from '#engine/view/RichText';
import { ChatCellMetrics } from '#games/restaurant/chat/ChatCellMetrics';
import type { ChatMessage } from '#games/restaurant/chat/ChatMessage';
import {
  formatHintRichText,
  isVantorRichTagged,
  stripTags,
} from '#games/restaurant/chat/text/ChatHintFormat';
import { ChatCellBase } from './ChatCellBase';
import { ChatViolationHint } from './ChatViolationHint';

export const HINT_PAD = { x: 19, y: 14 };
/** A hint's words break this much earlier, before the floating buttons at the right. */
const FLOATS_ROOM = 92;

/** A line of the system: a hint across the whole width, or a short warning with a red "!". */
export class ChatNoticeCell extends ChatCellBase {
  protected onBind(line: ChatMessage): void {
    const isHint = styleOf(line) === 'fraud';
    this.part('HintBox').active = isHint;
    this.part('RiskHint').active = !isHint;
    const box = isHint ? this._showHint(line) : this._showWarning(line);
    this.node.height = Math.max(ChatCellMetrics.noticeBase, box.height);
    box.setPosition(this.node.width / 2, (box.height - this.node.height) / 2);
  }

  private _showHint({ text, hintLink, mentions }: ChatMessage): Node {
    const body = this.part('BodyRt').ensure(RichText);
    body.set({
      maxWidth: this.node.width - 2 * HINT_PAD.x - FLOATS_ROOM,
      runs: formatHintRichText(text, hintLink, mentions),
    });
    const box = this.part('HintBox');
    box.setSize(this.node.width, body.node.height + 2 * HINT_PAD.y);
    return box;
  }

  private _showWarning({ text }: ChatMessage): Node {
    const box = this.part('RiskHint');
    ChatViolationHint.apply(box, stripTags(text));
    return box;
  }
}

function styleOf({
  noticeStyle,
  hintLink,
  text = '',
  sourceMetaType = '',
}: ChatMessage): ChatMessage['noticeStyle'] {
  const looksLikeHint =
    (hintLink?.title && hintLink.url) ||
    isVantorRichTagged(text) ||
    text.includes('**') ||
    ['hint', 'hint_text'].includes(sourceMetaType);
  return noticeStyle ?? (looksLikeHint ? 'fraud' : 'violation');
}
