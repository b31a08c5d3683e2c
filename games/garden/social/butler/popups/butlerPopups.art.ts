import { type Tone, tone } from '#art/colours';
import { down } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, each, ellipse, path } from '#art/shapes';

const TOES = [
  [-16, -3, -28],
  [-6.5, -13, -10],
  [6.5, -13, 10],
  [16, -3, 28],
] as const;

/** A cat's paw print: one for each playmate that the next level takes. */
const paw = ([light, full, deep]: Tone) =>
  picture(
    48,
    48,
    () =>
      each(TOES, ([x, y, turn]) => at(x, y, ellipse(0, 0, 5, 6.8, down(light, full), [deep, 2]), 1, turn)) +
      path('M0 -2 Q7 -2 12 9 Q16 20 6 19 Q0 17 -6 19 Q-16 20 -12 9 Q-7 -2 0 -2Z', down(light, full), [
        deep,
        2,
      ]),
  );

export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/butler/garden_butler_operate_paw_active': paw(tone.pink),
  'daduzaru/butler/garden_butler_operate_paw_inactive': paw(tone.milk),
};
