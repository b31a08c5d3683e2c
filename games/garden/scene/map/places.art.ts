/**
 * Where things lie on the map, in units from its origin with y up. The picture of the land and the nodes on it both
 * come from here; the name ends in "art" so that the picture is drawn anew when something moves.
 */
export type Place = readonly [x: number, y: number];

export const MAP = { width: 1656, bottom: -760, top: 1760 } as const;

/** The middle of the plots. */
export const PLOTS: Place = [-12, 184];

/** From the middle of every building's picture, whatever its size, down to the middle of its foundation. */
export const FOUNDATION = 58;

/** Where each building stands: the middle of its foundation. */
export const buildingPlaces = {
  love_tree: [0, 1085],
  mentor_hall: [-290, 1120],
  pavilion: [290, 1105],
  windmill: [-330, 810],
  flower_workshop: [-320, 470],
  fountain: [0, 510],
  flower_shop: [300, 455],
  swing: [-640, 620],
  leisure_area: [-560, -90],
  waterwheel: [640, 520],
  pond: [560, -110],
  reserved_2: [-650, 960],
  reserved_3: [660, 900],
} as const satisfies Record<string, Place>;

export const pavilionPlaces: readonly Place[] = [
  [-2, 707],
  [334, 681],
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
  [480, 420],
  [560, 230],
  [720, 60],
  [770, -180],
  [700, -440],
  [780, -640],
  [860, -800],
];

/** Where the way to the upper garden crosses it. */
export const bridge: Place = [14, 944];

/** Sandy ways. They meet at the fountain and lead around the plots to the gate at the lower edge. */
export const ways: readonly (readonly Place[])[] = [
  [
    [0, -800],
    [10, -560],
    [-10, -330],
    [-12, -20],
  ],
  [
    [0, 470],
    [0, 600],
    [-8, 700],
    [26, 830],
    [14, 944],
    [0, 1085],
  ],
  [
    [0, 520],
    [-150, 500],
    [-320, 470],
    [-480, 520],
    [-640, 620],
  ],
  [
    [0, 520],
    [160, 500],
    [300, 455],
  ],
  [
    [-8, 700],
    [150, 710],
    [334, 672],
  ],
  [
    [-8, 700],
    [-170, 740],
    [-330, 810],
    [-480, 850],
    [-650, 960],
  ],
  [
    [0, 1085],
    [-140, 1070],
    [-290, 1120],
  ],
  [
    [0, 1085],
    [150, 1060],
    [290, 1105],
    [480, 1040],
    [660, 900],
  ],
  [
    [-10, -330],
    [-250, -260],
    [-400, -170],
    [-560, -90],
  ],
  [
    [-10, -330],
    [250, -270],
    [420, -190],
    [560, -110],
  ],
];
