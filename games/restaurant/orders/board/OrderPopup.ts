import { BasePopup } from '#framework/ui/BasePopup';
import type { OrderPopupOpenOptions } from './openOrderPopup';

export class OrderPopup extends BasePopup {
  override onOpen(data?: OrderPopupOpenOptions): Promise<void> {
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    OrderPopup: OrderPopup;
  }
}
