import { build } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { toCount } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { enableButton } from '#framework/ui/kit/enableButton';
import { Tabs } from '#framework/ui/kit/Tabs';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { resolveSelfCanDeleteOrder } from '#games/restaurant/orders/resolveSelfCanDeleteOrder';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { openClearCrisisConfirmPopup } from '#games/restaurant/rivals/crisis/openClearCrisis';
import { RATING_FIT } from '#games/restaurant/rivals/look';
import { openRevengePopup } from '#games/restaurant/rivals/revenge/openRevengePopup';
import { showStars, toStars } from '#games/restaurant/rivals/stars';
import type { RatingCrisisOpenData } from './openRatingCrisisPopup';
import type { RatingTab, ReceivedReviewRow } from './RatingPanelLoader';
import { reviewRow, showReview } from './reviewRow';

const TAB_NODES = { received: 'TabRecv', sent: 'TabSent' } as const;
/** The list makes room for the crisis's warning. */
const LIST_HEIGHT = { crisis: 618, calm: 708 } as const;

/** The family's own rating: the reviews that it got and gave, revenge, and the way out of a crisis. */
export class RatingCrisisPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.ratingCrisisPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit = RATING_FIT;

  private _data: RatingCrisisOpenData = {};
  private _tab: RatingTab = 'received';

  override onOpen(data: RatingCrisisOpenData = {}): Promise<void> {
    this._data = data;
    this._showHeader();
    this._bindList();
    this._showTab(data.tab ?? 'received');
    componentIn(this.node, 'Tabs', Tabs).onPick = (name) => {
      if (name !== TAB_NODES[this._tab]) this._showTab(name === TAB_NODES.sent ? 'sent' : 'received');
    };
    enableButton(this.node, 'BtnClear', data.canClear ?? resolveSelfCanDeleteOrder(), 'gold');
    this.onTap('BtnClear', data.onClearCrisis ?? (() => this._askToClear()));
    this.onTap('BtnOk', () => {
      data.onOk?.();
      this.closeSelf();
    });
    return super.onOpen(data);
  }

  private _showHeader(): void {
    const { received = [], sent = [], todayCount = received.length, score } = this._data;
    write(this.node, 'LabScore', `${toStars(score)}星`);
    write(this.node, 'LabToday', toCount(todayCount));
    showStars(this.node, toStars(score));
    writeMarkup(this.node, 'RecvCount', `(共 <color=#FFDD29>${received.length}</color> 条)`);
    writeMarkup(this.node, 'SentCount', `(共 <color=#FFDD29>${sent.length}</color> 条)`);
  }

  private get _list(): ListView {
    return componentIn(this.node, 'Scroll', ListView);
  }

  private _bindList(): void {
    this._list.make = (index) => {
      const row = build(reviewRow);
      this.onTap(nodeIn(row, 'Revenge'), () => this._takeRevenge(this._data.received?.[index()]));
      return row;
    };
    this._list.show = (row, index) => {
      const review = this._data[this._tab]?.[index];
      if (review) showReview(row, review);
    };
  }

  private _showTab(tab: RatingTab): void {
    this._tab = tab;
    const showsCrisis = tab === 'received' && Boolean(this._data.crisis);
    const count = this._data[tab]?.length ?? 0;
    componentIn(this.node, 'Tabs', Tabs).select(TAB_NODES[tab]);
    setShown(this.node, 'CrisisTip', showsCrisis);
    setShown(this.node, 'FooterRecv', showsCrisis);
    setShown(this.node, 'FooterSent', !showsCrisis);
    setShown(this.node, 'Empty', count === 0);
    const frame = nodeIn(this.node, 'ListWrap');
    frame?.setSize(frame.width, showsCrisis ? LIST_HEIGHT.crisis : LIST_HEIGHT.calm);
    this._list.fill(count);
    void this._list.scrollToIndex(0);
  }

  private _takeRevenge(review?: ReceivedReviewRow): unknown {
    if (!review) return;
    if (this._data.onRevenge) return this._data.onRevenge(review);
    const { actorNick, clanName, avatarUrl, fromFamilyId, fromMemberId } = review;
    return openRevengePopup({ targetNick: actorNick, clanName, avatarUrl, fromFamilyId, fromMemberId });
  }

  private _askToClear(): Promise<unknown> {
    return openClearCrisisConfirmPopup({
      cost: toCount(this._data.crisisLockCost),
      onCleared: () => {
        if (!this.isClosing) this.closeSelf();
      },
    });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    RatingCrisisPopup: RatingCrisisPopup;
  }
}
