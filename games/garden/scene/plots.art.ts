import { tinted, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { type PlotState, plot } from '#art/nature';
import { basket, pointer } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at } from '#art/shapes';
import { knob, slab } from '#art/ui';

const states: PlotState[] = ['locked', 'unlockable', 'empty', 'planted'];

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    states.map((state) => [
      `daduzaru/platarea/garden_plot_${state}`,
      picture(212, 136, () => at(0, -9, plot(state))),
    ]),
  ),
  // Plates for the words over a locked plot.
  'daduzaru/platarea/garden_plot_badge_locked': picture(
    120,
    48,
    () => at(0, -2, slab(112, 38, ['#a98463', '#75533b', '#4d3223'], 19, 4)),
    { slice: [24, 22, 24, 24] },
  ),
  'daduzaru/platarea/garden_plot_badge_unlockable': picture(
    120,
    48,
    () => at(0, -2, slab(112, 38, tone.gold, 19, 4)),
    { slice: [24, 22, 24, 24] },
  ),
  'daduzaru/platarea/garden_plot_harvest': picture(104, 112, () =>
    at(
      0,
      -4,
      knob(46, tinted(tone.lime, '#ffffff', 0.2)) +
        at(0, -2, basket(), 0.62) +
        at(-12, -14, flowers.redRose(), 0.24) +
        at(10, -16, flowers.sunflower(), 0.26),
    ),
  ),
  'daduzaru/platarea/garden_plot_harvest_icon_hand': picture(96, 96, () => at(0, 0, pointer(), 0.9)),
};
