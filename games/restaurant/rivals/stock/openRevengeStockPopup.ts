import { App } from '#framework/core/App';
import { type Fields, numberOf } from '#framework/core/helpers/record';

/** A coupon is what a bad review uses up. */
export type RevengeStockKind = 'bug' | 'coupon';

/** The server's offer: `product_id`, `cost_type`, `buy_qty`, `use_qty`, `cost`, `stock_qty` and `icon`. */
export type BuyPreview = Fields;

export interface RevengeStockOpenOptions {
  kind?: RevengeStockKind;
  memberId?: string;
  useDemo?: boolean;
  /** These three stand in place of what the offer says. */
  buyText?: string;
  costText?: string;
  useText?: string;
  /** The pack is bought: the opener repeats what it lacked the prop for. The popup closes when that has ended. */
  onBuy?: (preview: BuyPreview) => unknown;
  /** Not called for a tap on the mask. */
  onCancel?: () => void;
}

export function openRevengeStockPopup(options: RevengeStockOpenOptions = {}) {
  return App.instance.uiManager.open('RevengeStockPopup', options);
}

/** The stock to assume after a purchase: at least enough for the deed that it was made for. */
export function stockAfterBuyPreview(preview: BuyPreview): number {
  const quantity = (name: string) => Math.max(0, numberOf(preview, name));
  return Math.max(1, quantity('use_qty'), quantity('stock_qty') + quantity('buy_qty'));
}
