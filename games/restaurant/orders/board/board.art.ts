import { catHead } from '#art/cat';
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { fish } from '#art/fish';
import { ball, down } from '#art/paint';
import { clock, crown, sparkle, starForm } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, path, stroke } from '#art/shapes';
import { slab, tag } from '#art/ui';
import { cookers, kindTones } from '#games/restaurant/ui/cookers.art';
import { chefHat, honey, ladle, steel } from '#games/restaurant/ui/kit.art';

/** A sheet of paper with a darker foot, which stretches. */
const paper = (top: string, foot: string, edge: string) =>
  picture(
    60,
    52,
    () => box(0, 1.5, 58, 47, 13, edge) + box(0, -0.5, 57, 48, 13, down(top, foot), [edge, 2]),
    { slice: [18, 18, 18, 18] },
  );

/** The gingham cloth under a dish. It is white, for the card to tint. */
function tablecloth(): Shapes {
  const cloth = box(0, 0, 184, 132, 9, colour.white);
  const band = clear('#c9601f', 0.1);
  const across = each([-72, -24, 24, 72], (x) => box(x, 0, 24, 132, 0, band));
  return cloth + clipped(cloth, across + each([-48, 0, 48], (y) => box(0, y, 184, 24, 0, band)));
}

const clipboard = (lines: Shapes): Shapes =>
  box(0, 4, 72, 86, 11, down(...honey), [honey[2], 4]) +
  box(0, 7, 54, 64, 5, colour.white) +
  lines +
  box(0, -37, 36, 18, 7, down(...steel), [steel[2], 4]);

const ticks = each(
  [-8, 18],
  (y) => stroke(`M-19 ${y} l6 7 l10 -13`, tone.leaf[1], 6) + stroke(`M7 ${y} h12`, honey[1], 6),
);
const dozing = stroke('M-17 0 q6 6 12 0 M5 0 q6 6 12 0 M-4 19 q4 -4 8 0', honey[2], 3);

/** The cat that gets the next order ready, stirring a pot. */
const cookingCat = (): Shapes =>
  at(0, -2, catHead(), 0.92) +
  at(2, -48, chefHat(), 0.6, 6) +
  at(48, 14, ladle(), 0.62, 200) +
  at(0, 50, cookers.boil(), [1.1, 0.72]) +
  circle(52, 12, 9, ball(...tone.orange), [tone.orange[2], 2.5]);

const plainDish = (): Shapes =>
  ellipse(0, 20, 70, 36, down(colour.white, tone.blue[0]), [tone.blue[2], 2.5]) +
  ellipse(0, 19, 56, 26, colour.white, [tone.blue[0], 2]) +
  at(0, 6, fish(), 0.95);

/** A rubber stamp's frame; the card writes the word. */
const stamp = (of: Tone) =>
  picture(
    132,
    60,
    () =>
      box(0, 0, 126, 54, 10, clear(colour.white, 0.88), [of[2], 4]) +
      box(0, 0, 114, 42, 6, 'none', [of[1], 1.5]),
  );

const bin = (): Shapes =>
  path('M-11 -6 H11 L9 14 H-9Z', colour.white, [tone.slate[2], 2.4]) +
  stroke('M-14 -8 H14 M-5 -9 V-14 H5 V-9 M-3.5 -1 V9 M3.5 -1 V9', tone.slate[2], 2.6);

/** The pictures are named after the ways of cooking, in which "fry" is the pan. */
const COOK_ICONS = { deepfry: 'fry', fry: 'pan', boil: 'boil', steam: 'steam', roast: 'roast' } as const;

const recipes: Record<string, PictureRecipe> = {
  img_order_card_normal: paper(colour.white, '#fffaf0', honey[1]),
  img_order_card_mystery: paper('#fff3c4', '#f6e4ff', tone.violet[1]),
  img_order_block_plain: paper(colour.white, '#fffaf0', mix(honey[0], honey[1], 0.4)),
  img_order_block_mystery: paper('#f8f0ff', '#eddfff', mix(tone.violet[0], tone.violet[1], 0.5)),
  img_order_block_status: paper('#fff8dc', '#ffeab4', honey[1]),
  img_order_dish_area: picture(184, 132, tablecloth),
  img_order_dish_fish_card: picture(150, 120, plainDish),
  img_order_preparing_cat: picture(160, 168, cookingCat),
  img_order_tag_mystery: picture(60, 32, () => tag(56, 28, tone.violet), { slice: [16, 15, 16, 15] }),
  img_order_tag_stock_enough: picture(100, 32, () => tag(96, 28, tone.leaf)),
  img_order_double_2x: picture(60, 60, () =>
    path(starForm(27, 12, 0.8), ball(...tone.red), [tone.red[2], 2]),
  ),
  img_order_tab_on: picture(240, 49, () =>
    at(0, -2, slab(234, 40, ['#fff3b0', '#ffd45a', tone.gold[2]], 20, 4)),
  ),
  img_order_tab_off: picture(240, 49, () => box(0, -1, 234, 42, 21, '#f6e2bd', [honey[1], 2])),
  ic_order_tab_clipboard: picture(40, 40, () => at(0, 0, clipboard(ticks), 0.4)),
  ic_order_empty_clipboard: picture(100, 100, () => at(0, 0, clipboard(dozing), 0.92, -8)),
  ic_order_timer: picture(40, 40, () => at(0, 0, clock(), 0.38)),
  ic_order_mystery: picture(40, 40, () => at(0, 0, crown(), 0.38) + at(13, -12, sparkle(), 0.12)),
  ic_order_help: picture(
    32,
    32,
    () =>
      circle(0, 0, 14, ball(...tone.violet), [tone.violet[2], 2]) +
      stroke('M-5 -4 Q-5 -9 0 -9 Q5 -9 5 -4 Q5 -1 0 1 V3 M0 8.5 v0.1', colour.white, 3.4),
  ),
  ic_order_delete: picture(36, 36, bin),
  ic_order_invalid_expired: stamp(tone.stone),
  ic_order_invalid_abandoned: stamp(tone.gold),
  ic_order_invalid_deleted: stamp(tone.red),
  ...Object.fromEntries(
    Object.entries(COOK_ICONS).map(([name, kind]) => [
      `ic_order_cook_${name}`,
      picture(
        48,
        48,
        () => circle(0, 0, 22, colour.white, [kindTones[kind][1], 3]) + at(0, -1, cookers[kind](), 0.38),
      ),
    ]),
  ),
};

export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  Object.entries(recipes).map(([name, recipe]) => [`restaurant/ui/order/${name}`, recipe]),
);
