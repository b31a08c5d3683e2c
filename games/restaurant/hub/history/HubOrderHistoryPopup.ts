import { build, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { recordsOf } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { RestaurantHubApi } from '#games/restaurant/api/RestaurantHubApi';
import type { HubHistoryOpenData } from '#games/restaurant/hub/openHub';
import { restaurantLog } from '#games/restaurant/projectDef';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { demoHistory } from './demoHistory';
import { HubHistoryCell } from './HubHistoryCell';
import { type HubHistoryOrder, readHistoryOrder } from './HubHistoryOrder';

declare module '#framework/ui/screens' {
  interface Screens {
    HubOrderHistoryPopup: HubOrderHistoryPopup;
  }
}

/** How near the end of the list the next page is asked for. */
const PAGING_MARGIN = 80;

/** The orders that the viewer has finished, fetched page by page as the list is scrolled. */
export class HubOrderHistoryPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.hubOrderHistoryPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit = { height: 0.86, max: 1.2 };
  cell: NodeSpec = { name: 'HubHistoryCell' };

  private _items: readonly HubHistoryOrder[] = [];
  private _page = 0;
  private _hasMore = true;
  private _loading = false;

  override onLoad(): void {
    const list = this._list;
    list.make = () => build(this.cell);
    list.show = (node, index) => node.ensure(HubHistoryCell).bind(this._items[index]!);
    this.listen(list.node, 'scrolled', () => this._onScrolling());
  }

  /** The window comes with its first page. Until then there is only the mask, whose tap gives up. */
  override async onOpen(data?: HubHistoryOpenData): Promise<void> {
    setShown(this.node, 'Content', false);
    this._setupMaskInputBlocker();
    if (data?.useDemo === true) this._append(demoHistory(), false);
    else await this._loadNextPage();
    if (!this.isClosing) await super.onOpen(data);
  }

  private get _list(): ListView {
    return componentIn(this.node, 'Scroll', ListView);
  }

  private _onScrolling(): void {
    const { offset, maxOffset } = componentIn(this.node, 'Scroll', ScrollView);
    if (maxOffset > 0 && offset > maxOffset - PAGING_MARGIN) void this._loadNextPage();
  }

  /** A page that fails is asked for again at the next scroll. */
  private async _loadNextPage(): Promise<void> {
    const { familyId, memberId } = resolveOrderSessionIds();
    if (this._loading || !this._hasMore || !familyId || !memberId) return;
    this._loading = true;
    const answer = await RestaurantHubApi.fetchOrderHistory({ familyId, memberId, page: this._page + 1 });
    if (this.isClosing) return;
    if (!answer.ok) restaurantLog('[HubOrderHistoryPopup] fail', answer.error);
    else this._append(recordsOf(answer.data, 'list').map(readHistoryOrder), answer.data.has_more === true);
    this._loading = false;
  }

  /** Each page shows the list from its top again. */
  private _append(orders: readonly HubHistoryOrder[], hasMore: boolean): void {
    this._page++;
    this._hasMore = hasMore;
    this._items = [...this._items, ...orders];
    setShown(this.node, 'Watermark', this._items.length === 0);
    this._list.fill(this._items.length);
    void this._list.scrollToIndex(0);
  }
}
