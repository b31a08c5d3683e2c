import { catHead } from '#art/cat';
import { clear, colour, tone } from '#art/colours';
import { cookedPiece, dish, type Meat, type Way } from '#art/dishes';
import { people, portrait } from '#art/faces';
import { down, glow } from '#art/paint';
import { kitchenFishes, pantry } from '#art/pantry';
import { coins, sparkle, tick, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, path, stroke } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';
import { rays } from '#art/ui';
import { flame } from '#games/restaurant/mic/seat/seat.art';
import { cookers, kindTones } from '#games/restaurant/ui/cookers.art';
import { cash, chefHat, honey, steel, tomato } from '#games/restaurant/ui/kit.art';

const [WIDTH, HEIGHT] = [580, 400];
const TILES = [-240, -160, -80, 0, 80, 160, 240];
const COLUMNS = [-180, 0, 180];

/** A corner of the kitchen in a wooden frame: a tiled wall over a counter. */
function scene(things: () => Shapes): PictureRecipe {
  return picture(WIDTH, HEIGHT, () => {
    const wall = box(0, 0, WIDTH - 6, HEIGHT - 6, 26, down('#fff8ec', '#ffe6c8'));
    const tiles = each(TILES, (n) => stroke(`M${n} -200 V200 M-290 ${n} H290`, '#f6d9b8', 2));
    const counter = box(0, 160, WIDTH, 110, 0, down(honey[0], honey[1]), [honey[2], 3]);
    const frame = box(0, 0, WIDTH - 6, HEIGHT - 6, 26, 'none', [honey[1], 5]);
    return wall + clipped(wall, tiles + counter + things()) + frame;
  });
}

const face = (index: number, r = 48): Shapes =>
  clipped(circle(0, 0, r, colour.white), portrait(people[index]!, 2 * r)) +
  circle(0, 0, r, 'none', [colour.white, 6]) +
  circle(0, 0, r + 3, 'none', [honey[1], 2]);

const ticket = (meat: Meat, way: Way, rim: string): Shapes =>
  box(0, 6, 160, 220, 16, clear(honey[2], 0.25)) +
  box(0, 0, 160, 220, 16, colour.white, [rim, 5]) +
  at(0, -32, dish(meat, way), 0.72) +
  at(-44, 60, cash(), 0.44) +
  stroke('M-10 50 H56 M-10 72 H34', '#ecd2ac', 9) +
  box(0, -112, 44, 22, 6, down(tomato[0], tomato[1]), [tomato[2], 2.5]);

const orders = (): Shapes =>
  box(0, -146, WIDTH, 14, 0, down(...steel), [steel[2], 2.5]) +
  at(-186, -32, ticket('white', 'steam', honey[0]), 0.94, 4) +
  at(186, -32, ticket('red', 'roast', honey[0]), 0.94, -4) +
  at(0, -12, ticket('tri', 'pan', tone.leaf[1]), 1.14) +
  at(82, -122, tick(), 0.56);

const range = (way: Way, food: Shapes): Shapes =>
  box(0, 62, 160, 50, 12, down(kindTones[way][0], kindTones[way][1]), [kindTones[way][2], 3]) +
  each([-52, 52], (x) => circle(x, 64, 9, colour.white, [kindTones[way][2], 2])) +
  box(0, 64, 56, 18, 6, food ? down('#ffe98f', '#ff7a2a') : colour.ink, [kindTones[way][2], 2]) +
  at(0, -4, cookers[way](food), 1.35);

const seats = (): Shapes =>
  each(['boil', 'steam', 'pan'] as const, (way, i) =>
    at(COLUMNS[i]!, 84, range(way, i < 2 ? cookedPiece('white', way) : '')),
  ) +
  each([0, 1], (i) => at(COLUMNS[i]!, -66, face(i + 1) + at(-14, -62, chefHat(), 0.62, -12))) +
  circle(180, -66, 48, colour.white, [honey[2], 4, '9 9']) +
  stroke('M162 -66 H198 M180 -84 V-48', honey[2], 7);

const bubble = (x: number, y: number, thing: Shapes): Shapes =>
  at(x, y, circle(0, 0, 62, colour.white, [honey[1], 4]) + thing);

const extras = (): Shapes =>
  at(0, 90, rays(230, '#ffd75a')) +
  at(0, 92, dish('tri', 'fry'), 1.35) +
  bubble(-204, 0, at(0, 0, pantry.butter(), 0.9)) +
  bubble(-76, -112, at(0, 0, pantry.rosemary(), 0.9)) +
  bubble(76, -112, at(0, 0, kitchenFishes.supreme(), 0.92)) +
  bubble(204, 0, at(0, 0, kitchenFishes.rainbow(), 0.92)) +
  each([-110, 116], (x) => at(x, 10, sparkle(), 0.34));

const helpers = (): Shapes =>
  ellipse(0, 60, 210, 120, glow('#ffb52eb0', '#ff9a3c00')) +
  box(0, 126, 340, 44, 14, down(...steel), [steel[2], 3]) +
  at(-214, -110, face(0) + at(-14, -58, chefHat(), 0.56, -12)) +
  at(214, -110, face(3));

const takings = (): Shapes =>
  at(0, -20, rays(280, '#ffd75a')) +
  at(0, 20, trophy(), 2.5) +
  at(-186, 20, catHead(), 1.25, -8) +
  at(-196, -50, chefHat(), 0.85, -10) +
  at(190, -40, face(0, 56)) +
  at(-160, 130, cash(), 1.3) +
  at(170, 116, coins(), 1.4) +
  each([-100, 104], (x) => at(x, -134, sparkle(), 0.44));

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    [orders, seats, extras, helpers, takings].map((things, i) => [
      `restaurant/ui/guide/img_newbie_guide_step${i + 1}`,
      scene(things),
    ]),
  ),
  'restaurant/ui/guide/btn_newbie_guide_skip': picture(
    140,
    64,
    () =>
      box(0, 0, 134, 58, 29, '#3f1e10d0', [clear('#ffe2b0', 0.8), 2.5]) +
      path('M30 -10 L44 0 L30 10Z', colour.white, [colour.white, 3]),
  ),
};

/** A pan that tosses its fish over the flames. */
export const skeletons: Record<string, SkeletonRecipe> = {
  'restaurant/spine/guide/pot': {
    parts: {
      fire: { ...picture(260, 90, () => each([-90, -45, 0, 45, 90], (x) => at(x, 0, flame(), 0.7))), y: 26 },
      pan: { ...picture(310, 200, () => at(0, -16, cookers.pan(), 2.8)), x: 22 },
      fish: picture(150, 110, () => at(0, 0, cookedPiece('tri', 'pan'), 1.4)),
    },
    bones: { fire: { y: -84 }, pan: { y: 20 }, fish: { y: 22 } },
    slots: {
      fire: { bone: 'fire', shows: 'fire' },
      pan: { bone: 'pan', shows: 'pan' },
      fish: { bone: 'fish', shows: 'fish' },
    },
    animations: {
      animation: {
        bones: {
          fire: { scale: [0, 1, 2, 3, 4, 5, 6].map((i) => [i / 4, 1, i % 2 ? 1.3 : 1]) },
          pan: {
            turn: [
              [0, 0],
              [0.25, 5],
              [0.45, -7],
              [0.9, 0],
              [1.5, 0],
            ],
          },
          fish: {
            move: [
              [0, 0, 0],
              [0.3, 0, 0, 'fast'],
              [0.7, 0, 120, 'slow'],
              [1.1, 0, 0],
            ],
            turn: [
              [0, 0],
              [0.3, 0, 'steady'],
              [1.1, 360],
            ],
          },
        },
      },
    },
  },
};
