import { colour, tone } from '#art/colours';
import { type PictureRecipe, picture } from '#art/recipes';
import { box, stroke } from '#art/shapes';
import { honey } from '#games/restaurant/ui/kit.art';

const TICK = 'M-9 0 L-3 7 L9 -8';

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/order/ic_order_delete_checkbox': picture(32, 32, () =>
    box(0, 0, 27, 27, 7, colour.white, [honey[2], 2.5]),
  ),
  'restaurant/ui/order/ic_order_delete_check': picture(28, 28, () => stroke(TICK, tone.leaf[2], 5)),
};
