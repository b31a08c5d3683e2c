import { clear, colour, tone } from '#art/colours';
import { down } from '#art/paint';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, stroke } from '#art/shapes';
import { honey } from '#games/restaurant/ui/kit.art';

const BONE = '#fffaf0';
const BONE_EDGE = '#a8896c';

/** What is left of a fish, 150 units long, its head to the left. */
function fishBone(): Shapes {
  const ribs = `M-34 0 H48 ${[-16, 4, 24].map((x, i) => `M${x + 7} ${i * 4 - 24} Q${x - 6} 0 ${x + 7} ${24 - i * 4}`).join(' ')}`;
  return (
    stroke(ribs, BONE_EDGE, 11) +
    path('M44 0 L74 -24 Q66 0 74 24Z', BONE, [BONE_EDGE, 3]) +
    stroke(ribs, BONE, 6) +
    path('M-30 -28 Q-66 -26 -76 0 Q-66 26 -30 28 Q-38 0 -30 -28Z', BONE, [BONE_EDGE, 3]) +
    stroke('M-57 -12 l10 10 m0 -10 l-10 10', BONE_EDGE, 3.5)
  );
}

/** A fish crate with nothing in it but a bone and melting ice. */
const emptyCrate = (): Shapes =>
  ellipse(0, 88, 122, 12, clear(honey[2], 0.22)) +
  path('M-88 -22 H88 L108 10 H-108Z', down('#6d3d1c', '#8c5228'), [honey[2], 3]) +
  each([-70, 62, 84], (x, i) =>
    at(x, 2, box(0, 0, 26, 22, 6, '#dff5ff', [tone.blue[1], 2]), 1, i * 25 - 20),
  ) +
  at(0, -38, fishBone(), 1, 24) +
  each([27, 66], (y) => box(0, y, 216, 38, 6, down(honey[0], honey[1]), [honey[2], 3])) +
  each(
    [-94, 94],
    (x) =>
      box(x, 47, 26, 82, 6, down(honey[1], '#c98443'), [honey[2], 3]) +
      each([24, 70], (y) => circle(x, y, 3, honey[2])),
  ) +
  stroke('M-60 22 h44 M10 32 h50 M-50 70 h30 M14 61 h38', clear(honey[2], 0.35), 2.5) +
  path('M84 -84 q14 20 10 28 a11 11 0 0 1 -20 0 q-4 -8 10 -28Z', down(colour.white, tone.blue[0]), [
    tone.blue[2],
    2.5,
  ]);

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/cook/event/stock/img_cook_stock_empty': picture(270, 210, emptyCrate),
};
