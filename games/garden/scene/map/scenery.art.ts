import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { apple, bush, cloud, fence, fir, grass, mushroom, tree } from '#art/nature';
import { across, ball, down, glow } from '#art/paint';
import { letter, rock, sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, path, shade, stroke } from '#art/shapes';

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

/** A butterfly, seen from above with its wings spread. */
const butterfly = (of: Tone): Shapes =>
  each([-1, 1], (side) =>
    at(
      0,
      0,
      path('M2 0 C8 -22 30 -22 27 -6 Q25 2 2 2Z', ball(...of), [of[2], 2.2]) +
        path('M2 2 C10 2 22 4 18 13 Q12 20 2 5Z', ball(of[0], mix(of[1], of[2], 0.25)), [of[2], 2.2]) +
        circle(19, -9, 3, clear(colour.white, 0.8)),
      [side, 1],
    ),
  ) + stroke('M0 -8 V9', colour.ink, 3.6);

const mailbox = (): Shapes =>
  shade(40, 12) +
  box(0, -34, 13, 70, 4, across(...tone.wood), [tone.wood[2], 3]) +
  path('M-36 -62 V-92 A22 22 0 0 1 8 -92 V-62Z', down(...tone.rose), [tone.rose[2], 3]) +
  path('M-14 -114 H16 A22 22 0 0 1 38 -92 V-62 H8 V-92 A22 22 0 0 0 -14 -114Z', down(tone.rose[1], tone.rose[2]), [
    tone.rose[2],
    3,
  ]) +
  box(-14, -84, 28, 6, 3, tone.rose[2]) +
  at(-14, -72, letter(), [0.32, 0.28]) +
  stroke('M24 -88 V-124', tone.gold[2], 5) +
  path('M24 -126 H44 L38 -117 L44 -108 H24Z', down(...tone.gold), [tone.gold[2], 2.5]) +
  each(
    [
      [-22, -2, 0.2, 'daisy'],
      [-8, 4, 0.22, 'tulip'],
      [22, 2, 0.2, 'violet'],
    ] as const,
    ([x, y, size, flower]) => stroke(`M${x} ${y} v10`, tone.leaf[2], 3) + at(x, y, flowers[flower](), size),
  );

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    Object.entries(scenery).map(([name, recipe]) => [`daduzaru/map/scenery_${name}`, recipe]),
  ),
  ...Object.fromEntries(
    (['pink', 'blue', 'gold'] as const).map((name) => [
      `daduzaru/map/butterfly_${name}`,
      picture(60, 48, () => butterfly(tone[name])),
    ]),
  ),
  'daduzaru/map/mailbox': standing(110, 150, mailbox, 18),
  'daduzaru/map/glint': picture(44, 44, () => at(0, 0, sparkle('#ffffff'), 0.42)),
  'daduzaru/map/sky': picture(8, 280, () => box(0, 0, 8, 280, 0, down('#6cc6f5', '#a5def9', '#dff4f4', '#fff2cf')), {
    resolution: 1,
  }),
  'daduzaru/map/sun': picture(620, 620, () => circle(0, 0, 310, glow('#fffbe0ff', '#fff3b4a0', '#ffe9a030', '#ffe9a000')), {
    resolution: 0.5,
  }),
};
