import { clear, colour, type Tone, tone } from '#art/colours';
import { fish } from '#art/fish';
import { ball, down } from '#art/paint';
import { clock, coin } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, faded, path, sticker, stroke } from '#art/shapes';
import { signButton } from '#art/ui';

/** A flat fish that swims to the left, 60 units long: the mark on coins and buttons. */
export const fishMark = (fill: string, eye: string): Shapes =>
  path('M-28 0 Q-8 -24 14 -5 L28 -15 Q24 0 28 15 L14 5 Q-8 24 -28 0Z', fill, [eye, 2.5]) +
  circle(-15, -2, 2.6, eye);

/** The pond's silver coin; its gold coin is that of all the games. */
const silver = (): Shapes =>
  circle(0, 4, 42, tone.stone[2]) +
  circle(0, 0, 42, ball(colour.white, tone.stone[0], tone.stone[1]), [tone.stone[2], 3]) +
  circle(0, 0, 33, 'none', [tone.stone[1], 3]) +
  at(0, 0, fishMark(colour.white, tone.stone[2]), 0.88);

const jar = (): Shapes =>
  box(0, 10, 74, 70, 26, clear(tone.water[0], 0.55)) +
  each(
    [
      [-15, 25],
      [15, 25],
      [0, 2],
    ] as const,
    ([x, y]) => at(x, y, coin(), 0.4),
  ) +
  box(0, 10, 74, 70, 26, 'none', [colour.white, 4]) +
  stroke('M-27 12 Q-29 -8 -17 -15', clear(colour.white, 0.8), 4) +
  box(0, -32, 56, 18, 7, down(...tone.wood), [tone.wood[2], 3]);

/** A window of deep water with a light rim, waves at its foot and bubbles. */
function waterWindow(
  width: number,
  height: number,
  water: readonly string[],
  rim: Tone,
  hasBubbles: boolean,
): Shapes {
  const [w, h] = [width - 16, height - 16];
  const wave = (y: number, shift: number) =>
    faded(
      0.1,
      path(`M${-w / 2 - shift} ${y} q35 -22 70 0 ${'t70 0 '.repeat(9)} V${h} H${-w}Z`, colour.white),
    );
  const bubbles = each(
    [
      [-0.4, -0.34, 13],
      [-0.34, -0.4, 7],
      [0.41, -0.3, 9],
      [0.38, 0.3, 16],
      [0.43, 0.23, 7],
      [-0.41, 0.28, 10],
    ] as const,
    ([x, y, r]) => circle(x * w, y * h, r, clear(colour.white, 0.08), [clear(colour.white, 0.25), 2]),
  );
  return (
    box(0, 0, w + 10, h + 10, 48, down(...rim), [rim[2], 3]) +
    box(0, 0, w - 10, h - 10, 40, down(...water), [rim[2], 3]) +
    clipped(
      box(0, 0, w - 12, h - 12, 39, colour.white),
      wave(h / 2 - 70, 0) + wave(h / 2 - 44, 50) + (hasBubbles ? bubbles : ''),
    )
  );
}

const BLUE_WATER = ['#3fa0e4', '#2570bd', '#1d4f8c'];
const FOAM: Tone = [colour.white, tone.water[0], tone.water[2]];
const card = (width: number, height: number, water: readonly string[], rim: Tone, hasBubbles = true) =>
  picture(width, height, () => waterWindow(width, height, water, rim, hasBubbles));

const coinPicture = (draw: () => Shapes) => picture(64, 64, () => at(0, -1, draw(), 0.64));

export const pictures: Record<string, PictureRecipe> = {
  'fishing/ui/glass': picture(
    80,
    80,
    () => box(0, 0, 76, 76, 28, down('#2a6cb4e0', '#1d4f8ce0'), [clear(tone.water[0], 0.9), 3]),
    { slice: [34, 34, 34, 34] },
  ),
  'fishing/ui/topbar/topbar_coin_jar': picture(80, 80, () => at(0, -1, jar(), 0.8)),
  'fishing/ui/topbar/topbar_timer_clock': picture(52, 52, () => at(0, 0, clock(tone.gold), 0.5)),
  'fishing/ui/catch_result/catch_alert_close': picture(76, 76, () =>
    at(0, -2, signButton('cross', tone.red, 32)),
  ),
  'fishing/ui/catch_result/coin_gold': coinPicture(coin),
  'fishing/ui/catch_result/coin_silver': coinPicture(silver),
  'fishing/ui/settle/settle_icon_coin': coinPicture(coin),
  'fishing/ui/settle/settle_icon_silver': coinPicture(silver),
  'fishing/ui/settle/settle_fish_sample': picture(170, 136, () =>
    at(0, 2, fish(tone.water, tone.blue), 1.45),
  ),
  'fishing/ui/rare/mystery_fish': picture(200, 160, () =>
    at(0, 2, sticker(fish(tone.gold, tone.red), 3, '#fff8d0'), 1.6),
  ),
  'fishing/ui/catch_result/catch_normal_card_bg': card(480, 580, BLUE_WATER, FOAM),
  'fishing/ui/catch_result/catch_result_card_bg': card(
    520,
    720,
    ['#8d62e0', '#4d47b5', '#262a78'],
    tone.gold,
  ),
  'fishing/ui/settle/settle_panel_bg': card(632, 920, ['#348fd8', '#2368b4', '#1d4f8c'], FOAM, false),
};
