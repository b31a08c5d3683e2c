/*
 * Paints the background picture of each floor plan from the plan's own seat positions, so that
 * counters and chairs lie where the game puts its seats. A plan's index picks its theme, and the
 * first row of tables decides where tiles give way to boards. From these, kitchen layers floor,
 * wall, surroundings, counters and lounge, later ones on top. Plan heights are negated on the way,
 * as y goes down here.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { MEATS, WAYS } from '#art/dishes';
import { down, glow } from '#art/paint';
import { star, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, each, ellipse, path, stroke } from '#art/shapes';
import { honey, tomato } from '#games/restaurant/ui/kit.art';
import {
  FLOOR_PLANS,
  type FloorPlan,
  HATCH,
  MAP_HEIGHT,
  MAP_WIDTH,
  PLAQUE,
  WALL_FOOT,
} from './floorPlans.art';
import * as piece from './furniture.art';
import { upTo } from './furniture.art';

/** The four kitchens. Each size of family has colours of its own, so that growing is seen at once. */

interface Theme {
  accent: Tone;
  chairs: Tone;
  wall: string;
  tiles: readonly [string, string];
}

/**
 * In the order of FLOOR_PLANS, by index. A further plan needs a further theme here, since kitchen
 * takes for granted that there is one.
 */
const THEMES: readonly Theme[] = [
  { accent: tomato, chairs: tone.teal, wall: '#ffdfae', tiles: ['#fff1d6', '#f9d3a0'] },
  { accent: tone.teal, chairs: tone.orange, wall: '#ffe7b8', tiles: ['#fff6e0', '#c9ead2'] },
  { accent: tone.pink, chairs: tone.violet, wall: '#ffd9c4', tiles: ['#fff3e4', '#ffcdbd'] },
  { accent: tone.rose, chairs: tone.rose, wall: '#ffcf8f', tiles: ['#fff4d6', '#f2c576'] },
];

/**
 * The origin is the middle of the picture, so these are -600, -800 and -412, and the bottom edge
 * is -TOP.
 */
const [LEFT, TOP, FOOT] = [-MAP_WIDTH / 2, -MAP_HEIGHT / 2, -WALL_FOOT];
/**
 * A strip across the whole width; from is the upper edge and must be the smaller number.
 */
const band = (from: number, to: number, fill: string) =>
  box(0, (from + to) / 2, MAP_WIDTH, to - from, 0, fill);

function floor({ tiles }: Theme, kitchenEnd: number): Shapes {
  // Nine rows of 54 reach from -412 to about 74. That is past the end of the kitchen in every
  // plan, -120 with two counters and 30 with three, and the boards painted later hide the rest.
  const checks = each(upTo(9 * 20), (i) => {
    const [column, row] = [i % 20, Math.floor(i / 20)];
    return (column + row) % 2 ? box(LEFT + 30 + column * 60, FOOT + 27 + row * 54, 58, 52, 4, tiles[1]) : '';
  });
  // Rows are shifted by 0, 90, 180, 30 and so on, so that the joints of neighbouring rows don't
  // meet. The shade follows from the indices in five steps and is the same at each painting.
  const boards = each(upTo(22 * 6), (i) => {
    const [column, row] = [i % 6, Math.floor(i / 6)];
    const wood = mix('#eab06c', '#d6934f', ((i * 7 + row * 3) % 5) / 5);
    return box(LEFT + column * 240 + ((row * 90) % 240) - 60, kitchenEnd + 22 + row * 44, 240, 44, 0, wood, [
      '#bd7a3e',
      2,
    ]);
  });
  return (
    band(FOOT, kitchenEnd, tiles[0]) +
    checks +
    band(kitchenEnd, -TOP, '#e0a15c') +
    boards +
    band(kitchenEnd - 4, kitchenEnd + 4, honey[2]) +
    band(FOOT, FOOT + 40, down('#5a2a1040', '#5a2a1000'))
  );
}

function wall({ accent, wall: paint }: Theme, rank: number): Shapes {
  // Odd rows are moved by 29, half the pitch of 58, as in brickwork. Every seventh tile is a
  // little darker.
  const tiles = each(upTo(5 * 22), (i) => {
    const [column, row] = [i % 22, Math.floor(i / 22)];
    return box(
      LEFT + column * 58 + (row % 2) * 29,
      FOOT - 26 - row * 28,
      55,
      25,
      5,
      i % 7 ? '#fffaf0' : '#fff0d8',
    );
  });
  // Ten pennants to each of three strings. Their sag of up to 30 follows the curve of the strings
  // drawn below, which hang 31 deep in the middle, and their tilt runs from 13.5 to -13.5 degrees;
  // change string and pennants together.
  const pennants = each(upTo(30), (i) => {
    const of = [accent, tone.gold, tone.milk, tone.leaf][i % 4]!;
    const sag = 30 * Math.sin((((i % 10) + 0.5) / 10) * Math.PI);
    return at(
      LEFT + 20 + i * 40,
      -716 + sag,
      path('M-16 0 H16 L0 30Z', down(of[0], of[1]), [of[2], 2]),
      1,
      (4.5 - (i % 10)) * 3,
    );
  });
  // The window mirrors the hatch on the other side of the plaque. The trophy and its shelf appear
  // from the second kitchen on.
  return (
    band(TOP, FOOT, down(mix(paint, '#d9803a', 0.45), paint, paint)) +
    each(upTo(20), (i) => box(LEFT + 30 + i * 60, -680, 26, 240, 0, clear(colour.white, 0.16))) +
    band(FOOT - 154, FOOT, '#ecd0a6') +
    tiles +
    band(FOOT - 166, FOOT - 154, accent[1]) +
    band(FOOT - 12, FOOT, down(honey[1], honey[2])) +
    each([-1, 0, 1], (i) => stroke(`M${i * 400 - 200} -716 q200 62 400 0`, honey[2], 2.5)) +
    pennants +
    band(TOP, -742, down('#8c4f2a', '#b9733f')) +
    each([-520, -340, 340, 520], (x) => at(x, -742, piece.lantern(Math.abs(x) > 400 ? 50 : 84))) +
    at(-HATCH.x, -HATCH.y - 46, piece.harbourWindow(140, accent)) +
    at(HATCH.x, -HATCH.y, piece.hatch(accent)) +
    at(PLAQUE.x, -PLAQUE.y, piece.plaque()) +
    at(-392, -500, piece.toolRail()) +
    at(410, -512, piece.shelf([tone.red, tone.gold, tone.leaf, tone.orange])) +
    at(410, -452, piece.shelf([tone.blue, tone.rose, tone.lime, tone.violet])) +
    (rank > 0 ? at(540, -524, trophy(), 0.6) + box(540, -492, 76, 10, 4, honey[1], [honey[2], 2]) : '')
  );
}

/** What stands beside and below the seats, for wide screens and for those who look around. */
function surroundings({ accent, chairs }: Theme, kitchenEnd: number): Shapes {
  // Lies below both rows of chat tables, which stand 44 and 194 under the kitchen's end.
  const hall = kitchenEnd + 330;
  // Offsetting the way by 2 gives these tables other dishes than the lounge, where meat and way
  // share one index.
  const guestTables = each(
    [-500, 500],
    (x, i) =>
      each([-1, 1], (side) => at(x + side * 58, kitchenEnd + 210, piece.armchair(chairs), 0.7)) +
      at(x, kitchenEnd + 196, piece.table(accent, MEATS[i]!, WAYS[i + 2]!)),
  );
  // Beside the counters, pieces must keep clear of the widest one, which ends 303 from the middle:
  // six stoves 98 apart, plus 58 at each side.
  return (
    at(-536, -440, piece.fridge(tone.teal)) +
    at(-400, -366, piece.crate(tone.rose)) +
    at(-470, -220, piece.fishTank(190)) +
    at(
      470,
      -350,
      piece.sideboard(accent, [
        ['tri', 'fry'],
        ['white', 'steam'],
      ]),
    ) +
    at(420, -190, piece.crate(tone.leaf)) +
    at(526, -206, piece.crate(tone.orange)) +
    each([-372, 372], (x) => at(x, kitchenEnd + 50, piece.plant())) +
    guestTables +
    at(
      -130,
      hall + 86,
      piece.sideboard(accent, [
        ['red', 'roast'],
        ['skin', 'boil'],
        ['tri', 'pan'],
      ]),
    ) +
    at(172, hall + 82, piece.fishTank(180)) +
    at(-120, hall + 210, piece.nappingCat()) +
    at(0, 730, piece.rug(280, 110, accent) + at(0, 0, star(), 0.6)) +
    each([-520, -230, 230, 520], (x) => at(x, 730, piece.plant(tone.blue), 1.25))
  );
}

function kitchen({ counters, tables }: FloorPlan, rank: number): Shapes {
  const theme = THEMES[rank]!;
  // The first table's seats lie at 76 in a plan with two counters, which gives -120.
  const kitchenEnd = -tables[0]![0].y - 44;
  const stoves = each(counters, (row) => {
    // Takes the row from left to right and adds 58 beyond the outer cooks: four stoves 136 apart
    // make 408 + 116 = 524.
    const width = row.at(-1)!.x - row[0]!.x + 116;
    return at(
      0,
      -row[0]!.y,
      piece.counter(width, theme.accent) + each(row, ({ x }) => at(x, 68, piece.choppingBoard())),
    );
  });
  const lounge = each(tables, (pair, i) => {
    const [{ x, y }, other] = pair;
    const chairs = each(pair, (seat) => at(seat.x, -y, piece.armchair(theme.chairs)));
    // The table goes midway between its two chairs: seats at -194 and -50 put it at -122.
    return chairs + at((x + other.x) / 2, -y, piece.table(theme.accent, MEATS[i]!, WAYS[i]!));
  });
  return (
    floor(theme, kitchenEnd) +
    at(0, kitchenEnd + 154, piece.rug(620, 256, tone.cream)) +
    wall(theme, rank) +
    ellipse(0, -200, 520, 420, glow('#fff6d040', '#fff6d000')) +
    surroundings(theme, kitchenEnd) +
    stoves +
    lounge
  );
}

/**
 * Keyed by the same path that the map loads as its background. A kitchen is put together only when
 * its recipe's function is called.
 */
export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  FLOOR_PLANS.map((plan, rank) => [
    plan.backgroundPath,
    picture(MAP_WIDTH, MAP_HEIGHT, () => kitchen(plan, rank)),
  ]),
);
