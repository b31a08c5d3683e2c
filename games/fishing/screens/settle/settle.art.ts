/*
 * Draws the settlement's pictures: panels, badges, the divider, the scroll fade and the
 * backgrounds of the fish cards. The recipes have short names here and get their full path at the
 * end. Most sizes agree with the prefab or with fishCardSpec and have to change together with
 * them.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { across, down, glow } from '#art/paint';
import { heart, star } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, circle, each, sticker, stroke } from '#art/shapes';
import { tag } from '#art/ui';

/** Coloured behind the fish, and white below, where the words stand. */
const fishCard = ([light, full]: Tone) =>
  picture(
    100,
    140,
    () =>
      box(0, 0, 96, 136, 12, down(full, light, colour.white, colour.white), [mix(light, full, 0.4), 3]) +
      circle(0, -24, 42, glow('#ffffffd0', '#ffffff00')),
  );

/**
 * The right half of the divider, from x 130 to 280, fading outwards from its dot. Mirrored, it
 * leaves about 250 free in the middle for the title.
 */
const rule = box(205, 0, 150, 3, 1, across('#c5f3ffd0', '#c5f3ff00')) + circle(130, 0, 4, tone.water[0]);

/**
 * The slices of stats_panel are 24 wide, enough for its corners of 18 and the margin of 1.5 around
 * them, so that stretching doesn't distort the corners.
 */
const named: Record<string, PictureRecipe> = {
  stats_panel: picture(64, 64, () => box(0, 0, 61, 61, 18, '#0b24476e', [clear(tone.water[0], 0.4), 2]), {
    slice: [24, 24, 24, 24],
  }),
  relation_playmate: picture(
    124,
    48,
    () => tag(116, 38, tone.pink) + at(-34, 0, sticker(heart(tone.rose)), 0.28),
  ),
  badge_b: picture(32, 32, () => at(0, 0, star(tone.gold), 0.3)),
  badge_a: picture(32, 32, () => at(0, 0, star(tone.water), 0.3)),
  section_divider: picture(560, 32, () => each([1, -1], (side) => at(0, 0, rule, [side, 1]))),
  more_below: picture(
    540,
    60,
    () =>
      box(0, 0, 540, 60, 0, down(clear('#0b2447', 0), clear('#0b2447', 0.9))) +
      stroke('M-14 8 L0 20 L14 8', colour.white, 6),
    { resolution: 1 },
  ),
  icon_heart: picture(72, 72, () => at(0, 0, sticker(heart(tone.rose)), 0.62)),
  tag_rare: picture(52, 24, () => tag(48, 20, tone.violet)),
  fish_card_normal: fishCard(tone.water),
  fish_card_rare: fishCard(tone.violet),
  fish_card_a: fishCard(tone.leaf),
  fish_card_s: fishCard(tone.indigo),
  fish_card_ss: fishCard(tone.pink),
  fish_card_sss: fishCard(tone.gold),
};

/**
 * The prefix completes the path: more_below becomes fishing/ui/settle/settle_more_below, as the
 * prefab writes it.
 */
export const pictures = Object.fromEntries(
  Object.entries(named).map(([name, recipe]) => [`fishing/ui/settle/settle_${name}`, recipe]),
);
