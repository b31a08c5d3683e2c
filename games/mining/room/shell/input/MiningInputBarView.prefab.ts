/*
 * Describes the input bar as node data without positions. MiningInputBarView.applyLayout finds the
 * nodes by name and places them.
 */
import type { NodeSpec } from '#engine/view/build';
import { INPUT_ART, MiningInputBarView } from './MiningInputBarView';

/**
 * The mic button alone passes false for `active`, which matches the view's `_micVisible` at the
 * start.
 */
const button = (name: string, picture: string, active = true): NodeSpec => ({
  name,
  size: [72, 72],
  sprite: `${INPUT_ART}/${picture}`,
  button: 0.9,
  active,
});

/**
 * `as const` keeps values such as 'left' as literal types, where a plain object would widen them
 * to string.
 */
const placeholder = { text: '说点什么…', fontSize: 26, align: 'left', overflow: 'clamp' } as const;

export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/input/InputBar': {
    name: 'RoomInputBar',
    with: [MiningInputBarView],
    children: [
      {
        name: 'InputField',
        button: 1,
        children: [
          { name: 'FieldBg', sprite: `${INPUT_ART}/field` },
          { name: 'Placeholder', opacity: 190, label: placeholder },
        ],
      },
      button('BtnEmoji', 'btn_emoji'),
      button('BtnGift', 'btn_gift'),
      button('BtnMic', 'btn_voice', false),
    ],
  },
};
