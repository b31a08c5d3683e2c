import { clear, colour, mix, type Tone, tone } from '#art/colours';
import type { FlowerName } from '#art/flowers';
import { grass, plot } from '#art/nature';
import { ball, down } from '#art/paint';
import { plant } from '#art/plants';
import { lock, pointer } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, faded, path, stroke } from '#art/shapes';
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
  const [w, h] = [758, 150];
  const hill = (top: number, of: Tone) =>
    path(
      `M${-w / 2} ${top} Q${-w / 4} ${top - 34} 0 ${top - 8} T${w / 2} ${top - 12} V${h / 2} H${-w / 2}Z`,
      down(of[0], of[1]),
    );
  const row: [FlowerName, number, number][] = [
    ['daisy', -336, 0.66],
    ['tulip', -268, 0.78],
    ['lavender', -196, 0.62],
    ['pinkRose', -122, 0.7],
    ['iris', 118, 0.66],
    ['sunflower', 196, 0.72],
    ['redRose', 270, 0.74],
    ['whiteLily', 338, 0.62],
  ];
  return clipped(
    path(
      `M${-w / 2} ${-h / 2} H${w / 2} V${h / 2 - 26} Q${w / 2} ${h / 2} ${w / 2 - 26} ${h / 2} H${26 - w / 2} Q${-w / 2} ${h / 2} ${-w / 2} ${h / 2 - 26}Z`,
      colour.white,
    ),
    faded(0.55, hill(36, tone.lime)) +
      each(row, ([name, x, size]) => at(x, 56, plant(name, 'bloom'), size)) +
      hill(56, tone.leaf) +
      each([-290, -160, -60, 20, 84, 232, 310], (x) => at(x, 60, grass(), 0.8)),
  );
}

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    Object.entries({ pink: tone.pink, gold: tone.gold, green: tone.leaf }).map(([name, of]) => [
      `daduzaru/popup/awning_${name}`,
      picture(WIDTH, 128, () => awning(of)),
    ]),
  ),
  'daduzaru/popup/bed': picture(758, 150, bed),
  // Lies behind a thing that is for sale or in store.
  'daduzaru/popup/plate': picture(132, 132, () =>
    circle(0, 0, 62, ball('#fff3d2', '#ffe3a4', '#f8c977'), [clear('#e0a44e', 0.55), 3]),
  ),
  'daduzaru/popup/card_on': picture(
    96,
    100,
    () => at(0, -2, card(90, 90) + box(0, 0, 86, 86, 22, down('#fffef2', '#e9f9c4'), [tone.leaf[1], 6])),
    { slice: [36, 36, 36, 42] },
  ),
  'daduzaru/popup/ribbon_wide': picture(700, 148, () => at(0, 4, ribbon(tone.leaf), [1.44, 1])),

  'daduzaru/flowercollection/garden_flower_lock_bg': picture(128, 104, () =>
    box(0, 0, 122, 98, 26, clear('#5b3a29', 0.76), [clear('#ffe9bd', 0.6), 3]),
  ),
  'daduzaru/flowercollection/garden_flower_lock_icon': picture(96, 96, () => at(0, 0, lock(), 0.92)),
  'daduzaru/flowercollection/garden_flower_synthesize_tag': picture(104, 42, () => tag(98, 36, tone.gold)),
  'daduzaru/plantRecommend/garden_plant_recommend_tag_plant': picture(84, 32, () => tag(80, 28, tone.leaf)),
  'daduzaru/plantRecommend/garden_plant_recommend_tag_synth': picture(84, 32, () => tag(80, 28, tone.gold)),
  'daduzaru/platarea/garden_plant_drag_tip': picture(320, 112, dragTip),
};
