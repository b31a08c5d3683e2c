/*
 * Supplies the drawings of a miner and the winch, coloured by an outfit. They are used both as
 * parts of the moving skeleton and, put together, as the still picture, so a change here shows in
 * both. Within a drawing later shapes cover earlier ones, so their order matters. The joints and
 * canvas sizes are set in miner.art.ts and must be kept in step with the coordinates here.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { across, ball, down, glow } from '#art/paint';
import type { Shapes } from '#art/recipes';
import { around, at, box, circle, each, ellipse, gleam, path, stroke } from '#art/shapes';
import { iron, plank, rivet, timber } from '#games/mining/ui/kit.art';

/** The pieces of a miner who looks to the right, each drawn about the joint on which it turns. */

export interface Outfit {
  /**
   * Also colours the winch's wheel and the band of the braid.
   */
  helmet: Tone;
  shirt: Tone;
  overalls: Tone;
  hair: Tone;
  /**
   * Here it only picks the fringe; the braid is a part of its own, which the skeleton adds.
   */
  hasBraids: boolean;
}

const skin: Tone = ['#fff0e2', '#ffd9b8', '#c9855a'];
/**
 * A shape's outline: its darkest tone, taken about a third of the way to ink. The constant type
 * keeps it a pair of colour and width.
 */
const line = (of: Tone) => [mix(of[2], colour.ink, 0.35), 2.2] as const;

/** The winch's trestle; the axle is at (0, 0), the ground at y = 47. */
export const trestle = (): Shapes =>
  each([-1, 1], (side) =>
    at(side * 12, 22, box(0, 0, 9, 54, 3, across(...timber), [timber[2], 2.2]), 1, side * -24),
  ) +
  at(0, 42, plank(66, 10, timber, 3)) +
  each([-24, 24], (x) => rivet(x, 42, 2.2));

/**
 * The teeth come first, so the rim of radius 21 hides their inner ends and 4.5 units stick out.
 */
export const wheel = (of: Tone): Shapes =>
  around(10, box(0, -22, 7, 7, 1.5, iron[1], [iron[2], 1.8])) +
  circle(0, 0, 21, iron[0], [iron[2], 2.2]) +
  circle(0, 0, 16, of[1], line(of)) +
  around(4, box(0, -8, 4, 14, 2, of[0]), 45);

/** About the hips; the soles are at y = 19. */
export const legs = ({ overalls }: Outfit): Shapes =>
  each(
    [-9, 9],
    (x) =>
      box(x, 4, 15, 18, 5, down(overalls[1], overalls[2]), line(overalls)) +
      at(x, 0, path('M-8 18 V12 Q-8 8 -3 8 H4 Q14 9 14 18Z', down(...tone.bark), line(tone.bark))),
  );

/** From the hips up to the neck at y = -36. */
export const torso = ({ shirt, overalls }: Outfit): Shapes =>
  path('M-19 0 Q-23 -34 -6 -38 H6 Q23 -34 19 0Z', ball(...shirt), line(shirt)) +
  path(
    'M-20 -14 H-11 V-25 H13 V-14 H20 Q22 5 10 5 H-10 Q-22 5 -20 -14Z',
    down(overalls[0], overalls[1], overalls[1]),
    line(overalls),
  ) +
  stroke('M-8 -24 L-9 -35 M10 -24 L11 -35', overalls[1], 4) +
  each([-7, 9], (x) => rivet(x, -21, 2.2)) +
  box(0, -6, 40, 6, 2, tone.bark[2]) +
  box(3, -6, 8, 8, 2, tone.gold[1], [tone.gold[2], 1.4]);

/**
 * The skeleton divides the distance from shoulder to crank by this to stretch the arm: 50 units
 * give 1.25. The drawing uses it too, so the hand's end meets the crank.
 */
export const ARM_LENGTH = 40;

/** From the shoulder to the right. */
export const arm = ({ shirt }: Outfit): Shapes =>
  path(`M14 -4 Q28 -1 ${ARM_LENGTH} -4 V4 Q28 10 14 7Z`, down(skin[0], skin[1]), line(skin)) +
  path('M0 -7 Q10 -7 19 -5 V9 Q8 10 -2 6 Q-9 -2 0 -7Z', down(shirt[0], shirt[1]), line(shirt));

/**
 * Apart from the arm, as it sits on the crank's hand bone and so isn't stretched along with the
 * sleeve.
 */
export const glove = (): Shapes => circle(0, 0, 7, ball(...tone.milk), line(tone.wood));

/** Hangs from (0, 0). */
export const braid = ({ hair, helmet }: Outfit): Shapes =>
  path('M-6 27 Q-10 38 -3 43 Q5 38 2 27Z', hair[1], line(hair)) +
  each([20, 11, 2], (y) => ellipse(-y / 10, y, 7.5 - y / 14, 7, ball(...hair), line(hair))) +
  box(-2, 27, 11, 5, 2.5, helmet[1], line(helmet));

/** Without its face; the middle of the head is (0, 0). */
export function head({ helmet, hair, hasBraids }: Outfit): Shapes {
  // Both fringes reach up beneath the helmet, so only the hair below its edge at y = -14 is seen.
  const fringe = hasBraids
    ? 'M-28 8 Q-34 -20 0 -24 Q32 -22 29 -2 Q22 -5 18 -11 Q12 -4 2 -10 Q-8 -3 -15 -8 Q-18 4 -28 8Z'
    : 'M-29 6 Q-32 -20 0 -22 Q26 -22 27 -9 Q8 -7 -12 -10 L-16 3 L-21 -1Z';
  // The helmet has to follow the hair it covers. The lamp's middle, (14, -28), is also where the
  // skeleton puts the separate light, so both must move together.
  return (
    ellipse(0, 1, 29, 26, ball(skin[0], skin[1], mix(skin[1], skin[2], 0.3)), line(skin)) +
    path(fringe, down(hair[0], hair[1]), line(hair)) +
    circle(-26, 6, 5.5, skin[1], line(skin)) +
    path('M-31 -14 Q-31 -44 0 -44 Q30 -44 31 -14Z', ball(...helmet), line(helmet)) +
    path('M-3 -15 Q-5 -38 -1 -46 H9 Q15 -36 15 -15Z', mix(helmet[0], helmet[1], 0.5), line(helmet)) +
    gleam('M-25 -24 Q-22 -37 -10 -39 Q-16 -32 -18 -23Z', 0.7) +
    box(3, -14, 74, 8, 4, down(helmet[0], helmet[1]), line(helmet)) +
    circle(13, -28, 9.5, down(...iron), [iron[2], 2]) +
    circle(14, -28, 6.3, glow(colour.white, '#fff3a0'))
  );
}

/**
 * The last two digits of each colour are its opacity, which falls to nothing at the rim.
 */
export const lampLight = (): Shapes => circle(0, 0, 26, glow('#fffbe0d0', '#ffe98f50', '#ffe98f00'));

export const sweat = (): Shapes =>
  path('M0 -8 Q7 2 4 6 Q0 9 -4 6 Q-7 2 0 -8Z', down(colour.white, tone.water[1]), [tone.water[2], 1.5]);

/**
 * Not even about 0, because the face is turned to the right; the mouths are centred near x = 7 to
 * suit.
 */
const EYES = [-4, 17] as const;
const MOUTH = '#8c2f2a';
const cheeks = (strength: number) =>
  each([-11, 22], (x) => ellipse(x, 12, 5, 3.4, clear('#ff6a6a', strength)));
/**
 * The highlight moves down with the eye, so the gaze shifts as a whole.
 */
const openEyes = (lookDown: number) =>
  each(
    EYES,
    (x) => ellipse(x, 3 + lookDown, 3.6, 4.8, '#3d2419') + circle(x - 1, 1.2 + lookDown, 1.5, colour.white),
  );
/**
 * Shared by the smiling and the blinking face, so the mouth stays still during a blink.
 */
const smile = stroke('M1 15 Q7 21 13 15', MOUTH, 2.2);

/** What a head can show, about its middle. */
export const faces = {
  // The names of these faces are also the names of skeleton parts, so the animations refer to
  // them. Each must fit a canvas of 50 by 32 about (5, 10).
  smile: () => cheeks(0.4) + openEyes(0) + smile,
  blink: () => cheeks(0.4) + each(EYES, (x) => stroke(`M${x - 4} 4 q4 3 8 0`, '#3d2419', 2.2)) + smile,
  shout: () =>
    cheeks(0.4) +
    openEyes(1) +
    path('M0 13 H14 Q13 23 7 23 Q1 23 0 13Z', MOUTH, [MOUTH, 1.5]) +
    ellipse(7, 20.5, 3.6, 2.2, colour.blush),
  // The red flush lies underneath, or it would tint the eyes and teeth.
  strain: () =>
    ellipse(5, 9, 22, 12, glow('#ff5a4a70', '#ff5a4a00')) +
    cheeks(0.7) +
    stroke('M-9 -1 L-1 3 L-9 7 M22 -1 L14 3 L22 7', '#3d2419', 2.6) +
    box(7, 17, 17, 8, 3.5, colour.white, [MOUTH, 1.8]) +
    stroke('M4 13.5 V20.5 M10 13.5 V20.5', clear(MOUTH, 0.5), 1.2),
  // The lid's stroke covers the flat top of each half-closed eye, and the mouth bends the opposite
  // way to the smile.
  glum: () =>
    cheeks(0.25) +
    each(
      EYES,
      (x) =>
        path(`M${x - 3.6} 3 h7.2 a3.6 4.6 0 0 1 -7.2 0Z`, '#3d2419') +
        stroke(`M${x - 5} 2.5 h10`, '#3d2419', 1.8),
    ) +
    stroke('M2 19 Q7 14 12 19', MOUTH, 2.2),
};
