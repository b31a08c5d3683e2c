/*
 * Fills the popup from its options and waits for a decision. A confirm first brings the coupon
 * count up to date from the player's bag, then either sends the review or swaps this popup for the
 * one that sells coupons. The result of the send steers the rest: success closes the popup, a
 * review already given disables the button, and missing stock leads to the same offer of coupons.
 */
import { toCount, toText } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { enableButton } from '#framework/ui/kit/enableButton';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { quantityIn, RestaurantPropsApi } from '#games/restaurant/api/RestaurantPropsApi';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { aimedAtFamily, GUEST_FIT, rivalInk, strong, writeOnOneLine } from '#games/restaurant/rivals/look';
import { showStars, toStars } from '#games/restaurant/rivals/stars';
import { openRevengeStockPopup } from '#games/restaurant/rivals/stock/openRevengeStockPopup';
import { type GuestBadReviewOpenOptions, reviewedName, sendGuestBadReview } from './guestBadReview';

const pink = (text: string) => strong(text, rivalInk.pink);

/**
 * The cost comes in as text, not as a number, because the popup puts XXXX here when it knows no
 * cost.
 */
const rules = (crisisCost: string) =>
  [
    `2个差评${pink('-1星')}，评分${pink('≦3星')}则陷入${pink('差评危机')}。`,
    `所有订单金额${pink('-50%')}；`,
    `家族长需要花${pink(crisisCost)}营业额刷好评才能解除危机。`,
  ].join('\n');

/** Asks a guest whether to spend a coupon on a bad review of the family that they visit. */
export class GuestBadReviewPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.guestBadReviewPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit = GUEST_FIT;

  private _couponStock = 0;
  /**
   * True only while the review itself is being sent; close and cancel do nothing then. The bag
   * request before it leaves this false, so the player can still back out at that point.
   */
  private _isSending = false;

  override onOpen(options: GuestBadReviewOpenOptions = {}): Promise<void> {
    this._couponStock = toCount(options.couponStock);
    writeOnOneLine(this.node, 'TitleRt', aimedAtFamily(reviewedName(options), '塞差评'), 32, 600);
    write(this.node, 'ClanName', reviewedName(options));
    showStars(this.node, toStars(options.stars));
    writeMarkup(this.node, 'DescRt', rules(toText(options.crisisCostText) || 'XXXX'));
    if (options.alreadyRated) this._showAlreadyRated();
    for (const name of ['BtnClose', 'BtnCancel']) this.onTap(name, () => this._isSending || this.closeSelf());
    this.onTap('BtnConfirm', () => this._confirm(options));
    return super.onOpen(options);
  }

  /**
   * Serves both the opening, when the options already say so, and a send that the server refused
   * for this reason.
   */
  private _showAlreadyRated(): void {
    write(this.node, 'Content/BtnConfirm/Label', '已差评');
    enableButton(this.node, 'BtnConfirm', false);
  }

  private async _confirm(options: GuestBadReviewOpenOptions): Promise<void> {
    const bag = options.useDemo ? null : await RestaurantPropsApi.fetchBag();
    // A player who has left while the bag was asked wants no review.
    if (this.isClosing) return;
    // A bag that could not be read leaves the count from the options in force. With 2 passed in,
    // the review is still sent; with 0, the coupons are offered.
    if (bag?.ok) this._couponStock = quantityIn(bag.list, 'bad_review');
    if (this._couponStock === 0) return this._offerCoupons(options);

    this._isSending = true;
    const result = await sendGuestBadReview(options);
    this._isSending = false;
    if (this.isClosing) return;
    // No message is needed here, since the deed has already toasted how it went. A failure with
    // neither flag set leaves the popup open for another try.
    if (result.ok) this.closeSelf();
    if (result.alreadyRated) this._showAlreadyRated();
    if (result.needStock) await this._offerCoupons(options);
  }

  private async _offerCoupons(options: GuestBadReviewOpenOptions): Promise<void> {
    this.closeSelf();
    await openRevengeStockPopup({
      kind: 'coupon',
      useDemo: options.useDemo,
      // The closure keeps the options, so the review still goes to the same family although this
      // popup is closed by now.
      onBuy: () => sendGuestBadReview(options),
    });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GuestBadReviewPopup: GuestBadReviewPopup;
  }
}
