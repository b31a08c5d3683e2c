import type { NodeSpec } from '#engine/view/build';
import { ink, onTone } from '#framework/ui/specs';
import { plate, words } from '#games/garden/flowers/specs';

export const SEED_CARD = [150, 190] as const;

/** A seed that can be planted. The tag says what a tap does, where that isn't clear. */
export const seedCard: NodeSpec = {
  name: 'SeedCard',
  size: SEED_CARD,
  sprite: 'common/card',
  button: 0.95,
  children: [
    plate('SeedPlate', 0, 28, 112),
    words('NameLabel', [0, -43, 138, 32], 24, { bold: true }),
    words('CountLabel', [0, -70, 138, 26], 21, { color: ink.soft }),
    {
      name: 'StatusTag',
      x: -28,
      y: 82,
      size: [84, 32],
      active: false,
      sprite: 'daduzaru/plantRecommend/garden_plant_recommend_tag_plant',
      children: [{ name: 'TagLabel', y: 1, label: onTone('', 'green', 20) }],
    },
  ],
};
