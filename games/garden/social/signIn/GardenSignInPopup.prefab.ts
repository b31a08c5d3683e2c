/*
 * Lays out the popup in which a newcomer collects seven daily red packets: a red panel with a list
 * of day cells above one wide button. The texts stay empty here, since GardenSignInPopup writes
 * them when it opens and refreshes. It finds the parts by the names given below and takes the
 * cells in their order, so renaming a node or reordering the cells needs a matching change there.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, panel, popup, words } from '#framework/ui/kit/specs';
import { GardenSignInPopup } from './GardenSignInPopup';
import { PINK } from './micDayRow';

const [WIDTH, HEIGHT, GAP] = [148, 224, 12];

/** Four days in the upper row and three in the lower, where the last is twice as wide and brings a heap. */
function dayItem(index: number): NodeSpec {
  const isLast = index === 6;
  const width = isLast ? 2 * WIDTH + GAP : WIDTH;
  const packet = (x: number, angle: number): NodeSpec => ({
    name: 'Packet',
    x,
    y: x ? -6 : 0,
    angle,
    size: [100, 100],
    sprite: 'common/red_packet',
  });
  // Day 4 is centred at (3 - 1.5) * 160 = 240 and ends at 314. The last day is centred at (2 - 1)
  // * 160 = 160 and is 308 wide, so it ends at 314 too.
  return {
    name: `DayItem_${index + 1}`,
    x: ((index % 4) - (isLast ? 1 : 1.5)) * (WIDTH + GAP),
    y: (index < 4 ? 1 : -1) * ((HEIGHT + GAP) / 2),
    size: [width, HEIGHT],
    sprite: 'common/card',
    children: [
      ...(isLast ? [{ name: 'Glow', y: 6, size: [290, 210], sprite: 'common/rays' } as const] : []),
      words('StatusLabel', [0, 80, WIDTH - 20, 36], 27, { bold: true }),
      { name: 'Icon', y: 6, children: [...(isLast ? [packet(-58, 18), packet(58, -18)] : []), packet(0, 0)] },
      words('AmountLabel', [0, -70, WIDTH - 20, 44], 34, { bold: true, color: PINK }),
      { name: 'Tick', y: 4, size: [76, 76], sprite: 'common/tick' },
    ],
  };
}

export const prefabs = {
  'prefab/daduzaru/popup/signin/GardenSignInPopup': popup(
    GardenSignInPopup,
    panel(
      740,
      820,
      '',
      [
        {
          name: 'DayList',
          y: 60,
          size: [664, 500],
          sprite: 'common/hollow',
          children: Array.from({ length: 7 }, (_, i) => dayItem(i)),
        },
        button('ActionButton', '', { y: -286, size: [360, 104], button: 0.96 }),
      ],
      { tone: 'red' },
    ),
  ),
} satisfies Record<string, NodeSpec>;
