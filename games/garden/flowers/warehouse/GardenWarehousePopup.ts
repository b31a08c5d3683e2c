import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import { componentIn } from '#framework/ui/componentIn';
import { Tabs } from '#framework/ui/kit/Tabs';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GARDEN_BAG_REFRESHED_EVENT } from '#games/garden/data/model/GardenModel';
import type {
  GardenWarehouseData,
  GardenWarehouseItem,
} from '#games/garden/data/records/GardenWarehouseData';
import { WarehouseService } from '#games/garden/data/services/WarehouseService';
import { dataCenter } from '#games/garden/models';
import type { ResourceTaskDialogOpenData } from '#games/garden/tasks/ResourceTaskDialogOpenData';
import { GardenFullScreenPopup } from '#games/garden/ui/GardenFullScreenPopup';
import { showStock } from '#games/garden/ui/itemPictures';
import { SellItemDialog } from './SellItemDialog';
import { warehouseSlot } from './warehouseCard';

/** By the names of their buttons, which list each tab shows. */
const TABS = { FlowerTab: 'flowers', FragmentTab: 'fragments', PropTab: 'props' } as const;
type Tab = keyof typeof TABS;

const _CACHE_TTL_MS = 5000;

/** What the last opening knew, so that a quick return needs no request. */
let remembered: { data: GardenWarehouseData; at: number } | null;
eachProgram(() => {
  remembered = null;
});

function remember(data: GardenWarehouseData | null): void {
  remembered = data && { data, at: performance.now() };
}

/** What the owner has in store. Flowers are sold here. */
export class GardenWarehousePopup extends GardenFullScreenPopup {
  override prefabPath = 'prefab/daduzaru/popup/warehouse/GardenWarehousePopup';
  protected override readonly _fullScreenSource = 'warehouse';
  protected override readonly _titleKey = 'daduzaru_warehouse_title';

  private _warehouseData: GardenWarehouseData | null = null;
  private _activeTab: Tab = 'FlowerTab';
  private _selectedItemIndex = 0;
  private _sellSubmitting = false;

  override onLoad(): void {
    super.onLoad();
    this.listenModel(dataCenter().garden, GARDEN_BAG_REFRESHED_EVENT, this._replaceBag);
    componentIn(this.node, 'WarehouseTabs', Tabs).onPick = (tab) => this._showTab(tab as Tab);
    this.onTap('DetailButton', () => this._useSelected());
    this._list.set({
      make: (index) => {
        const slot = build(warehouseSlot);
        this.onTap(slot.child('WarehouseItem'), () => this._select(index()));
        return slot;
      },
      show: (slot, index) => this._drawSlot(slot, index),
    });
    this._showTab(this._activeTab);
  }

  override async onOpen(data?: { warehouseData?: GardenWarehouseData }): Promise<void> {
    await super.onOpen(data);
    const warehouseData = data?.warehouseData ?? (await this._loadBag());
    if (warehouseData && this.isValid) this.refresh(warehouseData);
  }

  refresh(data: GardenWarehouseData): void {
    this._warehouseData = data;
    this._showTab(this._activeTab);
  }

  private get _list(): ListView {
    return this.node.find('WarehouseGrid')!.ensure(ListView);
  }

  private get _items(): readonly GardenWarehouseItem[] {
    return this._warehouseData?.[TABS[this._activeTab]] ?? [];
  }

  private async _loadBag(): Promise<GardenWarehouseData | null> {
    if (remembered && performance.now() - remembered.at < _CACHE_TTL_MS) return remembered.data;
    const bag = await WarehouseService.fetchBag();
    if (bag) remember(bag);
    return bag;
  }

  private _showTab(tab: Tab): void {
    this._activeTab = tab;
    this._selectedItemIndex = 0;
    this._list.fill(this._items.length > 0 ? this._countSlots() : 0);
    this._list.node.ensure(ScrollView).offset = 0;
    this._drawDetail();
  }

  /** Empty slots fill the last row and the rest of the view, so that a small stock doesn't leave a blank sheet. */
  private _countSlots(): number {
    const { node, cell, gap, columns } = this._list;
    const rowsInView = Math.round(node.height / (cell[1] + gap[1]));
    return columns * Math.max(rowsInView, Math.ceil(this._items.length / columns));
  }

  private _select(index: number): void {
    const former = this._selectedItemIndex;
    this._selectedItemIndex = index;
    for (const changed of [former, index]) this._list.refresh(changed);
    this._drawDetail();
  }

  private _drawSlot(slot: Node, index: number): void {
    const item = this._items[index];
    const card = slot.child('WarehouseItem')!;
    card.active = item !== undefined;
    if (!item) return;
    write(card, 'ItemNameLabel', item.name);
    write(card, 'ItemCountLabel', `x${item.count}`);
    setShown(card, 'SelectedBg', index === this._selectedItemIndex);
    showStock(card, item);
  }

  private _drawDetail(): void {
    const item = this._items[this._selectedItemIndex];
    const panel = this.node.find('WarehouseDetailPanel')!;
    panel.active = item !== undefined;
    setShown(this.node, 'EmptyHint', this._warehouseData !== null && !item);
    if (!item) return;
    write(panel, 'DetailNameLabel', item.name);
    write(panel, 'DetailCountLabel', `拥有数量： x${item.count}`);
    write(panel, 'DetailDescLabel', item.desc);
    write(panel, 'DetailSourceLabel', item.source);
    write(panel.find('DetailButton')!, 'Label', item.actionText);
    showStock(panel, item);
  }

  private _useSelected(): unknown {
    const item = this._items[this._selectedItemIndex];
    if (item?.type === 'flower') return this._openSellDialog(item);
    return item && App.instance.uiManager.open('ResourceTaskDialog', resourceOf(item));
  }

  private async _openSellDialog(item: GardenWarehouseItem): Promise<void> {
    this._closeDialog();
    const shown = this._warehouseData;
    const enriched = shown && (await WarehouseService.ensureWarehouseGrowthMeta(shown));
    if (!this.isValid) return;
    if (shown === this._warehouseData) this._warehouseData = enriched;
    const dialog = await this._openDialog('prefab/daduzaru/popup/warehouse/innerDialog/SellItemDialog');
    if (!dialog) return;
    dialog.ensure(SellItemDialog).setup(item, this._warehouseData, {
      cancel: () => this._closeDialog(),
      sell: (quantity) => this._sell(item, quantity),
    });
    await this.playInnerDialogScaleOpenAnim(dialog);
  }

  /** One sale at a time, even if its dialog is closed and another opened while the server thinks. */
  private async _sell(item: GardenWarehouseItem, quantity: number): Promise<void> {
    if (this._sellSubmitting) return;
    if (item.flower_id) {
      this._sellSubmitting = true;
      const sale = await WarehouseService.sellFlower(item.flower_id, quantity);
      this._sellSubmitting = false;
      if (!sale) return;
      this._applySale(item, sale.sold_count);
    }
    this._closeDialog();
  }

  /** Also when the popup has been closed meanwhile: the next opening must not offer what was sold. */
  private _applySale({ flower_id }: GardenWarehouseItem, sold: number): void {
    const data = this._warehouseData;
    if (!data?.flowers.some((flower) => flower.flower_id === flower_id)) return;
    const flowers = data.flowers
      .map((flower) => (flower.flower_id === flower_id ? { ...flower, count: flower.count - sold } : flower))
      .filter((flower) => flower.flower_id !== flower_id || flower.count > 0);
    const left = { ...data, flowers };
    remember(left);
    if (this.isValid) this.refresh(left);
  }

  private _replaceBag(bag: GardenWarehouseData | null): void {
    remember(bag);
    if (bag) this.refresh(bag);
    else this._closeDialog();
  }
}

/** What the dialog of resource tasks needs to know of a fragment or a prop. */
function resourceOf(item: GardenWarehouseItem): ResourceTaskDialogOpenData {
  const isFragment = item.type === 'seedFragment';
  return {
    resourceType: isFragment ? 'fragment' : 'prop',
    id: isFragment ? (item.resourceTaskId ?? item.id) : (item.shop_id ?? item.prop_id),
    resourceName: item.name,
    ownedCount: item.count,
    iconResource: item.imageResource,
    iconUrl: item.image_url,
    description: `${item.name}可通过完成资源任务获取。`,
  };
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenWarehousePopup: GardenWarehousePopup;
  }
}
