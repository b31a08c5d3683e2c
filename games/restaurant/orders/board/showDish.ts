import type { Node } from '#engine/scene/Node';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { PLAIN_DISH } from '#games/restaurant/orders/OrderBagMapper';

/** Shows an order's dish by its web address or resource path; a plain fish stands in. */
export function showDish(node: Node | null, dishPath = PLAIN_DISH): void {
  void showPicture(node, dishPath, dishPath, PLAIN_DISH);
}
