/*
 * Draws the pictures of the settlement and of the delivery's result from shapes. Small drawings
 * are pieces of shapes joined with +, and what is joined later lies on top, so the order of the
 * terms matters. `ENDINGS` holds what differs between the four endings; `recipes` turns that, the
 * digits, the plates and the icons into named pictures, and `pictures` puts their folder before
 * the names. Places are from a picture's middle, with y growing downwards.
 */
import { catHead } from '#art/cat';
import { clear, colour, grey, mix, type Tone, tone } from '#art/colours';
import { digit } from '#art/digits';
import { dish } from '#art/dishes';
import { ball, down, glow, recoloured } from '#art/paint';
import { clock, coin, coins, crown, heart, sparkle, star, tick } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, stroke } from '#art/shapes';
import { tag } from '#art/ui';
import { cash, chefHat, honey, kitchenWindow, tomato } from '#games/restaurant/ui/kit.art';

/**
 * Multiplying an x and a turn by these mirrors a shape: the thing in a paw stands at -148 turned
 * by -14, and at 148 turned by 14.
 */
const SIDES = [-1, 1] as const;
const sickly: Tone = ['#d9f0b0', '#9cc86a', '#55803a'];

/**
 * A smaller sparkle lies on a gold one at the same place, which leaves a gold rim: a scale of 0.3
 * gets an inner one of 0.18.
 */
const sparkles = (...places: [x: number, y: number, scale: number][]) =>
  each(places, ([x, y, scale]) => at(x, y, sparkle(tone.gold[1]), scale) + at(x, y, sparkle(), scale * 0.6));

/** The cook who looks over the settlement's ribbon, with both paws up and something in each. */
function cat(hat: Shapes, inPaws: Shapes, fur: Tone = tone.orange, face: Shapes = ''): Shapes {
  // The white stroke of 39 runs along the same curve as the darker one of 46, so 3.5 of the dark
  // shows on either side as an outline. The paw comes last, to lie over the thing it holds.
  const arm = (side: number) =>
    stroke(`M${side * 40} 130 Q${side * 110} 120 ${side * 132} 56`, fur[2], 46) +
    stroke(`M${side * 40} 130 Q${side * 110} 120 ${side * 132} 56`, colour.white, 39) +
    at(side * 148, 0, inPaws, 0.9, side * 14) +
    circle(side * 134, 46, 24, ball(...fur), [fur[2], 4]);
  // The body hides where the arms begin, the head covers the body's top, and the hat goes over the
  // head. `face` is doubled in size along with the head, so it is drawn in the head's own measure:
  // an eye at 17 ends up at 34.
  return (
    each(SIDES, arm) +
    box(0, 125, 150, 70, 30, colour.white, [fur[2], 4]) +
    at(0, 24, catHead(fur) + face, 2) +
    at(0, -70, hat, 1.25)
  );
}

/** Eyes that spin, over the cat's own. */
const dizzy =
  each(SIDES, (side) =>
    at(
      side * 17,
      0,
      circle(0, 0, 10, colour.white) +
        stroke('M0 0 a2 2 0 0 1 3 2 a4 4 0 0 1 -7 0 a6 6 0 0 1 11 -5', colour.ink, 2),
    ),
  ) + path('M-4 20 h9 v6 a4.5 4.5 0 0 1 -9 0Z', colour.blush, [tone.rose[2], 1.5]);

const fume = stroke('M0 40 q-18 -18 0 -36 t0 -40', clear(tone.violet[1], 0.85), 11);

const redCross = box(0, 0, 16, 46, 4, tone.rose[1]) + box(0, 0, 46, 16, 4, tone.rose[1]);
/**
 * The handle comes first, so that the case hides its lower end: the handle reaches from -41 to
 * -19, and the case begins at -26.
 */
const firstAid =
  box(0, -30, 34, 22, 8, 'none', [tone.stone[2], 5]) +
  box(0, 6, 84, 64, 12, down(colour.white, tone.stone[0]), [tone.stone[2], 3]) +
  at(0, 6, redCross, 0.9);

/**
 * The middle ball sits 10 higher than its neighbours (y 16, 6, 16), which gives the hump. The
 * feelers start at y -22, inside the head that reaches up to -25, and are drawn before it so that
 * their feet are hidden.
 */
const worm =
  each([30, 14, -4], (x, i) => circle(x, 16 - (i % 2) * 10, 15, ball(...tone.lime), [tone.leaf[2], 3])) +
  stroke('M-28 -22 l-6 -14 M-14 -22 l4 -14', tone.leaf[2], 3.5) +
  circle(-21, -4, 21, ball(...tone.lime), [tone.leaf[2], 3]) +
  each([-29, -14], (x) => circle(x, -7, 3.5, colour.ink)) +
  stroke('M-27 4 q6 6 12 0', colour.ink, 2.6);

/**
 * The rods lie at 38 above and below the middle, just on the ends of a sheet that is 76 high.
 */
const scroll =
  box(0, 0, 62, 76, 4, down(colour.white, honey[0]), [honey[2], 3]) +
  each([-38, 38], (y) => box(0, y, 80, 13, 6.5, down(...tomato), [tomato[2], 3])) +
  at(0, 0, star(), 0.5);

/**
 * The glow fades into the same colour fully clear. Its ellipse ends at 6 + 94 = 100, the lower
 * edge of a picture 200 high, so a larger one would be cut off. `more` lies over the food.
 */
const served = (food: Shapes, light: string, more: Shapes) =>
  picture(267, 200, () => ellipse(0, 6, 132, 94, glow(light, clear(light, 0))) + at(0, 0, food, 1.16) + more);

/** Everything as if it had been forgotten on the fire. */
const burnt = (of: string) => mix(grey(of.slice(0, 7)), '#3b2456', 0.55) + of.slice(7);

/**
 * The keys become the ends of picture names, and `art` in `SETTLE_LOOKS` must match them. `cook`
 * is a function that draws when its picture is made, while `food` is already a finished recipe
 * with its own size.
 */
const ENDINGS = {
  normal: {
    frame: tomato,
    cook: () => cat(chefHat(), cash()) + sparkles([-110, -80, 0.3], [116, -92, 0.22]),
    food: served(dish('tri', 'pan'), '#ffe27a', sparkles([92, -62, 0.26])),
  },
  premium: {
    frame: tone.gold,
    cook: () => cat(crown(), star()) + sparkles([-106, -84, 0.4], [110, -96, 0.32], [-170, -76, 0.2]),
    food: served(
      dish('red', 'roast'),
      '#ffc93c',
      sparkles([92, -66, 0.36], [-96, -58, 0.28], [-20, -76, 0.2]),
    ),
  },
  burst: {
    frame: tone.pink,
    cook: () =>
      cat(chefHat(), coins()) + each(SIDES, (side) => at(side * 112, -86, heart(), 0.44, side * 18)),
    food: served(
      at(34, -26, dish('white', 'fry'), 0.68) + at(-14, 14, dish('tri', 'pan'), 0.84),
      '#ffc0d6',
      '',
    ),
  },
  hospital: {
    frame: tone.night,
    // `burnt` changes the hat's colours alone; the cat gets its look from `sickly` and `dizzy`.
    // The fumes take the place of a gift in both paws.
    cook: () => cat(at(14, 6, recoloured(chefHat(), burnt), 1, 22), fume, sickly, dizzy),
    food: served(
      recoloured(dish('skin', 'pan'), burnt),
      '#c9b2f5',
      each([-44, 4, 50], (x) => at(x, -56, fume, 0.7)) +
        each([-24, 30], (x) => circle(x, 8 - x / 2, 9, ball(...sickly), [sickly[2], 2])),
    ),
  },
};

/** The kit's digits in deeper colours, since these stand on cream. */
const DEEPER: Record<string, string> = {
  '#9a4f0c': '#7a2a12',
  [tone.gold[1]]: '#ff8a1e',
  '#fff6c8': '#ffd43b',
};
/**
 * Colours that `DEEPER` doesn't list stay as they are.
 */
const glyph = (sign: number | '+') => recoloured(digit(sign), (of) => DEEPER[of] ?? of);

/**
 * The slice insets keep the ends in shape when a node is larger than 72 by 44, as the result's
 * badge of 246 by 51 is.
 */
const plate = (of: Tone) => picture(72, 44, () => tag(68, 40, of), { slice: [22, 21, 22, 21] });
const eventIcon = (shapes: Shapes) =>
  picture(96, 96, () => circle(0, 0, 44, colour.white, [honey[1], 3]) + at(0, 0, shapes, 0.66));
/**
 * One scale for all hearts, so that a lit one covers the unlit one beneath it exactly.
 */
const heartOf = (shapes: Shapes) => picture(40, 40, () => at(0, 0, shapes, 0.42));

/**
 * Painted from back to front: the notes at the sides, the one in the middle, then the coins.
 */
const takings = (): Shapes =>
  each(SIDES, (side) => at(side * 62, -8, cash(), 1.25, side * 22)) +
  at(0, -34, cash(), 1.4) +
  each(SIDES, (side) => at(side * 92, 56, coin(), 0.5)) +
  at(0, 42, coins(), 1.25) +
  sparkles([-112, -72, 0.3], [104, -80, 0.36]);

/**
 * Each ending gives three entries, a panel, a cat and a dish, so `normal` yields
 * `img_settle_panel_normal` and its two fellows. The digits follow as `ic_settle_num_0` to
 * `ic_settle_num_9`.
 */
const recipes: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    Object.entries(ENDINGS).flatMap(([name, { frame, cook, food }]) => [
      [
        `img_settle_panel_${name}`,
        picture(150, 158, () => at(0, -3, kitchenWindow(144, 144, frame)), { slice: [56, 56, 56, 64] }),
      ],
      [`img_settle_cat_${name}`, picture(410, 330, cook)],
      [`img_settle_dish_${name}`, food],
    ]),
  ),
  ...Object.fromEntries(
    Array.from({ length: 10 }, (_, n) => [
      `ic_settle_num_${n}`,
      picture(50, 66, () => at(0, 0, glyph(n), 0.43)),
    ]),
  ),
  ic_settle_num_plus: picture(40, 41, () => at(0, -1.5, glyph('+'), 0.39)),
  img_settle_rarity: plate(tone.blue),
  img_settle_rarity_premium: plate(tone.gold),
  img_settle_rarity_hospital: plate(tone.pink),
  img_settle_tag_good: plate(tone.leaf),
  img_settle_tag_bad: plate(tone.red),
  img_settle_tag_hospital: plate(tone.violet),
  ic_settle_heart: heartOf(heart(tone.rose)),
  ic_settle_heart_pink: heartOf(heart(tone.pink)),
  ic_settle_heart_off: heartOf(heart(tone.milk)),
  ic_settle_evt_recipe: eventIcon(scroll),
  ic_settle_evt_bug: eventIcon(worm),
  ic_settle_evt_rating: eventIcon(star(tone.stone) + stroke('M4 -34 L-6 -8 L8 4 L-2 26', tone.stone[2], 4)),
  ic_settle_evt_timeout: eventIcon(clock(tone.red)),
  ic_settle_evt_cleared: eventIcon(tick()),
  ic_settle_evt_hospital: eventIcon(firstAid),
  img_settle_event_divider: picture(500, 8, () => path('M-246 0 H246', 'none', [honey[1], 2, '8 9'])),
  img_settle_more_below: picture(
    64,
    30,
    () => box(0, 0, 60, 26, 13, down(...honey), [honey[2], 2]) + stroke('M-9 -4 L0 5 L9 -4', colour.white, 5),
  ),
  img_deliver_result_takings: picture(290, 230, takings),
};

/**
 * The folder must stay the same as `ART` in `settle.prefab.ts`, which asks for the pictures by
 * their full names.
 */
export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  Object.entries(recipes).map(([name, recipe]) => [`restaurant/ui/order/${name}`, recipe]),
);
