import { numberOf, optionalNumber } from '#framework/core/helpers/record';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import type { CookStationOrderState } from '#games/restaurant/cook/CookStationState';
import { ORDER_MAX_PUT_BACK } from '#games/restaurant/orders/OrderBagMapper';
import { OrderState } from '#games/restaurant/orders/OrderDto';

type Shown = Partial<Pick<CookStationOrderState, 'remainSec' | 'stockEmpty' | 'qty'>>;

/** Whether an order stands still for want of fish, by what the console shows and the server's last panel. */
export function isOutOfFish(shown: Shown, panel: CookPanel | null | undefined): boolean {
  const supply = panel?.fish_supply?.normal;
  if ((shown.remainSec ?? numberOf(panel, 'remain_seconds')) > 0) return false;
  if (numberOf(panel, ['pot_qty', 'potQty']) > 0) return false;
  // A cook who has left the stove isn't out of fish.
  if (numberOf(panel, 'state') === OrderState.Paused && !shown.stockEmpty) return false;
  if (numberOf(supply, 'stock') > 0) return false;
  const needed = optionalNumber(panel?.fish, 'count') ?? optionalNumber(supply, 'need') ?? shown.qty ?? 0;
  return needed <= 0 || numberOf(panel, 'cooked_count') < needed;
}

export function putBacksLeft(panel: CookPanel | null | undefined): number {
  return Math.max(0, numberOf(panel, ['remain_put_back', 'remainPutBack'], ORDER_MAX_PUT_BACK));
}
