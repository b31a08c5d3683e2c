import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { down, glow } from '#art/paint';
import { leaf } from '#art/plants';
import { coins, gift, sparkle, tick } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { around, at, box, circle, each, path, stroke } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';
import { knob, panel, signButton, slab } from '#art/ui';

/** A list on a clipboard of wood, two things done and one to do. */
const list = (): Shapes =>
  at(
    0,
    0,
    box(0, 5, 70, 88, 12, mix(tone.wood[2], colour.ink, 0.3)) +
      box(0, 1, 70, 88, 12, down(...tone.wood), [tone.wood[2], 3]) +
      box(0, 5, 54, 68, 6, down('#ffffff', '#fff1d2'), [mix(tone.wood[1], tone.wood[2], 0.5), 2]) +
      each([-14, 5, 24], (y) => stroke(`M-4 ${y} H18`, '#d9b27c', 5)) +
      each([-14, 5], (y) => at(-16, y, tick(), 0.2)) +
      circle(-16, 24, 5, 'none', ['#d9b27c', 3]) +
      box(0, -37, 34, 15, 6, down(...tone.gold), [tone.gold[2], 2.5]),
    1,
    -6,
  );

const leaves = (turn: number): Shapes =>
  each([-34, 0, 34], (spread) => at(0, 0, leaf(52, 24), 1, turn + spread));

/** Flowers that grow over a corner. */
const posy = (): Shapes =>
  at(0, 0, leaves(-50)) +
  at(-26, 12, flowers.daisy(), 0.36) +
  at(26, -6, flowers.violet(), 0.34) +
  at(0, -2, flowers.pinkRose(), 0.5);

/** The sheet on which rewards lie, with flowers at its corners. */
const rewardSheet = (): Shapes =>
  panel(600, 560) + at(-262, 222, posy(), 1.5) + at(262, 222, posy(), [-1.5, 1.5]);

const button = (w: number, h: number, of: Tone): PictureRecipe =>
  picture(w, h, () => at(0, -3, slab(w - 6, h - 12, of, (h - 12) / 2, 5)), {
    slice: [h / 2, h * 0.45, h / 2, h * 0.5],
  });

export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/hud/garden_task_icon': picture(116, 120, () =>
    at(0, -2, knob(50, tone.gold) + at(0, -4, list(), 0.86)),
  ),
  'daduzaru/hud/garden_task_go_button_bg': button(134, 60, tone.gold),
  // Stands for whatever the server has no picture of.
  'daduzaru/flowercoinshop/garden_flower_coin_task_icon_game': picture(108, 108, () =>
    at(0, 0, list(), 0.98),
  ),
  'daduzaru/flowercoinshop/garden_flower_coin_task_action_btn': picture(156, 62, () =>
    at(0, -2, slab(150, 52, tone.leaf, 25, 4)),
  ),
  'daduzaru/task/tab_selected': picture(
    120,
    74,
    () => at(0, -2, slab(112, 62, ['#fff6c4', '#ffdc74', tone.gold[2]], 28, 5)),
    { slice: [40, 34, 40, 38] },
  ),
  'daduzaru/reward/garden_flower_coin_reward_bg': picture(700, 620, rewardSheet),
  'daduzaru/reward/garden_flower_coin_reward_close': picture(84, 88, () =>
    at(0, -2, signButton('cross', tone.red, 37)),
  ),
  'daduzaru/reward/garden_flower_coin_reward_button': button(300, 104, tone.leaf),
  'daduzaru/reward/garden_flower_coin_reward_coin': picture(120, 112, () => at(0, 0, coins(), 1.1)),
};

/** A present that can hardly wait to be opened. */
const claim: SkeletonRecipe = {
  parts: {
    rays: {
      ...picture(
        170,
        170,
        () =>
          around(10, path('M0 0 L-9 -82 L9 -82Z', down(clear('#ffe27a', 0), clear('#ffd34d', 0.85)))) +
          circle(0, 0, 60, glow('#fff3b0', '#fff3b0a0', '#fff3b000')),
      ),
    },
    // Turns and springs about its foot.
    gift: { ...picture(108, 112, () => at(0, 2, gift())), y: 44 },
    spark: picture(50, 50, () => at(0, 0, sparkle('#ffffff'), 0.5)),
  },
  bones: {
    rays: { y: 4 },
    gift: { y: -44 },
    left: { x: -44, y: 34 },
    right: { x: 46, y: 20 },
  },
  slots: {
    rays: { bone: 'rays', shows: 'rays' },
    gift: { bone: 'gift', shows: 'gift' },
    left: { bone: 'left', shows: 'spark' },
    right: { bone: 'right', shows: 'spark' },
  },
  animations: {
    idle: {
      bones: {
        rays: {
          turn: [
            [0, 0, 'steady'],
            [1.8, 36],
          ],
        },
        gift: {
          turn: [0, 5, -5, 4, -4, 0, 0].map((angle, i) => [[0, 0.1, 0.2, 0.3, 0.4, 0.5, 1.8][i]!, angle]),
          scale: [
            [0, 1, 1],
            [0.9, 1, 1],
            [1.05, 1.08, 0.9],
            [1.22, 0.95, 1.1],
            [1.4, 1.02, 0.98],
            [1.55, 1, 1],
            [1.8, 1, 1],
          ],
        },
      },
      slots: {
        left: {
          fade: [
            [0, 0],
            [0.4, 1],
            [0.9, 0],
            [1.8, 0],
          ],
        },
        right: {
          fade: [
            [0, 0],
            [0.8, 0],
            [1.25, 1],
            [1.7, 0],
            [1.8, 0],
          ],
        },
      },
    },
  },
};

export const skeletons: Record<string, SkeletonRecipe> = { 'spine/daduzaru/effects/task_claim/claim': claim };
