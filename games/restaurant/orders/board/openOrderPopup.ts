import { App } from '#framework/core/App';
import type { MineCookingChange } from '#games/restaurant/core/MineCookingChange';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';

export interface OrderPopupOpenOptions {
  /** The viewer may delete orders: pass `resolveSelfCanDeleteOrder()`. */
  isLeader?: boolean;
  /** The tab shown first. */
  tab?: OrderItem['tab'];
  /** Hears how many orders can be claimed, whenever they were loaded. */
  onUnclaimedCountChange?: (count: number) => void;
  /** Hears that the viewer has claimed an order or given it up; by default the float button does. */
  onMineCookingChange?: (change: MineCookingChange) => void;

  // For the developer's panel.
  /** Made-up orders, and no figures of the family. */
  useDemo?: boolean;
  /** Shown instead of the server's, unless it is empty. */
  orders?: OrderItem[];
}

/** Opens the family's order board. One that is open stays as it is. */
export function openOrderPopup(options: OrderPopupOpenOptions = {}) {
  return App.instance.uiManager.open('OrderPopup', options);
}
