import { clear, colour, tone } from '#art/colours';
import { fish } from '#art/fish';
import { sway } from '#art/motion';
import { across } from '#art/paint';
import { picture } from '#art/recipes';
import { at, box, each, path, sticker, stroke } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';

const END = 2.4;

const drop = path('M0 -12 Q10 2 0 8 Q-10 2 0 -12Z', colour.white, [tone.water[2], 2]);

/** The fish stops to gloat, backs up a little and shoots off to the left. */
export const skeletons: Record<string, SkeletonRecipe> = {
  'fishing/spine/fish_run': {
    parts: {
      band: picture(
        653,
        204,
        () => box(0, 0, 653, 196, 0, across('#1d4f8c00', '#1d4f8cd0', '#1d4f8cd0', '#1d4f8c00')),
        {
          resolution: 0.5,
        },
      ),
      fish: picture(
        190,
        150,
        () => at(0, 6, sticker(fish(tone.teal, tone.gold), 3), 1.4) + at(56, -52, drop, 1.2, 30),
      ),
      wake: {
        ...picture(180, 90, () =>
          each([-30, 0, 30], (y) =>
            stroke(`M${Math.abs(y) - 80} ${y} q20 -12 40 0 t40 0 t40 0`, clear(colour.white, 0.8), 6),
          ),
        ),
        x: 180,
      },
    },
    bones: { fish: { y: 52 } },
    slots: {
      band: { shows: 'band' },
      wake: { bone: 'fish', shows: 'wake' },
      fish: { bone: 'fish', shows: 'fish' },
    },
    animations: {
      fishRun: {
        bones: {
          fish: {
            move: [
              [0, 260, 0, 'fast'],
              [0.5, 0, 0],
              [1.2, 50, 6, 'slow'],
              [2, -400, -6],
            ],
            turn: sway(8, 0, END, 0.24),
          },
        },
        slots: {
          band: {
            fade: [
              [0, 0],
              [0.15, 1],
            ],
          },
          fish: {
            fade: [
              [0, 0],
              [0.15, 1],
              [1.8, 1],
              [2, 0],
            ],
          },
          wake: {
            fade: [
              [0, 1],
              [0.5, 0],
              [1.3, 0],
              [1.6, 1],
              [2.1, 0],
            ],
          },
        },
      },
    },
  },
};
