import { toText } from '#framework/core/helpers/record';
import { write } from '#framework/ui/write';
import { ChoicePopupBase } from '#games/restaurant/ui/ChoicePopupBase';
import type { ClaimNoMicConfirmOptions } from './openConfirmations';

/** Asks whether to claim an order for which no stove is free. */
export class ClaimNoMicConfirmPopup extends ChoicePopupBase<'confirm' | 'cancel'> {
  override prefabPath = 'prefab/restaurant/order/ClaimNoMicConfirmPopup';

  override onOpen(options: ClaimNoMicConfirmOptions = {}): Promise<void> {
    write(this.node, 'Content/Title', toText(options.message) || '当前无此麦位，确认领取？');
    this.offer(
      { BtnClose: 'cancel', BtnCancel: 'cancel', BtnConfirm: 'confirm' },
      options.onResult,
      'cancel',
    );
    return super.onOpen(options);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    ClaimNoMicConfirmPopup: ClaimNoMicConfirmPopup;
  }
}
