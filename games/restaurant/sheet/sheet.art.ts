import { clear, colour, mix, tone } from '#art/colours';
import { fish } from '#art/fish';
import { down } from '#art/paint';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, faded, stroke } from '#art/shapes';
import { badge, slab } from '#art/ui';
import { chefHat, ladle, spatula } from '#games/restaurant/ui/kit.art';

const [light, full, deep] = tone.wood;
const PAPER = '#fff6e2';

/** A counter of light wood with round shoulders, which runs on below the picture's foot. */
function counter(height: number): Shapes {
  const top = -height / 2;
  return (
    box(0, top + 152, 196, 300, 34, down(light, '#e6b072', full, full), [deep, 4]) +
    box(0, top + 154, 186, 294, 29, 'none', [clear('#fff0cf', 0.7), 3])
  );
}

const paper = (top: number): Shapes =>
  box(0, top + 60, 200, 120, 0, PAPER) +
  box(0, top + 6, 200, 12, 0, down(clear(deep, 0.22), clear(deep, 0))) +
  box(0, top, 200, 3, 0, mix(full, deep, 0.6));

/** Faint things of the kitchen, as on wrapping paper. Tiles of it lie side by side. */
const doodles = (): Shapes =>
  faded(
    0.16,
    at(-62, -50, chefHat(), 0.56, -14) +
      at(58, -52, spatula(), 0.6, 32) +
      at(-58, 50, fish(tone.gold), 0.6, 10) +
      at(62, 50, ladle(), 0.6, -32),
  );

const button = (sign: Shapes = '') =>
  picture(
    72,
    72,
    () => circle(0, 3, 27, deep) + circle(0, 0, 27, down('#fffdf6', '#ffe7bd'), [deep, 3]) + sign,
  );

const corners = (d: string) => each([0, 180], (turn) => at(0, 0, stroke(d, colour.text, 4), 1, turn));

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/sheet/img_sheet_bg': picture(200, 130, () => counter(130) + paper(25), {
    slice: [44, 110, 44, 4],
  }),
  'restaurant/ui/sheet/img_sheet_bg_mini': picture(200, 84, () => counter(84), { slice: [44, 40, 44, 4] }),
  'restaurant/ui/sheet/img_sheet_doodles': picture(240, 200, doodles),
  'restaurant/ui/sheet/img_sheet_handle': picture(64, 10, () => box(0, 0, 60, 7, 3.5, clear(deep, 0.45))),
  'restaurant/ui/sheet/img_tab_on': picture(168, 72, () => slab(160, 52, tone.gold, 22, 4)),
  'restaurant/ui/sheet/img_tab_off': picture(168, 72, () =>
    box(0, 2, 160, 52, 22, down('#fbe8c6', '#fff6e2'), [mix(full, deep, 0.5), 3]),
  ),
  'restaurant/ui/sheet/btn_layout': button(),
  'restaurant/ui/sheet/btn_layout_full': button(corners('M2 -11 H11 V-2 M11 -11 L4 -4')),
  'restaurant/ui/sheet/btn_layout_half': button(corners('M4 -13 V-4 H13 M4 -4 L12 -12')),
  'restaurant/ui/sheet/btn_layout_mini': picture(36, 28, () => stroke('M-11 -4 L0 7 L11 -4', colour.text, 5)),
  'restaurant/ui/sheet/img_msg_count_badge': picture(36, 32, () => badge(36, 32), { slice: [15, 0, 15, 0] }),
};
