import { unlessCancelled } from '#engine/scene/CancelledWork';
import { isRecord, toCount, toFlag, toId } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import { Toast } from '#framework/ui/Toast';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { mapFinishPopupToSettleData } from '#games/restaurant/orders/FinishPopupMapper';
import {
  BURST_FAIL_TEXT,
  type DeliverResultData,
  openOrderDeliverResultPopup,
  openOrderSettlePopup,
} from './openSettlement';

/**
 * Opens the settlement of the viewer's finished order, with the sale or delivery that its ending offers.
 * `refresh` runs whenever one of its popups has closed, or couldn't be opened. Never rejects.
 */
export async function settleFinishedOrder(
  finishedOrderId: unknown,
  finishPopup: unknown,
  refresh: () => void,
): Promise<void> {
  if (!isRecord(finishPopup)) return;
  const data = mapFinishPopupToSettleData(finishPopup, { onClose: refresh });
  const orderId = toId(finishedOrderId);
  if (!data) return;
  if (orderId && data.outcome === 'premium_recipe') data.onCta = () => sellRecipe(orderId, refresh);
  if (orderId && data.outcome === 'burst_queue' && toFlag(finishPopup.burst_pending))
    data.onCta = () => deliverBurst(orderId, refresh);
  await openOrderSettlePopup(data).catch((error) => {
    unlessCancelled(() => console.warn('[OrderSettlePopup] open fail', error))(error);
    refresh();
  });
}

/** False leaves the settlement open, so that the cook may try again. */
async function deliverBurst(orderId: string, onClose: () => void): Promise<boolean> {
  const result = await RoomStay.during(RestaurantCookApi.burstDeliver({ orderId }));
  if (result.ok) await showResult({ kind: 'burst_ok', amount: toCount(result.extraAmount), onClose });
  else await showResult({ kind: 'burst_fail', amount: 0, message: BURST_FAIL_TEXT });
  return result.ok;
}

async function sellRecipe(orderId: string, onClose: () => void): Promise<boolean> {
  const result = await RoomStay.during(RestaurantCookApi.recipeSell({ orderId }));
  if (!result.ok) {
    Toast.show(result.error || '出售失败');
    return false;
  }
  const multiplier = Math.max(1, toCount(result.multiplier || 3));
  await showResult({ kind: 'premium_ok', amount: toCount(result.extraAmount), multiplier, onClose });
  return true;
}

/** The sale stands even if its result can't be shown: the settlement must not offer it again. */
async function showResult(data: DeliverResultData): Promise<void> {
  await openOrderDeliverResultPopup(data).catch(
    unlessCancelled((error) => console.warn('[OrderDeliverResultPopup] open fail', error)),
  );
}
