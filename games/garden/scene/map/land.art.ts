/*
 * Paints the whole land of the map as one picture, from the hills down to the lower edge. Places
 * come in map units with y up, while shapes are drawn with y down, so y changes its sign on the
 * way into a path or `at`. River and ways are smoothed into lines once; those lines give the
 * painted bands and also tell the strewn grass and flowers where not to grow. `land` finally joins
 * the layers from back to front.
 */
import { clear, colour, mix, type Tone, tinted, tone } from '#art/colours';
import { type FlowerName, flowers } from '#art/flowers';
import { fir, grass, tree } from '#art/nature';
import { across, ball, down, glow } from '#art/paint';
import { rock } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, clipped, each, ellipse, faded, path, stroke } from '#art/shapes';
import {
  bridge,
  buildingPlaces,
  MAP,
  PLOT,
  PLOTS,
  type Place,
  pavilionPlaces,
  plotPlaces,
  river,
  SKYLINE,
  waterfall,
  ways,
} from './places.art';

// The land is drawn in the map's own units. The ground is tilted: what is as long as wide looks half as high.

const [LEFT, RIGHT] = [-MAP.width / 2, MAP.width / 2];
/**
 * From 1500 down to -900 makes 2400 units; the map's own top, at 1760, is higher, and that part
 * isn't in this picture.
 */
const HEIGHT = SKYLINE - MAP.bottom;

/** Points on a smooth line through the given ones. */
function smooth(points: readonly Place[]): Place[] {
  // Each stretch between two given points gets 10 steps, and the last stretch one more so that the
  // line ends on its last point: the 16 points of the river become 151. Fewer than two points give
  // an empty line.
  const steps = 10;
  return points.slice(0, -1).flatMap((from, i) => {
    const to = points[i + 1]!;
    // The ends have no neighbour on one side, so the end point stands in for it.
    const [before, after] = [points[i - 1] ?? from, points[i + 2] ?? to];
    return Array.from({ length: steps + (i === points.length - 2 ? 1 : 0) }, (_, step): Place => {
      // At t = 0 the blend gives exactly `from` and at t = 1 it would give `to`, so the line runs
      // through every given point and not merely near it.
      const t = step / steps;
      const blend = (a: number, b: number, c: number, d: number) =>
        b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
      return [blend(before[0], from[0], to[0], after[0]), blend(before[1], from[1], to[1], after[1])];
    });
  });
}

/** Things look smaller towards the hills. */
const far = (y: number) => 1 - (y - MAP.bottom) / 5200;

/** The outline of a way or river of some width along a line. */
function band(line: readonly Place[], width: number): string {
  // The direction at a point runs from its neighbour before to the one after. Its y is doubled to
  // undo the tilt, the sideways step is taken there, and the step's y is halved again. Near the
  // lower edge a band of 66 is thus 66 wide where it runs up the map, but looks only 33 high where
  // it runs across.
  const sides = line.map(([x, y], i) => {
    const [from, to] = [line[i - 1] ?? line[i]!, line[i + 1] ?? line[i]!];
    const [dx, dy] = [to[0] - from[0], 2 * (to[1] - from[1])];
    // Neighbours that coincide would give a length of 0; dividing by 1 instead keeps NaN out of
    // the path.
    const length = Math.hypot(dx, dy) || 1;
    const half = (width / 2) * far(y);
    const [nx, ny] = [(-dy / length) * half, ((dx / length) * half) / 2];
    return { left: [x + nx, -y - ny], right: [x - nx, -y + ny] };
  });
  // Down one side and back along the other, so that the outline closes without crossing itself.
  const outline = [...sides.map(({ left }) => left), ...sides.map(({ right }) => right).reverse()];
  return `M${outline.map((point) => point.map((value) => value.toFixed(1)).join(' ')).join('L')}Z`;
}

/**
 * Turns a map place into a drawing position. The shapes themselves aren't flipped: inside them y
 * still points down.
 */
const put = ([x, y]: Place, shapes: Shapes, size?: number | [number, number]) => at(x, -y, shapes, size);

// --- the horizon

/** A range of hills whose upper edge runs through these points; it reaches down to `base`. */
function range(tops: readonly Place[], fill: string, edge: string, base = 900): Shapes {
  // The sides lie 60 units beyond the map, which keeps the upright ends of the edge line out of
  // the picture.
  const line = smooth(tops).map(([x, y]) => `${x.toFixed(1)} ${(-y).toFixed(1)}`);
  return path(`M${LEFT - 60} ${-base} L${line.join('L')} L${RIGHT + 60} ${-base}Z`, fill, [edge, 4]);
}

/**
 * The snow caps repeat four of the points above. As the line passes through its points, a cap sits
 * right on its peak; move both together.
 */
const mountains =
  range(
    [
      [-900, 1330],
      [-700, 1455],
      [-560, 1372],
      [-380, 1488],
      [-190, 1375],
      [-20, 1420],
      [150, 1360],
      [330, 1478],
      [520, 1370],
      [700, 1462],
      [900, 1350],
    ],
    down('#b9dcef', '#cfeadb', '#e6f4cf'),
    '#a9d0e4',
  ) +
  each(
    [
      [-380, 1488],
      [330, 1478],
      [700, 1462],
      [-700, 1455],
    ] as const,
    ([x, y]) =>
      at(x, -y, path('M-44 30 Q-22 2 0 2 Q22 2 46 32 Q30 22 18 34 Q6 20 -8 36 Q-22 22 -44 30Z', '#f6fcff')),
  );

/** A field of flowers in rows, on the slope of a hill about (x, y). */
const field = (x: number, y: number, w: number, h: number, tint: string): Shapes => {
  const outline = `M${-w / 2} ${h * 0.1} Q${-w * 0.3} ${-h * 0.6} ${w * 0.1} ${-h / 2} Q${w * 0.46} ${-h * 0.42} ${w / 2} ${h * 0.05} Q${w * 0.2} ${h * 0.5} ${-w * 0.12} ${h / 2} Q${-w * 0.4} ${h * 0.44} ${-w / 2} ${h * 0.1}Z`;
  // Ten rows go from the left end of the field to the right, each leaning 48 units over its
  // height. They stick out above and below, and the clip cuts them to the outline. In a field 200
  // wide they lie about 22 apart, so strokes of 15 leave some 7 of the ground between them.
  const row = (i: number) => {
    const from = -w / 2 + (i * w) / 9;
    const line = `M${from - 14} ${-h / 2 - 4} Q${from + 4} 0 ${from + 34} ${h / 2 + 4}`;
    return path(line, 'none', [tint, 15]) + path(line, 'none', [mix(tint, colour.white, 0.6), 6, '0.1 9']);
  };
  return put(
    [x, y],
    path(outline, mix(tint, '#a8dd7f', 0.55)) +
      clipped(
        path(outline, colour.white),
        each(
          Array.from({ length: 10 }, (_, i) => i),
          row,
        ),
      ),
  );
};

/**
 * Every third of these trees, from the first on, is a `tree`, the others are firs.
 */
const hills =
  range(
    [
      [-900, 1330],
      [-640, 1368],
      [-380, 1318],
      [-120, 1352],
      [160, 1310],
      [420, 1362],
      [680, 1318],
      [900, 1352],
    ],
    down('#b6e3a0', '#a8dd7f', '#b9e57e'),
    '#8fcf84',
  ) +
  field(-250, 1308, 200, 58, '#ff9fc0') +
  field(-30, 1312, 210, 56, '#b99cf2') +
  field(330, 1314, 230, 60, '#ffd45e') +
  each(
    [
      [-560, 1345, 0.22],
      [-520, 1338, 0.27],
      [-470, 1326, 0.24],
      [-610, 1350, 0.2],
      [175, 1300, 0.22],
      [205, 1296, 0.26],
      [520, 1338, 0.25],
      [560, 1330, 0.2],
      [600, 1326, 0.28],
      [-740, 1348, 0.25],
      [740, 1326, 0.26],
    ] as const,
    ([x, y, size], i) => put([x, y], i % 3 ? fir() : tree(), size),
  );

// --- the meadow

const meadow = range(
  [
    [-900, 1262],
    [-600, 1286],
    [-300, 1248],
    [0, 1272],
    [300, 1240],
    [600, 1278],
    [900, 1250],
  ],
  down('#d3f08e', '#a9dd66', '#8fd055', '#7cc44a', '#69b440', '#5da53b'),
  '#93cf5d',
  MAP.bottom,
);

/** Mown in broad strips along the tilted ground, which shows how it lies. */
const strips = faded(
  0.5,
  each(
    Array.from({ length: 16 }, (_, i) => -2600 + i * 280),
    (x) =>
      path(
        `M${x} ${-MAP.bottom} L${x + 140} ${-MAP.bottom} L${x + 140 + 4000} ${-MAP.bottom - 2000} L${x + 4000} ${-MAP.bottom - 2000}Z`,
        clear('#e6ff9c', 0.16),
      ),
  ),
);

/**
 * Each light fades to the same tint at no strength, so its rim doesn't show.
 */
const light = each(
  [
    [-420, 1130, 520, 150, '#fffbc0', 0.55],
    [330, 930, 420, 130, '#fbffb4', 0.4],
    [-60, 420, 560, 210, '#f8ffae', 0.42],
    [-620, 300, 300, 130, '#f2ffa6', 0.35],
    [480, -300, 420, 150, '#eaff9c', 0.3],
    [-420, -420, 460, 150, '#eaff9c', 0.3],
  ] as const,
  ([x, y, rx, ry, tint, strength]) => ellipse(x, -y, rx, ry, glow(clear(tint, strength), clear(tint, 0))),
);

/**
 * The first three centres lie on the map's edges, so just their inner halves darken the picture.
 */
const dusk = each(
  [
    [-828, 700, 260, 620],
    [828, 500, 260, 700],
    [0, MAP.bottom, 1000, 220],
    [-700, -520, 380, 260],
    [720, -560, 380, 260],
  ] as const,
  ([x, y, rx, ry]) => ellipse(x, -y, rx, ry, glow(clear('#2f7a3c', 0.34), clear('#2f7a3c', 0))),
);

// --- water and ways

const riverLine = smooth(river);
/**
 * Each narrower band is painted over the wider one, so their differences are what shows as bank
 * and shallows: 116 of sand under 92 of water leaves 12 on either side at the lower edge, less
 * towards the hills. The small shifts down let more of the far bank show.
 */
const water =
  path(band(riverLine, 128), clear('#4f8f3a', 0.55)) +
  at(0, 3, path(band(riverLine, 118), '#cfa96a')) +
  path(band(riverLine, 116), '#f7e3ae', ['#d9b878', 2.5]) +
  path(band(riverLine, 92), '#3fa5d8') +
  at(0, 4, path(band(riverLine, 88), '#62c3ec')) +
  at(0, 6, path(band(riverLine, 62), '#86d8f5')) +
  at(0, 7, path(band(riverLine, 26), clear('#c9f3ff', 0.75)));

/** Rocks from which the river falls. */
const falls = put(
  waterfall,
  each(
    [
      [-62, -16, 1.1, 0],
      [58, -14, 1, 1],
      [-34, -62, 0.9, 1],
      [36, -66, 0.85, 0],
      [0, -92, 0.8, 0],
    ] as const,
    ([x, y, size, turned]) =>
      at(x, y, rock(tinted(tone.stone, '#c9b08a', 0.35)), [turned ? -size : size, size]),
  ) +
    path(
      'M-30 -88 Q0 -104 30 -88 L38 14 Q0 30 -38 14Z',
      across('#7fd0f0', '#e4faff', '#9fe0f7', '#d6f5ff', '#6cc5ea'),
      ['#3fa0d0', 3],
    ) +
    each([-20, -7, 8, 21], (x) =>
      stroke(`M${x} -84 Q${x * 1.1} -40 ${x * 1.2} 6`, clear(colour.white, 0.75), 4),
    ) +
    each(
      [
        [-34, 12, 15],
        [-14, 20, 17],
        [10, 20, 16],
        [32, 12, 14],
      ] as const,
      ([x, y, r]) => ellipse(x, y, r, r * 0.6, '#ffffff', ['#bfeaf9', 2]),
    ),
);

/** A wooden bridge, seen as the way goes: from front to back. */
const crossing = put(
  bridge,
  at(0, 6, faded(0.25, ellipse(0, 0, 60, 46, '#1f4a5a'))) +
    each([-1, 1], (side) => at(side * 37, 0, box(0, 0, 9, 104, 4, tone.wood[2]))) +
    each(
      Array.from({ length: 9 }, (_, i) => 46 - i * 11.5),
      (y) =>
        box(0, y - (1 - (y / 50) ** 2) * 10, 76, 10.5, 3, down(tone.wood[0], tone.wood[1]), [
          tone.wood[2],
          2.2,
        ]),
    ) +
    each(
      [-1, 1],
      (side) =>
        stroke(`M${side * 39} 40 Q${side * 39} -26 ${side * 37} -62`, tone.wood[2], 9) +
        stroke(`M${side * 39} 40 Q${side * 39} -26 ${side * 37} -62`, tone.wood[0], 4.5) +
        each([44, 0, -46], (y) =>
          box(side * 39, y - 14, 10, 34, 4, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 2.4]),
        ),
    ),
);

const wayLines = ways.map(smooth);
/**
 * Reserved places are among these, so they too get a clearing and are kept free of plants.
 */
const foundations = [...Object.values(buildingPlaces), ...pavilionPlaces];

/** A building's place is only a lighter lawn, so that a young garden looks like a park and not like a building site. */
const clearing =
  ellipse(0, 3, 112, 56, clear('#4f8f3a', 0.28)) +
  ellipse(0, 0, 108, 53, down('#d2f08f', '#b5e372')) +
  ellipse(0, 0, 108, 53, 'none', [clear('#f6ffd0', 0.7), 3]);

/**
 * One layer is finished for all ways before the next begins. Drawn way by way, the border of one
 * would cut across the surface of another where they meet. The clearings come last and cover the
 * ends of the ways.
 */
const ground =
  each(wayLines, (line) => path(band(line, 66), clear('#4f8f3a', 0.3))) +
  each(wayLines, (line) => at(0, 3, path(band(line, 56), '#cda468'))) +
  each(wayLines, (line) => path(band(line, 54), '#f3d9a0')) +
  each(wayLines, (line) => path(band(line, 34), '#fae8bd')) +
  each(foundations, (place) => put(place, clearing));

/**
 * Measured from PLOTS with y up, plots included to their tips: the side is 264 + 132 = 396, the
 * back 271.25 and the front -224.75.
 */
const edge = {
  side: Math.max(...plotPlaces.map(([x]) => x)) + PLOT.width / 2,
  back: Math.max(...plotPlaces.map(([, y]) => y)) + PLOT.height / 2,
  front: Math.min(...plotPlaces.map(([, y]) => y)) - PLOT.height / 2,
};
/** How far the field's back edges fall for each unit to the side. */
const SLOPE = PLOT.height / PLOT.width;

/** The ground under all plots, grown by a margin: pointed at the back like them, round in front. */
function underPlots(margin: number, paint: string): Shapes {
  const { side, back, front } = edge;
  // Here y already points down: 186 - 271.25 = -85.25, which is the outer tip of the first row
  // with three plots.
  const corner = SLOPE * side - back;
  const form = `M0 ${-back} L${side} ${corner} V${-front - 70} q0 70 -110 70 H${110 - side} q-110 0 -110 -70 V${corner}Z`;
  // Half of a stroke lies outside the form, so a stroke of twice the margin in the same paint
  // grows it by the margin.
  return put(PLOTS, path(form, paint, [paint, 2 * margin]));
}

/** Runs along both back edges, with a gap for the way. */
const pickets = each([-1, 1], (side) => {
  // Takes the distance from the middle and gives a point 22 above the back edge; `side` mirrors it
  // for the left half.
  const onEdge = (x: number) => `${side * x} ${SLOPE * x - edge.back - 22}`;
  // Starting 44 out on both sides leaves a gap of 88. The 17 pickets, 22 apart, end at 44 + 16 ×
  // 22 = 396, just where the rail does, so their number has to follow a change in the plots.
  const rail = `M${onEdge(44)} L${onEdge(edge.side)}`;
  const picket = path('M-6 2 V-30 L0 -38 L6 -30 V2Z', across('#ffffff', tone.milk[1]), [tone.milk[2], 2]);
  return put(
    PLOTS,
    each([-10, -24], (y) => at(0, y, stroke(rail, tone.milk[2], 7) + stroke(rail, tone.milk[1], 4))) +
      each(
        Array.from({ length: 17 }, (_, i) => 44 + i * 22),
        (x) => at(side * x, SLOPE * x - edge.back - 22, picket),
      ),
  );
});

const terrace =
  faded(0.3, at(0, 10, underPlots(27, '#3f7f35'))) +
  at(0, 7, underPlots(20, '#c39a5f')) +
  underPlots(20, '#d9b878') +
  underPlots(18, '#f7e0ab') +
  underPlots(7, '#93cf55') +
  pickets;

// --- small things that grow

/** Evenly strewn points that lie on free meadow. */
function strewn(count: number, seed: number, clearance: number): Place[] {
  const lines: [readonly Place[], number][] = [
    [riverLine, 64],
    ...wayLines.map((line): [Place[], number] => [line, 36]),
  ];
  // Plots and foundations are kept clear by rhombs, twice as wide as high like the ground. With a
  // clearance of 4, nothing grows within 154 to the side of a foundation, or 77 above and below
  // it.
  const spots: [Place, number][] = [
    ...plotPlaces.map(([x, y]): [Place, number] => [[PLOTS[0] + x, PLOTS[1] + y], 310]),
    ...foundations.map((place): [Place, number] => [place, 150]),
  ];
  // Distance to a line is taken to its smoothed points, not to the stretches between them, so the
  // lines have to stay finely stepped.
  const isFree = ([x, y]: Place) =>
    lines.every(([line, reach]) =>
      line.every(([lineX, lineY]) => Math.hypot(x - lineX, 2 * (y - lineY)) > reach + clearance),
    ) && spots.every(([at, reach]) => Math.abs(x - at[0]) + 2 * Math.abs(y - at[1]) > reach + clearance);
  // No chance is involved: the same count and seed give the same places, and the picture stays the
  // same each time it is drawn. `count` is how many are tried; those on water, ways, plots or
  // foundations drop out.
  return Array.from({ length: count }, (_, i): Place => {
    const [u, v] = [((i + seed) * 0.618034) % 1, ((i + seed) * 0.7548777) % 1];
    // The limit of 1235 lies just under the lowest point given for the meadow's upper edge, 1240.
    return [LEFT + u * MAP.width, MAP.bottom + v * (1235 - MAP.bottom)];
  }).filter(isFree);
}

const blades: Tone = ['#c7ee84', '#8ccc4f', '#62a63b'];
const tufts = each(strewn(620, 1, 4), (place, i) =>
  put(
    place,
    i % 4 === 0
      ? at(0, 0, grass(blades), 0.55)
      : stroke('M-6 0 Q-7 -7 -10 -11 M0 0 Q0 -8 1 -14 M6 0 Q7 -6 11 -10', clear('#5fa83c', 0.65), 3),
    far(place[1]),
  ),
);

const kinds: [FlowerName, number][] = [
  ['daisy', 0.17],
  ['tulip', 0.2],
  ['violet', 0.17],
  ['calendula', 0.17],
];
const cluster = ([name, size]: [FlowerName, number]) =>
  each(
    [
      [-17, 2, 0.9],
      [1, -8, 1],
      [16, 3, 0.85],
      [-3, 8, 0.8],
    ] as const,
    ([x, y, scale]) => stroke(`M${x} ${y} v9`, '#5fa83c', 2.5) + at(x, y, flowers[name](), size * scale),
  );
/**
 * Seed 7 enters the same series six steps after the tufts' seed 1, so each posy shares its place
 * with a tuft. It is painted later and covers it.
 */
const posies = each(strewn(120, 7, 16), (place, i) =>
  put(place, cluster(kinds[i % kinds.length]!), far(place[1])),
);

const pebble = (of: Tone) => ellipse(0, 0, 7, 4.6, ball(...of), [of[2], 1.6]);
/**
 * Pebbles lie by every fourth point of the river, on alternate sides, and on every fifth point of
 * a way. The remainders scatter those on ways by -15 to 14 and -4 to 3, the same on each drawing.
 */
const pebbles =
  each(
    riverLine.filter((_, i) => i % 4 === 1),
    ([x, y], i) =>
      put([x + (i % 2 ? 56 : -56), y + (i % 2 ? 6 : -6)], pebble(tone.stone), 0.8 + (i % 3) * 0.25),
  ) +
  each(
    wayLines.flatMap((line) => line.filter((_, i) => i % 5 === 2)),
    ([x, y], i) => put([x + ((i * 37) % 30) - 15, y + ((i * 13) % 8) - 4], ellipse(0, 0, 5, 2.6, '#e3c488')),
  );

/**
 * The order matters: the meadow hides the foot of the hills, the ways go over the river, and the
 * bridge has to cover both where they cross.
 */
const land = () =>
  mountains +
  hills +
  meadow +
  strips +
  light +
  dusk +
  water +
  falls +
  ground +
  terrace +
  crossing +
  tufts +
  pebbles +
  posies;

/**
 * The picture's middle is at map height 300, so the land is shifted down by 300: the skyline,
 * drawn at -1500, comes to -1200, the upper edge of a picture 2400 high.
 */
export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/map/land': picture(MAP.width, HEIGHT, () => at(0, (SKYLINE + MAP.bottom) / 2, land()), {
    resolution: 1,
  }),
};
