/*
 * Shows an offer, takes the payment and tells the opener through onBuy. Opening draws the usual
 * terms at once and then fetches the real ones; a demo skips the fetch and the payment. BtnBuy
 * goes through _pay and _handOver in turn, and the popup closes after that. The options given on
 * opening are kept for the whole run, and _isBuying holds off a cancel while a purchase is under
 * way.
 */
import { CancelledWork } from '#engine/scene/CancelledWork';
import { numberOf, optionalNumber, textOf } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { nodeIn } from '#framework/ui/nodeIn';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import { RestaurantMallApi } from '#games/restaurant/api/RestaurantMallApi';
import {
  MALL_ITEM_BAD_REVIEW,
  MALL_ITEM_BUG,
  RestaurantPvpApi,
} from '#games/restaurant/api/RestaurantPvpApi';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { REVENGE_FIT } from '#games/restaurant/rivals/look';
import type { BuyPreview, RevengeStockOpenOptions } from './openRevengeStockPopup';

const { bugBottle, coupon } = RestaurantUiPaths.revenge;

/** `pack` and `USUAL_COST` are shown until the server has made its offer. */
const PROPS = {
  bug: { name: '虫子', unit: '瓶', pack: 5, icon: bugBottle, itemKind: MALL_ITEM_BUG },
  coupon: { name: '差评券', unit: '张', pack: 10, icon: coupon, itemKind: MALL_ITEM_BAD_REVIEW },
} as const;
const USUAL_COST = 50;

/** Sells a pack of bugs or coupons to a player who has none left. It never uses one: that is the opener's part. */
export class RevengeStockPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.revengeStockPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit = REVENGE_FIT;

  private _options: RevengeStockOpenOptions = {};
  /**
   * True from the tap on BtnBuy until the handing over has ended, not just during the payment.
   */
  private _isBuying = false;

  /**
   * Any kind other than 'coupon', a missing one included, means bugs.
   */
  private get _prop() {
    return this._options.kind === 'coupon' ? PROPS.coupon : PROPS.bug;
  }

  override onOpen(options: RevengeStockOpenOptions = {}): Promise<void> {
    // Must come before _prop is read, which picks the prop by these options.
    this._options = options;
    const { name, pack, itemKind } = this._prop;
    // Uses the server's field names, so _showOffer can read it like a real offer. It has no
    // product_id and could not pass _pay; the demo, which sells it, does not go there.
    const usual = { item_kind: itemKind, buy_qty: pack, use_qty: 1, cost: USUAL_COST, stock_qty: 0 };
    write(this.node, 'Content/Header/Title', `${name}不足`);
    write(this.node, 'Prompt', `当前${name}库存不足，\n是否购买${name}并立即释放？`);
    this._showOffer(usual);
    for (const button of ['BtnClose', 'BtnCancel']) this.onTap(button, () => this._cancel());
    if (options.useDemo) this._sell(usual);
    else void this._fetchOffer();
    return super.onOpen(options);
  }

  private async _fetchOffer(): Promise<void> {
    const { memberId } = this._options;
    const answer = await RestaurantPvpApi.fetchBuyPreview({ memberId, itemKind: this._prop.itemKind });
    // Closed while waiting, so there is nothing left to draw or sell.
    if (this.isClosing) return;
    if (answer.ok) this._showOffer(answer.data);
    else this.showToast(answer.error);
    // Done after a failure too: an empty offer makes BtnBuy answer with a toast from _pay instead
    // of staying dead.
    this._sell(answer.data ?? {});
  }

  /**
   * The opener's own text comes first, then the offer, then the usual value. A buy_qty of '8' for
   * coupons reads 8张差评券, while 0 falls back to the pack of 10.
   */
  private _showOffer(offer: BuyPreview): void {
    const { name, unit, pack, icon } = this._prop;
    const { buyText, costText, useText } = this._options;
    // Negative numbers become 0, so that the || after each call replaces them as well.
    const positive = (field: string) => Math.max(0, numberOf(offer, field));
    write(this.node, 'BuyVal', buyText ?? `${positive('buy_qty') || pack}${unit}${name}`);
    write(this.node, 'CostVal', costText ?? `${positive('cost') || ''}家族币`);
    write(this.node, 'UseVal', useText ?? `${positive('use_qty') || 1}${unit}`);
    const picture = textOf(offer, 'icon');
    void showPicture(nodeIn(this.node, 'Icon'), picture, picture, icon);
  }

  /** The button works only from here on, so nobody buys before the price is known. */
  private _sell(offer: BuyPreview): void {
    this.onTap('BtnBuy', async () => {
      this._isBuying = true;
      const isPaid = this._options.useDemo || (await this._pay(offer));
      // Awaited, so the opener's deed is over before the shop closes. A payment that fails skips
      // this and leaves the popup open for another try.
      if (isPaid) await this._handOver(offer);
      this._isBuying = false;
      if (isPaid && !this.isClosing) this.closeSelf();
    });
  }

  private async _pay(offer: BuyPreview): Promise<boolean> {
    const gid = textOf(offer, 'product_id');
    const costType = optionalNumber(offer, 'cost_type');
    // A product id that is missing, zero or negative is refused before any request. A cost type of
    // 0 is let through, as only a missing one counts.
    if (numberOf(offer, 'product_id') <= 0 || costType === undefined) {
      this.showToast('商品信息无效，请稍后重试');
      return false;
    }
    const answer = await RestaurantMallApi.exchangeFamilyShopCommodity({ gid, costType });
    // The server's tips come first, then the error, then a general text.
    if (!answer.ok) this.showToast(answer.tips || answer.error || '购买失败');
    return answer.ok;
  }

  /** Also when the mask has closed the popup meanwhile: the player has paid. */
  private async _handOver(offer: BuyPreview): Promise<void> {
    try {
      await this._options.onBuy?.(offer);
    } catch (error) {
      // Work that was cancelled is no failure, so no toast is shown.
      if (error instanceof CancelledWork) return;
      const reason = error instanceof Error ? error.message : String(error ?? '');
      // The error ends here, so the popup still closes after a deed that failed: the purchase
      // itself is done.
      if (!this._options.useDemo) this.showToast(reason || '释放失败');
    }
  }

  private _cancel(): void {
    // Cancelling now would tell the opener that nothing was bought while the payment may still
    // succeed.
    if (this._isBuying) return;
    this._options.onCancel?.();
    this.closeSelf();
  }
}

/**
 * Merged into the framework's interface, this makes the popup's name and class known to the type
 * checker.
 */
declare module '#framework/ui/screens' {
  interface Screens {
    RevengeStockPopup: RevengeStockPopup;
  }
}
