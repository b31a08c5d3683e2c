import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { across, ball, down } from '#art/paint';
import { pointer, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, path, stroke } from '#art/shapes';
import { checkBox, icon } from '#art/ui';

/** The restaurant's look: tomato-red enamel, honey wood and cream tiles, with a chef's hat on top. */

export const tomato: Tone = ['#ff8f6b', '#e8503a', '#9e2a22'];
export const honey: Tone = ['#ffd99a', '#e5a35c', '#96562a'];
export const steel: Tone = ['#f4f7fc', '#b7c1d6', '#66708d'];

const SIDES = [-1, 1] as const;

/** A chef's hat in a box of 100 units. */
export const chefHat = (): Shapes =>
  path(
    'M-27 18 Q-50 12 -46 -10 Q-42 -28 -22 -26 Q-16 -44 2 -44 Q20 -44 25 -26 Q46 -28 47 -8 Q48 12 27 18Z',
    ball(colour.white, colour.white, '#e6dcd6'),
    ['#b98f78', 3],
  ) +
  stroke('M-13 14 Q-17 2 -15 -6 M13 14 Q17 2 15 -6 M0 14 V-2', '#e0cfc4', 3) +
  box(0, 27, 58, 22, 6, down(colour.white, '#eee2da'), ['#b98f78', 3]) +
  box(0, 26, 55, 5, 1, tomato[1]);

/** A spatula and a ladle, each 100 units long and upright. */
export const spatula = (): Shapes =>
  box(0, 10, 6, 50, 3, steel[1], [steel[2], 2]) +
  box(0, 34, 11, 32, 5, across(...honey), [honey[2], 2.5]) +
  path('M-17 -48 H17 L13 -14 Q0 -6 -13 -14Z', down(...steel), [steel[2], 2.5]) +
  stroke('M-7 -40 L-6 -21 M0 -40 V-20 M7 -40 L6 -21', steel[2], 2.5);

export const ladle = (): Shapes =>
  box(0, 10, 6, 50, 3, steel[1], [steel[2], 2]) +
  box(0, 34, 11, 32, 5, across(...honey), [honey[2], 2.5]) +
  circle(0, -30, 19, ball(...steel), [steel[2], 2.5]) +
  ellipse(-6, -37, 6, 4, clear(colour.white, 0.9));

/** A striped awning with a scalloped edge, about (0, 0). */
export function awning(w: number, h: number, stripes: number, of: Tone = tomato): Shapes {
  const step = w / stripes;
  return each(Array.from({ length: stripes }), (_, i) =>
    path(
      `M${i * step - w / 2} ${-h / 2} h${step} v${h - step * 0.4} a${step / 2} ${step * 0.4} 0 0 1 ${-step} 0Z`,
      i % 2 ? down(colour.white, '#ffe9d2') : down(of[0], of[1]),
      [of[2], 2.5],
    ),
  );
}

/** A bank note in a box of 100 units. */
export const note = (): Shapes =>
  box(0, 0, 84, 48, 7, down('#c9f08a', tone.leaf[1]), [tone.leaf[2], 3]) +
  box(0, 0, 70, 35, 5, 'none', [clear(colour.white, 0.7), 2]) +
  circle(0, 0, 14, '#f3ffd9', [tone.leaf[2], 2]) +
  stroke('M-6 -8 L0 -1 L6 -8 M0 -1 V8 M-5 0 H5 M-5 4 H5', tone.leaf[2], 2.4) +
  each(SIDES, (side) => circle(side * 26, 0, 3, '#f3ffd9'));

/** The restaurant's takings: a fan of notes, in a box of 100 units. */
export const cash = (): Shapes => at(-2, -12, note(), 0.96, -22) + at(2, 12, note(), 1, -6);

/** A window: a cream sheet in a red enamel frame. */
export function kitchenWindow(w: number, h: number, of: Tone = tomato): Shapes {
  return (
    box(0, 7, w, h, 40, clear('#3a1408', 0.3)) +
    box(0, 0, w, h, 40, down(of[0], of[1], mix(of[1], of[2], 0.25)), [of[2], 4]) +
    box(0, 0, w - 10, h - 10, 36, 'none', [clear('#ffe2c8', 0.55), 2.5]) +
    box(0, 0, w - 28, h - 28, 28, honey[0], [of[2], 2.5]) +
    box(0, 0, w - 40, h - 40, 23, down('#fffcf3', '#ffeed0'), [honey[1], 2])
  );
}

/** The shop sign that carries a window's title: a board under an awning and a chef's hat, 420 units wide. */
export function shopSign(of: Tone = tomato): Shapes {
  const board = box(0, 0, 400, 92, 26, down('#b9733f', '#8c4f2a'), ['#54290f', 3.5]);
  return (
    at(-212, -4, spatula(), 1, -38) +
    at(212, -4, ladle(), 1, 38) +
    box(0, 7, 400, 92, 26, '#54290f') +
    board +
    box(0, 0, 384, 76, 19, 'none', [tone.gold[1], 2.5]) +
    clipped(board, box(0, -36, 400, 30, 0, clear('#3a1408', 0.25))) +
    at(0, -44, awning(420, 30, 13, of)) +
    box(0, -59, 428, 9, 4.5, down(...honey), [honey[2], 2.5]) +
    at(-176, -58, chefHat(), 0.62, -16)
  );
}

const stretching = (draw: () => Shapes) => picture(64, 64, draw, { slice: [28, 28, 28, 28] });

export const pictures: Record<string, PictureRecipe> = {
  'common/check_on': picture(52, 52, () => checkBox()),
  'common/pointer': icon(pointer),
  'common/trophy': icon(trophy),
  'restaurant/ui/kit/window': picture(150, 158, () => at(0, -3, kitchenWindow(144, 144)), {
    slice: [56, 56, 56, 64],
  }),
  'restaurant/ui/kit/title': picture(530, 156, () => at(0, 18, shopSign())),
  'restaurant/ui/kit/glass': stretching(() =>
    box(0, 0, 61, 61, 26, down('#5a2f1ad0', '#3f1e10d0'), [clear('#ffe2b0', 0.6), 2]),
  ),
  'restaurant/ui/kit/slate': stretching(() =>
    box(0, 0, 58, 58, 16, down('#46605a', '#33484a'), [honey[1], 5]),
  ),
  'restaurant/ui/kit/cash': picture(72, 72, () => at(0, 0, cash(), 0.72)),
  'restaurant/ui/kit/hat': picture(80, 80, () => at(0, 2, chefHat(), 0.78)),
};
