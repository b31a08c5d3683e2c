import { clear, colour, type Tone, tone } from '#art/colours';
import { across, ball, down } from '#art/paint';
import { bell, pointer, sparkle, tick } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, gleam, path, stroke } from '#art/shapes';
import { rays, slab } from '#art/ui';
import { spatula, steel } from '#games/restaurant/ui/kit.art';

/** Each in a box of 100 units. */
const flame = (): Shapes =>
  path(
    'M2 -46 Q8 -26 24 -12 Q38 2 34 20 Q28 44 0 44 Q-28 44 -34 20 Q-37 2 -22 -16 Q-20 -4 -13 -2 Q-16 -28 2 -46Z',
    down(tone.orange[1], tone.red[1]),
    [tone.red[2], 3],
  ) + path('M2 -6 Q20 12 17 26 Q14 38 0 38 Q-16 38 -17 24 Q-16 10 2 -6Z', down('#fffbe0', tone.gold[1]));

const oilBottle = (): Shapes =>
  at(
    4,
    0,
    box(0, -40, 14, 14, 4, down(...tone.red), [tone.red[2], 2.5]) +
      path(
        'M-7 -33 H7 V-20 Q23 -10 23 8 V34 Q23 43 14 43 H-14 Q-23 43 -23 34 V8 Q-23 -10 -7 -20Z',
        ball(...tone.gold),
        [tone.gold[2], 3],
      ) +
      box(0, 18, 44, 22, 2, colour.cream) +
      path('M0 9 Q8 19 6 23 Q0 30 -6 23 Q-8 19 0 9Z', tone.orange[1]) +
      gleam('M-16 2 Q-15 -8 -7 -13 Q-11 -5 -11 2Z', 0.8),
    1,
    -24,
  );

const ACTIONS = {
  flip: { icon: () => at(0, 0, spatula(), 1, 32), tone: tone.orange },
  oil: { icon: oilBottle, tone: tone.gold },
  fire: { icon: flame, tone: tone.red },
};

const medallion = (icon: Shapes, of: Tone): Shapes =>
  circle(0, 0, 49, down(of[0], of[1]), [of[2], 3]) +
  circle(0, 0, 40, ball(colour.white, colour.cream, tone.cream[1]), [of[2], 2]) +
  at(0, 0, icon, 0.72);

/** The words are a label, to the right of the medallion. */
const banner = (icon: () => Shapes, of: Tone) =>
  picture(320, 107, () => at(14, -1, slab(280, 74, of, 30)) + at(-106, 0, medallion(icon(), of)));

const SPARKLES = [
  [206, -50, 0.34],
  [150, 62, 0.2],
  [-50, -60, 0.22],
] as const;

const result = (icon: () => Shapes) =>
  picture(
    480,
    160,
    () =>
      at(-138, 0, rays(78)) +
      at(30, -1, slab(350, 92, tone.leaf, 40)) +
      at(-138, 0, medallion(icon(), tone.gold), 1.22) +
      at(-96, 42, tick(), 0.52) +
      each(SPARKLES, ([x, y, size]) => at(x, y, sparkle(), size)),
  );

const TIP = 'restaurant/ui/cook/event/tip/img_personal';
const SLIDER = 'restaurant/ui/cook/event/fire/img_fire_slider';

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    Object.entries(ACTIONS).flatMap(([name, { icon, tone: of }]) => [
      [`${TIP}_tip_${name}`, banner(icon, of)],
      // Help for another cook is blue, whatever it is.
      [`${TIP}_tip_help_${name}`, banner(icon, tone.blue)],
      [`${TIP}_ok_${name}`, result(icon)],
    ]),
  ),
  [`${TIP}_tip_rescue`]: banner(bell, tone.pink),
  [`${TIP}_timer_bg`]: picture(56, 48, () => box(0, 0, 53, 45, 22, '#2e150ce6', [clear('#ffe2b0', 0.7), 2]), {
    slice: [25, 23, 25, 23],
  }),
  [`${SLIDER}_track`]: picture(276, 36, () =>
    box(0, 0, 270, 28, 14, across(tone.blue[1], tone.gold[1], tone.red[1]), [colour.cream, 3]),
  ),
  [`${SLIDER}_knob`]: picture(68, 68, () =>
    circle(0, 0, 30, ball(colour.white, steel[0], steel[1]), [steel[2], 3]),
  ),
  [`${SLIDER}_flame`]: picture(44, 44, () => at(0, 0, flame(), 0.44)),
  [`${SLIDER}_arrow`]: picture(110, 24, () =>
    each([-36, 0, 36], (x) => stroke(`M${x + 5} -7 l-9 7 l9 7`, colour.white, 4.5)),
  ),
  [`${SLIDER}_hand`]: picture(56, 56, () => at(0, 0, pointer(), 0.52)),
};
