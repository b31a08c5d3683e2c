import { unlessCancelled } from '#engine/scene/CancelledWork';
/** The questions about an order. They send nothing: each reports one choice, and its opener acts on it. */
import { App } from '#framework/core/App';
import { LocalStorage } from '#framework/core/LocalStorage';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';

export type PutBackOrderChoice = 'cancel' | 'putBack' | 'abandon';
export type DeleteOrderChoice = 'cancel' | 'confirm';

interface AboutOrder<Choice> {
  order?: OrderItem;
  /** Called at most once, and only with an order. A tap on the mask reports nothing. */
  onResult?: (choice: Choice, order: OrderItem) => unknown;
}

export interface PutBackOrderOptions extends AboutOrder<PutBackOrderChoice> {
  /** By default the order's. With none left, the order can only be abandoned. */
  putBackRemain?: number;
}

export type DeleteOrderOptions = AboutOrder<DeleteOrderChoice>;

export interface ClaimNoMicConfirmOptions {
  message?: string;
  /** Called exactly once, however the question ends. */
  onResult?: (choice: 'confirm' | 'cancel') => unknown;
}

/** One flag for all who play on the device. */
export const ORDER_DELETE_SKIP_CONFIRM_KEY = 'order_delete_skip_confirm';

export function shouldSkipDeleteConfirm(): boolean {
  return Boolean(LocalStorage.get(ORDER_DELETE_SKIP_CONFIRM_KEY));
}

export function openPutBackOrderPopup(options: PutBackOrderOptions = {}) {
  return App.instance.uiManager.open('PutBackOrderPopup', options);
}

export function openDeleteOrderPopup(options: DeleteOrderOptions = {}) {
  return App.instance.uiManager.open('DeleteOrderPopup', options);
}

export function openClaimNoMicConfirmPopup(options: ClaimNoMicConfirmOptions = {}) {
  return App.instance.uiManager.open('ClaimNoMicConfirmPopup', options);
}

/** Whether the viewer wants the order although no stove is free. False too when the question can't be put. */
export function askClaimNoMicConfirm(message: string): Promise<boolean> {
  return new Promise((resolve) => {
    const options: ClaimNoMicConfirmOptions = {
      message,
      onResult: (choice) => resolve(choice === 'confirm'),
    };
    openClaimNoMicConfirmPopup(options)
      // A question that was open already belongs to somebody else.
      .then((popup) => (popup.openData === options ? popup.whenClosing() : undefined))
      .catch(unlessCancelled((error) => console.warn('[ClaimNoMicConfirmPopup] open fail', error)))
      .finally(() => resolve(false));
  });
}
