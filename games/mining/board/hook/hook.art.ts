/*
 * Draws the claw, ring and rope of the mining hook and hands them out twice: as a skeleton whose
 * fingers move, and as single pictures. Both records call the same small drawing functions, so a
 * changed shape shows in both. Each piece is drawn about its own hinge or middle, then shifted
 * within its canvas, and the left finger is the right one mirrored. The animations differ only in
 * the angles and times given to the fingers.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { across, ball, slant } from '#art/paint';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { around, at, box, circle, each, path, stroke } from '#art/shapes';
import type { AnimationRecipe, Key, SkeletonRecipe } from '#art/skeleton';
import { rivet } from '#games/mining/ui/kit.art';

/**
 * Light, middle and dark: the first two fill a shape, the third outlines it.
 */
const steel: Tone = ['#ffffff', '#b9c6e4', '#333b5c'];
const hemp: Tone = ['#ffeab8', '#e0b470', '#5d3a1e'];

/** The right finger, hinged at (0, 0). */
const finger = (): Shapes =>
  path('M-3 -5 Q24 -6 28 17 Q29 37 9 46 Q18 32 17 20 Q14 7 -3 6Z', slant(steel[0], steel[1], '#8593ba'), [
    steel[2],
    3,
  ]) +
  stroke('M7 -1 Q21 2 24 16', clear(colour.white, 0.9), 2) +
  rivet(21.5, 17, 2.8);

/**
 * The gold neck comes first, so the red ball hides its lower part and only its top shows, from y =
 * -16 to about -12.5.
 */
const body = (): Shapes =>
  box(0, -11, 14, 10, 3, across(...tone.gold), [tone.gold[2], 2]) +
  circle(0, 0, 12.5, ball(...tone.red), ['#6e1c24', 3]) +
  rivet(0, 0, 5);

/**
 * The dark stroke of 7 lies under the light one of 3, which leaves a rim of 2 on either side.
 * Without a fill the hole stays open.
 */
const ring = (): Shapes => circle(0, 0, 7, 'none', [steel[2], 7]) + circle(0, 0, 7, 'none', [steel[1], 3]);

/** Only the plain upper end stretches, so the whipping above the claw keeps its turns. */
const rope = (): Shapes =>
  box(0, 0, 7.5, 70, 0, across(...hemp.slice(0, 2)), [hemp[2], 2]) +
  each([6, 11, 16], (y) => box(0, y, 9, 5, 2.5, hemp[0], [hemp[2], 1.5]));

/** Both fingers alike: keys of a time and the degrees by which they are opened. */
const fingers = (...keys: [time: number, open: number][]): AnimationRecipe => {
  // Opening turns the fingers opposite ways: an opening of 34 becomes -34 on the left and 34 on
  // the right.
  const turn = (side: number) => keys.map(([time, open]): Key<[number]> => [time, open * side]);
  return { bones: { left: { turn: turn(-1) }, right: { turn: turn(1) } } };
};

/**
 * Part offsets cancel the shift inside the picture, so each hinge lies on its bone. The animations
 * join end to end: launch stops at 34, where get and getempty begin; those stop at -4 and -17,
 * where return and returnempty begin and end. Change such an angle in both places or the fingers
 * jump.
 */
export const skeletons: Record<string, SkeletonRecipe> = {
  'mining/spine/gravity/Gravity': {
    parts: {
      left: { ...picture(40, 60, () => at(12, -20, finger(), [-1, 1])), x: -12, y: -20 },
      right: { ...picture(40, 60, () => at(-12, -20, finger())), x: 12, y: -20 },
      body: { ...picture(32, 48, () => at(0, -12, ring(), 0.8) + at(0, 8, body())), y: 0 },
    },
    bones: { left: { x: -5, y: -10 }, right: { x: 5, y: -10 }, center: { y: -38 } },
    usedByCode: { bones: ['center'] },
    slots: {
      left: { bone: 'left', shows: 'left' },
      right: { bone: 'right', shows: 'right' },
      body: { shows: 'body' },
    },
    animations: {
      idle: fingers([0, 0], [0.8, 9], [1.6, 0]),
      launch: fingers([0, 4], [0.12, 42], [0.22, 34]),
      get: fingers([0, 34], [0.07, -12], [0.16, -4]),
      return: fingers([0, -4], [0.12, -1], [0.24, -4]),
      getempty: fingers([0, 34], [0.07, -20], [0.14, -4], [0.22, -17]),
      returnempty: fingers([0, -17], [0.2, -11], [0.4, -17]),
    },
  },
};

/**
 * The rope is drawn 70 long on a canvas of 44, so no outline shows at its cut ends.
 */
export const pictures: Record<string, PictureRecipe> = {
  'mining/hook/rope': picture(11, 44, rope, { slice: [0, 2, 0, 24] }),
  'mining/hook/axle': picture(22, 22, () => rivet(0, 0, 9)),
  'mining/hook/impact': picture(
    100,
    100,
    () =>
      circle(0, 0, 24, 'none', ['#fff6cd', 6]) +
      circle(0, 0, 38, 'none', [clear(colour.white, 0.6), 3]) +
      around(8, path('M0 -29 L3 -38 L0 -48 L-3 -38Z', '#ffe98f'), 22),
  ),
  'mining/hook/body': picture(32, 36, () => at(0, 2, body())),
  'mining/hook/ring': picture(24, 24, ring),
  'mining/hook/leftarm': picture(52, 84, () => at(9, -10, finger(), [-1, 1])),
  'mining/hook/rightarm': picture(52, 84, () => at(-9, -10, finger())),
};
