/*
 * Draws the pictures of the garden's top strip and function bar from shared shapes and colours.
 * Small functions build up the motifs, and the table at the end sets each on its canvas under the
 * path by which prefabs and controllers ask for it. Coordinates start from the middle of a picture
 * with y running downwards, and shapes are joined with +, so what is added later covers what came
 * before.
 */
import { catHead } from '#art/cat';
import { clear, colour, grey, mix, type Tone, tone } from '#art/colours';
import { people, person } from '#art/faces';
import { flowers } from '#art/flowers';
import { awning, door, pane, planks } from '#art/house';
import { ball, down, recoloured } from '#art/paint';
import { basket, coin, hammer, lock, redPacket, star } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { around, at, box, circle, clipped, path, sticker } from '#art/shapes';
import { knob } from '#art/ui';

/** An entry of the function bar: a round button whose picture may look over its rim. */
const entry = (of: Tone, draw: () => Shapes): PictureRecipe =>
  picture(124, 128, () => at(0, 2, knob(52, of)) + at(0, -3, draw()));

/**
 * Built upwards from a ground line at 0, which is why its entry moves it down by 34. The awning
 * comes last to hang over the top of the wall.
 */
const shop = (): Shapes =>
  planks(64, 46, tone.milk) +
  at(-14, 0, door(20, 32, tone.leaf)) +
  at(14, -18, pane(24, 20)) +
  at(0, -44, awning(78, 26, tone.rose));

/**
 * The basket is added last so that it hides the lower ends of the flowers.
 */
const harvest = (): Shapes =>
  at(-20, -24, flowers.redRose(), 0.36) +
  at(21, -22, flowers.daisy(), 0.36) +
  at(0, -30, flowers.sunflower(), 0.42) +
  basket();

/** Two heads that look out of the button, cut off by its rim. */
const friends = (): Shapes =>
  clipped(
    path('M-60 -70 H60 V3 H46 A46 46 0 0 1 -46 3 H-60Z', colour.white),
    at(21, 9, person(people[2]!), 0.68) + at(-15, 11, person(people[1]!), 0.76),
  );

/**
 * Shared by the open and the locked entry, so both show the same head in the same place.
 */
const butler = () => at(0, 3, catHead(), 0.86);

/** Wood that comes up from below the lower edge of the screen, with a light board for what stands on it. */
function tray(width: number, height: number): PictureRecipe {
  // A tone is three shades, from light to deep.
  const [light, full, deep] = tone.wood;
  // Each board is 60 taller than the picture and set lower, so its bottom corners fall outside and
  // are clipped away. For a height of 120 the outer board runs from -56 to 124 while the picture
  // ends at 60. The sums hold for other heights too: its top edge is 4 below the picture's.
  const draw = () =>
    clipped(
      box(0, 0, width, height, 0, colour.white),
      box(0, 34, width + 6, height + 60, 36, down(light, full, mix(full, deep, 0.5)), [deep, 4]) +
        box(0, 39, width - 6, height + 60, 32, 'none', [clear('#fff0cf', 0.65), 3]) +
        box(0, 48, width - 22, height + 60, 26, down('#fffdf5', '#ffe9bd'), [mix(full, deep, 0.6), 3]),
    );
  // The sliced margins keep their drawn size when the tray is stretched to the bar's width, so the
  // rounded corners aren't pulled out of shape.
  return picture(width, height, draw, { slice: [50, 60, 50, 10] });
}

/**
 * The keys are looked up as strings elsewhere: the function bar's controller, for one, adds _lock
 * to the butler's path. In that locked picture only the head is turned grey; the lock is added
 * after the recolouring and keeps its colours.
 */
export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/hud/garden_function_bar_bg': tray(200, 120),
  'daduzaru/visitor/garden_guest_friend_bar_bg': tray(200, 240),
  'daduzaru/hud/garden_top_exp_icon': picture(96, 96, () => at(0, -2, star(tone.blue), 0.86)),
  'daduzaru/hud/garden_top_flower_coin': picture(96, 96, () => at(0, -2, coin(), 0.98)),
  'daduzaru/hud/garden_top_red_packet': picture(96, 96, () => at(0, 0, redPacket(), 0.98)),
  // Lies behind the level's number.
  'daduzaru/hud/garden_top_level': picture(
    128,
    128,
    () =>
      around(8, circle(0, -42, 18, ball(...tone.blush), [tone.pink[2], 3])) +
      circle(0, 0, 46, down(...tone.pink), [colour.white, 5]),
  ),
  'daduzaru/hud/garden_entry_flower': entry(tone.leaf, () => at(0, 2, flowers.tulip(), 0.8)),
  'daduzaru/hud/garden_entry_shop': entry(tone.gold, () => at(0, 34, shop())),
  'daduzaru/hud/garden_entry_warehouse': entry(tone.teal, () => at(0, 4, harvest(), 0.8)),
  'daduzaru/hud/garden_entry_build': entry(tone.blue, () => at(0, 0, hammer(), 0.84)),
  'daduzaru/hud/garden_entry_friend': entry(tone.pink, friends),
  'daduzaru/hud/garden_entry_butler': entry(tone.violet, butler),
  'daduzaru/hud/garden_entry_butler_lock': entry(
    tone.stone,
    () => recoloured(butler(), grey) + at(26, 26, sticker(lock()), 0.42),
  ),
};
