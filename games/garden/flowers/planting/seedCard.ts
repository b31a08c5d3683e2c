import type { NodeSpec } from '#engine/view/build';
import { plate, words } from '#framework/ui/kit/specs';
import { nameBoard } from '#games/garden/ui/specs';

export const SEED_DRAG_TIP = '长按花种，\n拖过空地连续种';

export const SEED_CARD = [152, 224] as const;

/** A seed that can be planted. The tag says what a tap does, where that isn't clear. */
export const seedCard: NodeSpec = {
  name: 'SeedCard',
  size: SEED_CARD,
  sprite: 'common/card',
  button: 0.95,
  children: [
    plate('SeedPlate', 0, 40, 128),
    nameBoard('NameLabel', [0, -38, 140, 44], 28),
    words('CountLabel', [0, -81, 138, 36], 27, { bold: true }),
    {
      name: 'StatusTag',
      x: -32,
      y: 100,
      size: [84, 32],
      active: false,
      sprite: 'daduzaru/plantRecommend/garden_plant_recommend_tag_plant',
      children: [{ name: 'TagLabel', y: 1 }],
    },
  ],
};

export const SMALL_SEED_CARD = [136, 154] as const;

/** The same where two rows must fit a low panel. */
export const smallSeedCard: NodeSpec = {
  ...seedCard,
  size: SMALL_SEED_CARD,
  children: [
    plate('SeedPlate', 0, 18, 100),
    nameBoard('NameLabel', [0, -50, 126, 42], 27),
    { name: 'CountBg', x: 35, y: 62, size: [68, 34], sprite: 'common/tag_cream' },
    words('CountLabel', [35, 63, 58, 32], 25, { bold: true }),
  ],
};
