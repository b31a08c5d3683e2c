import { settledOrLate } from '#engine/scene/settledOrLate';
import { ScrollView } from '#engine/view/ScrollView';
import { latest } from '#framework/core/helpers/latest';
import { componentIn } from '#framework/ui/componentIn';
import { Tabs } from '#framework/ui/kit/Tabs';
import { write } from '#framework/ui/write';
import { type RestaurantCenter, RestaurantCenterApi } from '#games/restaurant/api/RestaurantCenterApi';
import { requestCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import type { MineCookingChange } from '#games/restaurant/core/MineCookingChange';
import { createDemoOrderItems } from '#games/restaurant/orders/DemoOrderItems';
import { releasedOrders } from '#games/restaurant/orders/OrderActions';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';
import { OrderPanelLoader } from '#games/restaurant/orders/OrderPanelLoader';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { applyRestaurantAudioVolume } from '#games/restaurant/sound/applyRestaurantAudioVolume';
import { LoadFirstPopupBase } from '#games/restaurant/ui/LoadFirstPopupBase';
import { isClaimable } from './isClaimable';
import { type OrderBoard, OrderBoardFlows } from './OrderBoardFlows';
import { OrderCenterBinder } from './OrderCenterBinder';
import { OrderFooterBinder } from './OrderFooterBinder';
import { OrderGridView } from './OrderGridView';
import type { OrderPopupOpenOptions } from './openOrderPopup';
import { reportOrderPageView } from './orderReports';

type OrderTab = OrderItem['tab'];

/** A list that was fetched before the viewer's order ended still shows it as theirs. */
const isCurrent = ({ id, isMine }: OrderItem) => !isMine || !releasedOrders.has(id);

/** The family's order board: today's figures, the viewer's own order, and the orders to claim. */
export class OrderPopup extends LoadFirstPopupBase implements OrderBoard {
  override prefabPath = RestaurantPrefabPaths.orderPopup;
  override requirePrefab = true;
  override maskOpacity = 153;
  /** The sign stands above the panel, and needs room too. */
  override panelFit = { height: 0.86, min: 1 };

  private readonly _flows = new OrderBoardFlows(this);
  private readonly _orderLoads = latest();
  private readonly _centerLoads = latest();
  private _options: OrderPopupOpenOptions = {};
  private _isLeader = false;
  /** Those of both tabs. */
  private _items: OrderItem[] = [];
  /** False while the valid orders could never be loaded. */
  private _isCountKnown = false;
  private _grid!: OrderGridView;
  private _tabs!: Tabs;
  private _center!: OrderCenterBinder;
  private _footer!: OrderFooterBinder;

  override onLoad(): void {
    this._grid = componentIn(this.node, 'OrderGrid', OrderGridView);
    this._grid.setCellClickHandler((item) => this._toggle(item));
    this._tabs = componentIn(this.node, 'Tabs', Tabs);
    this._tabs.onPick = (name) => this.setTab(name === 'TabAll' ? 'all' : 'expired');
    this._center = new OrderCenterBinder(this, () => this._flows.putBack(this._ownOrder));
    this._footer = new OrderFooterBinder(this, {
      claim: () => this._flows.claim(this._selected),
      delete: () => this._flows.delete(this._selected, this._isLeader),
    });
  }

  override async onOpen(options: OrderPopupOpenOptions = {}): Promise<void> {
    this._options = options;
    this.setLeaderRole(options.isLeader ?? false);
    const given = options.useDemo ? createDemoOrderItems() : [...(options.orders ?? [])];
    this._items = given;
    await this.hiddenWhile(
      Promise.all([
        options.useDemo || this._loadCenter(),
        given.length > 0 || this._loadOrders('订单加载失败'),
      ]),
    );
    if (this.isClosing) return;
    this._showCount();
    this.setTab(options.tab ?? 'all');
    reportOrderPageView();
    await super.onOpen(options);
  }

  setLeaderRole(isLeader: boolean): void {
    this._isLeader = isLeader;
    this._syncFooter();
  }

  /** Orders of the other tab can't be selected, so the grid drops the selection by itself. */
  setTab(tab: OrderTab): void {
    this._tabs.select(tab === 'all' ? 'TabAll' : 'TabExpired');
    this._grid.setData(this._items.filter((item) => item.tab === tab));
    this._syncFooter();
  }

  /** The shell asks the center whenever the viewer's order may have ended, and hands its answer on. */
  showCenter(center: RestaurantCenter): void {
    this._center.apply(center);
    const items = this._items.filter(isCurrent);
    if (items.length === this._items.length) return;
    this._items = items;
    this._updateTab();
  }

  /** The shell tells how the clock of the viewer's order goes on, whenever that has changed. */
  showClock(orderId: string, seconds: number, isPaused: boolean): void {
    this._center.showClock(orderId, seconds, isPaused);
  }

  async reload(): Promise<void> {
    if (this.isClosing) return;
    this._select(null);
    void this._loadCenter();
    // An answer that is late keeps the player from nothing, and shows when it comes.
    await settledOrLate(this._reloadOrders());
  }

  tellMineCooking(change: MineCookingChange): void {
    const { onMineCookingChange, useDemo } = this._options;
    if (!change.hasMine) {
      this._center.release(change.orderId);
      // The list's next answer may get lost as well, and the viewer's next put-back would mean this order again.
      this._items = this._items.filter(({ id }) => id !== change.orderId);
    }
    // The opener's callbacks end with the popup; the float button then asks the server.
    if (this.isClosing) requestCookFloatSync();
    else if (onMineCookingChange) onMineCookingChange(change);
    else if (!useDemo) requestCookFloatSync(change);
  }

  private get _selected(): OrderItem | undefined {
    return this._grid.data.find((item) => item.id === this._grid.selectedId && isClaimable(item));
  }

  private get _ownOrder(): OrderItem | undefined {
    return this._items.find((item) => item.claimed && item.isMine) ?? this._center.myOrder;
  }

  private async _loadCenter(): Promise<void> {
    const isLatest = this._centerLoads();
    const { data } = await RestaurantCenterApi.fetchCenter(resolveOrderSessionIds());
    if (this.isClosing || !data || !isLatest()) return;
    this._center.apply(data);
    applyRestaurantAudioVolume(data.audio);
    requestCookFloatSync();
  }

  private async _reloadOrders(): Promise<void> {
    if (!(await this._loadOrders('订单刷新失败'))) return;
    this._showCount();
    this._updateTab();
  }

  /** False if nothing came, or a newer load has begun; the items then stay as they were. */
  private async _loadOrders(whenFailed: string): Promise<boolean> {
    const isLatest = this._orderLoads();
    const { ok, all, expired, error, validListError } = await OrderPanelLoader.load();
    // Until there is any list, an older one is better than none.
    if (this.isClosing || (this._isCountKnown && !isLatest())) return false;
    if (!ok || validListError) this.showToast(error || validListError || whenFailed);
    if (!ok) return false;
    const valid = validListError ? this._items.filter((item) => item.tab === 'all') : all;
    this._isCountKnown ||= !validListError;
    this._items = [...valid, ...expired].filter(isCurrent);
    return true;
  }

  private _showCount(): void {
    const count = this._items.filter(isClaimable).length;
    write(this.node, 'CountNum', count);
    if (this._isCountKnown) this._options.onUnclaimedCountChange?.(count);
  }

  /** Sets the same tab again, but leaves the player their place in it. */
  private _updateTab(): void {
    const scroll = componentIn(this.node, 'OrderGrid', ScrollView);
    const { offset } = scroll;
    this.setTab(this._tabs.selected === 'TabAll' ? 'all' : 'expired');
    scroll.offset = offset;
  }

  private _toggle(item: OrderItem): void {
    if (this._flows.isBusy || !isClaimable(item)) return;
    this._select(item.id === this._grid.selectedId ? null : item.id);
  }

  private _select(id: string | null): void {
    this._grid.setSelectedId(id);
    this._syncFooter();
  }

  private _syncFooter(): void {
    const canDelete = this._isLeader && this._selected !== undefined;
    this._footer.apply({ canDelete, showDeleteTip: !this._isLeader });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    OrderPopup: OrderPopup;
  }
}
