import { clear, colour, type Tone, tone } from '#art/colours';
import { down } from '#art/paint';
import { gem, sparkle, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, clipped, each, path, stroke } from '#art/shapes';
import { rays } from '#art/ui';
import { pickaxe } from '#games/mining/ui/kit.art';

/** What the host shows of its own in the mining room: the entry ticket, and the banners of its events. */

const ticket = (): Shapes =>
  path('M-44 -28 H44 V-9 A9 9 0 0 0 44 9 V28 H-44 V9 A9 9 0 0 0 -44 -9Z', down(tone.gold[0], tone.gold[1]), [
    tone.gold[2],
    3,
  ]) +
  each([-18, -6, 6, 18], (y) => stroke(`M20 ${y - 2} v4`, tone.gold[2], 2.5)) +
  at(-9, 0, pickaxe(), 0.44);

/** The game writes a banner's words across its foot. */
function banner([light, full, deep]: Tone, prize: Shapes): PictureRecipe {
  const card = box(0, 0, 134, 104, 16, down(full, deep));
  return picture(
    140,
    110,
    () =>
      card +
      clipped(card, at(0, -14, rays(90, light)) + box(0, 38, 140, 32, 0, clear(tone.night[2], 0.7))) +
      at(0, -14, prize, 0.66) +
      at(-44, -30, sparkle(), 0.22) +
      at(46, -4, sparkle(), 0.16) +
      box(0, 0, 134, 104, 16, 'none', [colour.cream, 3]),
  );
}

export const pictures: Record<string, PictureRecipe> = {
  'mining/ticket': picture(104, 104, () => at(0, 0, ticket(), 0.9, -14)),
  'mining/banner_rank': banner(tone.red, trophy()),
  'mining/banner_gems': banner(tone.violet, gem(tone.blue)),
};
