import { App } from '#framework/core/App';
import { createDemoSettle } from '#games/restaurant/orders/DemoSettle';
import type { SettleOutcome, SettlePopupData } from '#games/restaurant/orders/OrderSettle';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';

export type DeliverResultKind = 'premium_ok' | 'burst_ok' | 'burst_fail';

export interface DeliverResultData {
  kind: DeliverResultKind;
  /** The extra revenue. */
  amount: number;
  /** What a premium recipe sold at, as a multiple of the order's amount. */
  multiplier?: number;
  /** Why a delivery failed. */
  message?: string;
  /** Runs when the popup has gone. */
  onClose?: () => void;
}

export const BURST_FAIL_TEXT = '鱼材料不足，交付失败';

export function settlePrefabPath(outcome: SettleOutcome): string {
  return {
    normal: RestaurantPrefabPaths.orderSettleNormal,
    premium_recipe: RestaurantPrefabPaths.orderSettlePremium,
    burst_queue: RestaurantPrefabPaths.orderSettleBurst,
    hospital: RestaurantPrefabPaths.orderSettleHospital,
  }[outcome];
}

/** Shows how an order ended. A settlement that is open stays as it is. */
export function openOrderSettlePopup(data: SettlePopupData = createDemoSettle('normal')) {
  const { uiManager } = App.instance;
  if (!uiManager.isOpen('OrderSettlePopup'))
    uiManager.setPendingPrefabPath('OrderSettlePopup', settlePrefabPath(data.outcome));
  return uiManager.open('OrderSettlePopup', data);
}

export function openOrderDeliverResultPopup(data?: DeliverResultData) {
  return App.instance.uiManager.open('OrderDeliverResultPopup', data);
}
