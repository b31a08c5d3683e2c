import { BasePopup } from '#framework/ui/BasePopup';
import type { CookStationOpenOptions } from './CookStationOpenOptions';

declare module '#framework/ui/screens' {
  interface Screens {
    CookStationPopup: CookStationPopup;
  }
}

export class CookStationPopup extends BasePopup {
  isReady = false;
  override async onOpen(options: CookStationOpenOptions = {}): Promise<void> {
    await super.onOpen(options);
  }
  async switchTo(_options: CookStationOpenOptions): Promise<void> {}
  async refreshOpenData(): Promise<void> {}
  notifyOrderReleased(_orderId?: string | number): void {}
  applyStockEmptyIdle(_isEmpty: boolean): void {}
}
