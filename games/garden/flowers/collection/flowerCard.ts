import type { NodeSpec } from '#engine/view/build';
import { onTone, words } from '#framework/ui/kit/specs';
import { nameBoard } from '#games/garden/ui/specs';

export const FLOWER_CARD = [228, 412] as const;

/** A kind of flower in the showcase. It stands in a vase, so that the lock in the card's middle leaves the blossom free. */
export const flowerCard: NodeSpec = {
  name: 'FlowerCard',
  size: FLOWER_CARD,
  sprite: 'common/card',
  button: 0.95,
  children: [
    { name: 'Niche', y: 28, sprite: 'daduzaru/flowercollection/niche' },
    { name: 'Icon', y: 108, size: [148, 148] },
    nameBoard('FlowerNameLabel', [0, -164, 200, 54], 32),
    {
      name: 'Lock',
      size: [222, 404],
      graphics: (pen) => pen.box(24).fill('#2f4aa8', 42),
      children: [
        {
          name: 'LockBg',
          sprite: 'daduzaru/flowercollection/garden_flower_lock_bg',
          children: [
            {
              name: 'LockIcon',
              y: 16,
              size: [48, 48],
              sprite: 'daduzaru/flowercollection/garden_flower_lock_icon',
            },
            words('LockLabel', [0, -22, 92, 32], 22, { bold: true }),
          ],
        },
      ],
    },
    {
      name: 'SynthesizeTag',
      x: -54,
      y: 190,
      sprite: 'daduzaru/flowercollection/garden_flower_synthesize_tag',
      children: [{ name: 'Label', y: 1, label: onTone('可合成', 'gold', 28) }],
    },
    { name: 'RedDot', x: 98, y: 190, size: [40, 40], sprite: 'common/dot' },
  ],
};
