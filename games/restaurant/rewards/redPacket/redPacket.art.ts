/*
 * Draws the red packet's round icon, the band across its foot and the plate behind its clock.
 */
import { tone } from '#art/colours';
import { ball, down } from '#art/paint';
import { redPacket } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, circle, path } from '#art/shapes';

/**
 * The icon's disc has a radius of 39 in a picture of 84, which leaves a margin of 3 under the
 * equally large ring.
 */
export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/redpacket/ic_redpacket_entry': picture(
    84,
    84,
    () => circle(0, 0, 39, ball('#fffbe0', tone.orange[0])) + at(0, -4, redPacket(), 0.6),
  ),
  'restaurant/ui/redpacket/ic_redpacket_band': picture(96, 24, () =>
    path('M-45 -8 H45 L39 0 L45 8 H-45 L-39 0Z', down(...tone.gold), [tone.gold[2], 2]),
  ),
  'restaurant/ui/redpacket/ic_redpacket_time_bg': picture(68, 26, () =>
    box(0, 0, 65, 23, 11, down(tone.rose[1], tone.rose[2]), [tone.gold[0], 2]),
  ),
};
