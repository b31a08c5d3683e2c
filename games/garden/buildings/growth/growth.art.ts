/*
 * Draws the pictures for the growth directions: an emblem for each direction, a check mark and a
 * bullet. Each direction's function lays its props on the common disc that emblem draws, and large
 * enlarges the result for the big pictures. The table at the end turns the drawings into recipes
 * and puts the full path in front of their short names.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { bouquet } from '#art/goods';
import { ball, down } from '#art/paint';
import { plant } from '#art/plants';
import { clock, coin, coins, hammer, sparkle, wateringCan } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, gleam, path } from '#art/shapes';
import { signButton } from '#art/ui';

/** Each direction's emblem lies on a disc of its own colour, in a box of 200 units. */
const emblem = (of: Tone, things: Shapes): Shapes =>
  circle(0, 0, 88, ball(colour.white, of[0], of[1]), [of[2], 3]) +
  circle(0, 0, 79, 'none', [clear(colour.white, 0.7), 3]) +
  things +
  each(
    [
      [-70, -62, 0.3],
      [76, -44, 0.22],
    ] as const,
    ([x, y, size]) => at(x, y, sparkle('#fff2ae'), size),
  );

const craft = () =>
  emblem(
    tone.lime,
    at(0, 62, plant('tulip', 'bloom'), 0.95) + at(-50, 42, wateringCan(), 0.72) + at(52, 44, clock(), 0.72),
  );

const prosperity = () =>
  emblem(
    tone.gold,
    at(-4, -14, bouquet('redRose'), 1.25) + at(44, 46, coins(), 0.86) + at(-54, 48, coin(), 0.52, -14),
  );

/** A light bulb in which a flower glows. */
const bulb =
  path(
    'M-20 34 C-22 14 -46 6 -46 -24 A46 46 0 0 1 46 -24 C46 6 22 14 20 34Z',
    ball(colour.white, ...tone.gold.slice(0, 2)),
    [tone.gold[2], 3.5],
  ) +
  gleam('M-34 -28 Q-32 -52 -10 -58 Q-26 -46 -27 -26Z', 0.8) +
  each([40, 51], (y, i) => box(0, y, 44 - 8 * i, 12, 6, down(...tone.stone), [tone.stone[2], 3])) +
  at(0, -20, flowers.pinkRose(), 0.54);

const inspiration = () => emblem(tone.violet, at(-8, 2, bulb, 1.08) + at(54, 44, hammer(), 0.72));

/**
 * Emblems are drawn for a box of 200 units: 200 * 1.44 = 288, which fits the 290 box with one unit
 * to spare on each side.
 */
const large = (draw: () => Shapes) => picture(290, 290, () => at(0, 0, draw(), 1.44));

/**
 * Prosperity alone comes in two sizes, because its row in directions.ts asks for a separate
 * big_icon. The other two directions use their one large picture as both icon and bigIcon, so
 * craft_icon and inspiration_icon must stay sharp at the large size.
 */
export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  Object.entries({
    craft_icon: large(craft),
    prosperity_icon: picture(200, 200, prosperity),
    prosperity_big_icon: large(prosperity),
    inspiration_icon: large(inspiration),
    check: picture(64, 64, () => at(0, -2, signButton('tick', tone.leaf, 26))),
    bullet: picture(28, 28, () => at(0, 0, flowers.pinkRose(), 0.27)),
  }).map(([name, recipe]) => [`daduzaru/buildingshop/garden_growth_direction_${name}`, recipe]),
);
