import { BasePopup } from '#framework/ui/BasePopup';
import type { DeliverResultData } from './openSettlement';

export class OrderDeliverResultPopup extends BasePopup {
  override onOpen(data?: DeliverResultData): Promise<void> {
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    OrderDeliverResultPopup: OrderDeliverResultPopup;
  }
}
