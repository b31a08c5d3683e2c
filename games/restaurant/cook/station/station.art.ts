import { clear, colour, tone } from '#art/colours';
import { across, ball, down } from '#art/paint';
import { heart, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, path, stroke } from '#art/shapes';
import { knob } from '#art/ui';
import { awning, honey, tomato } from '#games/restaurant/ui/kit.art';

const TILE = 45;

/** The kitchen's tiled wall, down to the wooden shelf above the bench. */
const wall = (): Shapes =>
  box(0, 0, 720, 450, 0, down('#fff3d8', '#ffdfae')) +
  each(Array.from({ length: 15 }), (_, i) => stroke(`M${(i + 1) * TILE - 360} -225 V225`, '#f0c48a', 1.5)) +
  each(Array.from({ length: 9 }), (_, i) => stroke(`M-360 ${(i + 1) * TILE - 225} H360`, '#f0c48a', 1.5)) +
  box(0, 217, 730, 14, 0, down(...honey), [honey[2], 2.5]);

const PLANK = 60;

/** Dark panelling behind the strip of seats, under a lit moulding. It stretches down and a little to the sides. */
const panelling = (): Shapes =>
  each(Array.from({ length: 12 }), (_, i) => {
    const x = (i + 0.5) * PLANK - 360;
    return (
      box(x, 0, PLANK, 120, 0, across(i % 2 ? '#a0603a' : '#a86840', i % 2 ? '#86492a' : '#8c4f2e')) +
      stroke(`M${x - PLANK / 2} -60 V60`, '#5f3018', 3) +
      stroke(`M${x - PLANK / 2 + 3} -60 V60`, clear(honey[0], 0.25), 2)
    );
  }) +
  box(0, -36, 730, 22, 0, down(clear('#3a1408', 0.5), clear('#3a1408', 0))) +
  box(0, -53, 730, 14, 0, down(...honey), [honey[2], 2.5]);

/** A head and shoulders, in a box of 60 units. */
const bust = (paint: string): Shapes =>
  circle(0, -7, 10, paint) + path('M-18 20 Q-16 5 0 5 Q16 5 18 20 Q0 27 -18 20Z', paint);

const stretching = (draw: () => Shapes) => picture(64, 64, draw, { slice: [26, 26, 26, 26] });

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/station/chrome': picture(720, 450, wall, { resolution: 1 }),
  'restaurant/ui/station/panelling': picture(720, 120, panelling, {
    slice: [4, 40, 4, 4],
    resolution: 1,
  }),
  'restaurant/ui/station/awning': picture(
    720,
    76,
    () =>
      box(0, 4, 720, 64, 0, down(clear(honey[2], 0.7), clear(honey[2], 0))) +
      at(0, 0, awning(720, 56, 15)) +
      box(0, -30, 730, 13, 0, down(...honey), [honey[2], 2.5]),
  ),
  'restaurant/ui/station/order_panel': stretching(
    () =>
      box(0, 2, 60, 58, 16, clear(honey[2], 0.3)) +
      box(0, -1, 60, 58, 16, down(colour.white, '#fff8e6'), [honey[1], 2.5]),
  ),
  'restaurant/ui/station/invite_panel': stretching(
    () =>
      box(0, 2, 60, 58, 16, clear(honey[2], 0.3)) +
      box(0, -1, 60, 58, 16, down(tomato[0], tomato[1]), [tomato[2], 2.5]),
  ),
  'restaurant/ui/station/invite': picture(84, 88, () =>
    at(
      0,
      -3,
      knob(37, tone.gold) +
        at(-6, -2, bust(colour.white), 1) +
        stroke('M19 -16 v16 M11 -8 h16', tomato[1], 5),
    ),
  ),
  'restaurant/ui/station/trophy': picture(48, 48, () => at(0, 0, trophy(), 0.46)),
  'restaurant/ui/station/heart_friend': picture(32, 32, () => at(0, 0, heart(tone.orange), 0.31)),
  'restaurant/ui/station/heart_cp': picture(32, 32, () => at(0, 0, heart(), 0.31)),
  'restaurant/ui/cook/img_cook_order_dish_frame': picture(72, 72, () =>
    circle(0, 0, 34, ball(colour.white, tone.cream[0], tone.cream[1]), [honey[1], 2.5]),
  ),
  'restaurant/ui/cook/img_boost_avatar_empty': picture(
    60,
    60,
    () => box(0, 0, 60, 60, 0, '#ffeed0') + at(0, 2, bust('#e8c08a')),
  ),
  'restaurant/ui/cook/img_boost_time_pill': picture(
    40,
    26,
    () => box(0, 0, 38, 24, 12, '#e8f7ff', [tone.blue[1], 1.5]),
    {
      slice: [14, 12, 14, 12],
    },
  ),
};
