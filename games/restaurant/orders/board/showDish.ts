import type { Node } from '#engine/scene/Node';
import { showPicture } from '#framework/ui/pictures/showPicture';

export const PLAIN_DISH = 'restaurant/ui/order/img_order_dish_fish_card';

/** Shows an order's dish by its web address or resource path; a plain fish stands in. */
export function showDish(node: Node | null, dishPath = PLAIN_DISH): void {
  void showPicture(node, dishPath, dishPath, PLAIN_DISH);
}
