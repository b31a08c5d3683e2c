import { clear, colour, type Tone, tone } from '#art/colours';
import { across, down, glow } from '#art/paint';
import { pointer, sparkle } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, stroke } from '#art/shapes';
import { chefCat, grub, type Mood } from '#games/restaurant/rivals/moods.art';
import { honey } from '#games/restaurant/ui/kit.art';

const BUG = 'restaurant/ui/cook/event/bug/img_bug';

const banner = (of: Tone) =>
  picture(
    96,
    96,
    () =>
      box(0, 2, 92, 90, 32, clear('#3a1408', 0.3)) +
      box(0, -1, 92, 88, 32, down(of[1], of[2]), [of[2], 3]) +
      box(0, -1, 83, 79, 28, 'none', [clear(of[0], 0.8), 2.5]),
    { slice: [40, 40, 40, 42] },
  );

const hoop = circle(-7, -8, 26, colour.white);
const net =
  at(22, 22, box(0, 0, 9, 38, 4, across(...honey), [honey[2], 2]), 1, -45) +
  circle(-7, -8, 26, clear(colour.white, 0.6)) +
  at(-7, -7, grub(), 0.54) +
  clipped(
    hoop,
    each([-24, -12, 0, 12], (n) => stroke(`M${n} -40 V24 M-40 ${n} H24`, clear(colour.white, 0.8), 1.2)),
  ) +
  circle(-7, -8, 26, 'none', [tone.gold[1], 5]);

const GRUBS = [at(66, 66, grub(), 0.9), at(-66, 68, grub(), [-0.8, 0.8]), at(70, -62, grub(), 0.72, 24)];

/** By the number of catches: with each the cat has a grub less. */
const MOODS: Mood[] = ['crying', 'worried', 'hopeful', 'happy'];
const glints = at(-76, -46, sparkle(), 0.34) + at(78, -58, sparkle(), 0.26);

export const pictures: Record<string, PictureRecipe> = {
  [`${BUG}_victim_banner_bg`]: banner(tone.violet),
  [`${BUG}_catch_success_bg`]: banner(tone.leaf),
  [`${BUG}_catch_icon`]: picture(80, 80, () => net),
  [`${BUG}_hand`]: picture(110, 110, () => at(0, 0, pointer(), 1.02)),
  [`${BUG}_tap_target`]: picture(
    300,
    220,
    () =>
      ellipse(0, 0, 148, 108, glow('#ffe27a00', '#ffe27a00', '#ffe27a10', '#ffe27a80', '#ffe27a00')) +
      ellipse(0, 0, 126, 88, 'none', [colour.white, 5, '16 16']),
    { resolution: 1 },
  ),
  ...Object.fromEntries(
    MOODS.map((mood, caught) => [
      `${BUG}_victim_result_${caught}`,
      picture(
        220,
        200,
        () => at(0, 12, chefCat(mood), 1.4) + (GRUBS.slice(0, 3 - caught).join('') || glints),
      ),
    ]),
  ),
};
