import { isRecord, toCount, toFlag, toId } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import { Toast } from '#framework/ui/Toast';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { mapFinishPopupToSettleData } from '#games/restaurant/orders/FinishPopupMapper';
import { unlessCancelled } from '#games/restaurant/ui/openFailure';
import { BURST_FAIL_TEXT, type DeliverResultData, openOrderSettlePopup } from './openSettlement';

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
  const tellFailure = (error: unknown) => {
    console.warn('[OrderSettlePopup] open fail', error);
    refresh();
  };
  await openOrderSettlePopup(data).catch(unlessCancelled(tellFailure));
}

/** False leaves the settlement open, so that the cook may try again. */
async function deliverBurst(orderId: string, onClose: () => void): Promise<boolean> {
  const stay = RoomStay.current;
  const result = await RestaurantCookApi.burstDeliver({ orderId });
  if (result.ok) await showResult(stay, { kind: 'burst_ok', amount: toCount(result.extraAmount), onClose });
  else await showResult(stay, { kind: 'burst_fail', amount: 0, message: BURST_FAIL_TEXT });
  return result.ok;
}

async function sellRecipe(orderId: string, onClose: () => void): Promise<boolean> {
  const stay = RoomStay.current;
  const result = await RestaurantCookApi.recipeSell({ orderId });
  if (stay.isOver) return result.ok;
  if (!result.ok) {
    Toast.show(result.error || '出售失败');
    return false;
  }
  const multiplier = Math.max(1, toCount(result.multiplier || 3));
  await showResult(stay, { kind: 'premium_ok', amount: toCount(result.extraAmount), multiplier, onClose });
  return true;
}

/** The sale stands even if its result can't be shown: the settlement must not offer it again. */
async function showResult(stay: RoomStay, data: DeliverResultData): Promise<void> {
  await stay
    .open('OrderDeliverResultPopup', data)
    .catch(unlessCancelled((error) => console.warn('[OrderDeliverResultPopup] open fail', error)));
}
