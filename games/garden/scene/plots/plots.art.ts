import { clear, colour, type Tone, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { grass, lozenge, plot } from '#art/nature';
import { down, type Paint, slant } from '#art/paint';
import { basket, lock, pointer } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, each, type Line, path } from '#art/shapes';
import { slab } from '#art/ui';
import { PLOT } from '#games/garden/scene/map/places.art';

/** The kit's plot is 204 by 102. Its frame hangs below the land, so the picture's middle lies lower. */
const land = (draw: () => Shapes) =>
  picture(PLOT.width + 8, 168, () => at(0, -9, draw(), [PLOT.width / 208, PLOT.height / 106]));

const blades: Tone = ['#d6f29a', '#9ed45e', '#7ab848'];

/** Smaller than a bed and a little lower, as it must not cover the frame of the bed behind it. */
const patch = (fill: Paint, line: Line) => at(0, 6, path(lozenge(178, 88), fill, line));

/** Land that isn't the player's yet lies flat and green, so that the eye goes to the beds. */
const lawn = (): Shapes =>
  patch(slant('#bce67c', '#a2d964'), [clear('#effcc0', 0.6), 2]) +
  each(
    [
      [-62, 11],
      [-4, -17],
      [63, 10],
    ] as const,
    ([x, y]) => at(x, y, grass(blades), 0.42),
  ) +
  at(12, 32, flowers.daisy(), 0.11) +
  at(-6, 37, flowers.daisy(), 0.08);

const forSale = (): Shapes =>
  patch(slant('#f0fbb0', '#cdec78'), [tone.gold[1], 3]) +
  at(0, 6, path(lozenge(152, 75, 14), 'none', [colour.white, 3.5, '11 10']));

export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/platarea/garden_plot_empty': land(() => plot('empty')),
  'daduzaru/platarea/garden_plot_locked': land(lawn),
  'daduzaru/platarea/garden_plot_unlockable': land(forSale),
  // Plates for the words on them.
  'daduzaru/platarea/garden_plot_badge_locked': picture(
    132,
    40,
    () =>
      box(0, 0, 128, 36, 18, clear('#f7ffdc', 0.55)) +
      at(-44, -1, lock(['#b7d98a', '#7fb455', '#5c9040']), 0.25),
  ),
  'daduzaru/platarea/garden_plot_badge_unlockable': picture(
    120,
    48,
    () => at(0, -2, slab(112, 38, tone.gold, 19, 4)),
    { slice: [24, 22, 24, 24] },
  ),
  // A bubble whose tail tells which of the flowers around it is meant.
  'daduzaru/platarea/garden_plot_harvest': picture(104, 112, () =>
    at(
      2,
      -6,
      path('M-40 17 A44 44 0 1 1 -15 41 L-46 54Z', down(colour.white, '#fff3d6'), [tone.gold[2], 5]) +
        at(0, 0, basket(), 0.66) +
        at(-12, -12, flowers.tulip(), 0.3) +
        at(12, -12, flowers.sunflower(), 0.3),
    ),
  ),
  'daduzaru/platarea/garden_plot_harvest_icon_hand': picture(96, 96, () => at(0, 0, pointer(), 0.9)),
};
