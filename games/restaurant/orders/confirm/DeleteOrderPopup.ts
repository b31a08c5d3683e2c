import { LocalStorage } from '#framework/core/LocalStorage';
import { setShown } from '#framework/ui/setShown';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { ChoicePopupBase } from '#games/restaurant/ui/ChoicePopupBase';
import {
  type DeleteOrderChoice,
  type DeleteOrderOptions,
  ORDER_DELETE_SKIP_CONFIRM_KEY,
} from './openConfirmations';

/** Asks the leader whether to delete an order, and offers never to ask again. */
export class DeleteOrderPopup extends ChoicePopupBase<DeleteOrderChoice> {
  override prefabPath = RestaurantPrefabPaths.deleteOrderPopup;

  private _isTicked = false;

  override onOpen(options: DeleteOrderOptions = {}): Promise<void> {
    const { order, onResult } = options;
    this.onTap('SkipTip', () => {
      this._isTicked = !this._isTicked;
      setShown(this.node, 'Mark', this._isTicked);
    });
    this.offer({ BtnClose: 'cancel', BtnCancel: 'cancel', BtnConfirm: 'confirm' }, (choice) => {
      if (choice === 'confirm' && this._isTicked) LocalStorage.set(ORDER_DELETE_SKIP_CONFIRM_KEY, true);
      return order && onResult?.(choice, order);
    });
    return super.onOpen(options);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    DeleteOrderPopup: DeleteOrderPopup;
  }
}
