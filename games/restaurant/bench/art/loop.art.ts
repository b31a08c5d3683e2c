import { cookedPiece, MEATS, rawPiece, type Way } from '#art/dishes';
import { picture, type Shapes } from '#art/recipes';
import { at } from '#art/shapes';
import type { Part, SkeletonRecipe } from '#art/skeleton';
import { bits, flicker, onBurner } from './bits.art';
import { SURFACE } from './pots.art';
import {
  type Actor,
  type Cast,
  crowd,
  hump,
  life,
  type Motion,
  type Pose,
  puppet,
  SIDES,
  smooth,
  solid,
  span,
  spread,
  wave,
} from './puppet.art';

/**
 * What the five cooking loops share: the pot on its flames, and the fish's way through it. A raw piece jumps in from
 * the plates, cooks beside the dish, and joins it. Each loop has an art file of its own, so only its sheet is fetched.
 */

const SECONDS = 4;
/** Where the stove's code puts a loop, and the outer plates and the burner, on the bench. */
const LOOP = { x: 2, y: -72 };
const PLATE = { x: 162, y: 52 };
const BURNER_Y = -201;
/** A piece cooks this far from the pot's middle. */
const BESIDE = 94;

export const FOOD_SKINS: Record<Way, string> = {
  fry: 'zha',
  pan: 'jian',
  boil: 'zhu',
  steam: 'zheng',
  roast: 'kao',
};

/** An actor of a loop. Unless it says otherwise, it moves with the pot, whose surface is its (0, 0). */
export const inPot = (shows: string, motion: Motion, place: Partial<Actor> = {}): Actor => ({
  shows,
  on: 'pot',
  ...place,
  plays: { animation: motion },
});

/** A place on the pot's surface that the dish leaves free. */
export function nearRim(index: number, rx = 112, ry = 46): { x: number; y: number } {
  const angle = 2 * Math.PI * spread(index);
  const far = 0.82 + 0.18 * spread(index, 0.37);
  return { x: Math.cos(angle) * rx * far, y: Math.sin(angle) * ry * far - 6 };
}

/** Bubbles that swell and burst, each so many times a loop. */
export const bubbles = (count: number, rounds: number, size: number): Cast =>
  crowd('bubble', count, (i) =>
    inPot(
      'bubble',
      (t) => {
        const age = life(t, rounds, spread(i, 0.755));
        return { size: size * (0.3 + 0.7 * age) * (0.7 + 0.5 * spread(i, 0.29)), opacity: solid(age) };
      },
      nearRim(i),
    ),
  );

/** Fat that spits out of the pot. */
export const spatter = (count: number, height: number): Cast =>
  crowd('drop', count, (i) => {
    const place = nearRim(i + 20, 96, 36);
    return inPot(
      'drop',
      (t) => {
        const age = life(t, 4, spread(i, 0.43));
        return {
          x: place.x * 0.45 * age,
          y: height * (0.6 + 0.4 * spread(i)) * hump(age * 0.9),
          size: 0.85,
          opacity: solid(age),
        };
      },
      place,
    );
  });

/** Steam or smoke. It rises from the far half of the pot, since the dish is drawn over the loop. */
export const rising = (
  shows: string,
  count: number,
  { size = 1, height = 130, opacity = 0.85, rounds = 2 } = {},
): Cast =>
  crowd(shows, count, (i) =>
    inPot(
      shows,
      (t) => {
        const age = life(t, rounds, spread(i));
        return {
          x: 14 * wave(age, 1, spread(i, 0.37)),
          y: height * age,
          size: size * (0.45 + 0.75 * age),
          opacity: opacity * hump(age ** 0.7),
        };
      },
      { x: (i / (count - 1) - 0.5) * 190, y: 26 },
    ),
  );

interface Loop {
  way: Way;
  pot: () => Shapes;
  parts: Record<string, Part>;
  /** How the pot moves, the dish in it, and each piece while it cooks. */
  moves: { pot: Motion; dish: Motion; piece: (t: number, side: number) => Pose };
  /** Drawn between the pot and the pieces, and over the pieces. */
  under: Cast;
  over?: Cast;
  /** Drawn behind the pot. */
  behind?: Cast;
  keysPerSecond?: number;
}

export function cookLoop({
  way,
  pot,
  parts,
  moves,
  under,
  over,
  behind,
  keysPerSecond = 12,
}: Loop): SkeletonRecipe {
  const surface = SURFACE[way];
  const food = (draw: () => Shapes) => picture(84, 62, () => at(0, -3, draw(), 0.84));
  const pieces = SIDES.flatMap((side) => {
    const travel = pieceMotion(side, PLATE.y - surface.y, moves.piece);
    const raw: Motion = (t) => ({ ...travel(t), opacity: travel(t).age < 0.72 ? travel(t).opacity : 0 });
    const cooked: Motion = (t) => ({
      ...travel(t),
      opacity: travel(t).opacity * span(travel(t).age, 0.32, 0.66),
    });
    return [
      [`food_raw${side}`, inPot('raw', raw)],
      [`food_cooked${side}`, inPot('cooked', cooked)],
    ] as const;
  });
  const flames = crowd('flame', 9, (i) => {
    const { x, y } = onBurner(i, 9, 118);
    return {
      shows: 'flame',
      x: x - LOOP.x,
      y: y + BURNER_Y - LOOP.y,
      plays: { animation: (t) => flicker(t, 9, i, 0.46) },
    };
  });
  return puppet({
    // The stove's code keeps the dish on this bone.
    usedByCode: { bones: ['dish'] },
    seconds: { animation: SECONDS },
    keysPerSecond,
    parts: {
      ...parts,
      flame: bits.flame,
      pot: { ...picture(420, 260, () => at(0, -20, pot())), y: -20 },
      ...Object.fromEntries(
        MEATS.flatMap((meat) => [
          [`raw_${meat}`, food(() => rawPiece(meat))],
          [`cooked_${meat}`, food(() => cookedPiece(meat, way))],
        ]),
      ),
    },
    skins: Object.fromEntries(
      MEATS.map((meat, i) => [
        `${FOOD_SKINS[way]}_${i + 1}`,
        { raw: `raw_${meat}`, cooked: `cooked_${meat}` },
      ]),
    ),
    cast: {
      ...behind,
      pot: { shows: 'pot', x: surface.x - LOOP.x, y: surface.y - LOOP.y, plays: { animation: moves.pot } },
      dish: { on: 'pot', plays: { animation: moves.dish } },
      ...flames,
      ...under,
      ...Object.fromEntries(pieces),
      ...over,
    },
  });
}

/** The two sides take turns. */
const pieceMotion = (side: number, plateHeight: number, cooking: Loop['moves']['piece']) => (t: number) => {
  const age = (t + (side > 0 ? 0.5 : 0)) % 1;
  const [arrived, left] = [span(age, 0.03, 0.17), smooth(span(age, 0.84, 0.96))];
  const { x = 0, y = 0, turn = 0, tall = 1 } = cooking(t, side);
  const landing = hump(span(age, 0.17, 0.25));
  return {
    age,
    x: side * (PLATE.x + (BESIDE - PLATE.x) * arrived) * (1 - 0.8 * left) + x * arrived,
    y: plateHeight * (1 - arrived) + 62 * hump(arrived) + 44 * hump(left) + y * arrived - 2,
    turn: side * (10 + 200 * (1 - arrived) * hump(arrived)) + turn * arrived,
    size: 0.86,
    wide: 1 + 0.16 * landing,
    tall: tall * (1 - 0.22 * landing),
    opacity: span(age, 0.025, 0.045) * (1 - span(age, 0.93, 0.96)),
  };
};
