import { colour, type Tone, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { down } from '#art/paint';
import { crown, gem, heart, star } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, sticker, stroke } from '#art/shapes';
import { tag } from '#art/ui';

const WEALTH_TONES = [tone.leaf, tone.teal, tone.blue, tone.violet, tone.pink, tone.orange, tone.gold];

const roundBadge = (of: Tone, sign: Shapes) =>
  picture(38, 38, () => circle(0, 0, 17, down(of[0], of[1], of[1]), [colour.white, 2.5]) + sign);

const gender = (of: Tone, x: number, y: number, mark: string) =>
  roundBadge(of, circle(x, y, 5.5, 'none', [colour.white, 2.8]) + stroke(mark, colour.white, 2.8));

/** A tie between two members: two of the same thing, leaning on each other. */
const relation = (of: Tone, thing: Shapes) =>
  picture(
    72,
    40,
    () =>
      tag(68, 34, of) +
      sticker(
        each([-1, 1], (side) => at(side * 11, 0, thing, 0.25, side * 12)),
        2,
      ),
  );

/** The level's words stand to the right of the gem. */
const wealth = (of: Tone) => picture(124, 42, () => tag(120, 36, of) + sticker(at(-40, 0, gem(of), 0.27), 2));

export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/friends/garden_friend_gender_female': gender(tone.pink, 0, -4, 'M0 2 V11 M-4.5 7 H4.5'),
  'daduzaru/friends/garden_friend_gender_male': gender(tone.blue, -2.5, 2.5, 'M2 -2 L8 -8 M2 -8 H8 V-2'),
  'daduzaru/friends/garden_friend_relation_cp': relation(tone.pink, heart(tone.rose)),
  'daduzaru/friends/garden_friend_relation_bestie': relation(tone.violet, flowers.pinkRose()),
  'daduzaru/friends/garden_friend_relation_zabuzo': relation(tone.blue, crown()),
  'daduzaru/friends/garden_friend_relation_zhiji': relation(tone.teal, star()),
  ...Object.fromEntries(
    WEALTH_TONES.map((of, i) => [`daduzaru/friends/garden_friend_wealth_level_${i + 1}`, wealth(of)]),
  ),
  'daduzaru/friends/garden_friend_online_dot': picture(26, 26, () =>
    circle(0, 0, 10, down(...tone.leaf), [colour.white, 3.5]),
  ),
  'daduzaru/friends/garden_friend_playmate_live_ring': picture(136, 136, () =>
    circle(0, 0, 63, 'none', [tone.pink[1], 6]),
  ),
  // The bars of a sound meter.
  'daduzaru/friends/garden_friend_playmate_live_badge': roundBadge(
    tone.pink,
    each([10, 18, 13], (height, i) => box(7 * i - 7, 0, 4, height, 2, colour.white)),
  ),
};
