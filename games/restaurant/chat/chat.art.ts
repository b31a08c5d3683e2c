import { clear, colour, type Tone, tone } from '#art/colours';
import { across, ball, down } from '#art/paint';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, path, stroke } from '#art/shapes';
import { chefHat, honey, ladle, spatula, tomato } from '#games/restaurant/ui/kit.art';

const stretching = (draw: () => Shapes) => picture(56, 56, draw, { slice: [22, 22, 22, 22] });

const crown = (): Shapes =>
  path('M-34 26 L-42 -22 L-18 -2 L0 -34 L18 -2 L42 -22 L34 26Z', down(...tone.gold), [tone.gold[2], 7]);

/** A swallow-tailed band for a role's name, with its emblem on a medal at the left. */
const rolePlate = (of: Tone, emblem: Shapes) =>
  picture(
    144,
    40,
    () =>
      path('M-56 -13 H69 L61 0 L69 13 H-56Z', down(of[0], of[1], of[1]), [of[2], 2]) +
      stroke('M-36 -9 H60', clear(colour.white, 0.45), 2) +
      circle(-53, 0, 16, ball(...tone.cream), [of[2], 2.5]) +
      at(-53, 0, emblem, 0.25),
  );

/** The richer, the warmer. */
const WEALTH: Tone[] = [tone.leaf, tone.teal, tone.blue, tone.violet, tone.pink, tone.red, tone.gold];

const wealthBadge = (of: Tone) =>
  picture(
    92,
    32,
    () =>
      box(0, 0, 88, 25, 12.5, across(of[0], of[1], of[1]), [of[2], 2]) +
      path('M-38 -2 L-33 -8 H-23 L-18 -2 L-28 9Z', down(colour.white, of[0]), [of[2], 1.6]) +
      stroke('M-38 -2 H-18 M-31 -2 L-28 9 L-25 -2', of[2], 1),
  );

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/chat/img_bubble': stretching(() => box(0, 0, 53, 53, 16, '#fffaee', ['#e5c695', 2])),
  'restaurant/ui/chat/img_hint_box': stretching(() => box(0, 0, 54, 54, 16, '#f0e7d6', ['#d9cda9', 1])),
  'restaurant/ui/chat/img_gift_card': picture(
    120,
    56,
    () => box(0, 0, 117, 53, 16, across('#fffaf4', '#fff0f0', '#ffd9e6'), [tone.blush[1], 2]),
    { slice: [22, 22, 22, 22] },
  ),
  'restaurant/ui/chat/img_warning': picture(
    34,
    34,
    () =>
      circle(0, 0, 16, '#ff3b30') + stroke('M0 -8 V2', colour.white, 4) + circle(0, 8.5, 2.4, colour.white),
  ),
  'restaurant/ui/chat/img_avatar_default': picture(
    80,
    80,
    () => box(0, 0, 80, 80, 0, down(honey[0], honey[1])) + at(0, 2, chefHat(), 0.58),
  ),
  'restaurant/ui/chat/img_new_msg_tip': picture(
    64,
    52,
    () =>
      box(0, 2, 60, 46, 23, tomato[2]) + box(0, -1, 60, 46, 23, down(tomato[0], tomato[1]), [tomato[2], 2]),
    { slice: [26, 0, 26, 0] },
  ),
  'restaurant/ui/chat/img_new_msg_arrow': picture(22, 24, () =>
    stroke('M-7 -7 L0 -1 L7 -7 M-7 1 L0 7 L7 1', colour.white, 3),
  ),
  'restaurant/ui/chat/badge/img_family_plate_default': rolePlate(tone.wood, chefHat()),
  'restaurant/ui/chat/badge/img_family_manage_role_owner': rolePlate(tomato, crown()),
  'restaurant/ui/chat/badge/img_family_manage_role_vice': rolePlate(tone.violet, chefHat()),
  'restaurant/ui/chat/badge/img_family_manage_role_elder': rolePlate(tone.teal, at(0, 0, ladle(), 1.1, 35)),
  'restaurant/ui/chat/badge/img_family_manage_role_elite': rolePlate(tone.blue, at(0, 0, spatula(), 1.1, 35)),
  ...Object.fromEntries(
    WEALTH.map((of, i) => [`restaurant/ui/chat/badge/img_wealth_lv_${i + 1}`, wealthBadge(of)]),
  ),
};
