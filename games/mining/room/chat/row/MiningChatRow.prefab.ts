import { component, type NodeSpec } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { MiningChatBody } from './MiningChatBody';
import { AVATAR_SIZE, MiningChatRow } from './MiningChatRow';
import { TOP_LEFT } from './rowPieces';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/chat/ChatMessageItem': {
    name: 'ChatMessageItem',
    anchor: TOP_LEFT,
    with: [MiningChatRow],
    children: [
      {
        name: 'Avatar',
        x: AVATAR_SIZE / 2,
        size: [AVATAR_SIZE, AVATAR_SIZE],
        with: [component(RoundAvatar, { ring: '' })],
      },
      { name: 'NameDecorations', anchor: TOP_LEFT },
      {
        name: 'Bubble',
        anchor: TOP_LEFT,
        with: [Graphics],
        children: [
          { name: 'Behind' },
          // Without a line height of its own, a line is 30 high, or as high as its tallest picture.
          {
            name: 'Body',
            anchor: TOP_LEFT,
            richText: { fontSize: 24, align: 'left' },
            with: [MiningChatBody],
          },
          { name: 'InFront' },
        ],
      },
      {
        name: 'SendFailure',
        size: [32, 32],
        graphics: (pen) =>
          pen.circle(0, 0, 14).fill('#ff4d4f').rect(-1.5, -3, 3, 10).rect(-1.5, -8.5, 3, 3).fill('#ffffff'),
      },
    ],
  },
};
