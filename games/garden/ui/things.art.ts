import * as prop from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { bubble, icon } from '#art/ui';

/** What many of the garden's screens show, and no other game. */
export const pictures: Record<string, PictureRecipe> = {
  'common/basket': icon(prop.basket),
  'common/bell': icon(prop.bell),
  'common/clock': icon(prop.clock),
  'common/coins': icon(prop.coins),
  'common/hammer': icon(prop.hammer),
  'common/leaf': icon(prop.leafSign),
  'common/red_packet': icon(prop.redPacket),
  'common/sparkle': icon(prop.sparkle),
  'common/tick': icon(prop.tick),
  'common/watering_can': icon(prop.wateringCan),
  'common/bubble': picture(110, 88, () => bubble(104, 68), { slice: [58, 32, 34, 50] }),
};
