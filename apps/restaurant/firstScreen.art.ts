/** The pictures that the room shows at its start, by the beginnings of their paths. */
export const firstScreen = [
  'restaurant/bg/bg_restaurant_16',
  'restaurant/map/',
  'restaurant/spine/cooker/cooker/',
  'restaurant/ui/mic/',
  'restaurant/ui/shell/img_online',
  'restaurant/ui/kit/hat',
  'common/lock',
  'common/disc',
  'common/avatar_ring',
  'restaurant/ui/top/',
  'restaurant/bg/bg_top_gradient',
  'restaurant/ui/sheet/',
  'restaurant/ui/input/',
  'restaurant/ui/float/',
];
