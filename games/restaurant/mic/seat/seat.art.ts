import { clear, colour, type Tone, tone } from '#art/colours';
import { ball, down } from '#art/paint';
import { clock } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, path, sticker, stroke } from '#art/shapes';
import { tag } from '#art/ui';
import { cookers, KINDS, kindTones } from '#games/restaurant/ui/cookers.art';
import { chefHat, honey, spatula } from '#games/restaurant/ui/kit.art';

const MIC = 'restaurant/ui/mic/img_';
const EVENT = 'restaurant/ui/cook/event/img_event_';

/** Stands for a member without a picture. */
const faceless = (): Shapes =>
  box(0, 0, 100, 100, 0, down('#ffe9c4', '#ffcf8f')) +
  ellipse(0, 50, 36, 26, colour.white, ['#d9b78c', 2]) +
  circle(0, 6, 23, '#ffe0c2', ['#d99a6c', 2]) +
  each([-9, 9], (x) => circle(x, 8, 2.6, colour.ink) + ellipse(x * 1.7, 15, 4, 2.6, colour.blush)) +
  stroke('M-5 16 Q0 21 5 16', colour.ink, 2.2) +
  at(0, -24, chefHat(), 0.58);

/** A free seat invites with a plus. */
const freeSeat = (): Shapes =>
  circle(0, 0, 38, clear(colour.white, 0.8), [honey[2], 3, '9 8']) +
  stroke('M-14 0 H14 M0 -14 V14', honey[1], 9);

/** A bubble of 124 by 42 units that points down, with room for a sign at its left. */
function bubble(w: number, fill: string, rim: string): Shapes {
  const x = w / 2 - 17;
  return path(`M${-x} -19 H${x} a16 16 0 0 1 0 32 H7 L0 20 L-7 13 H${-x} a16 16 0 0 1 0 -32Z`, fill, [
    rim,
    2,
  ]);
}

const tip = (of: Tone, sign: Shapes) =>
  picture(
    124,
    42,
    () =>
      bubble(122, down(of[0], of[1], of[1]), colour.white) +
      circle(-43, -3, 14, colour.white) +
      at(-43, -3, sign, 0.27),
    { resolution: 2 },
  );

const drop = path('M0 -46 Q34 0 32 16 A32 30 0 0 1 -32 16 Q-34 0 0 -46Z', ball(...tone.gold), [
  tone.gold[2],
  6,
]);

export const flame = (): Shapes =>
  path(
    'M2 -48 Q38 -12 34 16 Q30 44 0 44 Q-34 44 -35 14 Q-34 -4 -22 -18 Q-16 -6 -10 -6 Q-12 -28 2 -48Z',
    down('#ff9a3c', '#f0523f'),
  ) + path('M2 -6 Q20 12 17 26 Q14 40 0 40 Q-18 40 -17 24 Q-14 10 2 -6Z', down('#fff3b0', '#ffc93c'));

const call = stroke('M0 -34 V8', tone.red[1], 20) + circle(0, 35, 11, tone.red[1]);

const beetle =
  stroke(
    'M-42 -14 L42 14 M-44 8 H44 M-40 34 L40 -14 M40 34 L-42 -14 M-8 -34 L-18 -48 M8 -34 L18 -48',
    colour.ink,
    6,
  ) +
  circle(0, -24, 17, colour.ink) +
  ellipse(0, 12, 28, 32, ball(...tone.leaf), [tone.pine[2], 5]) +
  stroke('M0 -18 V42', tone.pine[2], 5);

const speaker = (): Shapes =>
  circle(0, 0, 15, ball(...tone.teal), [colour.white, 3]) +
  stroke('M-6.5 -3 V3 M0 -7 V7 M6.5 -4 V4', colour.white, 3.6);

export const pictures: Record<string, PictureRecipe> = {
  [`${MIC}mic_avatar_empty`]: picture(125, 125, () =>
    clipped(circle(0, 0, 45, colour.white), box(0, 0, 90, 90, 0, '#ffe9c4') + at(0, 2, chefHat(), 0.6)),
  ),
  [`${MIC}map_mic_empty`]: picture(90, 90, freeSeat, { resolution: 2 }),
  [`${MIC}mic_faceless`]: picture(100, 100, faceless),
  [`${MIC}mic_ring`]: picture(
    98,
    98,
    () => circle(0, 0, 45.5, 'none', [tone.gold[2], 6]) + circle(0, 0, 45, 'none', ['#ffd765', 3.6]),
    { resolution: 2 },
  ),
  [`${MIC}mic_ripple`]: picture(102, 102, () => circle(0, 0, 45, 'none', ['#3afffc', 9])),
  [`${MIC}mic_speaking_badge`]: picture(46, 46, speaker, { resolution: 2 }),
  ...Object.fromEntries(
    KINDS.map((kind) => [
      `${MIC}mic_tag_${kind}`,
      picture(
        82,
        38,
        () => at(3, 0, tag(72, 28, kindTones[kind])) + at(-22, 0, sticker(cookers[kind](), 5), 0.33),
        {
          resolution: 2,
        },
      ),
    ]),
  ),
  [`${MIC}mic_release_bubble`]: picture(168, 42, () =>
    bubble(166, down(colour.white, '#fff3d6'), colour.line),
  ),
  [`${MIC}mic_release_clock`]: picture(32, 32, () => at(0, 0, clock(tone.orange), 0.3), { resolution: 2 }),

  [`${EVENT}flip`]: tip(tone.orange, at(0, 0, spatula(), [1.4, 1], 30)),
  [`${EVENT}oil`]: tip(tone.gold, drop),
  [`${EVENT}fire_down`]: tip(tone.blue, flame()),
  [`${EVENT}rescue`]: tip(tone.red, call),
  [`${EVENT}bug`]: tip(tone.violet, beetle),

  'restaurant/ui/mic/img_mic_strip_shade': picture(
    24,
    56,
    () => box(0, 0, 24, 56, 0, down(...[0, 0.3, 0.85, 1].map((opacity) => clear(colour.white, opacity)))),
    { slice: [8, 0, 8, 0] },
  ),
  'restaurant/ui/shell/img_online_audience_avatar_empty': picture(50, 50, () => at(0, 0, faceless(), 0.5)),
  'restaurant/ui/shell/img_online_audience_badge': picture(
    28,
    54,
    () => path('M-14 -27 H-6 q20 0 20 20 v14 q0 20 -20 20 H-14Z', clear('#4a2412', 0.72)),
    { slice: [4, 26, 22, 26] },
  ),
  'restaurant/ui/shell/img_online_audience_pill': picture(
    30,
    28,
    () => box(0, 0, 30, 28, 14, clear(colour.white, 0.1)),
    { slice: [14, 13, 14, 13] },
  ),
};
