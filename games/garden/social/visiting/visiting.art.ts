import { clear, colour, tone } from '#art/colours';
import { people, portrait } from '#art/faces';
import { flowers } from '#art/flowers';
import { basket } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, stroke } from '#art/shapes';
import { knob, slab } from '#art/ui';

/** A basket that can hardly hold its flowers. */
const harvest = (): Shapes =>
  basket() +
  at(0, -30, flowers.tulip(), 0.44) +
  at(-21, -14, flowers.pinkRose(), 0.46) +
  at(20, -13, flowers.daisy(), 0.46);

/** Lies around a portrait with round corners. */
const ring = (): Shapes =>
  box(0, 0, 142, 142, 40, 'none', [tone.gold[2], 12]) +
  box(0, 0, 142, 142, 40, 'none', [tone.gold[1], 8]) +
  stroke('M-71 -31 A40 40 0 0 1 -31 -71 H14', clear(colour.white, 0.8), 3);

export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/friends/garden_friend_steal_icon': picture(80, 80, () =>
    at(0, -2, knob(33, tone.leaf) + at(0, 1, harvest(), 0.5)),
  ),
  'daduzaru/friends/garden_friend_avatar_default': picture(140, 140, () => portrait(people[7]!, 140)),
  'daduzaru/visitor/garden_guest_friend_selected_ring': picture(158, 158, ring),
  'daduzaru/visitor/garden_one_click_pluck_icon': picture(76, 80, () => at(0, 4, harvest(), 0.68)),
  // The white rim sets it off from flowers of any colour.
  'daduzaru/visitor/garden_one_click_pluck_plate': picture(
    240,
    80,
    () => box(0, 0, 236, 74, 37, colour.white) + at(0, -3, slab(222, 55, tone.gold, 27, 6)),
  ),
};
