import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { type FlowerName, flowers } from '#art/flowers';
import { bush, cloud, fence, grass, plot, tree } from '#art/nature';
import { ball, down, glow, type Paint, recoloured } from '#art/paint';
import { leaf, plant } from '#art/plants';
import { basket, lock, pointer } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, faded, gleam, type Line, path, stroke } from '#art/shapes';
import { card, ribbon, tag } from '#art/ui';

const WIDTH = 828;

/** A striped awning as wide as the screen, under which a page lies. */
function awning(of: Tone): Shapes {
  const count = 11;
  const step = WIDTH / count;
  const strips = Array.from({ length: count }, (_, i) => i);
  const cloth = (x: number, drop: number) =>
    `M${x} -64 H${x + step} V${drop} A${step / 2} ${step / 2.6} 0 0 1 ${x} ${drop}Z`;
  return at(
    -WIDTH / 2,
    0,
    faded(
      0.2,
      each(strips, (i) => path(cloth(i * step, 34), '#3a2413')),
    ) +
      each(strips, (i) => {
        const [light, full, deep]: Tone = i % 2 ? tone.milk : of;
        return path(cloth(i * step, 22), down(full, light, mix(full, deep, 0.12)), [of[2], 3]);
      }) +
      path(`M0 -64 H${WIDTH} V-50 H0Z`, clear(colour.ink, 0.22)),
  );
}

/** Rows of a field with a finger that sweeps over them. */
const dragTip = (): Shapes =>
  each(
    [-1, 0, 1],
    (i) => at(i * 96, 14, plot('empty'), 0.46) + at(i * 96, 16, plant('tulip', 'sprout'), 0.62),
  ) +
  stroke('M-120 -26 Q0 -52 104 -24', colour.white, 9) +
  stroke('M-120 -26 Q0 -52 104 -24', tone.gold[1], 5) +
  path('M98 -40 L122 -18 L92 -10Z', tone.gold[1], [colour.white, 3]) +
  at(-8, 4, pointer(), 0.62);

/** A flower bed along the foot of a page's sheet, cut to its round corners. */
function bed(): Shapes {
  const [w, h] = [758, 104];
  const hill = (top: number, of: Tone) =>
    path(
      `M${-w / 2} ${top} Q${-w / 4} ${top - 20} 0 ${top - 6} T${w / 2} ${top - 8} V${h / 2} H${-w / 2}Z`,
      down(of[0], of[1]),
    );
  const row: [FlowerName, number, number][] = [
    ['daisy', -340, 0.52],
    ['tulip', -288, 0.5],
    ['lavender', -234, 0.5],
    ['calendula', -140, 0.44],
    ['pinkRose', -48, 0.44],
    ['whiteLily', 48, 0.42],
    ['violet', 140, 0.46],
    ['iris', 234, 0.48],
    ['sunflower', 288, 0.5],
    ['redRose', 340, 0.52],
  ];
  return clipped(
    box(0, -20, w, h + 40, 26, colour.white),
    faded(0.55, hill(14, tone.lime)) +
      each(row, ([name, x, size]) => at(x, 36, plant(name, 'bloom'), size)) +
      hill(36, tone.leaf) +
      each([-314, -190, -94, 0, 94, 190, 314], (x) => at(x, 42, grass(), 0.8)),
  );
}

/** A vine with a few blossoms, which parts one section of a list from the next. */
const garland = (): Shapes =>
  each([-1, 1], (side) =>
    at(
      0,
      0,
      stroke('M0 0 Q42 -12 84 0 T168 0 T252 0 T336 0', tone.leaf[1], 4) +
        each([42, 126, 210, 294], (x, i) => at(x, i % 2 ? 6 : -6, leaf(28, 16), 1, i % 2 ? 62 : 118)) +
        each([84, 252], (x) => at(x, 0, flowers.daisy(), 0.32)) +
        at(168, 0, flowers.pinkRose(), 0.36),
      [side, 1],
    ),
  ) + at(0, 0, flowers.redRose(), 0.48);

/** Sky over a lawn. All that has a shape keeps to the sides and the foot, so that the middle can stretch. */
function meadow(hasTrees: boolean): Shapes {
  const [w, h] = [480, 240];
  const frame = (fill: Paint, line?: Line) => box(0, 0, w - 4, h - 4, 24, fill, line);
  const side = (leaves: Tone, bloom: FlowerName) =>
    path('M-240 -6 Q-160 -44 -40 30 H-240Z', down(tone.lime[0], tone.lime[1])) +
    path('M-240 30 H0 V120 H-240Z', down(tone.leaf[0], mix(tone.leaf[0], tone.leaf[1], 0.7))) +
    each([-204, -132], (x) => at(x, 46, fence(), 0.6)) +
    (hasTrees ? at(-190, 66, tree(leaves), 0.62) + at(-124, 96, bush(tone.leaf, bloom), 0.6) : '') +
    each(
      [
        [-212, 104],
        [-62, 72],
      ] as const,
      ([x, y]) => at(x, y, grass(), 0.9),
    );
  return (
    clipped(
      frame(colour.white),
      path('M-240 -120 H240 V32 H-240Z', down('#aee3fb', '#aee3fb', '#e6f8ff')) +
        at(-100, -52, cloud(), 0.5) +
        at(110, -42, cloud(), 0.42) +
        path('M-20 30 H20 V120 H-20Z', down(tone.leaf[0], mix(tone.leaf[0], tone.leaf[1], 0.7))) +
        side(tone.leaf, 'daisy') +
        at(0, 0, side(tone.blush, 'redRose'), [-1, 1]),
    ) + frame('none', ['#e5be84', 4])
  );
}

const meadowPicture = (hasTrees: boolean) =>
  picture(480, 240, () => meadow(hasTrees), { slice: [230, 30, 230, 200] });

/** A window with a vase on its sill. The stalk ends where a card puts the blossom. */
function niche(): Shapes {
  const arch = 'M-98 162 V-84 Q-98 -164 0 -164 Q98 -164 98 -84 V162Z';
  const vase = 'M-24 52 Q-18 70 -24 78 C-62 98 -50 140 -26 150 H26 C50 140 62 98 24 78 Q18 70 24 52Z';
  return (
    path(arch, down('#c4ecff', '#eefaff', '#fff6df'), ['#e7c28c', 3]) +
    circle(0, -80, 92, glow('#ffffff', '#ffffffb0', '#ffffff00')) +
    box(0, 154, 200, 18, 6, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 2.5]) +
    stroke('M0 60 V-60', tone.leaf[2], 11) +
    stroke('M0 60 V-60', tone.leaf[1], 6) +
    each([-1, 1], (side) => at(0, 56, leaf(92, 40), 1, side * 56) + at(0, 36, leaf(58, 28), 1, side * 38)) +
    path(vase, ball(...tone.teal), [tone.teal[2], 3]) +
    stroke('M-46 110 Q0 126 46 110', clear(colour.white, 0.85), 7) +
    gleam('M-34 96 Q-28 88 -20 86 Q-26 96 -28 104Z', 0.7) +
    box(0, 54, 62, 14, 7, down(tone.teal[0], tone.teal[1]), [tone.teal[2], 3])
  );
}

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    Object.entries({ pink: tone.pink, gold: tone.gold, green: tone.leaf }).map(([name, of]) => [
      `daduzaru/popup/awning_${name}`,
      picture(WIDTH, 128, () => awning(of)),
    ]),
  ),
  'daduzaru/popup/bed': picture(758, 104, bed),
  'daduzaru/popup/garland': picture(688, 52, garland),
  'daduzaru/popup/meadow': meadowPicture(true),
  // Full of cards, behind which trees would only be in the way.
  'daduzaru/platarea/garden_plant_flower_select_bg': meadowPicture(false),
  'daduzaru/popup/board': picture(
    96,
    44,
    () => at(0, -1, box(0, 0, 92, 38, 12, down(tone.wood[1], tone.wood[2]), [tone.bark[2], 2.5])),
    {
      slice: [20, 18, 20, 18],
    },
  ),
  'daduzaru/popup/slot': picture(
    80,
    80,
    () => box(0, 0, 76, 76, 22, clear(colour.line, 0.14), [clear(colour.line, 0.3), 2.5]),
    {
      slice: [30, 30, 30, 30],
    },
  ),
  'daduzaru/popup/slot_sprout': picture(110, 96, () =>
    faded(
      0.26,
      recoloured(at(0, 32, plant('tulip', 'sprout'), 1.2), () => colour.line),
    ),
  ),
  'daduzaru/popup/basket': picture(240, 240, () => at(0, 0, basket(), 2.3)),
  // Lies behind a thing that is for sale or in store.
  'daduzaru/popup/card_on': picture(
    96,
    100,
    () => at(0, -2, card(90, 90) + box(0, 0, 86, 86, 22, down('#fffef2', '#e9f9c4'), [tone.leaf[1], 6])),
    { slice: [36, 36, 36, 42] },
  ),
  'daduzaru/popup/ribbon_inlay': picture(392, 112, () =>
    path('M-190 -18 Q0 -48 190 -18 L190 43 Q0 13 -190 43Z', down(tone.cream[0], tone.cream[1]), [
      colour.white,
      3,
    ]),
  ),
  'daduzaru/popup/ribbon_wide': picture(700, 148, () => at(0, 4, ribbon(tone.leaf), [1.44, 1])),

  'daduzaru/flowercollection/niche': picture(208, 334, niche),
  'daduzaru/flowercollection/garden_flower_lock_bg': picture(108, 96, () => at(0, -2, card(100, 86))),
  'daduzaru/flowercollection/garden_flower_lock_icon': picture(96, 96, () => at(0, 0, lock(), 0.92)),
  'daduzaru/flowercollection/garden_flower_synthesize_tag': picture(120, 48, () => tag(114, 42, tone.gold)),
  'daduzaru/plantRecommend/garden_plant_recommend_tag_plant': picture(84, 32, () => tag(80, 28, tone.leaf)),
  'daduzaru/plantRecommend/garden_plant_recommend_tag_synth': picture(84, 32, () => tag(80, 28, tone.gold)),
  'daduzaru/platarea/garden_plant_drag_tip': picture(320, 112, dragTip),
};
