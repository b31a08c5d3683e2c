/*
 * Makes a painted, skinned and animated fish for each entry of kinds. A kind's colours and marks
 * go into the side view, its sizes and flags into body; fish then binds that body to a chain of
 * bones and records the hooked and swim clips. The painting and the bones are both assigned by a
 * point's place on the body, so a change to the trunk's measures must be carried into both
 * mappings.
 */
import { Group } from 'three';
import { type Tone, tone } from '#art/colours';
import {
  blade,
  blob,
  chain,
  chance,
  lathe,
  type ModelRecipe,
  mesh,
  modelPicture,
  named,
  record,
  type Swatch,
  skin,
  times,
  turn,
  v3,
  wear,
} from '#art/model';
import { down } from '#art/paint';
import type { Shapes } from '#art/recipes';
import { at, box, each, ellipse, faded, path, stroke } from '#art/shapes';

const { sin, PI } = Math;
/**
 * These follow the order of the swatches given to modelPicture below, so the two must be changed
 * together.
 */
const [FIN, WHITE, INK, GOLD] = [0, 1, 2, 3];

interface Kind {
  back: Tone;
  belly: string;
  fins: Swatch;
  marks?: () => Shapes;
  /** The body's height and the fins' length, beside those of the first kind. */
  height?: number;
  finSize?: number;
  hasWhiskers?: boolean;
  hasCrown?: boolean;
}

/**
 * The edge is drawn first and wider, 54 against 42, so 6 of it show on each side of the band.
 */
const bands = (paint: string, edge: string) => () =>
  each(
    [130, 268],
    (x) => stroke(`M${x} 0q44 192 0 384`, edge, 54) + stroke(`M${x} 0q44 192 0 384`, paint, 42),
  );
const patches = () =>
  each(
    [
      [140, 60],
      [300, 30],
      [430, 80],
    ],
    ([x = 0, y = 0]) => ellipse(x, y, 54, 130, tone.red[1]),
  );
const stripe = (paint: string) => () => stroke('M0 196Q180 150 340 190', paint, 26);
const stars = () =>
  times(14, (i) =>
    at(
      60 + i * 22,
      60 + chance(i) * 210,
      path('M0-10Q1-1 10 0Q1 1 0 10Q-1 1-10 0Q-1-1 0-10Z', '#fff6b8'),
      1.2 + chance(i + 5) * 1.6,
    ),
  ).join('');

/** By category, from 1. The rarer a fish, the grander its fins. */
const kinds: Kind[] = [
  {
    back: ['#ffa23c', '#ff5f36', '#c23a26'],
    belly: '#fff0b8',
    fins: ['#fff3a8', '#ffc83a', '#ff8f2e'],
    marks: bands('#fffaf0', '#d9452c'),
  },
  { back: ['#ffa8c8', '#ff5f9c', '#c93f78'], belly: '#ffffff', fins: tone.pink, height: 1.1, finSize: 0.9 },
  {
    back: ['#fff08a', '#ffc82e', '#d97e12'],
    belly: '#fffbe0',
    fins: tone.gold,
    marks: bands('#ff8a2e', '#ffb52e'),
    height: 0.85,
  },
  {
    back: ['#ffffff', '#ffffff', '#d98a7a'],
    belly: '#ffffff',
    fins: tone.red,
    marks: patches,
    height: 0.88,
    finSize: 1.15,
    hasWhiskers: true,
  },
  {
    back: ['#7fd4ff', '#2f7fe0', '#2458a8'],
    belly: '#eaf8ff',
    fins: tone.gold,
    marks: stripe('#ffd84a'),
    height: 0.85,
    finSize: 1.3,
  },
  {
    back: ['#d2b0ff', '#9a62f0', '#6b45bd'],
    belly: '#ffeaf6',
    fins: tone.pink,
    marks: stripe('#ffc0e6'),
    height: 1.08,
    finSize: 1.45,
    hasWhiskers: true,
  },
  {
    back: ['#7a70f8', '#3a2ca8', '#251a70'],
    belly: '#a8d8ff',
    fins: ['#e0fbff', '#6fd8ff', '#5f7cf0'],
    marks: stars,
    finSize: 1.5,
    hasCrown: true,
  },
];

/** The painting is the side view, the mouth on the right. */
const sideView = ({ back, belly, marks }: Kind): Shapes =>
  box(256, 192, 512, 384, 0, down(back[1], back[1], back[0], belly, belly)) +
  (marks?.() ?? '') +
  faded(
    0.4,
    times(15, (i) =>
      stroke(
        `M${160 + (i % 5) * 36} ${96 + Math.floor(i / 5) * 48 + ((i % 5) % 2) * 24}q-22 17 0 34`,
        '#ffffff',
        4,
      ),
    ).join(''),
  ) +
  faded(0.45, stroke('M352 110Q316 196 356 280', back[2], 5)) +
  faded(0.55, ellipse(396, 238, 22, 15, '#ff5f8a')) +
  path('M512 200Q470 232 440 218Q456 266 512 250z', down('#8a2038', '#e8506a'), [back[2], 2]);

function body({ height = 1, finSize = 1, hasWhiskers, hasCrown }: Kind) {
  // Pairs of radius and place along the axis, from the tail at -0.46 to the nose at 0.51, widest
  // with 0.29 at 0.08. The axis is y until the trunk is turned to z below.
  const trunk = lathe(
    [0, -0.46, 0.07, -0.4, 0.17, -0.22, 0.29, 0.08, 0.25, 0.34, 0.12, 0.48, 0, 0.51],
    16,
    20,
  );
  // Length grows with finSize but width by its square root: at 1.44 a fin is 1.44 times as long
  // and 1.2 times as wide. Its y goes with height, to keep it on a taller or flatter body. The
  // tail's upper and lower fins lean -0.92 and -2.22, which is 0.65 to either side of straight
  // back.
  const fin = (length: number, width: number, lean: number, y: number, z: number) =>
    wear(blade(length * finSize, width * Math.sqrt(finSize), 0.03), FIN)
      .rotateX(lean)
      .translate(0, y * height, z);
  // s is 1 or -1 and mirrors the parts. The eye's white, pupil and glint sit at 0.15, 0.18 and
  // 0.206, each farther out, so that none is buried in the one before.
  const side = (s: number) => [
    wear(blade(0.23 * finSize, 0.08, 0.022), FIN)
      .rotateX(-2)
      .rotateY(-s * 0.7)
      .translate(s * 0.18, -0.06, 0.12),
    wear(blob(0.05, 0.088, 0.088, 14), WHITE).translate(s * 0.15, 0.07, 0.31),
    wear(blob(0.03, 0.056, 0.056), INK).translate(s * 0.18, 0.07, 0.322),
    wear(blob(0.012, 0.02, 0.02, 6), WHITE).translate(s * 0.206, 0.085, 0.345),
    hasWhiskers
      ? wear(blade(0.22, 0.014, 0.014), GOLD)
          .rotateX(-2.7)
          .rotateZ(s * 0.6)
          .translate(s * 0.09, -0.06, 0.44)
      : [],
  ];
  // Five steps of 1.257 radians make a full circle. The blades are moved off the axis before that
  // turn, so that they stand in a ring, which is then tilted and set on the head.
  const crown = times(5, (i) =>
    wear(blade(0.2, 0.035, 0.025), GOLD)
      .rotateZ(0.3)
      .translate(-0.04, 0, 0)
      .rotateY(i * 1.257)
      .rotateX(0.4)
      .translate(0, 0.22, 0.3),
  );
  // Lays the side view on the trunk: z from -0.46 to 0.51 becomes 0.025 to 0.995, and y up to 0.29
  // either way stays between 0.02 and 0.98. The scaling by height comes after, so one mapping
  // serves each kind.
  return mesh(
    'body',
    wear(trunk.rotateX(PI / 2).scale(0.72, 1, 1), 'painting', (_u, _v, p) => [
      p.z + 0.485,
      0.5 + p.y * 1.65,
    ]).scale(1, height, 1),
    [side(1), side(-1), hasCrown ? crown : []],
    [fin(0.4, 0.115, -0.92, 0, -0.36), fin(0.4, 0.115, -2.22, 0, -0.36), fin(0.31, 0.09, -PI / 2, 0, -0.36)],
    [fin(0.3, 0.1, -0.55, 0.18, 0.16), fin(0.28, 0.09, -0.8, 0.17, 0.04), fin(0.24, 0.07, -1, 0.14, -0.08)],
    fin(0.2, 0.065, -2.3, -0.18, 0),
  );
}

/** About one unit long, the nose towards +z. */
function fish(kind: Kind) {
  // The bones lie 0.2 apart towards the tail, and the function given to skin turns z into a place
  // along them: 0.12 gives bone 0, -0.08 gives bone 1, and 0.02 is halfway.
  const spine = chain('spine', 4, v3(0, 0, -0.2));
  const head = spine[0]!;
  const model = named(
    'fish',
    new Group(),
    head,
    skin(body(kind), spine, (p) => 0.6 - p.z / 0.2),
  );
  // Each bone lags 0.9 radians behind the one before, so the wave runs from head to tail. A share
  // from 0 to 1 is one full period, so a clip ends where it began.
  const beat = (share: number, bone: number) => sin(share * 2 * PI - bone * 0.9);
  // From the place where the game hangs a fish back to the hook, in the fish's own units.
  const toHook = v3(-180, -10, 80).divideScalar(375);
  model.animations = [
    // It leans back to face the camera, and swings about its mouth, which stays on the hook.
    record('hooked', 1.5, spine, (t) => {
      for (const [i, bone] of spine.entries())
        bone.quaternion.copy(turn(-11 - 8 * beat(t, i), 12 * beat(t, i), 0));
      head.quaternion.copy(turn(0, -34, 0).multiply(turn(42 + 8 * beat(t, 0), 0, 0)));
      // The head's origin lies 0.49 behind the mouth. That offset is turned by the quaternion just
      // set, so the mouth stays at toHook however the head swings.
      head.position.set(0, 0, -0.49).applyQuaternion(head.quaternion).add(toHook);
    }),
    record('swim', 0.9, spine, (t) => {
      // The hooked clip moves the head on the same bones, so it is put back here.
      head.position.set(0, 0, 0);
      for (const [i, bone] of spine.entries()) bone.quaternion.copy(turn(0, (5 + i * 6) * beat(t, i), 0));
    }),
  ];
  return model;
}

/**
 * The keys run from fish_0001 to fish_0007; the fixed zeros leave room for a single digit.
 */
export const models: Record<string, ModelRecipe> = Object.fromEntries(
  kinds.map((kind, i) => [
    `fishing/models/fish_000${i + 1}`,
    {
      picture: modelPicture([kind.fins, ['#ffffff', '#ffffff'], ['#33283a', '#4a3450'], tone.gold], () =>
        sideView(kind),
      ),
      build: () => fish(kind),
    },
  ]),
);
