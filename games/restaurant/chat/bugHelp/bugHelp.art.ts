import { catHead } from '#art/cat';
import { clear, colour, type Tone, tone } from '#art/colours';
import { across, ball, down } from '#art/paint';
import { grub } from '#art/pantry';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, path, stroke } from '#art/shapes';
import { slab } from '#art/ui';
import { chefHat, honey, steel, tomato } from '#games/restaurant/ui/kit.art';

/** A hoop on a stick, 100 units long and upright. */
function net(): Shapes {
  const hoop = (fill: string) => ellipse(0, -26, 22, 24, fill);
  const mesh = each([-14, -4, 6, 16], (step) =>
    stroke(`M${step} -52 V0 M-24 ${step - 26} H24`, tone.blue[1], 2),
  );
  return (
    box(0, 24, 8, 54, 4, across(...honey), [honey[2], 2.5]) +
    hoop('#f2fbff') +
    clipped(hoop(colour.white), mesh) +
    ellipse(0, -26, 22, 24, 'none', [tone.blue[2], 4.5])
  );
}

const paw = (x: number, y: number) => circle(x, y, 9, ball(...tone.orange), [tone.orange[2], 2.5]);

/** The cook behind his pot, net in hand, and the bug that sits in it. */
const cat = (): Shapes =>
  at(-42, 6, net(), 0.8, -18) +
  path('M-14 70 Q-16 26 22 22 Q60 26 58 70Z', down(colour.white, '#eee2da'), ['#b98f78', 2.5]) +
  at(22, -6, catHead(), 0.86) +
  at(24, -52, chefHat(), 0.52, 6) +
  path('M64 -26 q8 12 0 15 q-8 -3 0 -15Z', tone.water[1], [tone.water[2], 1.5]) +
  paw(-31, 38) +
  ellipse(30, 52, 42, 8, steel[2]) +
  at(52, 38, grub, 0.8, 12) +
  each([-16, 76], (x) => box(x, 62, 14, 8, 4, tomato[1], [tomato[2], 2])) +
  path('M-12 52 Q30 62 72 52 V68 Q72 82 56 82 H4 Q-12 82 -12 68Z', across(...steel), [steel[2], 2.5]);

const button = (of: Tone) => picture(300, 56, () => at(0, -2, slab(294, 46, of, 23, 4)));
const chip = (of: Tone) => picture(88, 28, () => box(0, 0, 86, 26, 13, clear(of[2], 0.85)));

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/chat/chat_bug_help_board': picture(
    72,
    72,
    () =>
      box(0, 0, 68, 68, 22, down(tomato[0], tomato[1]), [tomato[2], 2.5]) +
      box(0, 0, 58, 58, 17, down('#fffcf3', '#ffeed0'), [honey[1], 1.5]),
    { slice: [28, 28, 28, 28] },
  ),
  'restaurant/ui/chat/chat_bug_help_title': picture(
    222,
    52,
    () => at(0, -2, slab(214, 40, tomato, 16, 4)) + at(-76, -1, grub, 0.8),
  ),
  'restaurant/ui/chat/chat_bug_help_cat': picture(200, 188, () => at(4, 2, cat())),
  'restaurant/ui/chat/chat_bug_help_tip_bg': picture(112, 84, () =>
    path(
      'M-38 -30 H38 Q53 -30 53 -15 V6 Q53 21 38 21 L50 34 L20 21 H-38 Q-53 21 -53 6 V-15 Q-53 -30 -38 -30Z',
      down('#fffbe0', tone.gold[0]),
      [tone.gold[2], 2.5],
    ),
  ),
  'restaurant/ui/chat/chat_bug_help_btn': button(tone.leaf),
  'restaurant/ui/chat/chat_bug_help_btn_gray': button(tone.stone),
  'restaurant/ui/chat/chat_bug_help_icon': picture(34, 32, () => at(0, 0, net(), 0.34, 40)),
  'restaurant/ui/chat/chat_bug_help_timer_chip': chip(tone.pine),
  'restaurant/ui/chat/chat_bug_help_timer_chip_gray': chip(tone.stone),
  'restaurant/ui/chat/chat_bug_help_clock': picture(
    21,
    21,
    () => circle(0, 0, 8, 'none', [colour.white, 2]) + stroke('M0 -4.5 V0 L3.5 2.5', colour.white, 2),
  ),
};
