/**
 * Where things lie on the map, in units from its origin with y up. The picture of the land and the nodes on it both
 * come from here; the name ends in "art" so that the picture is drawn anew when something moves.
 */
export type Place = readonly [x: number, y: number];

export const MAP = { width: 1656, bottom: -900, top: 1760 } as const;

/** How much of the map's width the narrowest screen shows at first, with the plots in the middle. */
export const SIGHT = 828;

/** The land reaches up to here; above is the sky. */
export const SKYLINE = 1500;

/** The middle of the plots. */
export const PLOTS: Place = [-12, 184];

/** The land of one plot: a rhomb on the tilted ground. Three of them are as wide as a phone. */
export const PLOT = { width: 264, height: 124 } as const;

/** How many plots lie in each row, from the back. Broad in front, so that the field stays clear of the bar below. */
const ROWS = [1, 2, 3, 2, 3, 2, 3];
const rowOfEach = ROWS.flatMap((count, row) => Array<number>(count).fill(row));
const middleRow = rowOfEach.reduce((sum, row) => sum + row) / rowOfEach.length;

/** Where each plot lies, seen from the middle of them all. */
export const plotPlaces = ROWS.flatMap((count, row) =>
  Array.from(
    { length: count },
    (_, i): Place => [(i - (count - 1) / 2) * PLOT.width, ((middleRow - row) * PLOT.height) / 2],
  ),
);

/** From the middle of every building's picture, whatever its size, down to the middle of its foundation. */
export const FOUNDATION = 58;

/** Where each building stands: the middle of its foundation. */
export const buildingPlaces = {
  love_tree: [0, 1106],
  mentor_hall: [-650, 940],
  pavilion: [304, 1034],
  windmill: [-320, 790],
  fountain: [-290, 530],
  swing: [-640, 620],
  waterwheel: [660, 520],
  leisure_area: [-610, -110],
  pond: [570, -110],
  flower_workshop: [-280, -400],
  flower_shop: [280, -400],
  reserved_2: [-650, 290],
  reserved_3: [660, 900],
} as const satisfies Record<string, Place>;

/** The mic pavilion stands this far beside its node, where the narrowest screen still shows it whole. */
export const MIC_PAVILION_SHIFT = -56;

export const pavilionPlaces: readonly Place[] = [
  [-2, 707],
  [334 + MIC_PAVILION_SHIFT, 681],
];

/** Where the river falls down from the hills. */
export const waterfall: Place = [-470, 1240];

/** From the waterfall to the lower edge. */
export const river: readonly Place[] = [
  [-470, 1240],
  [-478, 1120],
  [-440, 1000],
  [-300, 935],
  [-60, 950],
  [150, 925],
  [370, 890],
  [530, 770],
  [520, 600],
  [505, 420],
  [590, 230],
  [720, 60],
  [770, -180],
  [700, -440],
  [780, -640],
  [900, -860],
];

/** Where the way to the upper garden crosses it. */
export const bridge: Place = [14, 944];

/** Sandy ways, from the field to each building and to the gate at the lower edge. */
export const ways: readonly (readonly Place[])[] = [
  [
    [0, -940],
    [6, -560],
    [-10, -330],
    [-12, -20],
  ],
  [
    [-12, 440],
    [-20, 560],
    [-8, 700],
    [26, 830],
    [14, 944],
    [0, 1085],
  ],
  [
    [-20, 570],
    [-150, 570],
    [-290, 530],
    [-470, 540],
    [-640, 620],
  ],
  [
    [-8, 700],
    [150, 690],
    [278, 676],
  ],
  [
    [-8, 700],
    [-170, 735],
    [-320, 790],
    [-490, 840],
    [-650, 940],
  ],
  [
    [0, 1085],
    [150, 1054],
    [304, 1034],
    [480, 1000],
    [660, 900],
  ],
  [
    [-6, -380],
    [-130, -410],
    [-280, -400],
    [-500, -270],
    [-610, -110],
    [-570, 110],
    [-650, 290],
  ],
  [
    [-6, -380],
    [130, -410],
    [280, -400],
    [480, -270],
    [570, -110],
  ],
];
