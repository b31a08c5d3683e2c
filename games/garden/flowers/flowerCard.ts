import type { NodeSpec } from '#engine/view/build';
import { onTone } from '#framework/ui/specs';
import { plate, words } from '#games/garden/flowers/specs';

export const FLOWER_CARD = [236, 322] as const;

/** A kind of flower in the showcase, with what can lie over it. */
export const flowerCard: NodeSpec = {
  name: 'FlowerCard',
  size: FLOWER_CARD,
  sprite: 'common/card',
  button: 0.95,
  children: [
    plate('FlowerPlate', 0, 34, 204),
    words('FlowerNameLabel', [0, -112, 208, 44], 31, { bold: true }),
    {
      name: 'Lock',
      size: [230, 316],
      graphics: (pen) => pen.box(26).fill('#4a2d18', 76),
      children: [
        {
          name: 'LockBg',
          y: 4,
          sprite: 'daduzaru/flowercollection/garden_flower_lock_bg',
          children: [
            {
              name: 'LockIcon',
              y: 15,
              size: [48, 48],
              sprite: 'daduzaru/flowercollection/garden_flower_lock_icon',
            },
            words('LockLabel', [0, -28, 112, 34], 22, { bold: true, color: '#fff3d2' }),
          ],
        },
      ],
    },
    {
      name: 'SynthesizeTag',
      x: -62,
      y: 146,
      sprite: 'daduzaru/flowercollection/garden_flower_synthesize_tag',
      children: [{ name: 'Label', y: 1, label: onTone('可合成', 'gold', 24) }],
    },
    { name: 'RedDot', x: 104, y: 148, size: [36, 36], sprite: 'common/dot' },
  ],
};
