/** Giving an order up, the same from the order board, the cook station and the room. */
import { unlessCancelled } from '#engine/scene/CancelledWork';
import { App } from '#framework/core/App';
import { toId } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { requestCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import { openPutBackOrderPopup } from './confirm/openConfirmations';
import { OrderActions } from './OrderActions';
import { ORDER_MAX_PUT_BACK } from './OrderBagMapper';
import type { OrderItem } from './OrderItem';

/** Carries out a confirmed put-back. */
export type PutBackRun = (choice: 'putBack' | 'abandon', order: OrderItem) => unknown;

/** The viewer's own order as an item, for those who know little more than its id. */
export function heldOrder(known: Pick<OrderItem, 'id'> & Partial<OrderItem>): OrderItem {
  const { dishName, qty = 0, revenue = 0, remainSec = 0, putBackRemain = ORDER_MAX_PUT_BACK } = known;
  return {
    id: known.id,
    kind: 'normal',
    state: 'ready',
    tab: 'all',
    dishName: dishName || '订单',
    qty,
    revenue,
    remainSec,
    claimed: true,
    isMine: true,
    putBackRemain,
  };
}

/** Asks the viewer, and calls `run` if they agree. Without an order it only says so. */
export function confirmPutBack(order: OrderItem | undefined, run: PutBackRun): void {
  if (!order || !toId(order.id)) {
    Toast.show('当前没有可放回的订单');
    return;
  }
  openPutBackOrderPopup({
    order,
    putBackRemain: order.putBackRemain,
    onResult: (choice) => (choice === 'cancel' ? undefined : run(choice, order)),
  }).catch(unlessCancelled((error) => console.warn('[PutBack] open fail', error)));
}

/** Sends the put-back and tells the viewer how it went. True when the order is no longer theirs. */
export async function putBackAndToast(choice: 'putBack' | 'abandon', order: OrderItem): Promise<boolean> {
  const result = await OrderActions.putBack(order);
  // Only the server knows then whose the order is: the answer may have got lost.
  if (!result.ok || result.isClaimedAgain) requestCookFloatSync();
  if (result.isClaimedAgain) return false;
  const isAbandoned = choice === 'abandon' || result.newState === 'abandoned';
  if (result.ok) Toast.show(isAbandoned ? '订单已遗弃' : '已放回，等待接力');
  else Toast.show(result.error || '操作失败');
  return result.ok;
}

/** The whole way: question, request and toast. `onReleased` runs only when the order was given up. */
export function askToPutBack(order: OrderItem | undefined, onReleased: (orderId: string) => unknown): void {
  confirmPutBack(order, async (choice, confirmed) => {
    if (!(await putBackAndToast(choice, confirmed))) return;
    onReleased(confirmed.id);
    // The player may look at the board by now, and it offers the order again.
    void App.instance.uiManager.getUI('OrderPopup')?.reload();
  });
}
