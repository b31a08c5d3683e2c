import { createDemoSettle } from '#games/restaurant/orders/DemoSettle';
import type { SettleOutcome } from '#games/restaurant/orders/OrderSettle';
import { BURST_FAIL_TEXT, openOrderDeliverResultPopup, openOrderSettlePopup } from './openSettlement';

export interface OrderSettleDemoOptions {
  baseAmount?: number;
  muteDiscount?: boolean;
  bugCatchCount?: number;
  /** The delivery of a burst queue fails for want of fish. */
  burstFail?: boolean;
  onClose?: () => void;
}

/** A made-up settlement for developers. It asks the server nothing. */
export function openOrderSettleDemo(outcome: SettleOutcome = 'normal', options: OrderSettleDemoOptions = {}) {
  const { baseAmount = 1200, burstFail } = options;
  const isPremium = outcome === 'premium_recipe';
  async function deliver(): Promise<boolean> {
    if (!isPremium && burstFail) {
      await openOrderDeliverResultPopup({ kind: 'burst_fail', amount: 0, message: BURST_FAIL_TEXT });
      return false;
    }
    const amount = Math.max(100, Math.floor((baseAmount * (isPremium ? 3 : 1)) / 2));
    await openOrderDeliverResultPopup({ kind: isPremium ? 'premium_ok' : 'burst_ok', amount, multiplier: 3 });
    return true;
  }
  const onCta = isPremium || outcome === 'burst_queue' ? deliver : undefined;
  return openOrderSettlePopup(createDemoSettle(outcome, { ...options, onCta }));
}
