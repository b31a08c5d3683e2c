import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { build, type NodeSpec } from '#engine/view/build';
import { Pin } from '#engine/view/Pin';
import { ScrollView } from '#engine/view/ScrollView';
import { GFM } from '#framework/core/GFM';
import { latest } from '#framework/core/helpers/latest';
import { componentIn } from '#framework/ui/componentIn';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { Toast } from '#framework/ui/Toast';
import { RestaurantFishApi } from '#games/restaurant/api/RestaurantFishApi';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { RESTAURANT_ROOM_DISPLAYED } from '#games/restaurant/session/sessionEvents';
import { buildFishBagQuery } from './FishBagQuery';
import { FishGridView } from './FishGridView';
import { type FishItem, mapFishBagList, sortFishBagList } from './FishItem';
import { FishToolbarView } from './FishToolbarView';

const FLOATS_WIDTH = 142;

/**
 * The viewer's fish bag, in the sheet's fish tab. It asks the server whenever it is shown or its toolbar changes, and
 * when the player may be back from fishing.
 */
export class FishPanelView extends Component {
  /** Built at the first showing, so that the room starts without their pictures. */
  parts: readonly NodeSpec[] = [];

  private readonly _fetches = latest();
  /** Whether the grid shows fish, and those that the toolbar asks for. */
  private _hasFish = false;
  private _floatsSide: 'left' | 'right' = 'right';

  get toolbar(): FishToolbarView {
    return componentIn(this.node, 'FishToolbar', FishToolbarView);
  }

  get grid(): FishGridView {
    return componentIn(this.node, 'FishGrid', FishGridView);
  }

  override onLoad(): void {
    for (const part of this.parts) this.node.addChild(build(part));
    this.keepClearOf(this._floatsSide);
    onTap(this, this.node.find('BtnGoFish'), RestaurantBridge.goFishingRecommend);
    this.toolbar.setEventHandler(({ type }) => {
      if (type !== 'searchMode') void this.reload();
    });
    // The player may be back from the host's fishing page, which hides the game's page or only covers it.
    this.listen(Game.running, 'show', () => this.refresh());
    this.listen(GFM.EventMgr, RESTAURANT_ROOM_DISPLAYED, () => this.refresh());
  }

  override onEnable(): void {
    void this.reload();
  }

  /** Leaves this side of the grid to the floating buttons, which would cover a column of cards. */
  keepClearOf(side: 'left' | 'right'): void {
    this._floatsSide = side;
    const [left, right] = side === 'left' ? [FLOATS_WIDTH, 8] : [8, FLOATS_WIDTH];
    const pin = this.node.child('FishShelf')?.ensure(Pin);
    pin?.set({ left, right }).align();
  }

  /** Does nothing while the panel is hidden: its next showing fetches anyway. */
  async reload(): Promise<void> {
    this._hasFish = false;
    await this.refresh();
  }

  /** As `reload`, for news that the player didn't ask for: it leaves them their place, and the bag if it fails. */
  async refresh(): Promise<void> {
    if (!this.node.activeInHierarchy) return;
    const isLatest = this._fetches();
    const { filter, sortOrder, searchKeyword } = this.toolbar;
    const bag = await RestaurantFishApi.fetchBag(buildFishBagQuery(filter, sortOrder, searchKeyword));
    if (!this.isValid || !isLatest() || (this._hasFish && !bag.ok)) return;
    const scroll = componentIn(this.node, 'FishGrid', ScrollView);
    const offset = this._hasFish ? scroll.offset : 0;
    this.setItems(sortFishBagList(mapFishBagList(bag.list), sortOrder));
    scroll.offset = offset;
    if (bag.ok) return;
    // The bag may well be full, so nobody is sent fishing.
    setShown(this.node, 'FishEmptyOverlay', false);
    Toast.show(bag.error || '鱼库加载失败');
  }

  setItems(items: readonly FishItem[]): void {
    this._hasFish = items.some(({ stock }) => stock > 0);
    this.grid.setData(items);
    setShown(this.node, 'FishEmptyOverlay', !this._hasFish);
  }
}
