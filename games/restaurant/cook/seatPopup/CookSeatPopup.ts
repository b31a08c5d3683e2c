import { BasePopup } from '#framework/ui/BasePopup';
import type { CookSeatPopupOptions } from './openCookSeatPopup';

export class CookSeatPopup extends BasePopup {
  override onOpen(data?: CookSeatPopupOptions): Promise<void> {
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    CookSeatPopup: CookSeatPopup;
  }
}
