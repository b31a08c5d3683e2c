import { tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { apple, bush, cloud, fence, fir, grass, mushroom, tree } from '#art/nature';
import { rock } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, shade } from '#art/shapes';

/** Something that stands on the lower edge of its picture, `foot` units above it. */
const standing = (width: number, height: number, draw: () => Shapes, foot = 24) =>
  picture(width, height, () => at(0, height / 2 - foot, draw()));

const scenery = {
  tree: standing(190, 230, () => tree()),
  tree_apple: standing(190, 230, () => tree(tone.leaf, apple)),
  tree_orange: standing(190, 230, () => tree(tone.pine, () => apple(tone.orange))),
  tree_blossom: standing(190, 230, () => tree(tone.blush, () => at(0, 0, flowers.daisy(), 0.2))),
  tree_lime: standing(190, 230, () => tree(tone.lime)),
  fir: standing(136, 200, () => fir()),
  bush: standing(150, 100, () => bush()),
  bush_daisy: standing(150, 100, () => bush(tone.pine, 'daisy')),
  bush_rose: standing(150, 100, () => bush(tone.leaf, 'redRose')),
  bush_violet: standing(150, 100, () => bush(tone.lime, 'violet')),
  cloud: picture(148, 72, () => at(0, 5, cloud())),
  grass: standing(48, 40, () => grass(), 6),
  mushroom: standing(56, 56, () => mushroom(), 8),
  stone: standing(90, 76, () => shade(42, 11) + at(0, -26, rock(), 0.8), 14),
  fence: standing(120, 66, () => fence(), 8),
} satisfies Record<string, PictureRecipe>;

export const pictures = Object.fromEntries(
  Object.entries(scenery).map(([name, recipe]) => [`daduzaru/map/scenery_${name}`, recipe]),
);
