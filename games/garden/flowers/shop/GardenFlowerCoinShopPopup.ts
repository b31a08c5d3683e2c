import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { clamp } from '#framework/core/helpers/numbers';
import { toneInk } from '#framework/ui/kit/specs';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type {
  GardenFlowerCoinShopData,
  GardenShopItem,
} from '#games/garden/data/records/GardenFlowerCoinShopData';
import { ShopService } from '#games/garden/data/services/ShopService';
import { dataCenter } from '#games/garden/models';
import type { ResourceTaskDialogOpenData } from '#games/garden/tasks/ResourceTaskDialogOpenData';
import { GardenFullScreenPopup } from '#games/garden/ui/GardenFullScreenPopup';
import { showWare } from '#games/garden/ui/itemPictures';
import { shopRow } from './shopRow';
import { canBuy, describeWare, largestQuantity } from './shopRules';

/** Room for a section's heading, at the top of the list and below another section. */
const HEADROOM = { first: 73, later: 112 };
/** Outlines the words of a button that has lost its colour. */
const GREY_INK = '#7b8193';

/** Sells seed fragments and speed-up cards for flower coins. */
export class GardenFlowerCoinShopPopup extends GardenFullScreenPopup {
  override prefabPath = 'prefab/daduzaru/popup/flowerCoinShop/GardenFlowerCoinShopPopup';
  protected override readonly _fullScreenSource = 'shop';
  protected override readonly _titleKey = 'daduzaru_flower_coin_shop_title';

  /** Both sections, one after the other; each begins at an index in `_headings`. */
  private _items: GardenShopItem[] = [];
  private readonly _headings = new Map<number, string>();
  /** Null before the shop is known. */
  private _balance: number | null = null;
  /** What the player chose, by `shop_item_id`; one of each at first. */
  private readonly _quantityByItemKey = new Map<number, number>();
  private readonly _purchasingItemIds = new Set<number>();

  override onLoad(): void {
    super.onLoad();
    // Not only to the balance's own event: a load, which corrects a balance that came late, has none.
    this.listenModel(dataCenter().garden, 'garden:updated', ({ resource }) =>
      this._applyBalance(resource.flowerCoin),
    );
    this.onTap('BalanceLine', () => this._openCoinTasks());
    this._list.set({
      headroom: (index) => (this._headings.has(index) ? HEADROOM[index === 0 ? 'first' : 'later'] : 0),
      make: (index) => this._makeRow(index),
      show: (row, index) => this._refreshShopItem(row, index),
    });
  }

  override async onOpen(data?: unknown): Promise<void> {
    await super.onOpen(data);
    this._refreshIfAny(await ShopService.fetchShop());
  }

  /** Shows the shop anew, with one of each item chosen. */
  refresh({ current, seedFragments, speedItems }: GardenFlowerCoinShopData): void {
    this._items = [...seedFragments, ...speedItems];
    this._headings.clear();
    if (speedItems.length > 0) this._headings.set(seedFragments.length, '加速道具');
    if (seedFragments.length > 0) this._headings.set(0, '种子碎片');
    this._quantityByItemKey.clear();
    this._balance = current;
    write(this.node, 'BalanceLabel', current);
    this._list.fill(this._items.length);
  }

  private get _list(): ListView {
    return this.node.find('ShopGrid')!.ensure(ListView);
  }

  private _refreshIfAny(shop: GardenFlowerCoinShopData | null): void {
    if (shop && this.isValid) this.refresh(shop);
  }

  private _makeRow(index: () => number): Node {
    const row = build(shopRow);
    const item = () => this._items[index()]!;
    this.onTap(row.find('ItemPlate'), () => this._openDetail(item()));
    this.onTap(row.find('MinusButton'), () => this._onQuantityButtonClick(item(), -1));
    this.onTap(row.find('PlusButton'), () => this._onQuantityButtonClick(item(), 1));
    // Not waited for: by the time of the answer the row may show another item, which must be free to buy.
    this.onTap(row.find('BuyButton'), () => void this._purchaseShopItem(item()));
    return row;
  }

  private _refreshShopItem(row: Node, index: number): void {
    const item = this._items[index]!;
    const { name, price, purchased, dailyLimit, sold_out, shop_item_id } = item;
    const quantity = this._quantityOf(item);
    const isAffordable = canBuy(item, quantity, this._balance ?? 0);
    write(row, 'ItemNameLabel', name);
    write(row, 'PriceLabel', price);
    write(row, 'LimitLabel', dailyLimit > 0 ? `今日已购 ${purchased}/${dailyLimit}` : '');
    write(row, 'QuantityLabel', quantity);
    write(row, 'SectionTitle', this._headings.get(index) ?? '');
    setShown(row, 'Heading', this._headings.has(index));
    setShown(row, 'Garland', index > 0);
    showWare(row, item);

    const button = row.child('BuyButton')!;
    const text = sold_out || isAffordable ? '购买' : '获取';
    const outline = { color: isAffordable ? toneInk.gold : GREY_INK, width: 4 };
    button.child('Label')?.ensure(Label).set({ text, outline });
    button.ensure(Sprite).grey = !isAffordable;
    button.scale = isAffordable ? 1 : 0.98;
    button.ensure(Button).interactable = !sold_out && !this._purchasingItemIds.has(shop_item_id);
  }

  private _quantityOf({ shop_item_id }: GardenShopItem): number {
    return this._quantityByItemKey.get(shop_item_id) ?? 1;
  }

  private _onQuantityButtonClick(item: GardenShopItem, by: number): void {
    const most = largestQuantity(item, this._balance ?? 0);
    this._quantityByItemKey.set(item.shop_item_id, clamp(this._quantityOf(item) + by, 1, most));
    this._redraw(item.shop_item_id);
  }

  private _redraw(itemId: number): void {
    this._list.refresh(this._items.findIndex(({ shop_item_id }) => shop_item_id === itemId));
  }

  private async _purchaseShopItem(item: GardenShopItem): Promise<void> {
    const { shop_item_id: id, sold_out } = item;
    const quantity = this._quantityOf(item);
    if (!canBuy(item, quantity, this._balance ?? 0)) {
      if (!sold_out) await this._openCoinTasks();
      return;
    }
    if (this._purchasingItemIds.has(id)) return;
    this._purchasingItemIds.add(id);
    this._redraw(id);
    const purchase = await ShopService.purchaseItem(id, quantity);
    this._purchasingItemIds.delete(id);
    if (!this.isValid) return;
    if (purchase) {
      const { today_purchased = item.purchased, daily_limit = item.dailyLimit } = purchase.new_limits ?? {};
      const bought = { ...item, purchased: today_purchased, dailyLimit: daily_limit };
      this._items = this._items.map((other) => (other.shop_item_id === id ? bought : other));
      this._applyBalance(purchase.new_balance ?? dataCenter().garden.homeData?.resource.flowerCoin ?? 0);
      this._onQuantityButtonClick(bought, 0);
    } else {
      this._redraw(id);
      // The server knows better what there is and what it costs.
      void ShopService.refetchShop().then((shop) => this._refreshIfAny(shop));
    }
  }

  /** What can be bought depends on the balance, wherever the coins came from or went. */
  private _applyBalance(balance: number): void {
    write(this.node, 'BalanceLabel', balance);
    if (this._balance === null) return;
    this._balance = balance;
    this._items = this._items.map((item) => {
      const sold_out = ShopService._isSoldOut(item.dailyLimit, item.purchased);
      return { ...item, sold_out, canBuy: !sold_out && balance >= item.price };
    });
    const list = this._list;
    for (const [index, { shop_item_id }] of this._items.entries())
      if (!this._purchasingItemIds.has(shop_item_id)) list.refresh(index);
  }

  private async _openDetail(item: GardenShopItem): Promise<void> {
    const name = item.type === 'seedFragment' ? 'SeedFragmentDialog' : 'SpeedItemDialog';
    const dialog = await this._openDialog(`prefab/daduzaru/popup/flowerCoinShop/innerDialog/${name}`);
    if (!dialog) return;
    write(dialog, 'ItemNameLabel', item.name);
    write(dialog, 'DescriptionLabel', describeWare(item));
    showWare(dialog, item);
    this.onTap(dialog.child('ConfirmButton'), () => this._closeDialog());
    await this.playInnerDialogScaleOpenAnim(dialog);
  }

  private async _openCoinTasks(): Promise<void> {
    const resource: ResourceTaskDialogOpenData = {
      resourceType: 'flower_coin',
      resourceName: '花朵币',
      ownedCount: this._balance ?? dataCenter().garden.homeData?.resource.flowerCoin ?? 0,
      iconResource: 'garden_flower_coin',
      description: '花朵币可通过完成资源任务获取。',
    };
    await App.instance.uiManager.open('ResourceTaskDialog', resource);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenFlowerCoinShopPopup: GardenFlowerCoinShopPopup;
  }
}
