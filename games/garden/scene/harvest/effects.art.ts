import { clear, colour, tone } from '#art/colours';
import { seedFragment } from '#art/goods';
import { foliage } from '#art/nature';
import { glow } from '#art/paint';
import { hammer, sparkle, star } from '#art/props';
import { picture, soundsIn } from '#art/recipes';
import { at, circle, stroke } from '#art/shapes';
import type { AnimationRecipe, Bone, SkeletonRecipe } from '#art/skeleton';
import { sounds as kit } from '#art/sounds';
import { rays } from '#art/ui';

const parts = {
  spark: picture(60, 60, () => at(0, 0, sparkle('#ffe98a'), 0.62) + at(0, 0, sparkle(colour.white), 0.4)),
  star: picture(104, 104, () => star()),
  glow: picture(240, 240, () => circle(0, 0, 120, glow('#ffffffff', '#fff3b0c0', '#ffe27a00')), {
    resolution: 1,
  }),
  rays: picture(320, 320, () => rays(158), { resolution: 1 }),
  puff: picture(120, 110, () =>
    foliage(
      [
        [-26, 14, 24],
        [26, 14, 22],
        [0, -8, 34],
      ],
      ['#ffffff', '#fff3dc', '#dcbb8c'],
    ),
  ),
  // A ring of light on the ground, open at the back, where the plant stands before it.
  ripple: picture(270, 130, () => {
    const ring = 'M-92 -38 A124 56 0 1 0 92 -38';
    return stroke(ring, clear('#ffe27a', 0.55), 14) + stroke(ring, '#fffbe0', 5);
  }),
  hammer: picture(108, 108, hammer),
  fragment: picture(108, 108, () => seedFragment(tone.violet, 0)),
};

/** One part that moves by itself. */
interface Actor extends Bone {
  part: keyof typeof parts;
  moves: NonNullable<AnimationRecipe['bones']>[string];
  fade: NonNullable<NonNullable<AnimationRecipe['slots']>[string]['fade']>;
}

/** An effect with one animation. Its actors stand from back to front and are unseen at both ends. */
const effect = (animation: string, actors: Actor[]): SkeletonRecipe => ({
  parts: Object.fromEntries(actors.map(({ part }) => [part, parts[part]])),
  bones: Object.fromEntries(actors.map(({ part, moves, fade, ...bone }, i) => [`${part} ${i}`, bone])),
  slots: Object.fromEntries(
    actors.map(({ part }, i) => [`${part} ${i}`, { bone: `${part} ${i}`, shows: part }]),
  ),
  animations: {
    [animation]: {
      bones: Object.fromEntries(actors.map(({ part, moves }, i) => [`${part} ${i}`, moves])),
      slots: Object.fromEntries(actors.map(({ part, fade }, i) => [`${part} ${i}`, { fade }])),
    },
  },
});

/** Comes up, stays and goes again. */
const seen = (from: number, to: number, most = 1): Actor['fade'] => [
  [0, 0, 'steady'],
  [from, 0],
  [from + (to - from) * 0.25, most],
  [from + (to - from) * 0.6, most],
  [to, 0],
];

/** Parts that fly apart from one point, turning as they go. */
const burst = (
  part: Actor['part'],
  count: number,
  from: number,
  seconds: number,
  distance: number,
  size: number,
  y = 0,
): Actor[] =>
  Array.from({ length: count }, (_, i) => {
    const angle = ((i + 0.25) / count) * 2 * Math.PI;
    const reach = distance * (i % 2 ? 1 : 0.72);
    return {
      part,
      y,
      scale: size * (i % 2 ? 0.8 : 1),
      moves: {
        move: [
          [from, 0, 0, 'fast'],
          [from + seconds, Math.cos(angle) * reach, Math.sin(angle) * reach],
        ],
        turn: [
          [from, (angle * 180) / Math.PI - 90],
          [from + seconds, (angle * 180) / Math.PI + 60],
        ],
      },
      fade: seen(from, from + seconds),
    };
  });

/** A light that swells and is gone. */
const flash = (from: number, seconds: number, size: number, y = 0): Actor => ({
  part: 'glow',
  y,
  moves: {
    scale: [
      [from, size * 0.2, size * 0.2, 'fast'],
      [from + seconds, size, size],
    ],
  },
  fade: seen(from, from + seconds),
});

/** Small stars that rise around a growing plant, one after another, without end. */
const starlight = effect(
  'animation',
  [-62, 50, -30, 68].map((x, i): Actor => {
    const [from, seconds] = [i * 0.65, 1.3];
    return {
      part: 'spark',
      x,
      y: 20 + ((i * 47) % 60),
      scale: 0.45 + (i % 2) * 0.15,
      moves: {
        move: [
          [from, 0, 0],
          [from + seconds, 0, 70],
        ],
        turn: [
          [from, 0],
          [from + seconds, 50],
        ],
      },
      fade: seen(from, from + seconds),
    };
  }),
);

/** A plant comes into bloom. This is drawn over the plant, so all of it keeps clear of the blossoms. */
const ripening = effect('animation', [
  {
    part: 'ripple',
    y: 16,
    moves: {
      scale: [
        [0, 0.3, 0.3, 'fast'],
        [0.9, 1, 1],
      ],
    },
    fade: seen(0, 0.9),
  },
  ...[15, 50, 90, 130, 165].map((degrees, i): Actor => {
    const [x, y] = [Math.cos((degrees * Math.PI) / 180), Math.sin((degrees * Math.PI) / 180)];
    const from = 0.15 + i * 0.07;
    return {
      part: 'spark',
      x: 112 * x,
      y: 90 + 112 * y,
      scale: i % 2 ? 0.6 : 0.85,
      moves: {
        move: [
          [from, 0, 0, 'fast'],
          [from + 0.7, 26 * x, 26 * y],
        ],
      },
      fade: seen(from, from + 0.7),
    };
  }),
]);

/** Hammer blows in a cloud of dust, and a flash behind which the building changes 0.28 s before the end. */
const building = effect('buildUpgrade', [
  ...[-90, 80, -40, 40, 0].map(
    (x, i): Actor => ({
      part: 'puff',
      x: x * 0.6,
      y: -30 + (i % 2) * 24,
      moves: {
        move: [
          [i * 0.12, 0, 0, 'fast'],
          [1.75, x * 0.8, 40],
        ],
        scale: [
          [i * 0.12, 0.4, 0.4, 'fast'],
          [1.75, 2.1, 2.1],
        ],
      },
      fade: seen(i * 0.12, 1.75, 0.95),
    }),
  ),
  {
    part: 'hammer',
    x: 46,
    y: 10,
    scale: 1.2,
    moves: {
      turn: [0, 0.36, 0.72].flatMap((from) => [
        [from, -20],
        [from + 0.14, -50, 'slow'],
        [from + 0.24, 42, 'fast'],
        [from + 0.34, -20],
      ]),
    },
    fade: [
      [0, 0],
      [0.1, 1],
      [1.05, 1],
      [1.2, 0],
    ],
  },
  ...[0.24, 0.6, 0.96].flatMap((from) => burst('spark', 4, from, 0.35, 90, 0.7, 10)),
  flash(1.15, 0.75, 2.2),
  ...burst('star', 7, 1.3, 0.6, 190, 0.5),
]);

/** Fragments rush together and burst into light. */
const synthesis = effect('animation', [
  ...Array.from({ length: 6 }, (_, i): Actor => {
    const angle = (i / 6) * 2 * Math.PI;
    const [x, y] = [Math.cos(angle) * 230, Math.sin(angle) * 230];
    return {
      part: 'fragment',
      scale: 0.9,
      moves: {
        move: [
          [0, x * 1.1, y * 1.1],
          [0.3, x, y, 'slow'],
          [0.95, 0, 0],
        ],
        turn: [
          [0, 0],
          [0.95, 300],
        ],
      },
      fade: [
        [0, 0],
        [0.2, 1],
        [0.9, 1],
        [0.98, 0],
      ],
    };
  }),
  {
    part: 'rays',
    moves: {
      scale: [
        [0.9, 0.3, 0.3, 'fast'],
        [1.3, 1.9, 1.9],
      ],
      turn: [
        [0.9, 0, 'steady'],
        [1.9, 50],
      ],
    },
    fade: seen(0.9, 1.9),
  },
  flash(0.85, 0.9, 3),
  ...burst('star', 8, 1, 0.8, 300, 0.6),
  ...burst('spark', 9, 1, 0.9, 230, 1.2),
]);

export const skeletons: Record<string, SkeletonRecipe> = {
  'spine/daduzaru/effects/planting/starlight': starlight,
  'spine/daduzaru/effects/flower_upgrade/flowerUpgrade': ripening,
  'spine/daduzaru/effects/build_upgrade/buildUpgrade': building,
  'spine/daduzaru/effects/seed_synthesize_transition/transition': {
    ...synthesis,
    usedByCode: { slots: Array.from({ length: 6 }, (_, i) => `fragment ${i}`) },
  },
};

export const sounds = soundsIn(
  'audio/sfx',
  { kind: 'effect', volume: 1 },
  { garden_building_build: kit.build },
);
