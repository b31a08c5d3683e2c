/*
 * Draws the kitchen's stoves, cold and lit, a wisp of steam, and the jointed cat that cooks behind
 * the hatch. `stove` composes one range from shared tones and cooker drawings, and `pictures`
 * registers it in both states for the ways of cooking. The cat's head, pan and fish hang on bones
 * whose turns and moves are keyed by time. Both animations are back in their first pose at 2.4,
 * the fish a full turn of 360 further, so they can repeat without a jump.
 */
import { catHead } from '#art/cat';
import { clear, colour, mix, tone } from '#art/colours';
import { cookedPiece, type Meat, WAYS, type Way } from '#art/dishes';
import { down, glow } from '#art/paint';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, stroke } from '#art/shapes';
import { type SkeletonRecipe, standing } from '#art/skeleton';
import { flame } from '#games/restaurant/mic/seat/seat.art';
import { cookers, kindTones } from '#games/restaurant/ui/cookers.art';
import { chefHat, steel } from '#games/restaurant/ui/kit.art';

/**
 * What lies in the cooker of a lit stove; a cold one is drawn empty. The record's type demands an
 * entry for every `Way`, so a new way won't compile without one.
 */
const MEAT: Record<Way, Meat> = { fry: 'white', pan: 'tri', boil: 'white', steam: 'skin', roast: 'red' };

/** A range in its kind's colour, set into the counter, with its cooker on top. */
function stove(way: Way, isLit: boolean): Shapes {
  const of = kindTones[way];
  // The outer flames sit at y 4 and the inner ones at 9. The last argument follows x, from -21.7
  // at -31 to 21.7 at 31, which mirrors the two sides.
  const fire = each([-31, -20, 20, 31], (x) => at(x, Math.abs(x) > 25 ? 4 : 9, flame(), 0.2, x * 0.7));
  return (
    box(0, 28, 90, 28, 7, down(of[1], mix(of[1], of[2], 0.45)), [of[2], 2]) +
    box(0, -5, 90, 50, 9, down(steel[1], steel[0]), [of[2], 2]) +
    box(0, 31, 36, 12, 4, isLit ? down('#ffe98f', '#ff7a2a') : mix(of[2], colour.ink, 0.5), [of[2], 1.5]) +
    each(
      [-31, 31],
      (x) =>
        circle(x, 31, 5.5, colour.white, [of[2], 1.5]) +
        stroke(`M${x} 31 l${isLit ? '3.5 0' : '0 -3.5'}`, of[2], 2),
    ) +
    ellipse(0, 5, 35, 12, tone.slate[2]) +
    (isLit ? ellipse(0, 2, 51, 28, glow('#ffb52e', '#ff9a3c90', '#ff9a3c00')) + fire : '') +
    at(way === 'pan' ? 5 : 0, -9, cookers[way](isLit ? cookedPiece(MEAT[way], way) : ''), 0.7)
  );
}

/**
 * A cold stove and its lit twin share one size, 104 by 96, so swapping them doesn't shift the
 * stove. For `pan` the names end in `stove_pan` and `stove_pan_lit`.
 */
export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    WAYS.flatMap((way) => [
      [`restaurant/map/stove_${way}`, picture(104, 96, () => stove(way, false), { resolution: 2.5 })],
      [`restaurant/map/stove_${way}_lit`, picture(104, 96, () => stove(way, true), { resolution: 2.5 })],
    ]),
  ),
  'restaurant/map/steam': picture(20, 34, () =>
    stroke('M0 13 q-8 -7 0 -13 t0 -13', clear(colour.white, 0.95), 5),
  ),
};

/**
 * The hem lies at y 0 and the collar at -86; with its outline the jacket stays inside the body's
 * 140 by 96.
 */
const jacket = (): Shapes =>
  path('M-62 0 Q-66 -84 0 -86 Q66 -84 62 0Z', down(colour.white, '#efe4dc'), ['#b98f78', 4]) +
  each([-14, 14], (x) => circle(x, -34, 5, tone.gold[1]) + circle(x, -14, 5, tone.gold[1]));

/**
 * The cooker is mirrored here and mirrored back where the part is made, while the disc is mirrored
 * only there and so moves from x -52 to 52.
 */
const pan = (): Shapes =>
  at(0, 0, cookers.pan(), [-1.25, 1.25]) + circle(-52, -18, 15, tone.orange[0], [tone.orange[2], 3]);

/** The house's own cook, a cat that tosses a fish behind the hatch. */
export const skeletons: Record<string, SkeletonRecipe> = {
  'restaurant/spine/cooker/cooker': {
    parts: {
      body: standing(140, 96, jacket, 3),
      head: { ...picture(140, 170, () => at(0, 22, catHead(), 1.15) + at(0, -42, chefHat(), 0.8)), y: 44 },
      pan: { ...picture(150, 110, () => at(0, 0, pan(), [-1, 1])), x: -52, y: -14 },
      fish: picture(80, 64, () => at(0, -3, cookedPiece('tri', 'pan'), 0.75)),
    },
    bones: { head: { y: 88 }, pan: { x: -34, y: 48 }, fish: { x: -96, y: 34 } },
    slots: {
      body: { shows: 'body' },
      head: { bone: 'head', shows: 'head' },
      pan: { bone: 'pan', shows: 'pan' },
      fish: { bone: 'fish', shows: 'fish' },
    },
    animations: {
      idle: {
        bones: {
          head: {
            turn: [
              [0, -3],
              [1.2, 3],
              [2.4, -3],
            ],
          },
        },
      },
      make: {
        bones: {
          head: {
            turn: [
              [0, 2],
              [0.6, 2],
              [1, -8],
              [1.5, 4],
              [2.4, 2],
            ],
          },
          pan: {
            turn: [
              [0, 0],
              [0.45, 8],
              [0.65, -16],
              [1.3, 0],
              [1.45, 7],
              [1.8, 0],
              [2.4, 0],
            ],
          },
          fish: {
            move: [
              [0, 0, 0],
              [0.45, 2, -8, 'fast'],
              [1, 0, 100, 'slow'],
              [1.45, 2, -8],
              [1.8, 0, 0],
              [2.4, 0, 0],
            ],
            turn: [
              [0, 0],
              [0.55, 0, 'steady'],
              [0.85, -120, 'steady'],
              [1.15, -240, 'steady'],
              [1.4, -360],
            ],
          },
        },
      },
    },
  },
};
