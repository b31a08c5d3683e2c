/*
 * Draws the pictures of the camp in the mine: the den with its sleeper and finds, the half-buried
 * ores and the glint. Each drawing is a sum of shapes, and the order of the sum is the order of
 * painting, so what is added later covers what came before. The recipes at the end give the
 * drawings their sizes and the names by which the camp's nodes ask for them as sprites.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { down, glow, recoloured } from '#art/paint';
import { sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, clipped, each, ellipse, faded, path, stroke } from '#art/shapes';
import * as miner from '#games/mining/board/miner/minerParts.art';
import { lantern, pickaxe } from '#games/mining/ui/kit.art';
import { ores } from '#games/mining/ui/ores.art';

/**
 * Shared by the den's floor and the mounds around the ores, so that both look like the same
 * ground.
 */
const SOIL = '#8a5638';
const DARK = '#3a1f26';

const outfit: miner.Outfit = {
  helmet: tone.gold,
  shirt: tone.red,
  overalls: tone.blue,
  hair: ['#a3714f', '#74482f', '#4a2b1b'],
  hasBraids: false,
};

/** A miner who naps with the back to the wall; the seat is at (0, 0). */
const napper = (): Shapes =>
  at(
    0,
    0,
    miner.torso(outfit) +
      at(13, -4, miner.legs(outfit), [0.62, 1.2], -80) +
      at(6, -56, miner.head(outfit) + miner.faces.blink(), 1, 12) +
      at(-4, -26, miner.arm(outfit), 0.9, 56),
    1,
    -10,
  );

/**
 * One outline serves for the filled hollow, its thin inner rim and the clip of the light and
 * floor, so a change here moves all three together. Its points lie within 190 sideways and 92 up
 * or down, inside the den picture's half sizes of 220 and 130.
 */
const HOLLOW =
  'M-172 62 Q-190 20 -168 -18 Q-150 -58 -104 -62 Q-66 -88 -14 -78 Q44 -92 92 -68 Q146 -62 164 -20 Q186 18 170 62 Q90 78 0 74 Q-96 78 -172 62Z';

/** A hollow in the soil with a lantern's light, and what has been dug up today. */
const den = (): Shapes =>
  ellipse(0, 0, 214, 124, glow(clear('#ffd76a', 0.34), clear('#ffd76a', 0.1), clear('#ffd76a', 0))) +
  path(HOLLOW, down(DARK, mix(DARK, SOIL, 0.45)), [mix(SOIL, colour.white, 0.16), 7]) +
  path(HOLLOW, 'none', [mix(SOIL, DARK, 0.55), 3]) +
  clipped(
    path(HOLLOW, colour.white),
    ellipse(30, -10, 150, 96, glow(clear('#ffd76a', 0.55), clear('#ffb04a', 0.16), clear('#ffb04a', 0))) +
      path('M-200 50 Q-90 34 0 42 Q100 34 200 50 V90 H-200Z', down(mix(SOIL, colour.white, 0.1), SOIL)),
  ) +
  at(-20, -66, lantern(), 0.82) +
  at(62, 55, faded(0.25, ellipse(0, 0, 66, 9, DARK))) +
  at(142, 8, pickaxe(), 0.84, -14) +
  at(54, 46, napper(), 1.2) +
  at(-104, 57, faded(0.25, ellipse(0, 0, 62, 9, DARK))) +
  each(
    [
      [-66, 28, 'silver_medium', 0.46, 12],
      [-138, 38, 'copper_small', 0.4, -8],
      [-102, 20, 'gold_large', 0.66, 0],
      [-74, 46, 'gold_small', 0.36, 14],
      [-120, 50, 'diamond_small', 0.34, -10],
    ] as const,
    ([x, y, kind, size, turn]) => at(x, y, ores[kind]!(), size, turn),
  );

/** An ore of which the soil has let go only half. */
const buried = (kind: string): Shapes => {
  // From light to dark, for the mound in front. The mound is painted after the ore and so hides
  // its foot.
  const rim: Tone = [mix(SOIL, colour.white, 0.06), mix(SOIL, DARK, 0.24), mix(SOIL, DARK, 0.36)];
  return (
    ellipse(0, 6, 62, 50, glow(clear(DARK, 0.5), clear(DARK, 0.3), clear(DARK, 0))) +
    recoloured(ores[kind]!(), (of) => mix(of, SOIL, 0.06)) +
    path('M-58 46 Q-50 22 -28 30 Q-12 16 6 28 Q26 18 36 30 Q52 24 58 46 Q0 62 -58 46Z', down(...rim)) +
    stroke('M-50 34 Q-40 26 -28 31 Q-12 18 6 29 Q26 20 36 31', clear(colour.white, 0.16), 3)
  );
};

/**
 * Each kind must exist in `ores`, as the lookup isn't checked. A kind that the camp's node lists
 * place needs its name here too, or its sprite has no picture.
 */
const KINDS = ['gold_large', 'silver_medium', 'copper_small', 'diamond_large'];

/**
 * The ores are drawn at 0.62 to fit: the widest part, a shadow of radius 62, comes to about 38,
 * within the half width of 42.
 */
export const pictures: Record<string, PictureRecipe> = {
  'mining/camp/den': picture(440, 260, den),
  'mining/camp/glint': picture(40, 40, () => at(0, 0, sparkle(), 0.4)),
  ...Object.fromEntries(
    KINDS.map((kind) => [`mining/camp/${kind}`, picture(84, 80, () => at(0, 0, buried(kind), 0.62))]),
  ),
};
