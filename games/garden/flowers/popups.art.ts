import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { plot } from '#art/nature';
import { ball, down } from '#art/paint';
import { plant } from '#art/plants';
import { lock, pointer } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, faded, path, stroke } from '#art/shapes';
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

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    Object.entries({ pink: tone.pink, gold: tone.gold, green: tone.leaf }).map(([name, of]) => [
      `daduzaru/popup/awning_${name}`,
      picture(WIDTH, 128, () => awning(of)),
    ]),
  ),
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

  'daduzaru/flowercollection/garden_flower_lock_bg': picture(136, 112, () =>
    box(0, 0, 130, 106, 26, clear('#4a2d18', 0.82), [clear('#ffe9bd', 0.55), 3]),
  ),
  'daduzaru/flowercollection/garden_flower_lock_icon': picture(96, 96, () => at(0, 0, lock(), 0.92)),
  'daduzaru/flowercollection/garden_flower_synthesize_tag': picture(104, 42, () => tag(98, 36, tone.gold)),
  'daduzaru/plantRecommend/garden_plant_recommend_tag_plant': picture(84, 32, () => tag(80, 28, tone.leaf)),
  'daduzaru/plantRecommend/garden_plant_recommend_tag_synth': picture(84, 32, () => tag(80, 28, tone.gold)),
  'daduzaru/platarea/garden_plant_drag_tip': picture(320, 112, dragTip),
};
