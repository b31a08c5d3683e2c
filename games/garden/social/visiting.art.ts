/*
 * Draws the pictures for visiting friends: the steal and pluck icons, a default portrait, the ring
 * for the chosen friend and the wooden background of the friend bar. Both icons reuse the same
 * flower basket at different scales. Shapes are placed around the middle of a picture, so (0, 0)
 * is its centre.
 */
import { clear, colour, mix, tone } from '#art/colours';
import { people, portrait } from '#art/faces';
import { flowers } from '#art/flowers';
import { down } from '#art/paint';
import { basket, pointer } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, clipped, stroke } from '#art/shapes';
import { knob } from '#art/ui';

/** A basket that can hardly hold its flowers. */
const harvest = (): Shapes =>
  basket() +
  at(0, -30, flowers.tulip(), 0.44) +
  at(-21, -14, flowers.pinkRose(), 0.46) +
  at(20, -13, flowers.daisy(), 0.46);

const [WIDTH, HEIGHT] = [828, 240];

/** A wooden tray that comes up from below the lower edge of the screen. */
function tray(): Shapes {
  // Each layer is as high as the picture but moved down, by 4, 9 and 20, so its lower edge falls
  // outside and is clipped: the first ends at 124, the picture at 120.
  const [light, full, deep] = tone.wood;
  return (
    box(0, 4, WIDTH + 6, HEIGHT, 36, down(light, full, mix(full, deep, 0.5)), [deep, 4]) +
    box(0, 9, WIDTH - 6, HEIGHT, 32, 'none', [clear('#fff0cf', 0.65), 3]) +
    box(0, 20, WIDTH - 22, HEIGHT, 26, down('#fffdf5', '#ffefcd'), [mix(full, deep, 0.6), 4])
  );
}

/** Lies around a portrait with round corners. */
const ring = (): Shapes =>
  box(0, 0, 142, 142, 40, 'none', [tone.gold[2], 12]) +
  box(0, 0, 142, 142, 40, 'none', [tone.gold[1], 8]) +
  stroke('M-71 -31 A40 40 0 0 1 -31 -71 H14', clear(colour.white, 0.8), 3);

/**
 * The ring's widest stroke reaches 71 + 6 = 77 from the middle, just within the 79 that a side of
 * 158 allows.
 */
export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/friends/garden_friend_steal_icon': picture(76, 80, () =>
    at(0, -2, knob(33, tone.leaf) + at(0, 1, harvest(), 0.5)),
  ),
  'daduzaru/friends/garden_friend_avatar_default': picture(140, 140, () => portrait(people[7]!, 140)),
  'daduzaru/visitor/garden_guest_friend_selected_ring': picture(158, 158, ring),
  'daduzaru/visitor/garden_guest_friend_bar_bg': picture(
    WIDTH,
    HEIGHT,
    () => clipped(box(0, 0, WIDTH, HEIGHT, 0, colour.white), tray()),
    { slice: [50, 60, 50, 10] },
  ),
  'daduzaru/visitor/garden_one_click_pluck_icon': picture(
    116,
    116,
    () => at(-6, 6, harvest(), 0.92) + at(30, -22, pointer(), 0.62),
  ),
};
