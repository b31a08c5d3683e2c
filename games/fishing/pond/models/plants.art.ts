/*
 * Builds the pond's plants as two meshes, one for the greenery and one for the shade beneath it,
 * both coloured from one picture. A maker shapes its plant around the origin in units of the
 * plant's size, and `plant` then scales it, leans it and sets it on the sloping water at the
 * listed spots. The shades go through the same lists as the pads and clumps, so they follow when a
 * spot is moved.
 */
import { type BufferGeometry, CapsuleGeometry, CircleGeometry, Group, LatheGeometry, Vector2 } from 'three';
import { tone } from '#art/colours';
import {
  blob,
  chance,
  grid,
  join,
  lathe,
  type ModelRecipe,
  mesh,
  modelPicture,
  named,
  times,
  tube,
  v3,
  wear,
} from '#art/model';
import { down } from '#art/paint';
import { box, faded, stroke } from '#art/shapes';
import { onWater } from './water.art';

/**
 * The numbers below are places in the list of swatches given to `modelPicture`, so both must keep
 * the same order.
 */
const { sin, cos, PI } = Math;
const [YOUNG, LEAF, PETAL, HEART, CATTAIL, SHADE] = [0, 1, 2, 3, 4, 5];

type Spot = [x: number, z: number, size: number];

const pads: Spot[] = [
  [-690, 1960, 135],
  [-500, 2130, 90],
  [-640, 2260, 70],
  [-900, 120, 140],
  [-620, -40, 100],
  [1130, 1100, 150],
  [920, 1330, 100],
  [760, 1960, 80],
];
/**
 * Each bloom shares its z with a large pad and lies at most 40 to its side, so the two must be
 * moved together.
 */
const blooms: Spot[] = [
  [-660, 1960, 115],
  [1090, 1100, 125],
  [-880, 120, 105],
];
const clumps: Spot[] = [
  [-880, 1330, 230],
  [-1060, 1500, 200],
  [1500, 100, 260],
];

/** They lean away from the camera, which would else see them from straight above. */
const plant = (spots: Spot[], make: (seed: number) => BufferGeometry) =>
  spots.map(([x, z, size], i) =>
    make(i + x)
      .scale(size, size, size)
      .rotateX(-PI / 9)
      .rotateZ(x * 1e-4)
      .translate(onWater(x, z, size * 0.22).x, onWater(x, z, size * 0.22).y, z),
  );

/**
 * The outline runs from the middle of the underside round the rim to the middle of the top. The
 * sweep of 5.85 radians stops about 25° short of a full circle, which leaves the notch, and the
 * seed turns it.
 */
function pad(seed: number) {
  const outline = [
    [0, -0.05],
    [0.94, -0.05],
    [1, 0],
    [0.94, 0.06],
    [0, 0.03],
  ].map(([r, y]) => new Vector2(r, y));
  return wear(new LatheGeometry(outline, 18, seed, 5.85), 'painting');
}

const petals = (count: number, open: number, length: number) =>
  times(count, (i) =>
    wear(lathe([0, 0, 0.24, 0.3, 0.25, 0.6, 0, 1], 6, 6).scale(0.4, length, 1), PETAL)
      .rotateZ(-open)
      .rotateY((i / count) * 2 * PI),
  );

const lotus = () =>
  join(petals(8, 1.05, 1), petals(6, 0.55, 0.95), wear(blob(0.22), HEART).translate(0, 0.5, 0));

function reeds(seed: number) {
  // Stems are 0.06 apart at the foot and 0.22 at the tip, so they fan out from number 3, which
  // stays in the middle.
  const stalk = (i: number, tall: number, t: number) =>
    v3((i - 3) * (0.06 + 0.16 * t * t), t * tall, chance(seed + i) * 0.3);
  // The width follows a sine: about half at the foot, full at 0.4 of the height and almost nothing
  // at the tip.
  const leaf = (i: number) =>
    wear(
      grid(4, 6, (u, v) =>
        v3(sin(u * 2 * PI) * 0.09, 0, cos(u * 2 * PI) * 0.03)
          .multiplyScalar(sin(0.5 + v * 2.64))
          .add(stalk(i, 1 + chance(seed * i) * 0.6, v)),
      ),
      i % 2 ? LEAF : YOUNG,
    );
  const cattail = (i: number) => {
    const tall = 1.6 + (i % 2) * 0.3;
    // Tilted before it is moved, so that the head turns about its own middle and leans outwards
    // with its stalk.
    const head = wear(new CapsuleGeometry(0.065, 0.26, 3, 8), CATTAIL).rotateZ((3 - i) * 0.2);
    return [
      wear(
        tube(0.016, 4, (t) => stalk(i, tall, t)),
        LEAF,
      ),
      head.translate(...stalk(i, tall, 1).toArray()),
    ];
  };
  return join(times(7, leaf), [2, 3, 4].map(cattail));
}

/**
 * `drop` is scaled with the plant: for a pad of 135 it is about 20 down, less than the 30 by which
 * `plant` raises the pad.
 */
const shade = (size: number, drop: number) => () =>
  wear(new CircleGeometry(size, 18), SHADE)
    .rotateX(-PI / 2)
    .translate(0.08, drop, 0.14);

const veins = () =>
  box(256, 192, 512, 384, 0, down('#c4ee7a', '#6fc244', '#4fa83e', '#4fa83e', '#4fa83e')) +
  faded(0.7, times(9, (i) => stroke(`M${i * 57 + 28} 76V18`, '#dcf7a8', 5)).join(''));

export const models: Record<string, ModelRecipe> = {
  'fishing/models/plants': {
    usedByCode: ['shade'],
    picture: modelPicture(
      [
        ['#d4f58a', '#8ed24e', '#63b93f'],
        tone.leaf,
        ['#ffffff', '#ffb0cf', '#ff6fa3'],
        tone.gold,
        ['#c98450', '#8f5228'],
        ['#1a70b8', '#1a70b8'],
      ],
      veins,
    ),
    build: () =>
      named(
        'plants',
        new Group(),
        mesh('green', plant(pads, pad), plant(blooms, lotus), plant(clumps, reeds)),
        mesh('shade', plant(pads, shade(1.02, -0.15)), plant(clumps, shade(0.42, -0.02))),
      ),
  },
};
