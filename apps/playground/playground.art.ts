/*
 * Describes a flower skeleton from painted parts, bones, slots, a skin and one animation. The head
 * bone hangs on the stalk, so turning the stalk carries the head and its light along. The skin
 * only swaps the picture in the head slot. Both tracks of the animation end at the values they
 * start with, so it repeats without a jump.
 */
import { colour, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { glow } from '#art/paint';
import { picture } from '#art/recipes';
import { box, circle } from '#art/shapes';
import { type SkeletonRecipe, standing } from '#art/skeleton';

/** Has one of each thing that a skeleton can do: a chain of bones, a skin, a glowing slot, a fade. */
const flower: SkeletonRecipe = {
  parts: {
    stalk: standing(16, 104, () => box(0, -50, 10, 100, 5, tone.leaf[1], [tone.leaf[2], 3]), 2),
    head: picture(104, 104, flowers.sunflower),
    rose: picture(104, 104, flowers.redRose),
    light: picture(160, 160, () => circle(0, 0, 80, glow(colour.white, '#ffe07080', '#ffe07000'))),
  },
  bones: { stalk: {}, head: { parent: 'stalk', y: 100 } },
  slots: {
    light: { bone: 'head', shows: 'light', glows: true },
    stalk: { bone: 'stalk', shows: 'stalk' },
    head: { bone: 'head', shows: 'head' },
  },
  skins: { rose: { head: 'rose' } },
  animations: {
    sway: {
      bones: {
        stalk: {
          turn: [
            [0, 20],
            [1, -20],
            [2, 20],
          ],
        },
      },
      slots: {
        light: {
          fade: [
            [0, 1],
            [1, 0.2],
            [2, 1],
          ],
        },
      },
    },
  },
};

/**
 * The key is the path by which the exhibits ask for this skeleton.
 */
export const skeletons = { 'playground/flower': flower };
