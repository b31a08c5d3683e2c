/*
 * Describes the garden's landscape as a tree of nodes, from sky and clouds through land and river
 * glints to plants and butterflies. Tables of places are turned into node specs first, and mapView
 * then stacks these in layers, each later layer lying over the earlier ones. Movement comes from
 * small components attached to a layer or a plant, which rely on the sizes, anchors and starting
 * places given here. All scenery shares one coordinate system, with y growing upwards.
 */
import type { NodeSpec } from '#engine/view/build';
import { Twinkle } from '#framework/ui/Twinkle';
import { Breeze } from './Breeze';
import { Butterflies } from './Butterflies';
import { CloudDrift } from './CloudDrift';
import { GardenMapViewCtrl } from './GardenMapViewCtrl';
import { MAP, river, SKYLINE } from './places.art';

/**
 * Every picture here lies in one folder: scenery_tree becomes daduzaru/map/scenery_tree.
 */
const map = (name: string) => `daduzaru/map/${name}`;

/**
 * What all pictures of one sort have in common, so that places can be given by where a thing
 * touches the ground.
 */
interface Kind {
  /** How far above the lower edge of its picture it stands, and how high that is. */
  stands: [foot: number, height: number];
  /**
   * Plants get the Breeze component and sway; anything without this stands still.
   */
  isPlant?: true;
}
/**
 * The foot is 24 of 230 up, which puts the anchor at about 0.104 of the height.
 */
const trees: Kind = { stands: [24, 230], isPlant: true };
const bushes: Kind = { stands: [24, 100], isPlant: true };
/**
 * No plant in this sense, though flowers grow in them: a whole bed shouldn't lean.
 */
const beds: Kind = { stands: [30, 92] };

/** Scenery by its picture: what it is, and where each stands and how large. */
const scenery: Record<string, [Kind, ...[x: number, y: number, size: number][]]> = {
  tree: [
    trees,
    [-770, 1170, 0.8],
    [-600, 1160, 0.82],
    [560, 1195, 0.75],
    [-800, 715, 0.85],
    [800, 660, 0.85],
    [-800, 130, 1.1],
    [-250, 1050, 0.8],
    [800, 265, 1],
    [-780, -340, 1.2],
    [-560, -500, 1.2],
    [480, -560, 1.2],
  ],
  tree_apple: [
    trees,
    [160, 1225, 0.7],
    [-480, 350, 0.9],
    [745, 1130, 0.8],
    [-760, -20, 1.1],
    [560, -420, 1.1],
  ],
  tree_orange: [trees, [470, 1165, 0.78], [-495, 670, 0.8], [-660, -400, 1.1], [800, -330, 1.15]],
  tree_blossom: [
    trees,
    [-150, 1228, 0.72],
    [385, 410, 0.9],
    [710, 255, 0.95],
    [-400, -640, 0.95],
    [620, -620, 1.15],
  ],
  tree_lime: [trees, [-330, 1238, 0.68], [800, 1040, 0.85], [-800, 430, 0.8], [800, -520, 1.1]],
  fir: [
    { stands: [24, 200], isPlant: true },
    [-700, 1215, 0.8],
    [-655, 1190, 0.85],
    [350, 1232, 0.72],
    [400, 1222, 0.78],
    [630, 1210, 0.8],
    [690, 1190, 0.85],
    [790, 1200, 0.85],
    [-800, 1010, 0.9],
    [-800, -190, 1.15],
    [-780, -560, 1.3],
    [-690, -600, 1.35],
  ],
  bush: [bushes, [-560, 1130, 0.7], [-340, 1030, 0.6], [158, 985, 0.7], [470, 130, 0.85], [-480, -30, 0.9]],
  bush_rose: [bushes, [150, 800, 0.7], [440, -90, 0.9], [170, -580, 1]],
  bush_daisy: [bushes, [-140, 830, 0.7], [462, 962, 0.7], [-490, 170, 0.85], [-170, -590, 0.95]],
  bush_violet: [bushes, [-470, 890, 0.72], [470, 270, 0.7], [330, -620, 1]],
  bed_rose: [beds, [-170, -190, 0.9], [120, 610, 0.7]],
  bed_sun: [beds, [150, -190, 0.9]],
  reeds: [
    { stands: [8, 100], isPlant: true },
    [-410, 935, 0.6],
    [455, 800, 0.7],
    [600, 660, 0.75],
    [450, 400, 0.7],
    [640, 60, 0.95],
    [690, -260, 1.05],
  ],
  lily: [
    { stands: [22, 44] },
    [-170, 948, 0.6],
    [250, 905, 0.65],
    [522, 640, 0.8],
    [580, 250, 0.9],
    [735, -330, 1],
  ],
  stone: [
    { stands: [14, 76] },
    [-370, 985, 0.6],
    [430, 835, 0.65],
    [575, 700, 0.75],
    [650, -20, 0.9],
    [-690, -270, 1],
  ],
  mushroom: [{ stands: [8, 56] }, [-430, 620, 0.7], [-700, 120, 0.9], [-590, -400, 1], [420, -480, 1]],
  lamp: [{ stands: [12, 172] }, [-62, 872, 0.62], [102, 872, 0.62], [-74, -520, 1], [74, -520, 1]],
  fence: [
    { stands: [8, 66] },
    ...[-768, -648, -528, -408, -288, -168, 168, 288, 408, 528, 648].map((x): [number, number, number] => [
      x,
      -690,
      1,
    ]),
  ],
  gate: [{ stands: [14, 246] }, [0, -690, 1.1]],
};

/**
 * Sorted from the top of the map down, so that things further down, which are nearer, are drawn
 * over those behind them. The sort keeps the order of equals: the gate shares y = -690 with the
 * fence and is drawn over it because it comes later in the table.
 */
const things = Object.entries(scenery)
  .flatMap(([name, [kind, ...places]]) => places.map(([x, y, size]) => ({ name, kind, x, y, size })))
  .sort((a, b) => b.y - a.y)
  .map(({ name, kind: { stands, isPlant }, x, y, size }): NodeSpec => {
    const [foot, height] = stands;
    // With the anchor at the foot, x and y name the spot on the ground, scaling leaves that spot
    // in place, and a plant in the wind turns about its foot.
    const anchor = [0.5, foot / height] as const;
    return { name, x, y, scale: size, anchor, sprite: map(`scenery_${name}`), with: isPlant ? [Breeze] : [] };
  });

/**
 * Places are relative to the Clouds layer at y = 1440. The scale also sets the pace: CloudDrift
 * moves a cloud of 1.5 by 13.5 units a second and one of 0.7 by 6.3.
 */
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

/**
 * Drift by the same component as the clouds but on their own, with no cloud tied to a shadow. Both
 * layers are given the map's width, although their height is 0, because CloudDrift takes from it
 * where to wrap round.
 */
const shadows: NodeSpec[] = (
  [
    [-600, 420, 1],
    [-120, -330, 1.4],
    [380, 260, 1.1],
    [640, -640, 1.5],
  ] as const
).map(([x, y, scale]) => ({ name: 'Shadow', x, y, scale, sprite: map('cloud_shadow') }));

/**
 * Two glints for each point of the river except its first and last. A point at (100, 200) gives
 * (82, 186) and (118, 214), and every second and third one in turn is raised by 9 or 18, so that
 * the rows look less regular.
 */
const glints: NodeSpec[] = river.slice(1, -1).flatMap(([x, y], i) =>
  [-1, 1].map((side) => ({
    name: 'Glint',
    x: x + side * 18,
    y: y + side * 14 + (i % 3) * 9,
    sprite: map('glint'),
  })),
);

/**
 * These are the places they flutter about, which the Butterflies component notes when it loads. It
 * carries them up to 154 sideways and 63 up or down, so leave that much room.
 */
const butterflies: NodeSpec[] = (
  [
    [-250, 640, 'pink'],
    [200, 870, 'blue'],
    [270, 580, 'gold'],
    [-580, 40, 'blue'],
    [520, -240, 'pink'],
    [-560, 420, 'gold'],
  ] as const
).map(([x, y, tint]) => ({ name: 'Butterfly', x, y, sprite: map(`butterfly_${tint}`) }));

/**
 * Also used for Content's anchor, which puts y = 0 of the map at the node's origin. A bottom of
 * -600 and a top of 1800, for instance, would give a height of 2400 and an anchor of 0.25.
 */
const height = MAP.top - MAP.bottom;

/**
 * The order of the layers matters: Land comes after Clouds and hides what hangs below the skyline,
 * and the cloud shadows fall on the land but not on the scenery, which follows them. The butler's
 * node starts out inactive, so it stays unseen until it is switched on.
 */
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
        { name: 'Land', y: (SKYLINE + MAP.bottom) / 2, sprite: map('land') },
        { name: 'CloudShadows', y: 420, size: [MAP.width, 0], with: [CloudDrift], children: shadows },
        { name: 'Glints', with: [Twinkle], children: glints },
        { name: 'Scenery', children: things },
        { name: 'Butterflies', with: [Butterflies], children: butterflies },
        {
          name: 'OtherArea',
          children: [
            { name: 'Mailbox', x: 215, y: 505, sprite: map('mailbox'), button: true },
            { name: 'garden_butler', x: -130, y: 540, active: false, children: [{ name: 'Cat' }] },
          ],
        },
      ],
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = {};
