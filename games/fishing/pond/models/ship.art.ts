/*
 * Models the boat's bow from a single function, `hull`, which gives a point of the curved side for
 * a place along the rim and a depth below it. The side, decks, ribs and rim are all drawn through
 * it, so they keep fitting together when its shape changes. The bollard and the ropes are placed
 * by hand. Planks are painted once and shared out, the upper ten to the floor and the lower ones
 * to the side and foredeck.
 */
import { MathUtils, type Vector3 } from 'three';
import { type Tone, tone } from '#art/colours';
import {
  chance,
  grid,
  lathe,
  type ModelRecipe,
  mesh,
  modelPicture,
  ring,
  times,
  tube,
  v3,
  wear,
} from '#art/model';
import { down, recoloured } from '#art/paint';
import { box, faded, stroke } from '#art/shapes';

/**
 * The places below follow the order of the swatches in `shipPicture`. There the rim is used as
 * given, without passing through `light`, so a caller must hand it over in its final colours.
 */
const { sin, cos, abs, PI } = Math;
const [WOOD, RIM, ROPE] = [0, 1, 2];
const wood: Tone = ['#f6cf96', '#d99a58', '#9a6034'];

/** The upper ten are the floor's, which lies in the shade. */
function plank(i: number) {
  // Sixteen planks of 24 fill the painting's height of 384.
  const paint = i < 10 ? down('#d39658', '#c4844a') : down(i % 2 ? '#f9d29a' : '#f3c488', '#e5ab68');
  const grain = times(4, (j) =>
    stroke(
      `M${j * 128 + chance(i + j * 9) * 60} ${i * 24 + 8 + chance(i * 3 + j) * 10}q16-2 32 0t30 0`,
      wood[2],
      0.9,
    ),
  );
  return (
    box(256, i * 24 + 12, 530, 24, 0, paint, [wood[2], 1.5]) +
    faded(0.5, stroke(`M0 ${i * 24 + 2}H512`, '#ffe6b8', 1.5)) +
    faded(0.35, grain.join(''))
  );
}

/** `light` changes the colours of the wood, for another time of day. */
export const shipPicture = (rim: Tone, light = (colour: string) => colour) =>
  modelPicture(
    [wood.map(light), rim, ['#ffe9bd', '#e6bd7c'].map(light)],
    () => recoloured(times(16, plank).join(''), light),
    2,
  );

/** `across` runs from -1 on the left, over the bow, to 1 on the right; `low` from the rim to the floor. */
const hull = (across: number, low = 0) =>
  v3(
    sin(across * 1.5) * 440 * (1 - 0.42 * low ** 2),
    70 * (1 - abs(across)) ** 2 * (1 - low) - 150 * low,
    (0.22 * abs(across) + 0.78 * across ** 2) * 760 + low * 90,
  );

/** Level boards from the bow back to `to`. */
const deck = (to: number, low: number, where: (u: number, v: number, point: Vector3) => [number, number]) =>
  wear(
    grid(2, 16, (u, v) => hull(MathUtils.lerp(to, 0, v), low).multiply(v3((2 * u - 1) * 1.03, 1, 1))),
    'painting',
    where,
  );

function ship() {
  // The bow's rim is at (0, 70, 0) and the right end of the rim near (439, 0, 760), so the boat
  // points to -z. Some numbers here repeat what `hull` gives: the beam along the foredeck's edge
  // reaches 259 to each side, the half width at 0.42, and must change with it. The floor's boards
  // read the painting between about 0.39 and 0.99 of its height, just clear of the side's planks,
  // which end at 0.375.
  const bow = mesh(
    'hull',
    wear(
      grid(32, 4, (u, v) => hull(u * 2 - 1, 1 - v)),
      'painting',
      (u, v) => [u, v * 0.25],
    ),
    deck(1, 0.9, (_, v, p) => [v, 0.69 + p.x / 1000]),
    deck(0.42, 0.08, (_, v, p) => [v * 0.4, 0.19 + p.x / 1500]),
    wear(
      tube(13, 2, (t) => hull(0.42, 0.08).setX((2 * t - 1) * 259)),
      WOOD,
      () => [0, 0.7],
    ),
    [-0.72, -0.56, 0.56, 0.72].map((across) =>
      wear(
        tube(11, 5, (t) => hull(across, t)),
        WOOD,
        () => [0, 0.55],
      ),
    ),
    wear(
      tube(25, 48, (t) => hull(t * 2 - 1)),
      RIM,
      () => [0, 0.42],
    ),
    wear(lathe([27, 0, 24, 50, 20, 66, 33, 86, 27, 110, 0, 120]), WOOD).translate(0, 60, 8),
    times(3, (i) =>
      wear(ring(29, 7), ROPE)
        .rotateX(PI / 2)
        .translate(0, 94 + i * 11, 8),
    ),
    wear(
      tube(7.5, 60, (t) =>
        v3(-70 + cos(t * 19) * (12 + t * 44), 38 - t * 6, 118 + sin(t * 19) * (10 + t * 34)),
      ),
      ROPE,
    ),
  );
  // Moved first and tilted last, so the moves follow the level axes and the boat tips about the
  // origin of `hull`, at the bow. Its open end rises by about 309.
  return bow.translateY(130).translateZ(2670).rotateX(MathUtils.degToRad(-24));
}

export const models: Record<string, ModelRecipe> = {
  'fishing/models/ship': { picture: shipPicture(tone.red), build: ship },
};
