import type { Node } from '#engine/scene/Node';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { write } from '#framework/ui/write';
import { type ChatMessage, ChatSendStatus, formatChatTime } from '#games/restaurant/chat/ChatMessage';
import { showChatBadges } from './ChatBadges';
import { ChatCellBase } from './ChatCellBase';
import { ChatViolationHint, isRiskRejected } from './ChatViolationHint';
import { bindChatAvatarLongAt } from './chatPresses';
import { writeClamped } from './writeClamped';

/** Where name, content and time begin, right of the avatar. */
export const COLUMN_X = 75;
export const NAME_HEIGHT = 28;
const NAME_MAX_WIDTH = 200;
const TIME = { gap: 8, height: 22 };
const BOTTOM_PAD = 4;
/** How far the mark of a failed line moves its content aside. */
const FAIL_INSET = 40;

/** A line that a member has sent: avatar, name and badges above its content, the time and a failure's marks below. */
export abstract class ChatMemberCell extends ChatCellBase {
  override onLoad(): void {
    bindChatAvatarLongAt(this.part('Avatar'), () => this.data?.sender);
  }

  override bind(line: ChatMessage): void {
    const { sender, timestampMs, timeText = '' } = line;
    void this.part('Avatar')
      .ensure(RoundAvatar)
      .show(sender?.avatarUrl ?? '');
    writeClamped(this.part('Name'), sender?.name ?? '', NAME_MAX_WIDTH);
    showChatBadges(this.part('Header'), sender);
    write(this.node, 'Time', timestampMs ? formatChatTime(timestampMs) : timeText);
    super.bind(line);
  }

  /** Hangs the content, which has its size now, so far below the name, and arranges the rest around it. */
  protected layOutAround(content: Node, gap: number, line: ChatMessage): void {
    const hasFailed = line.sendStatus === ChatSendStatus.Failed;
    const x = COLUMN_X + (hasFailed ? FAIL_INSET : 0);
    const top = NAME_HEIGHT + gap;
    content.setPosition(x, -top);
    const mark = this.part('SendFail');
    mark.active = hasFailed;
    mark.y = -top - content.height / 2;
    const timeTop = top + content.height + TIME.gap;
    this.part('Time').setPosition(x, -timeTop);

    const isRejected = isRiskRejected(line);
    const hint = this.part('RiskHint');
    hint.active = isRejected;
    hint.setPosition(this.node.width / 2, -(timeTop + TIME.height + ChatViolationHint.gap));
    if (isRejected) ChatViolationHint.apply(hint, line.riskTip);
    this.node.height = timeTop + TIME.height + ChatViolationHint.extraHeight(isRejected) + BOTTOM_PAD;
  }
}
