import type { Node } from '#engine/scene/Node';
import { toText } from '#framework/core/helpers/record';
import { nodeIn } from '#framework/ui/nodeIn';
import { ChatCellMetrics } from '#games/restaurant/chat/ChatCellMetrics';
import { type ChatMessage, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { formatViolationHintText } from '#games/restaurant/chat/text/ChatHintFormat';
import { writeClamped } from './writeClamped';

export const isRiskRejected = (line: ChatMessage): boolean =>
  line.sendStatus === ChatSendStatus.Failed && line.riskRejected === true;

/** The box with a red "!" that says why the server has refused a line. */
export class ChatViolationHint {
  /** The space above the box. */
  static readonly gap = 8;
  static readonly height = 64;
  static readonly padX = 64;
  static readonly icon = 32;
  static readonly iconGap = 8;

  static extraHeight(isShown: boolean): number {
    return isShown ? ChatViolationHint.gap + ChatViolationHint.height : 0;
  }

  /** Writes the tip and fits the box around it. A long one uses up the padding before it is cut off. */
  static apply(hint: Node, tip?: string): void {
    const { padX, icon, iconGap } = ChatViolationHint;
    const [body, words] = [nodeIn(hint, 'Body'), nodeIn(hint, 'Words')];
    if (!body || !words) return;
    writeClamped(body, toText(tip) || formatViolationHintText(), ChatCellMetrics.width - 2 * icon - iconGap);
    hint.width = Math.min(ChatCellMetrics.width, words.width + 2 * padX);
  }
}
