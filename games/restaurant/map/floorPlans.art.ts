/** Where the seats stand on the four maps. Painter and game both read this, so it imports nothing. y goes up. */

export const MAP_WIDTH = 1200;
export const MAP_HEIGHT = 1600;
/** Where the back wall meets the floor. */
export const WALL_FOOT = 412;
export const PLAQUE = { x: 0, y: 486 };
/** The foot of the cat that cooks behind the hatch. */
export const HATCH = { x: 208, y: 440 };
/** How far below its cook a stove stands. */
export const STOVE_DROP = 76;

export interface SeatSpot {
  micNum: number;
  /** The middle of the avatar. */
  x: number;
  y: number;
  isStove: boolean;
}

export interface FloorPlan {
  seatCount: number;
  backgroundPath: string;
  /** The rows of stoves, each along one counter. */
  counters: SeatSpot[][];
  /** The chat seats, in pairs around a table. */
  tables: [SeatSpot, SeatSpot][];
}

// The first two counters and what follows them fit between the top bar and the half-open sheet.
const rowY = (row: number) => 392 - row * 150;
/** The audience's badge stands left of this row while the sheet is half open, so its seats keep nearer the middle. */
const BADGE_ROW = 2;

function plan(seatCount: number, picture: string, rows: number[][]): FloorPlan {
  const counters = rows.map((micNums, row) => {
    const pitch = Math.min(136, (row === BADGE_ROW ? 512 : 588) / micNums.length);
    const left = (-pitch * (micNums.length - 1)) / 2;
    return micNums.map((micNum, i) => ({ micNum, x: left + i * pitch, y: rowY(row), isStove: true }));
  });
  const tables = [0, 1, 2, 3].map((table): [SeatSpot, SeatSpot] => {
    const y = rowY(rows.length + Math.floor(table / 2)) - 16;
    const seat = (i: number) => {
      const x = (table % 2 ? 122 : -122) + (i ? 72 : -72);
      return { micNum: 17 + 2 * table + i, x, y, isStove: false };
    };
    return [seat(0), seat(1)];
  });
  return { seatCount, backgroundPath: `restaurant/bg/bg_restaurant_${picture}`, counters, tables };
}

/** From the smallest. The server's stoves of one kind stand side by side. */
export const FLOOR_PLANS: readonly FloorPlan[] = [
  plan(16, '16', [
    [1, 2, 3, 8],
    [4, 5, 6, 7],
  ]),
  plan(18, '18', [
    [1, 2, 3, 7, 8],
    [4, 5, 9, 6, 10],
  ]),
  plan(22, '22', [
    [1, 2, 3, 8, 13],
    [4, 5, 9, 7, 12],
    [6, 10, 11, 14],
  ]),
  plan(24, 'main', [
    [4, 5, 9, 6, 10, 11],
    [7, 12, 15, 8, 13, 16],
    [1, 2, 3, 14],
  ]),
];

/** From the back to the front. */
export const spotsOf = ({ counters, tables }: FloorPlan): SeatSpot[] => [...counters, ...tables].flat();
