/*
 * Draws the badge pictures as vector shapes, keyed by the sprite paths that the badge layouts use.
 * Shapes are joined with `+`, the lower one first, so the bubble's shadow has to come before the
 * bubble. Coordinates start from the middle of a picture and y points down, unlike in the layouts.
 */
import { colour, tone } from '#art/colours';
import { fish } from '#art/fish';
import { down } from '#art/paint';
import { hammer, heart, redPacket } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, faded, path, sticker } from '#art/shapes';
import { pill, slab } from '#art/ui';

/** A speech bubble whose tip points down at the building. */
const BUBBLE = 'M-135 -33 H135 A29 29 0 0 1 135 25 H11 L0 33 L-11 25 H-135 A29 29 0 0 1 -135 -33Z';

/**
 * A picture has to hold its shadow too: the bubble's tip ends at 33, and the shadow, 3 lower,
 * reaches 36, which is just the edge of a height of 72. Making the bubble taller or the shadow
 * deeper needs a higher picture.
 */
export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/building/garden_building_map_reward_badge_bg': picture(
    334,
    72,
    () =>
      faded(0.18, at(0, 3, path(BUBBLE, colour.ink))) +
      path(BUBBLE, down(colour.white, tone.cream[1]), [tone.gold[2], 3]),
  ),
  'daduzaru/building/garden_building_map_reward_badge_hammer': picture(48, 48, () =>
    at(0, 0, hammer(), 0.46),
  ),
  'daduzaru/buildingshop/garden_building_info_redpacket_icon': picture(56, 56, () =>
    at(0, 0, redPacket(), 0.54),
  ),
  'daduzaru/building/garden_pavilion_redpacket_guide_bg': picture(236, 52, () => at(0, -2, pill(228, 42))),
  'daduzaru/building/garden_pavilion_redpacket_guide_icon': picture(44, 44, () =>
    at(0, 0, redPacket(), 0.38, 12),
  ),
  'daduzaru/building/garden_building_love_tree_cp_badge_bg': picture(200, 72, () =>
    box(0, 0, 194, 60, 30, down(tone.blush[0], tone.blush[1]), [tone.pink[2], 3]),
  ),
  'daduzaru/building/garden_building_love_tree_cp_badge_heart': picture(36, 36, () =>
    at(0, 0, sticker(heart(tone.rose), 6), 0.33),
  ),
  'daduzaru/building/garden_building_pond_fishing_badge': picture(
    192,
    72,
    () => at(0, -4, slab(184, 56, tone.blue)) + at(-56, -4, fish(tone.orange, tone.gold), 0.5),
  ),
};
