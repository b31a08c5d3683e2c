/*
 * Draws the HUD's pictures in code: the drop button and its hand, the glow, the banner, the signs
 * of a score gain and the ores. Small functions make the shapes, `named` gives each a size and a
 * name, and the export puts the folder in front of the names.
 */
import { clear, colour, grey, tone } from '#art/colours';
import { digit } from '#art/digits';
import { across, recoloured } from '#art/paint';
import { gem, pointer, sparkle } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, each, sticker } from '#art/shapes';
import { slab } from '#art/ui';
import { ores } from '#games/mining/ui/ores.art';

const button = () => at(0, -3, slab(208, 118, tone.gold, 40, 8));
const hand = () => at(0, 0, sticker(pointer(), 3), 0.64);

/** Rings that get fainter outwards make a soft edge. */
const halo = () =>
  each([0, 1, 2, 3, 4, 5, 6, 7], (i) =>
    box(0, 0, 208 + i * 7, 124 + i * 7, 42 + i * 3.5, clear('#ffe98f', 0.17)),
  );

/**
 * The ends of the band and its two edge lines have zero alpha, so they fade out sideways. `side`
 * mirrors line, gem and sparkle: -1 puts them at one end and edge, 1 at the opposite ones.
 */
const banner = () =>
  box(0, 0, 600, 88, 0, across('#ff7a3c00', '#e8563fe8', '#f0733cf8', '#e8563fe8', '#ff7a3c00')) +
  each(
    [-1, 1],
    (side) =>
      box(0, side * 44, 600, 4, 2, across('#ffe98f00', '#ffe98f', '#ffffff', '#ffe98f', '#ffe98f00')) +
      at(side * 218, 0, sticker(gem(tone.water), 4), 0.56, side * 14) +
      at(side * 256, -28, sparkle(colour.white), 0.3),
  );

/**
 * The grey versions recolour the same drawing at the same size, so the panel can swap pictures
 * without the shape moving. The outermost ring of the glow is 257 by 173, which just fits its 262
 * by 178.
 */
const named: Record<string, PictureRecipe> = {
  place_hand_bg: picture(216, 136, button),
  place_hand_bg_gray: picture(216, 136, () => recoloured(button(), grey)),
  place_hand: picture(76, 76, hand),
  place_hand_gray: picture(76, 76, () => recoloured(hand(), grey)),
  place_glow: picture(262, 178, halo, { resolution: 0.5 }),
  tier_toast_bg: picture(600, 96, banner, { resolution: 1 }),
  score_plus: picture(72, 72, () => at(0, 0, digit('+'), 0.6)),
  ...Object.fromEntries(
    Array.from({ length: 10 }, (_, n) => [
      `score_digit_${n}`,
      picture(88, 88, () => at(0, 0, digit(n), [0.66, 0.58])),
    ]),
  ),
  // Large enough for the result's popup.
  ...Object.fromEntries(
    ['stone', 'copper', 'silver', 'gold', 'diamond'].map((name) => [
      `ore_${name}`,
      picture(160, 160, () => at(0, 0, ores[`${name}_large`]!(), 1.45)),
    ]),
  ),
};

/**
 * The keys are full picture paths, such as mining/ui/stack/place_hand_gray.
 */
export const pictures = Object.fromEntries(
  Object.entries(named).map(([name, recipe]) => [`mining/ui/stack/${name}`, recipe]),
);
