import { catHead } from '#art/cat';
import { type Tone, tone } from '#art/colours';
import { ball, down } from '#art/paint';
import { wateringCan } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, shade, stroke } from '#art/shapes';

const bowler =
  path('M-24 -40 Q-24 -66 0 -66 Q24 -66 24 -40Z', down(...tone.slate), [tone.slate[2], 3]) +
  box(0, -40, 64, 9, 4, tone.slate[1], [tone.slate[2], 3]) +
  box(0, -47, 47, 7, 0, tone.rose[1]);

const topHat =
  path('M-22 -42 L-25 -84 Q0 -92 25 -84 L22 -42Z', down(...tone.night), [tone.night[2], 3]) +
  box(0, -40, 66, 9, 4, tone.night[1], [tone.night[2], 3]) +
  path('M-22 -50 L22 -50 L23 -60 L-23 -60Z', tone.gold[1], [tone.gold[2], 2]);

/** The butler as he sits in the garden, better dressed with each level. */
const butler = (fur: Tone, bow: Tone, hat: Shapes): Shapes => {
  const line: [string, number] = [fur[2], 3];
  return (
    shade(48, 15) +
    stroke('M30 -14 Q62 -16 56 -46 Q52 -62 40 -56', fur[2], 17) +
    stroke('M30 -14 Q62 -16 56 -46 Q52 -62 40 -56', fur[1], 11) +
    path('M-32 0 Q-38 -62 0 -70 Q38 -62 32 0 Q0 10 -32 0Z', ball(...fur), line) +
    path('M-15 0 Q-18 -40 0 -50 Q18 -40 15 0 Q0 5 -15 0Z', '#fff8ec') +
    each([-15, 15], (x) => ellipse(x, -2, 13, 9, '#fff8ec', line)) +
    at(0, -94, catHead(fur, bow) + at(0, 7, hat), 0.86) +
    at(-44, -18, wateringCan(tone.teal), 0.42)
  );
};

const standing = (draw: () => Shapes) => picture(140, 196, () => at(2, 78, draw()));

export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/butler/garden_butler_catlv1': standing(() => butler(tone.orange, tone.rose, '')),
  'daduzaru/butler/garden_butler_catlv2': standing(() => butler(tone.orange, tone.blue, bowler)),
  'daduzaru/butler/garden_butler_catlv3': standing(() => butler(tone.milk, tone.gold, topHat)),
  // Says of a plot that he looks after it.
  'daduzaru/butler/garden_butler_badge': picture(
    56,
    56,
    () => circle(0, 0, 24.5, down('#ffffff', '#fff0d2'), [tone.orange[2], 3]) + at(0, -1, catHead(), 0.42),
  ),
};
