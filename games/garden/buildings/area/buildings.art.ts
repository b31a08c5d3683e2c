import { clear, colour, type Tone, tinted, tone } from '#art/colours';
import { fish } from '#art/fish';
import { type FlowerName, flowers } from '#art/flowers';
import { awning, basin, board, door, pane, planks, roof, walls } from '#art/house';
import { cloud, foliage } from '#art/nature';
import { across, ball, down, glow } from '#art/paint';
import { plant } from '#art/plants';
import { basket, heart, starForm, wateringCan } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { around, at, box, circle, each, ellipse, faded, path, shade, stroke } from '#art/shapes';
import { FOUNDATION } from '#games/garden/scene/map/places.art';
import { pavilion } from '#games/garden/social/signIn/pavilions.art';
import { fountainStone } from './fountain.art';
import { onGrounds, WIDTHS } from './grounds.art';

// The buildings in their levels. Each stands on (0, 0), the middle of its foundation, and gets richer as it rises.

const star = (size: number, of: Tone = tone.gold) => path(starForm(size), down(of[0], of[1]), [of[2], 2.4]);

/** Small flowers at the foot of something. */
const posy = (x: number, y: number, kinds: readonly FlowerName[], size = 0.24): Shapes =>
  each(kinds, (kind, i) => {
    const left = x + (i - (kinds.length - 1) / 2) * 15;
    const top = y - (i % 2 ? 9 : 3);
    return stroke(`M${left} ${top} V${y + 8}`, tone.leaf[2], 3) + at(left, top, flowers[kind](), size);
  });

const flag = (x: number, y: number, of: Tone): Shapes =>
  stroke(`M${x} ${y} V${y - 34}`, tone.wood[2], 4) +
  path(`M${x + 1} ${y - 34} L${x + 25} ${y - 27} L${x + 1} ${y - 19}Z`, down(of[0], of[1]), [of[2], 2.2]);

const lantern = (x: number, y: number, of: Tone = tone.red): Shapes =>
  circle(x, y, 20, glow('#fff2a0b0', '#ffe98000')) +
  stroke(`M${x} ${y - 16} V${y - 8}`, tone.gold[2], 2.5) +
  ellipse(x, y, 9, 10, ball(...of), [of[2], 2]) +
  box(x, y - 10, 9, 4, 2, tone.gold[1]) +
  box(x, y + 10, 9, 4, 2, tone.gold[1]);

function windmill(level: number): Shapes {
  const cap = [tone.red, tone.violet, tone.blue][level - 1]!;
  const cloths = [[tone.milk], [tone.pink, tone.gold, tone.teal, tone.blue], [tone.blue, tone.milk]][
    level - 1
  ]!;
  const sail = (of: Tone) =>
    stroke('M0 0 V-72', tone.wood[2], 6) +
    path('M3 -14 H24 L20 -72 H3Z', down(of[0], of[1]), [of[2], 2.5]) +
    stroke('M3 -34 H22 M3 -53 H21', clear(of[2], 0.6), 2);
  return (
    shade(78, 28) +
    path('M-50 2 L-34 -112 H34 L50 2 Q0 22 -50 2Z', across('#ffffff', '#fff3e0', '#e5c79d'), [
      tone.milk[2],
      3,
    ]) +
    path('M-50 2 L-46 -26 Q0 -10 46 -26 L50 2 Q0 22 -50 2Z', across(...tone.stone), [tone.stone[2], 3]) +
    at(-4, 6, door(28, 48, level > 1 ? cap : tone.wood)) +
    at(4, -76, pane(24, 24, tone.milk, level > 1 ? 'pinkRose' : undefined)) +
    path('M-42 -106 Q-34 -156 0 -160 Q34 -156 42 -106 Q0 -92 -42 -106Z', down(...cap), [cap[2], 3]) +
    at(
      0,
      -122,
      each([0, 1, 2, 3], (i) => at(0, 0, sail(cloths[i % cloths.length]!), 1, 24 + i * 90)),
    ) +
    circle(0, -122, 9, ball(...tone.gold), [tone.gold[2], 2.6]) +
    posy(-52, 12, ['daisy', 'tulip', 'daisy'].slice(0, level + 1) as FlowerName[]) +
    (level > 1 ? posy(52, 12, ['violet', 'tulip', 'violet']) : '') +
    (level > 2 ? at(-66, -132, cloud(), 0.36) + at(70, -96, cloud(), 0.32) + at(0, -168, star(13)) : '')
  );
}

const closeFriends = (level: number): Shapes =>
  pavilion(
    [tone.teal, tone.pink, tone.indigo][level - 1]!,
    box(0, 10, 52, 8, 4, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 2.4]) +
      each([-17, 17], (x) => at(x, 0, heart(x < 0 ? tone.pink : tone.gold), 0.26)),
  ) +
  (level > 1 ? lantern(-82, -92) + lantern(82, -92) : '') +
  (level > 2
    ? box(0, -158, 40, 26, 3, across(...tone.gold), [tone.gold[2], 2.6]) +
      roof({ a: 34, b: 34, eaves: 172, height: 34, of: tone.indigo, over: 7, shape: 'tent' }) +
      at(0, -212, star(13))
    : '');

/** A tilted cloth in squares of two colours. */
const blanket = (of: Tone): Shapes => {
  const square = (i: number, k: number) =>
    path('M-19 0 L0 9.5 L19 0 L0 -9.5Z', (i + k) % 2 ? of[1] : colour.white);
  const steps = [-2, -1, 0, 1, 2];
  return (
    path('M-101 3 L0 54 L101 3 L0 -48Z', of[2]) +
    each(steps, (i) => each(steps, (k) => at((i - k) * 19, (i + k) * 9.5, square(i, k)))) +
    path('M-95 0 L0 47.5 L95 0 L0 -47.5Z', 'none', [of[2], 3])
  );
};

const parasol = (of: Tone): Shapes =>
  stroke('M0 0 V-104', tone.wood[2], 7) +
  stroke('M0 0 V-104', tone.wood[0], 3) +
  path(
    'M-64 -84 Q-52 -130 0 -138 Q52 -130 64 -84 Q48 -96 32 -84 Q16 -96 0 -84 Q-16 -96 -32 -84 Q-48 -96 -64 -84Z',
    down(of[0], of[1]),
    [of[2], 3],
  ) +
  path(
    'M-32 -84 Q-26 -124 0 -138 Q26 -124 32 -84 Q16 -96 0 -84 Q-16 -96 -32 -84Z',
    down('#ffffff', '#fff0dc'),
    [of[2], 2.4],
  );

const tea = (): Shapes =>
  path('M-14 -14 H14 Q16 6 0 8 Q-16 6 -14 -14Z', down('#ffffff', tone.blue[0]), [tone.blue[2], 2.5]) +
  stroke('M14 -10 Q24 -8 18 1 M-14 -8 L-22 -14', tone.blue[2], 3.5) +
  box(0, -16, 20, 5, 2.5, tone.blue[1], [tone.blue[2], 2]);

function leisureArea(level: number): Shapes {
  if (level === 3) return greenhouse();
  return (
    shade(106, 50, 0.14) +
    blanket(level === 1 ? tone.rose : tone.blue) +
    at(-44, -10, basket(), 0.5) +
    (level === 1
      ? at(30, 4, tea(), 1.1) + posy(58, -10, ['daisy', 'tulip'])
      : at(
          6,
          10,
          ellipse(0, -34, 34, 14, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 3]) + parasol(tone.pink),
        ) +
        at(22, -24, tea(), 0.9) +
        posy(62, -4, ['pinkRose', 'daisy', 'pinkRose']))
  );
}

/** Panes of glass in a white frame, full of green. */
function greenhouse(): Shapes {
  const glass: Tone = ['#f2fdff', '#c3ecfa', '#7fb9cf'];
  const bars = (w: number) =>
    each([-1, 0, 1], (i) => stroke(`M${i * w * 0.27} 0 V-78`, colour.white, 4)) +
    stroke(`M${-w / 2} -42 H${w / 2}`, colour.white, 4);
  return (
    shade(104, 46) +
    walls({ a: 96, b: 96, height: 78, of: glass, left: bars(96), right: bars(96) }) +
    at(-46, 8, plant('sunflower', 'bloom'), 0.42) +
    at(46, 8, plant('pinkRose', 'bloom'), 0.44) +
    at(0, 26, plant('tulip', 'bloom'), 0.42) +
    faded(0.45, walls({ a: 96, b: 96, height: 78, of: glass })) +
    roof({
      a: 96,
      b: 96,
      eaves: 78,
      height: 58,
      of: ['#ffffff', '#bfeaf8', '#6fa9c2'],
      over: 6,
      shape: 'tent',
    }) +
    at(0, -142, star(15))
  );
}

interface House {
  of: Tone;
  roof: Tone;
  left: Shapes;
  right: Shapes;
  storeys?: number;
}

const house = ({ of, roof: tiles, left, right, storeys = 1 }: House): Shapes => {
  const height = 62 * storeys;
  return (
    shade(104, 46) +
    walls({ a: 92, b: 80, height, of, left, right }) +
    roof({ a: 92, b: 80, eaves: height, height: 50, of: tiles, wall: of })
  );
};

function flowerWorkshop(level: number): Shapes {
  const tall = level === 3;
  return (
    (level > 1
      ? at(
          36,
          -100 - (tall ? 62 : 0),
          box(0, 0, 20, 44, 3, across(...tone.red), [tone.red[2], 3]) + at(6, -38, cloud(), 0.26),
        )
      : '') +
    house({
      of: [tone.cream, tinted(tone.blush, '#ffffff', 0.4), tone.milk][level - 1]!,
      roof: [tone.leaf, tone.pink, tone.violet][level - 1]!,
      storeys: tall ? 2 : 1,
      left:
        at(-20, 0, door(28, 48)) +
        at(24, -34, pane(26, 26, tone.milk, 'pinkRose')) +
        (tall ? at(0, -98, pane(50, 28, tone.milk, 'tulip')) : ''),
      right:
        at(0, -36, pane(40, 30, tone.milk, 'daisy')) +
        (tall ? at(0, -98, pane(34, 28, tone.milk, 'violet')) : ''),
    }) +
    at(-66, 40, wateringCan(), 0.42) +
    posy(60, 36, ['pinkRose', 'daisy', 'tulip', 'daisy'].slice(0, level + 1) as FlowerName[])
  );
}

const wheel = (size: number, of: Tone): Shapes =>
  around(10, box(0, -48, 21, 13, 3, down(of[0], of[1]), [of[2], 2.2])) +
  circle(0, 0, 41, 'none', [of[2], 11]) +
  circle(0, 0, 41, 'none', [of[1], 5.5]) +
  around(4, stroke('M0 -38 V38', of[2], 6) + stroke('M0 -38 V38', of[0], 2.6)) +
  circle(0, 0, 9, ball(...tone.gold), [tone.gold[2], 2.6]) +
  (size > 1 ? around(5, circle(0, -30, 4, colour.white)) : '');

function waterwheel(level: number): Shapes {
  const wood = level === 3 ? tone.teal : tone.wood;
  const mill =
    at(
      -22,
      -8,
      house({
        of: tone.milk,
        roof: [tone.wood, tone.blue, tone.teal][level - 1]!,
        left: at(0, 0, door(28, 46)),
        right: at(0, -34, pane(28, 26)) + (level > 2 ? at(0, -96, pane(34, 28, tone.gold, 'iris')) : ''),
        storeys: level > 2 ? 2 : 1,
      }),
      0.9,
    ) +
    path('M18 34 Q62 18 108 30 Q104 50 62 52 Q30 50 18 34Z', down('#c9f3ff', '#5cc0ea'), [tone.water[2], 3]) +
    (level > 1 ? at(84, -44, wheel(1, wood), 0.62) : '') +
    at(58, -4, wheel(level, wood), 0.9) +
    each([34, 54, 76], (x) => circle(x, 40, 6, clear(colour.white, 0.85))) +
    posy(-78, 36, ['violet', 'daisy']);
  return at(-4, 0, mill, 0.94);
}

function flowerShop(level: number): Shapes {
  const tall = level === 3;
  const stripes = [tone.rose, tone.teal, tone.violet][level - 1]!;
  return (
    house({
      of: [tone.cream, tone.milk, tinted(tone.blush, '#ffffff', 0.4)][level - 1]!,
      roof: [tone.red, tone.teal, tone.violet][level - 1]!,
      storeys: tall ? 2 : 1,
      left:
        at(0, -30, pane(58, 36, tone.wood)) +
        at(0, -58, awning(84, 24, stripes)) +
        (tall ? at(0, -96, pane(30, 26, tone.milk, 'redRose')) : ''),
      right: at(0, 0, door(30, 48, stripes)) + (tall ? at(0, -96, pane(30, 26, tone.milk, 'sunflower')) : ''),
    }) +
    at(-58, 44, planks(58, 15) + posy(0, -14, ['tulip', 'sunflower', 'pinkRose', 'daisy'], 0.26)) +
    (level > 1 ? at(44, 44, planks(48, 14) + posy(0, -13, ['iris', 'calendula', 'tulip'], 0.26)) : '') +
    (level > 1 ? flag(0, tall ? -176 : -114, stripes) : '')
  );
}

const moon =
  circle(0, 0, 44, glow('#fff2a0c0', '#ffe98000')) +
  path('M8 -28 A29 29 0 1 0 28 8 A22 22 0 0 1 8 -28Z', down(tone.gold[0], tone.gold[1]), [tone.gold[2], 3]);

function swing(level: number): Shapes {
  const frame = 'M-62 18 L-46 -120 M-34 34 L-46 -120 M62 18 L46 -120 M34 34 L46 -120 M-54 -118 H54';
  const vines = Array.from({ length: 11 }, (_, i): [number, number, number] => [
    -50 + i * 10,
    -120 + (i % 2) * 5,
    9 + (i % 3),
  ]);
  return (
    shade(84, 34, 0.14) +
    (level > 2 ? at(0, -152, moon) : '') +
    stroke(frame, tone.wood[2], 12) +
    stroke(frame, tone.wood[level > 2 ? 0 : 1], 6) +
    stroke('M-22 -114 V-22 M22 -114 V-22', tone.gold[2], 4) +
    box(0, -18, 60, 11, 5, down(...tone.red), [tone.red[2], 3]) +
    (level > 1
      ? foliage(vines, tone.leaf) +
        each(vines, ([x, y], i) => (i % 2 ? at(x, y, flowers.pinkRose(), 0.19) : ''))
      : '') +
    (level > 2
      ? each(
          [-40, -14, 14, 40],
          (x, i) =>
            stroke(`M${x} -112 v${14 + (i % 2) * 12}`, tone.gold[2], 2) + at(x, -92 + (i % 2) * 12, star(9)),
        )
      : '') +
    posy(-66, 26, ['daisy', 'daisy']) +
    posy(70, 24, ['tulip', 'violet'])
  );
}

const leafPad = (x: number, y: number, size: number): Shapes =>
  at(
    x,
    y,
    path('M0 0 L22 -5 A23 11 0 1 0 22 5Z', down(tone.leaf[0], tone.leaf[1]), [tone.leaf[2], 2.2]),
    size,
  );

/** A red bridge over the back of the pond. */
const footbridge = (): Shapes =>
  each([-66, -34, 0, 34, 66], (x) => stroke(`M${x} ${-66 + (x * x) / 150} v-24`, tone.red[2], 5)) +
  each(
    [
      [-22, 15],
      [-48, 8],
    ] as const,
    ([y, width]) => {
      const arch = `M-78 ${y} Q0 ${y - 82} 78 ${y}`;
      return stroke(arch, tone.red[2], width) + stroke(arch, tone.red[0], width - 5);
    },
  );

const pond = (level: number): Shapes =>
  shade(112, 50) +
  (level > 2 ? at(0, -128, moon) : '') +
  at(0, -10, basin(204, 16)) +
  at(-30, -2, fish(tone.orange, tone.gold), [0.38, 0.26]) +
  (level > 1
    ? at(36, -14, fish(tone.red, tone.blush), [0.32, 0.22])
    : at(30, -18, circle(0, 0, 3, colour.white))) +
  leafPad(-52, -26, 0.8) +
  leafPad(40, 10, 0.9) +
  at(42, 2, flowers.whiteLily(), [0.26, 0.2]) +
  (level > 1
    ? leafPad(0, 18, 0.7) + leafPad(-6, -38, 0.6) + at(-6, -42, flowers.pinkRose(), [0.26, 0.2])
    : '') +
  (level > 1 ? footbridge() : posy(-92, 12, ['iris', 'iris'])) +
  (level > 2 ? ellipse(8, -14, 21, 10, '#fff6c4', ['#ffe27a', 2]) : '');

const mentorHall = (): Shapes =>
  shade(108, 48) +
  walls({
    a: 96,
    b: 84,
    height: 66,
    of: tone.milk,
    left:
      each([-36, -13, 13, 36], (x) =>
        box(x, -32, 10, 64, 4, across('#ffffff', '#f0d9b4'), [tone.milk[2], 2.4]),
      ) + at(0, 0, door(20, 42, tone.indigo)),
    right: at(0, -36, pane(34, 34, tone.gold)),
  }) +
  roof({ a: 96, b: 84, eaves: 66, height: 52, of: tone.indigo }) +
  at(-34, -78, board(46, 30)) +
  at(
    -34,
    -78,
    path('M0 -7 Q-8 -12 -16 -8 V9 Q-8 5 0 10 Q8 5 16 9 V-8 Q8 -12 0 -7Z', '#ffffff', [tone.indigo[2], 2]),
  ) +
  lantern(-92, -40) +
  lantern(94, -44) +
  posy(0, 50, ['daisy', 'violet', 'daisy']);

const loveTree = (): Shapes =>
  shade(92, 34) +
  path('M-20 4 Q-9 -40 -14 -84 H14 Q8 -40 24 4 Q0 16 -20 4Z', across(...tone.wood), [tone.wood[2], 3]) +
  foliage(
    [
      [-46, -132, 38],
      [46, -132, 38],
      [-24, -152, 36],
      [24, -152, 36],
      [-28, -104, 34],
      [28, -104, 34],
      [0, -84, 28],
      [0, -120, 34],
    ],
    tone.blush,
  ) +
  each(
    [
      [-48, -140, 0.22],
      [-14, -158, 0.18],
      [34, -150, 0.22],
      [54, -120, 0.18],
      [-34, -104, 0.2],
      [12, -112, 0.26],
    ] as const,
    ([x, y, size]) => at(x, y, heart(tone.rose), size),
  ) +
  each([-50, 50], (x) => stroke(`M${x} -96 v26`, tone.gold[2], 2.4) + at(x, -62, heart(tone.gold), 0.2)) +
  box(0, 20, 78, 10, 4, down(tone.wood[0], tone.wood[1]), [tone.wood[2], 3]) +
  each([-28, 28], (x) => box(x, 31, 8, 16, 3, tone.wood[1], [tone.wood[2], 2.4])) +
  posy(-72, 20, ['pinkRose', 'daisy']) +
  posy(72, 20, ['daisy', 'pinkRose']);

/** How large a building of three levels is drawn at each. */
const GROWTH = [0.92, 1, 1.08];
const growing = (draw: (level: number) => Shapes) => (level: number) =>
  at(0, 0, draw(level), GROWTH[level - 1]);

/** Each with the heights of its levels' pictures, which are also what can be touched. */
const buildings: Record<string, [heights: number[], draw: (level: number) => Shapes]> = {
  windmill: [[270, 290, 324], growing(windmill)],
  pavilion: [[240, 270, 380], growing(closeFriends)],
  leisure_area: [[236, 270, 296], growing(leisureArea)],
  fountain: [[236, 270, 296], fountainStone],
  flower_workshop: [[240, 270, 360], growing(flowerWorkshop)],
  waterwheel: [[240, 270, 296], growing(waterwheel)],
  flower_shop: [[240, 270, 360], growing(flowerShop)],
  swing: [[240, 270, 310], growing(swing)],
  pond: [[238, 270, 296], growing(pond)],
  mentor_hall: [[240], mentorHall],
  love_tree: [[284], loveTree],
};

export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  Object.entries(buildings).flatMap(([name, [heights, draw]]) =>
    heights.map((height, i) => [
      `daduzaru/building/garden_building_${name}_lv${i + 1}`,
      picture(WIDTHS[i]!, height, () => at(0, FOUNDATION, onGrounds(i + 1, draw(i + 1)))),
    ]),
  ),
);
