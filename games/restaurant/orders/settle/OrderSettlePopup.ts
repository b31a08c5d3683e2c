import { BasePopup } from '#framework/ui/BasePopup';
import type { SettlePopupData } from '#games/restaurant/orders/OrderSettle';

export class OrderSettlePopup extends BasePopup {
  override onOpen(data?: SettlePopupData): Promise<void> {
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    OrderSettlePopup: OrderSettlePopup;
  }
}
