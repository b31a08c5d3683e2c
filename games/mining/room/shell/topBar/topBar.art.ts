/*
 * Supplies the top bar's icons and the change-room button's two pictures, under the names and in
 * the sizes that the bar's prefab uses.
 */
import { tone } from '#art/colours';
import { type PictureRecipe, picture } from '#art/recipes';
import { at } from '#art/shapes';
import { sign } from '#art/signs';
import { topBarIcons } from '#art/topBar';
import { slab } from '#art/ui';

export const pictures: Record<string, PictureRecipe> = {
  ...topBarIcons('mining/ui/top'),
  'mining/ui/room/topbar/topbar_change_room_bg': picture(156, 48, () =>
    at(0, -1.5, slab(152, 41, tone.pink, 20, 3)),
  ),
  'mining/ui/room/topbar/topbar_change_room_icon': picture(18, 18, () =>
    at(0, 0, sign('refresh', tone.pink), 0.42),
  ),
};
