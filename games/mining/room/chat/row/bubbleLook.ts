import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import type { Graphics } from '#engine/view/Graphics';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { showFace } from '#framework/ui/pictures/showFace';
import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import { chatPicture } from './rowPieces';

const CORNER = 12;
const PLAIN_FILL = '#0000004D';
const CARD_FILLS: Partial<Record<string, string>> = {
  friend: '#FF256F4D',
  keepsake: '#9E97CF4D',
  follow: '#FFE39EFF',
  attention: '#0000004D',
  invite: '#EEE7FFFF',
  fleet: '#FFF2F9FF',
  task: '#613D674D',
};
/** By the number of the relation. */
const RELATION_FILLS = [undefined, '#FF75B133', '#9A4BDA33', '#4AACF333', '#FFBB4A33'];

export function drawBubble(pen: Graphics, message: MiningChatMessage): void {
  const { bgColor, borderColor, cardStyle = '', relationType = 0 } = message;
  pen.clear().box(CORNER);
  pen.fill(bgColor ?? CARD_FILLS[cardStyle] ?? RELATION_FILLS[relationType] ?? PLAIN_FILL);
  if (cardStyle === 'keepsake') pen.stroke('#9E97CF', 1);
  else if (borderColor) pen.stroke(borderColor, 2);
}

/** Gives a notice's card its background, ornaments and faces. `layer` has its origin at the bubble's top left. */
export function decorateCard(layer: Node, message: MiningChatMessage, width: number, height: number): void {
  const add = (spec: NodeSpec) => layer.addChild(build(spec));
  const whole = { x: width / 2, y: -height / 2, size: [width, height] } as const;
  const background = (name: string) => add({ name, ...whole, sprite: chatPicture(name) });
  const ornament = (name: string, size: [number, number], x: number, y: number) =>
    add({ name, size, x, y, sprite: chatPicture(name) });
  const face = (address: string | undefined, size: number, x: number, y: number) =>
    showFace(add({ name: 'Face', size: [size, size], x, y }), address, '');

  switch (message.cardStyle) {
    case 'friend':
      ornament('public_live_ic_flower_top_left', [56, 48], 26, -20);
      ornament('public_live_ic_flower_bottom_right', [48, 48], width - 20, 20 - height);
      break;
    case 'keepsake':
      ornament('public_live_chat_msg_balloon', [50, 56], 18, -14);
      ornament('public_live_chat_msg_flower', [56, 56], width - 22, 14 - height);
      break;
    case 'invite':
      if (message.cardImageUrl)
        void setPicture(add({ name: 'CardImage', ...whole, mask: { radius: CORNER } }), message.cardImageUrl);
      break;
    case 'fleet':
      background('public_live_bg_chat_fleet_card');
      face(message.cardAvatar, 80, 52, -height / 2);
      for (const [i, address] of (message.cardAvatars ?? []).entries())
        face(address, 40, width - 120 - 28 * i, 20 - height);
      break;
    case 'task':
      background('bg_host_mic_reward_invite_chat');
      ornament('ic_host_mic_reward_decor_tl', [60, 60], 26, -22);
      ornament('ic_host_mic_reward_decor_br', [60, 60], width - 26, 22 - height);
      break;
  }
}
