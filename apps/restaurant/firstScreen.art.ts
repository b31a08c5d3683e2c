/** The pictures that the room shows at its start, by the beginnings of their paths. */
export const firstScreen = [
  'restaurant/ui/top/',
  'restaurant/bg/bg_top_gradient',
  'restaurant/ui/sheet/',
  'restaurant/ui/input/',
  'restaurant/ui/float/',
];
