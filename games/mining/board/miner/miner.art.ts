import { tone } from '#art/colours';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at } from '#art/shapes';
import type { AnimationRecipe, Key, Part, SkeletonRecipe } from '#art/skeleton';
import * as draw from './minerParts.art';

const outfits: draw.Outfit[] = [
  {
    helmet: tone.gold,
    shirt: tone.red,
    overalls: tone.blue,
    hair: ['#a3714f', '#74482f', '#4a2b1b'],
    hasBraids: false,
  },
  {
    helmet: tone.pink,
    shirt: tone.gold,
    overalls: tone.teal,
    hair: ['#ffb27a', '#ec7a40', '#ad4a1e'],
    hasBraids: true,
  },
];

/** Joints, with y up: the hips as seen from the winch's axle, shoulder and neck from the hips. */
const HIPS = { x: -54, y: -28 };
const SHOULDER = { x: 2, y: 27 };
const NECK = 36;
const HEAD_ABOVE_NECK = 22;
const CRANK_RADIUS = 14;

/** A part whose drawing has its middle at (x, y) of its own coordinates, where y points down. */
const part = (x: number, y: number, width: number, height: number, shapes: () => Shapes): Part => ({
  ...picture(width, height, () => at(-x, -y, shapes()), { resolution: 2 }),
  x,
  y: -y,
});

interface Pose {
  /** Degrees: the crank's turn, and how far body and head lean back. */
  crank: number;
  lean: number;
  nod: number;
  /** How far the body sinks into the knees. */
  sink: number;
}

const radians = (degrees: number) => (degrees * Math.PI) / 180;
const wave = (share: number, rounds = 1) => Math.sin(share * rounds * 2 * Math.PI);

/** The arm is turned and stretched so that it reaches from the shoulder to the crank. */
function armOf({ crank, lean, sink }: Pose) {
  const [cos, sin] = [Math.cos(radians(lean)), Math.sin(radians(lean))];
  const x = HIPS.x + SHOULDER.x * cos - SHOULDER.y * sin;
  const y = HIPS.y - sink + SHOULDER.x * sin + SHOULDER.y * cos;
  const dx = -CRANK_RADIUS * Math.cos(radians(crank)) - x;
  const dy = -CRANK_RADIUS * Math.sin(radians(crank)) - y;
  return { x, y, turn: (Math.atan2(dy, dx) * 180) / Math.PI, stretch: Math.hypot(dx, dy) / draw.ARM_LENGTH };
}

/** Samples a movement, given by its pose at each share of the time from 0 to 1, into keys. */
function moving(
  seconds: number,
  poseAt: (share: number) => Pose,
  slots: AnimationRecipe['slots'],
): AnimationRecipe {
  const STEPS = 16;
  const keys = <Values extends number[]>(read: (pose: Pose, share: number) => Values) =>
    Array.from({ length: STEPS + 1 }, (_, step) => {
      const values = read(poseAt(step / STEPS), step / STEPS).map((value) => Math.round(value * 100) / 100);
      return [(seconds * step) / STEPS, ...values, 'steady'] as unknown as Key<Values>;
    });
  return {
    slots,
    bones: {
      wheel: { turn: keys<[number]>(({ crank }) => [crank]) },
      body: {
        turn: keys<[number]>(({ lean }) => [lean]),
        move: keys<[number, number]>(({ sink }) => [0, -sink]),
      },
      head: { turn: keys<[number]>(({ nod }) => [nod]) },
      braid: { turn: keys<[number]>(({ lean, nod }) => [-14 - 1.8 * (lean + nod)]) },
      arm: {
        move: keys<[number, number]>((pose) => [armOf(pose).x, armOf(pose).y]),
        turn: keys<[number]>((pose) => [armOf(pose).turn]),
        scale: keys<[number, number]>((pose) => [armOf(pose).stretch, 1]),
      },
      sweat: { move: keys<[number, number]>((_, share) => [-20 * share, 34 * share * (0.8 - share)]) },
    },
  };
}

/** One turn of the crank; the body follows the hand to and fro. */
const winding = (share: number, effort: number): Pose => ({
  // Under a load the crank sticks on its way up and slips on its way down.
  crank: -360 * share + 26 * effort * wave(share),
  lean: (9 + 6 * effort) * wave(share + 0.25) - 6,
  nod: 5 * effort * wave(share + 0.1) + 1.5 * effort * wave(share, 4),
  sink: (1 + 2 * effort) * (1 + wave(share)),
});

const showing = (face: keyof typeof draw.faces) => ({ face: { show: [[0, face]] as [number, string][] } });

const animations: Record<string, AnimationRecipe> = {
  idle: moving(
    3.2,
    (share) => ({
      crank: 5 * wave(share),
      lean: 2 * wave(share),
      nod: 3 * wave(share - 0.1),
      sink: 1 + wave(share, 2),
    }),
    {
      face: {
        show: [
          [0, 'smile'],
          [2.2, 'blink'],
          [2.35, 'smile'],
        ],
      },
    },
  ),
  launch: moving(
    0.7,
    (share) => {
      const swing = 1 - (1 - share) ** 2;
      return { crank: 720 * swing, lean: -12 * swing, nod: -6 * swing, sink: -5 * Math.sin(Math.PI * swing) };
    },
    showing('shout'),
  ),
  return: moving(1, (share) => winding(share, 1), {
    ...showing('strain'),
    sweat: {
      show: [[0, 'sweat']],
      fade: [
        [0, 0],
        [0.15, 1],
        [0.7, 1],
        [1, 0],
      ],
    },
  }),
  return_empty1: moving(0.7, (share) => winding(share, 0), showing('glum')),
};

const miner = (outfit: draw.Outfit): SkeletonRecipe => ({
  parts: {
    trestle: part(0, 22, 74, 58, draw.trestle),
    wheel: part(0, 0, 56, 56, () => draw.wheel(outfit.helmet)),
    legs: part(3, 7, 48, 30, () => draw.legs(outfit)),
    torso: part(0, -16, 48, 50, () => draw.torso(outfit)),
    arm: part(18, 1, 52, 24, () => draw.arm(outfit)),
    glove: part(0, 0, 20, 20, draw.glove),
    head: part(3, -9, 82, 80, () => draw.head(outfit)),
    light: part(14, -28, 54, 54, () => at(14, -28, draw.lampLight())),
    sweat: part(0, 0, 14, 20, draw.sweat),
    ...(outfit.hasBraids && { braid: part(-1, 19, 22, 54, () => draw.braid(outfit)) }),
    ...Object.fromEntries(
      Object.entries(draw.faces).map(([name, face]) => [name, part(5, 10, 50, 32, face)]),
    ),
  },
  bones: {
    wheel: {},
    hand: { parent: 'wheel', x: -CRANK_RADIUS },
    hips: HIPS,
    body: { parent: 'hips' },
    head: { parent: 'body', y: NECK },
    face: { parent: 'head', y: HEAD_ABOVE_NECK },
    braid: { parent: 'face', x: -27, y: -8 },
    sweat: { parent: 'face', x: -34, y: 8 },
    arm: {},
  },
  slots: {
    trestle: { shows: 'trestle' },
    wheel: { bone: 'wheel', shows: 'wheel' },
    ...(outfit.hasBraids && { braid: { bone: 'braid', shows: 'braid' } }),
    legs: { bone: 'hips', shows: 'legs' },
    torso: { bone: 'body', shows: 'torso' },
    head: { bone: 'face', shows: 'head' },
    face: { bone: 'face', shows: 'smile' },
    light: { bone: 'face', shows: 'light' },
    arm: { bone: 'arm', shows: 'arm' },
    glove: { bone: 'hand', shows: 'glove' },
    sweat: { bone: 'sweat' },
  },
  skins: { normal: {} },
  animations,
});

/** The miner at rest, without the wheel. The axle is 30 units right of the middle and 20 below it. */
const still = (outfit: draw.Outfit): Shapes =>
  at(
    30,
    20,
    draw.trestle() +
      at(
        HIPS.x,
        -HIPS.y,
        draw.legs(outfit) +
          draw.torso(outfit) +
          at(0, -NECK - HEAD_ABOVE_NECK, draw.head(outfit) + draw.faces.smile()) +
          at(SHOULDER.x, -SHOULDER.y, draw.arm(outfit)),
      ),
  );

export const skeletons: Record<string, SkeletonRecipe> = Object.fromEntries(
  outfits.map((outfit, i) => [`mining/spine/miner${i + 1}/character_miner${i + 1}`, miner(outfit)]),
);

export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  outfits.flatMap((outfit, i) => [
    [`mining/miner/miner${i + 1}_full`, picture(160, 150, () => still(outfit))],
    [`mining/miner/parts${i + 1}/winch_handle`, picture(56, 56, () => draw.wheel(outfit.helmet))],
  ]),
);
