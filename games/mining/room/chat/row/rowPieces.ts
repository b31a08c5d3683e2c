import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';

/** What the parts of a row have in common. */

export const TOP_LEFT = [0, 1] as const;
/** In the row's units. */
const TAP_SLOP = 12;

export const chatPicture = (name: string): string => `mining/room/chat/${name}`;

/** The words on a badge of this size. */
export function badgeText(text: string, width: number, height: number, italic = true): NodeSpec {
  return {
    name: 'InlineBadgeText',
    size: [width - 8, height],
    label: { text, fontSize: 16, lineHeight: height, bold: true, italic, overflow: 'shrink' },
  };
}

/** A tap that goes no further. Unlike a button's, it doesn't count once the finger has strayed, in any direction. */
export function onStillTap(node: Node, work: () => void): void {
  let hasStrayed = false;
  node.on('touch-start', (touch) => {
    hasStrayed = false;
    touch.stop();
  });
  node.on('touch-move', ({ x, y, startX, startY }) => {
    const [from, to] = [node.toLocal(startX, startY), node.toLocal(x, y)];
    hasStrayed ||= Math.hypot(to.x - from.x, to.y - from.y) > TAP_SLOP;
  });
  node.on('touch-end', (touch) => {
    touch.stop();
    if (!hasStrayed) work();
  });
}

export interface ChatMember {
  uid: string;
  name?: string;
  /** The member's own message, where the tap is on its sender. */
  sent?: MiningChatMessage;
}

/** The host has a page of its own for a sender who shows a pet. */
export function openChatMember({ uid, name, sent }: ChatMember): void {
  if (sent?.hasPet && sent.nativeId && sent.roomId) MiningBridge.openChatMember(sent.nativeId, sent.roomId);
  else MiningBridge.openMember({ memberId: uid, nickname: name });
}
