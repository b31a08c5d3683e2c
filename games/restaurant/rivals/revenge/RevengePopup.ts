/*
 * Shows what the player can do to a rival and carries out the choice. Opening draws the cards from
 * defaults, then asks the server for the real options and draws them again. A tap goes through
 * _choose, either to the shop, when the prop is known to be lacking, or straight to the deed. A
 * deed that fails for want of stock also leads to the shop, whose onBuy comes back to the deed.
 * The steps share _data, which the cards are drawn from, and _isBusy, which keeps two deeds from
 * overlapping.
 */
import { BasePopup } from '#framework/ui/BasePopup';
import { nodeIn } from '#framework/ui/nodeIn';
import { showFace } from '#framework/ui/pictures/showFace';
import { write } from '#framework/ui/write';
import { RestaurantPvpApi } from '#games/restaurant/api/RestaurantPvpApi';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import {
  bugPutText,
  type DeedResult,
  giveBadReview,
  pretendDeed,
  putBug,
  refuseDeed,
  reviewGivenText,
} from '#games/restaurant/rivals/deeds';
import { REVENGE_FIT } from '#games/restaurant/rivals/look';
import {
  openRevengeStockPopup,
  type RevengeStockKind,
} from '#games/restaurant/rivals/stock/openRevengeStockPopup';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { type RevengeOpenData, withRevengeDefaults, withRevengeOptions } from './RevengeOpenData';
import { showBugCard, showRateCard } from './revengeCards';

type Deed = (data: RevengeOpenData) => Promise<DeedResult>;

/**
 * The demo is settled first, so it needs no member. Otherwise a missing or zero member id is
 * refused here, before putBug is called.
 */
const bug: Deed = async ({ targetNick = '对方', fromMemberId, fromFamilyId, useDemo }) => {
  if (useDemo) return pretendDeed(bugPutText(targetNick));
  if (!fromMemberId) return refuseDeed('目标成员无效');
  return putBug({ targetMemberId: fromMemberId, targetFamilyId: fromFamilyId }, targetNick);
};

/**
 * The default name stands in for an undefined clanName only; an empty one is kept.
 */
const review: Deed = async ({ clanName = '对方家族', fromFamilyId, useDemo }) =>
  useDemo ? pretendDeed(reviewGivenText(clanName)) : giveBadReview(fromFamilyId, clanName);

/** By the prop that each uses up. `lacks` and `instead` name fields of the open data. */
const REVENGES = {
  bug: { deed: bug, lacks: 'needBuyBug', instead: 'onBug' },
  coupon: { deed: review, lacks: 'needBuyBadReview', instead: 'onRate' },
} as const;

/** Offers to pay a rival back: a bug for their pot, or a bad review for their family. */
export class RevengePopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.revengePopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit = REVENGE_FIT;

  /**
   * Replaced by _show, but the two `lacks` flags are also set in place, without drawing the cards
   * again.
   */
  private _data: RevengeOpenData = {};
  /**
   * True from the start of a deed until it settles. Meanwhile BtnClose and both deed buttons do
   * nothing.
   */
  private _isBusy = false;

  /**
   * _show has to come first, because it sets the _data that the name and the face are read from.
   * The options are not awaited, so the popup opens without waiting for the server.
   */
  override onOpen(data: RevengeOpenData = {}): Promise<void> {
    this._show(withRevengeDefaults(data));
    const { targetNick = '', avatarUrl } = this._data;
    write(this.node, 'Nick', `@${targetNick}`);
    showFace(nodeIn(this.node, 'Avatar'), avatarUrl, targetNick);
    this.onTap('BtnClose', () => this._isBusy || this.closeSelf());
    this.onTap('BtnBug', () => this._choose('bug'));
    this.onTap('BtnRate', () => this._choose('coupon'));
    if (!data.useDemo) void this._loadOptions();
    return super.onOpen(data);
  }

  private _show(data: RevengeOpenData): void {
    this._data = data;
    // Both cards have a Desc, so names are looked up inside a card and not in the whole popup.
    const [bugCard, rateCard] = ['BugCard', 'RateCard'].map((name) => nodeIn(this.node, name));
    if (bugCard) showBugCard(bugCard, data);
    if (rateCard) showRateCard(rateCard, data);
  }

  private async _loadOptions(): Promise<void> {
    const { fromFamilyId, fromMemberId } = this._data;
    // Without a family there is nothing to ask about, and the cards stay as first drawn.
    if (!fromFamilyId) return;
    const { memberId } = resolveOrderSessionIds();
    const answer = await RestaurantPvpApi.revengeOptions({ memberId, fromFamilyId, fromMemberId });
    // The popup may be gone by the time the answer comes.
    if (!this.isValid) return;
    if (answer.ok) this._show(withRevengeOptions(this._data, answer.data));
    else this.showToast(answer.error);
  }

  /**
   * For 'bug' with needBuyBug set, the shop opens and no deed is tried yet. With the flag unset
   * the deed is tried at once, and a shortage shows in its result.
   */
  private _choose(kind: RevengeStockKind): unknown {
    if (this._isBusy) return;
    return this._data[REVENGES[kind].lacks] ? this._offerToBuy(kind) : this._takeRevenge(kind);
  }

  private _offerToBuy(kind: RevengeStockKind): Promise<unknown> {
    // The flag is cleared before the deed, so a later tap does not lead to the shop again. The
    // promise is returned because the shop waits for the deed before it closes.
    const onBuy = () => {
      this._data[REVENGES[kind].lacks] = false;
      return this._takeRevenge(kind);
    };
    return openRevengeStockPopup({ kind, useDemo: this._data.useDemo, onBuy });
  }

  private async _takeRevenge(kind: RevengeStockKind): Promise<void> {
    if (this._isBusy) return;
    this._isBusy = true;
    // The flag falls before the result is looked at, and also if the deed throws. Were it still up
    // when the shop opens below, the deed after a purchase would stop at the check above.
    const result = await this._do(kind).finally(() => {
      this._isBusy = false;
    });
    if (this.isClosing) return;
    if (result.ok) return this.closeSelf();
    // The popup stays open with the rate card off, so a bug can still be put.
    if (kind === 'coupon' && result.alreadyRated) this._show({ ...this._data, badReviewEnabled: false });
    if (!result.needStock) return;
    // Remembered, so that after a cancelled purchase the next tap goes to the shop without trying
    // the deed again.
    this._data[REVENGES[kind].lacks] = true;
    await this._offerToBuy(kind);
  }

  /**
   * A callback from the opener takes the place of the built-in deed and counts as done once it
   * resolves. If it throws, the error goes on to the caller and the popup is not closed.
   */
  private async _do(kind: RevengeStockKind): Promise<DeedResult> {
    const { deed, instead } = REVENGES[kind];
    const openersOwn = this._data[instead];
    if (!openersOwn) return deed(this._data);
    await openersOwn();
    return { ok: true };
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    RevengePopup: RevengePopup;
  }
}
