import { Component } from '#engine/scene/Component';
import { EditBox } from '#engine/view/EditBox';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { Slider } from '#framework/ui/kit/Slider';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GrowthDirection } from '#games/garden/data/records/BuildingTypes';
import type {
  GardenWarehouseData,
  GardenWarehouseItem,
} from '#games/garden/data/records/GardenWarehouseData';
import { WarehouseService } from '#games/garden/data/services/WarehouseService';
import { showStock } from '#games/garden/ui/itemPictures';

interface SellItemEvents {
  cancel: () => void;
  sell: (quantity: number) => Promise<void>;
}

/** Asks how many of a flower to sell, and says what that brings. */
export class SellItemDialog extends Component {
  private _sellDialogItem!: GardenWarehouseItem;
  private _data: GardenWarehouseData | null = null;
  private _sellQuantity = 1;

  setup(item: GardenWarehouseItem, data: GardenWarehouseData | null, events: SellItemEvents): void {
    this._sellDialogItem = item;
    this._data = data;
    const { node } = this;
    const { name, count, unit_sell_price = 0 } = item;
    write(node, 'ItemNameLabel', name);
    write(node, 'UnitPriceLabel', `单价：${unit_sell_price}`);
    write(node, 'MinLabel', count > 0 ? 1 : 0);
    write(node, 'MaxLabel', count);
    write(node, 'StockLabel', `当前库存：${count}`);
    showStock(node, item);

    onTap(this, node.child('CancelButton'), events.cancel);
    onTap(this, node.child('ConfirmButton'), () => events.sell(this._sellQuantity));
    onTap(this, node.find('MinusButton'), () => this._setQuantity(this._sellQuantity - 1));
    onTap(this, node.find('PlusButton'), () => this._setQuantity(this._sellQuantity + 1));
    this.listen(node.find('SellQuantityEditBox')!, 'text-ended', (text) =>
      this._setQuantity(Number(text.replace(/\D/g, '') || 1)),
    );
    this._slider.onSlide = (share) => this._setQuantity(Math.round(share * this._most));
    this._setQuantity(1);
  }

  private get _most(): number {
    return Math.max(1, this._sellDialogItem.count);
  }

  private get _slider(): Slider {
    return componentIn(this.node, 'Slider', Slider);
  }

  private _setQuantity(wanted: number): void {
    const quantity = clamp(wanted, 1, this._most);
    this._sellQuantity = quantity;
    const { node, _data: data } = this;
    node.find('SellQuantityEditBox')!.ensure(EditBox).text = String(quantity);
    const unitPrice = this._sellDialogItem.unit_sell_price ?? 0;
    const reward = WarehouseService.calcSellRewardPreview(unitPrice, quantity, data);
    const { growthDirection, coreBonusPercent } = WarehouseService.resolveSellGrowthMeta(data);
    write(node, 'BaseRewardValueLabel', reward.baseReward);
    write(node, 'BonusRewardTitleLabel', `繁荣花园加成 ${coreBonusPercent}%`);
    write(node, 'BonusRewardValueLabel', reward.bonusReward);
    write(node, 'TotalRewardValueLabel', reward.totalReward);
    const isProsperous = growthDirection === GrowthDirection.Prosperity;
    setShown(node, 'BonusRewardLine', isProsperous);
    // Without the bonus line, the other two close the gap.
    node.find('BaseRewardLine')!.y = isProsperous ? 68 : 40;
    node.find('TotalRewardLine')!.y = isProsperous ? -64 : -38;
    this._slider.share = quantity / this._most;
  }
}
