import { clear, colour, type Tone, tone } from '#art/colours';
import { petals } from '#art/flowers';
import { across, ball, down, slant } from '#art/paint';
import { bolt, crown, gem, gift, heart, leafSign, sparkle, star } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, faded, path, stroke } from '#art/shapes';
import { sign } from '#art/signs';
import { tag } from '#art/ui';

const RIM = [clear(colour.white, 0.4), 2] as const;
const CARD_SLICE = { slice: [14, 14, 14, 14] } satisfies Partial<PictureRecipe>;

/** A badge for white words: deep where they stand, with an emblem at its left end. */
const plate = (width: number, of: Tone, emblem: Shapes) =>
  picture(
    width,
    28,
    () =>
      box(0, 0, width - 5, 24, 12, down(of[1], of[2]), [of[0], 1.5]) + at(14 - width / 2, 0, emblem, 0.18),
  );

const WEALTH = [tone.leaf, tone.teal, tone.blue, tone.violet, tone.pink, tone.orange, tone.rose];
const wealthEmblem = (rank: number) => (rank < 3 ? star() : rank < 5 ? gem(tone.gold) : crown());

/** Top and bottom colour, by the number of the relation less one. */
const RELATIONS = [
  ['#ff5aa1', '#ffbcd9'],
  ['#b34eff', '#d5b7ff'],
  ['#1f99ec', '#a3d4ff'],
  ['#ffa429', '#fff59c'],
];

/** Each face's pips, as places on a board of three by three. */
const PIPS = [[4], [2, 6], [2, 4, 6], [0, 2, 6, 8], [0, 2, 4, 6, 8], [0, 2, 3, 5, 6, 8]];

/** The one and the four are red, as on Chinese dice. */
function die(pips: number[]): Shapes {
  const of = pips.length === 1 || pips.length === 4 ? tone.rose : tone.indigo;
  const radius = pips.length === 1 ? 12 : 6.5;
  return (
    box(0, 3, 72, 70, 16, tone.stone[1], [tone.stone[2], 2.5]) +
    box(0, -2, 72, 70, 16, slant(colour.white, tone.stone[0]), [tone.stone[2], 2.5]) +
    each(pips, (place) =>
      circle(18 * ((place % 3) - 1), 18 * Math.floor(place / 3) - 20, radius, ball(of[1], of[2])),
    )
  );
}

const blossom = (x: number, y: number, scale: number, of: Tone) =>
  at(x, y, petals(5, 44, 40, of) + circle(0, 0, 11, tone.gold[0], [tone.gold[2], 3]), scale);

/** Hugs the top left corner, clear of the words. */
const spray = (of: Tone) =>
  at(4, -17, leafSign(), 0.15, 50) +
  at(-19, 6, leafSign(), 0.15, 200) +
  blossom(-14, -12, 0.22, of) +
  blossom(13, -17, 0.11, tone.milk);

const balloon = (x: number, y: number, of: Tone) =>
  stroke(`M${x} ${y + 10} Q${x + 2} ${y + 20} -10 25`, colour.cream, 1.2) +
  ellipse(x, y, 8.5, 10.5, ball(...of), [of[2], 1.2]);

const glitter = at(-15, -14, sparkle(), 0.22) + at(4, -19, sparkle(), 0.11) + at(-21, 4, sparkle(), 0.09);

const drawings: Record<string, PictureRecipe> = {
  ...Object.fromEntries([
    ...WEALTH.map((of, i) => [`public_live_assets_level_${i + 1}`, plate(92, of, wealthEmblem(i))]),
    ...PIPS.map((pips, i) => [
      `public_live_ic_dice_${i + 1}`,
      picture(80, 80, () => at(0, 0, die(pips), 0.95)),
    ]),
    ...RELATIONS.map((colours, i) => [
      `relation_${i + 1}`,
      picture(56, 28, () => box(0, 0, 53, 25, 12.5, down(...colours), RIM)),
    ]),
  ]),
  icon_league_punish_female: plate(120, tone.pink, bolt()),
  icon_league_punish_male: plate(120, tone.indigo, bolt()),

  public_live_ic_flower_top_left: picture(56, 48, () => spray(tone.pink)),
  public_live_ic_flower_bottom_right: picture(48, 48, () => at(-2, -2, spray(tone.blush), 0.88, 180)),
  public_live_chat_msg_balloon: picture(
    50,
    56,
    () => balloon(0, -16, tone.violet) + balloon(-13, -11, tone.pink),
  ),
  public_live_chat_msg_flower: picture(56, 56, () => at(0, -2, spray(tone.violet), 1, 180)),

  public_live_bg_chat_fleet_card: picture(
    228,
    68,
    () =>
      box(0, 0, 226, 66, 12, across(tone.blush[0], colour.white, tone.violet[0]), [tone.blush[1], 2]) +
      faded(0.3, at(97, -20, heart(), 0.13, 15) + at(82, -23, heart(tone.violet), 0.07, -15)),
    CARD_SLICE,
  ),
  bg_host_mic_reward_invite_chat: picture(
    120,
    60,
    () =>
      box(0, 0, 118, 58, 12, slant(tone.violet[2], tone.night[2]), [tone.gold[1], 2]) +
      path('M-46 -26 H46 Q54 -26 55 -18 H-55 Q-54 -26 -46 -26Z', clear(colour.white, 0.1)),
    CARD_SLICE,
  ),
  ic_host_mic_reward_decor_tl: picture(60, 60, () => glitter),
  ic_host_mic_reward_decor_br: picture(
    60,
    60,
    () => at(-8, 14, gem(tone.rose), 0.17, -15) + at(11, 8, gem(tone.rose), 0.28, 12),
  ),
  ic_host_mic_reward_task_badge: picture(
    120,
    40,
    () =>
      tag(110, 32, tone.orange) +
      at(-32, 0, sign('mic', tone.orange), 0.52) +
      at(0, 0, sign('right', tone.orange), 0.36) +
      at(32, 0, gift(), 0.27),
  ),
};

export const pictures = Object.fromEntries(
  Object.entries(drawings).map(([name, recipe]) => [`mining/room/chat/${name}`, recipe]),
);
