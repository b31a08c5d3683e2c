import { App } from '#framework/core/App';

/** "close" is a tap on the mask, or any other way of closing without an answer. */
export type CookStockEmptyResult = 'putBack' | 'ok' | 'close';

export interface CookStockEmptyPopupOptions {
  orderId?: string | number;
  title?: string;
  /** The server's sentence on what is cooked and what is missing. */
  content?: string;
  putBackRemain?: number;
  /** Called exactly once, unless newer options take the place of these. */
  onResult?: (result: CookStockEmptyResult) => unknown;
}

/** Tells the cook that the fish have run out. A popup that is open is filled anew. */
export async function openCookStockEmptyPopup(options: CookStockEmptyPopupOptions = {}) {
  const { uiManager } = App.instance;
  const popup =
    uiManager.getUI('CookStockEmptyPopup') ?? (await uiManager.open('CookStockEmptyPopup', options));
  if (popup.openData !== options) await popup.onOpen(options);
  return popup;
}
