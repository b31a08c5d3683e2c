import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { type FlowerName, flowers } from '#art/flowers';
import { apple, bush, cloud, fence, fir, foliage, grass, mushroom, tree } from '#art/nature';
import { across, ball, down, glow } from '#art/paint';
import { letter, rock, sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, shade, stroke } from '#art/shapes';

/** Something that stands on the lower edge of its picture, `foot` units above it. */
const standing = (width: number, height: number, draw: () => Shapes, foot = 24) =>
  picture(width, height, () => at(0, height / 2 - foot, draw()));

const lamp = (): Shapes =>
  shade(24, 8) +
  box(0, -48, 9, 96, 4, across(...tone.slate), [tone.slate[2], 2.5]) +
  box(0, -4, 24, 9, 4, tone.slate[1], [tone.slate[2], 2.5]) +
  circle(0, -112, 40, glow('#fff2a0b0', '#ffe98000')) +
  path('M-14 -98 L-18 -128 H18 L14 -98Z', down('#fffbe0', '#ffe07a'), [tone.slate[2], 3]) +
  path('M-23 -127 Q0 -152 23 -127Z', down(tone.slate[0], tone.slate[1]), [tone.slate[2], 3]) +
  circle(0, -143, 4, tone.gold[1], [tone.gold[2], 2]);

/** An arch of leaves and roses over the way. */
const gate = (): Shapes => {
  const posts = each([-84, 84], (x) => box(x, -70, 17, 146, 5, across(...tone.milk), [tone.milk[2], 3]));
  const arch = Array.from({ length: 13 }, (_, i): [number, number, number] => {
    const turn = (i / 12) * Math.PI;
    return [-Math.cos(turn) * 88, -120 - Math.sin(turn) * 70, 23 + (i % 2) * 4];
  });
  return (
    each([-84, 84], (x) => at(x, 0, shade(30, 10))) +
    posts +
    foliage(arch, tone.leaf) +
    each(arch, ([x, y], i) => at(x, y, flowers[i % 3 ? 'redRose' : 'daisy'](), i % 3 ? 0.3 : 0.26))
  );
};

/** A round bed, edged with stones and full of flowers. */
const bed = (kinds: readonly FlowerName[]): Shapes =>
  shade(84, 26) +
  ellipse(0, -12, 76, 27, down(...tone.soil), [tone.soil[2], 3]) +
  each([-22, -10, 3], (y, row) =>
    each(
      Array.from({ length: 5 + row }, (_, i) => i),
      (i) => {
        const x = (i - (4 + row) / 2) * (22 - row);
        return (
          stroke(`M${x} ${y} V${y - 24}`, tone.leaf[2], 4) +
          at(x - 5, y - 8, ellipse(0, 0, 7, 3.4, tone.leaf[1], [tone.leaf[2], 1.5]), 1, 30) +
          at(x, y - 28, flowers[kinds[(i + row) % kinds.length]!](), 0.27)
        );
      },
    ),
  ) +
  each(
    Array.from({ length: 11 }, (_, i) => Math.PI * (i / 10)),
    (turn) =>
      ellipse(-Math.cos(turn) * 78, -10 + Math.sin(turn) * 27, 11, 8, ball(...tone.stone), [
        tone.stone[2],
        2,
      ]),
  );

const reeds = (): Shapes =>
  each(
    [
      [-16, 44, -6],
      [-5, 66, -2],
      [7, 56, 4],
      [17, 38, 9],
    ] as const,
    ([x, height, lean]) =>
      stroke(`M${x} 2 Q${x + lean / 2} ${-height / 2} ${x + lean} ${-height}`, tone.pine[1], 4) +
      at(x + lean, -height - 4, box(0, 0, 8, 21, 4, across(...tone.bark), [tone.bark[2], 2]), 1, lean),
  ) + grass(tone.pine);

const lily = (): Shapes =>
  each(
    [
      [-16, 3, 1],
      [15, -3, 0.85],
    ] as const,
    ([x, y, size]) =>
      at(
        x,
        y,
        path('M0 0 L22 -5 A23 11 0 1 0 22 5Z', down(tone.leaf[0], tone.leaf[1]), [tone.leaf[2], 2]),
        size,
      ),
  ) + at(-14, -4, flowers.whiteLily(), [0.26, 0.2]);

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
  lamp: standing(84, 172, lamp, 12),
  gate: standing(260, 246, gate, 14),
  bed_sun: standing(192, 104, () => bed(['calendula', 'daisy', 'sunflower']), 36),
  bed_rose: standing(192, 104, () => bed(['pinkRose', 'tulip', 'violet']), 36),
  reeds: standing(68, 110, reeds, 12),
  lily: picture(84, 44, lily),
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
  path(
    'M-14 -114 H16 A22 22 0 0 1 38 -92 V-62 H8 V-92 A22 22 0 0 0 -14 -114Z',
    down(tone.rose[1], tone.rose[2]),
    [tone.rose[2], 3],
  ) +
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
  'daduzaru/map/cloud_shadow': picture(
    560,
    220,
    () => ellipse(0, 0, 280, 110, glow('#1f6a3a38', '#1f6a3a26', '#1f6a3a00')),
    { resolution: 0.5 },
  ),
  'daduzaru/map/sky': picture(
    8,
    280,
    () => box(0, 0, 8, 280, 0, down('#6cc6f5', '#a5def9', '#dff4f4', '#fff2cf')),
    {
      resolution: 1,
    },
  ),
  'daduzaru/map/sun': picture(
    620,
    620,
    () => circle(0, 0, 310, glow('#fffbe0ff', '#fff3b4a0', '#ffe9a030', '#ffe9a000')),
    {
      resolution: 0.5,
    },
  ),
};
