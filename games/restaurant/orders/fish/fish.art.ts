import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { ball, down, glow } from '#art/paint';
import { sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, faded, path, stroke } from '#art/shapes';
import { rays } from '#art/ui';

const BUBBLES = [
  [-72, -24, 6],
  [-62, -44, 3.5],
  [70, -14, 5],
  [78, -34, 3],
] as const;
const SPARKLES = [
  [66, -104, 0.26],
  [-70, -70, 0.16],
  [42, -120, 0.13],
] as const;

/** A fish tank in the rarity's colour over a cream label. The rarer the fish, the more it shines. */
function card(of: Tone, shine: number): Shapes {
  const tank = box(0, -58, 180, 150, 13, down(mix(of[0], colour.white, 0.4), of[0], mix(of[0], of[1], 0.6)));
  const water =
    (shine > 1 ? faded(0.8, at(0, -52, rays(130, colour.white))) : '') +
    ellipse(0, -52, 84, 62, glow('#ffffffd0', '#ffffff00')) +
    path('M-90 0 Q-60 -10 -30 0 T30 0 T90 0 V20 H-90Z', clear(of[1], 0.55)) +
    each(BUBBLES, ([x, y, r]) => circle(x, y, r, clear(colour.white, 0.4), [colour.white, 1.5]));
  return (
    box(0, 2, 196, 279, 20, of[2]) +
    box(0, -1, 196, 279, 20, down(of[0], of[1]), [of[2], 3]) +
    tank +
    clipped(tank, water) +
    each(SPARKLES.slice(0, shine), ([x, y, size]) => at(x, y, sparkle(), size)) +
    box(0, 77, 180, 108, 13, down('#fffcf3', '#fff1d6')) +
    box(0, 114, 150, 26, 13, clear(of[1], 0.2)) +
    path('M-97 -122 Q-97 -139 -80 -139 H-16 V-118 Q-16 -102 -32 -102 H-97Z', down(of[1], of[2]), [of[2], 2])
  );
}

const fishCoin = (): Shapes =>
  circle(0, 0, 14.5, ball(...tone.gold), [tone.gold[2], 2]) +
  path('M-9 0 Q-2 -8 5 -1 L9 -5 V5 L5 1 Q-2 8 -9 0Z', '#fff6c8', [tone.gold[2], 1.2]);

const CARDS: [name: string, of: Tone, shine: number][] = [
  ['normal', tone.teal, 0],
  ['a', tone.blue, 0],
  ['s', tone.violet, 1],
  ['ss', tone.gold, 2],
  ['sss', tone.rose, 3],
];

const line = (d: string) => picture(24, 24, () => stroke(d, '#fffdf4', 3), { resolution: 2 });
const pill = (draw: () => Shapes) => picture(44, 40, draw, { slice: [20, 19, 20, 19], resolution: 2 });

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    CARDS.map(([name, of, shine]) => [
      `restaurant/ui/fish/img_fish_bag_${name}`,
      picture(200, 286, () => card(of, shine)),
    ]),
  ),
  'restaurant/ui/fish/ic_fish_search': line('M-2 -9 A7 7 0 1 0 -1.9 -9 M3.5 3.5 L9 9'),
  'restaurant/ui/fish/ic_fish_sort_arrow': line('M-7 -3 L0 4 L7 -3'),
  'restaurant/ui/fish/ic_fish_search_close': line('M-8 -8 L8 8 M8 -8 L-8 8'),
  'restaurant/ui/fish/ic_fish_coin': picture(32, 32, fishCoin, { resolution: 2 }),
  // White, to be tinted.
  'restaurant/ui/fish/img_fish_pill': pill(() => box(0, 0, 44, 40, 19, colour.white)),
  'restaurant/ui/fish/img_fish_action_pill': pill(() =>
    box(0, 0, 42, 38, 18, down('#b9733f', '#96562a'), ['#7a4220', 2]),
  ),
};
