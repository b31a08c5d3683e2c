import type { NodeSpec } from '#engine/view/build';
import { GardenMapViewCtrl } from '#games/garden/scene/GardenMapViewCtrl';
import { Breeze } from './Breeze';
import { Butterflies } from './Butterflies';
import { CloudDrift } from './CloudDrift';
import { MAP, river } from './places.art';
import { Twinkle } from './Twinkle';

const map = (name: string) => `daduzaru/map/${name}`;

/** Scenery by its picture: where each stands, and how large. */
const scenery: Record<string, [x: number, y: number, size: number][]> = {
  tree: [
    [-770, 1170, 0.8],
    [-600, 1160, 0.82],
    [560, 1195, 0.75],
    [-735, 780, 0.95],
    [760, 690, 1],
    [-760, 330, 1.1],
    [770, 330, 1.1],
    [-745, -330, 1.25],
    [-540, -470, 1.2],
    [420, -520, 1.25],
  ],
  tree_apple: [
    [160, 1225, 0.7],
    [-470, 330, 1],
    [740, 1130, 0.8],
    [-700, -40, 1.15],
    [330, -400, 1.15],
  ],
  tree_orange: [
    [470, 1160, 0.78],
    [-470, 655, 0.9],
    [-330, -440, 1.15],
  ],
  tree_blossom: [
    [-150, 1228, 0.72],
    [430, 600, 0.9],
    [-640, 240, 1.05],
    [640, 200, 1.05],
    [-170, -560, 1.2],
  ],
  tree_lime: [
    [-330, 1238, 0.68],
    [700, 1010, 0.85],
    [-760, 500, 1],
    [600, -600, 1.25],
  ],
  fir: [
    [-700, 1215, 0.8],
    [-655, 1190, 0.85],
    [350, 1232, 0.72],
    [400, 1222, 0.78],
    [630, 1210, 0.8],
    [690, 1190, 0.85],
    [790, 1200, 0.85],
    [-790, 1050, 0.9],
    [-800, -190, 1.15],
    [-760, -600, 1.3],
    [-660, -660, 1.35],
  ],
  bush: [
    [-560, 1130, 0.7],
    [-180, 1010, 0.7],
    [190, 1005, 0.7],
    [455, 330, 0.9],
    [-440, 20, 1],
  ],
  bush_rose: [
    [150, 800, 0.75],
    [-170, 590, 0.75],
    [400, 30, 1],
    [-120, -250, 0.95],
  ],
  bush_daisy: [
    [-140, 820, 0.75],
    [420, 980, 0.7],
    [-430, 215, 0.9],
    [130, -240, 0.95],
  ],
  bush_violet: [
    [160, 590, 0.75],
    [-470, 890, 0.72],
    [465, 215, 0.9],
    [-250, -560, 1],
  ],
  stone: [
    [-370, 985, 0.6],
    [430, 820, 0.7],
    [560, 690, 0.8],
    [650, -20, 0.9],
    [-620, -300, 1],
  ],
  mushroom: [
    [-430, 620, 0.7],
    [-700, 250, 0.9],
    [470, 560, 0.7],
    [-590, -420, 1],
    [380, -470, 1],
  ],
};

/** Each picture stands on a point this far above its lower edge. */
const feet: Record<string, [foot: number, height: number]> = {
  tree: [24, 230],
  fir: [24, 200],
  bush: [24, 100],
  stone: [14, 76],
  mushroom: [8, 56],
};

const things = Object.entries(scenery)
  .flatMap(([name, places]) => places.map(([x, y, size]) => ({ name, x, y, size })))
  .sort((a, b) => b.y - a.y)
  .map(({ name, x, y, size }): NodeSpec => {
    const [foot, height] = feet[name.split('_')[0] ?? ''] ?? [0, 1];
    return { name, x, y, scale: size, anchor: [0.5, foot / height], sprite: map(`scenery_${name}`) };
  });

const clouds: NodeSpec[] = (
  [
    [-640, 60, 0.8],
    [-330, 160, 1.5],
    [40, 40, 0.7],
    [260, 130, 1.2],
    [560, 190, 1.6],
    [720, 50, 0.9],
  ] as const
).map(([x, y, scale]) => ({ name: 'Cloud', x, y, scale, sprite: map('scenery_cloud') }));

const glints: NodeSpec[] = river.slice(1, -1).flatMap(([x, y], i) =>
  [-1, 1].map((side) => ({
    name: 'Glint',
    x: x + side * 18,
    y: y + side * 14 + (i % 3) * 9,
    sprite: map('glint'),
  })),
);

const butterflies: NodeSpec[] = (
  [
    [-250, 640, 'pink'],
    [200, 870, 'blue'],
    [330, 330, 'gold'],
    [-340, 60, 'blue'],
    [520, -240, 'pink'],
    [-560, 420, 'gold'],
  ] as const
).map(([x, y, tint]) => ({ name: 'Butterfly', x, y, sprite: map(`butterfly_${tint}`) }));

const height = MAP.top - MAP.bottom;

export const mapView: NodeSpec = {
  name: 'MapView',
  pin: { left: 0, right: 0, top: 0, bottom: 0 },
  with: [GardenMapViewCtrl],
  children: [
    {
      name: 'Content',
      size: [MAP.width, height],
      anchor: [0.5, -MAP.bottom / height],
      // The plots, buildings and pavilions join as children of their own, above these.
      children: [
        { name: 'Sky', y: 1480, size: [MAP.width, 560], sprite: map('sky') },
        { name: 'Sun', x: -300, y: 1560, sprite: map('sun') },
        {
          name: 'Clouds',
          y: 1440,
          size: [MAP.width, 0],
          with: [CloudDrift],
          children: clouds,
        },
        { name: 'Land', y: 370, sprite: map('land') },
        { name: 'Glints', with: [Twinkle], children: glints },
        { name: 'Scenery', with: [Breeze], children: things },
        { name: 'Butterflies', with: [Butterflies], children: butterflies },
        {
          name: 'OtherArea',
          children: [
            { name: 'Mailbox', x: -345, y: -70, sprite: map('mailbox'), button: true },
            { name: 'garden_butler', x: 330, y: -70, active: false, children: [{ name: 'Cat' }] },
          ],
        },
      ],
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = {};
