import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { App } from '#framework/core/App';
import { write } from '#framework/ui/write';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { type GardenPlot, GardenPlotStatus, SpeedupPropId } from '#games/garden/data/records/GardenTypes';
import type { GardenWarehouseItem } from '#games/garden/data/records/GardenWarehouseData';
import { PlantService } from '#games/garden/data/services/PlantService';
import { WarehouseService } from '#games/garden/data/services/WarehouseService';
import { dataCenter } from '#games/garden/models';
import { GardenLandDragController } from '#games/garden/scene/plots/GardenLandDragController';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import type { ResourceTaskDialogOpenData } from '#games/garden/tasks/ResourceTaskDialogOpenData';
import { showFlower } from '#games/garden/ui/itemPictures';
import { GardenPlantImagePopupBase, type PlotOpenData } from './GardenPlantImagePopupBase';

interface SpeedCard {
  nodeName: string;
  propId: SpeedupPropId;
  fallbackName: string;
  /** Names the card's picture among those of the warehouse. */
  iconResource: string;
}

export const SPEED_CARD_CONFIGS: readonly SpeedCard[] = [
  {
    nodeName: 'SpeedItem5Min',
    propId: SpeedupPropId.Min5,
    fallbackName: '5分钟加速卡',
    iconResource: 'garden_warehouse_prop_speed_5min',
  },
  {
    nodeName: 'SpeedItem15Min',
    propId: SpeedupPropId.Min15,
    fallbackName: '15分钟加速卡',
    iconResource: 'garden_warehouse_prop_speed_15min',
  },
  {
    nodeName: 'SpeedItemInstant',
    propId: SpeedupPropId.Immediate,
    fallbackName: '立即成熟卡',
    iconResource: 'garden_warehouse_prop_speed_instant',
  },
];

/** What a growing plot opens: how long it still takes, and the cards that shorten that. Closes when it is ripe. */
export class GardenPlantDetailPopup extends GardenPlantImagePopupBase {
  override prefabPath = 'prefab/daduzaru/popup/plantArea/GardenPlantDetailPopup';
  private _submitting = false;
  private _propInventoryLoaded = false;
  private _propItemsById = new Map<number, GardenWarehouseItem>();

  override onLoad(): void {
    for (const card of SPEED_CARD_CONFIGS) this._bindSpeedCard(this.node.find(card.nodeName)!, card);
    const { garden } = dataCenter();
    this.listenModel(garden, 'garden:plotUpdated', this._takeOver);
    this.listenModel(garden, 'garden:updated', ({ plots }) => plots.forEach(this._takeOver, this));
    this.every(1, () => this._refreshTime());
  }

  override async onOpen(data?: PlotOpenData & { name?: string }): Promise<void> {
    this._takePlot(data);
    const { cropName, flowerId, flowerMatureUrl } = this._plot ?? {};
    write(this.node, 'TitleLabel', data?.name || cropName || (flowerId ? `花种 ${flowerId}` : ''));
    showFlower(this.node.find('FlowerPlate')!, flowerMatureUrl);
    this._refreshTime();
    // The flower may have been ripe already.
    if (this.isClosing) return;
    await super.onOpen(data);
    if (!this.isClosing && (await this._loadPropInventory())) this._refreshTime();
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('use_speed_card');
  }

  /** 0 also while the cards aren't known. */
  getSpeedPropCount(propId: SpeedupPropId): number {
    return this._propItemsById.get(propId)?.count ?? 0;
  }

  private _bindSpeedCard(node: Node, card: SpeedCard): void {
    if (card.propId === SpeedupPropId.Min5)
      node.ensure(GuideTarget).setTargetKey('popup.plantDetail.speed5MinButton');
    this._bindCard(node, {
      tap: () => this._onSpeedClicked(card),
      canDrag: () => this._canUse && this.getSpeedPropCount(card.propId) > 0,
      drag: (touchId, start) => {
        const payload = {
          propId: card.propId,
          propName: this._nameOf(card),
          iconResource: card.iconResource,
          iconUrl: this._propItemsById.get(card.propId)?.image_url ?? '',
          remaining: this.getSpeedPropCount(card.propId),
        };
        GardenLandDragController.instance?.begin('speed', payload, touchId, start, { isInPopup: true });
        this.closeSelf();
      },
    });
  }

  private get _canUse(): boolean {
    return this._propInventoryLoaded && !this._submitting && !this.isClosing;
  }

  private _nameOf({ propId, fallbackName }: SpeedCard): string {
    return this._propItemsById.get(propId)?.name || fallbackName;
  }

  private _takeOver(plot: GardenPlot): void {
    if (this.isClosing || plot.index !== this._plot?.index) return;
    this._plot = plot;
    this._refreshTime();
  }

  private _refreshTime(): void {
    if (!this._plot || this.isClosing) return;
    const { matureAt = 0, status } = this._plot;
    const left = Math.max(0, matureAt - GardenTimeUtil.now());
    write(this.node, 'TimeLabel', GardenTimeUtil.formatRemainSec(left));
    for (const { nodeName } of SPEED_CARD_CONFIGS)
      this.node.find(nodeName)!.ensure(Button).interactable = this._canUse && left > 0;
    // The server may call the flower ripe while a slow clock here still counts.
    const isRipe = status === GardenPlotStatus.CanHarvest || (left === 0 && matureAt > 0);
    if (!isRipe || this._landId <= 0) return;
    // Before the change below, whose event would otherwise call this method again.
    this.closeSelf();
    if (status === GardenPlotStatus.Planted) {
      const ripe = { status: GardenPlotStatus.CanHarvest, remainingTime: undefined };
      dataCenter().garden.updatePlot(this._landId, ripe);
    }
  }

  /** False when there is nothing new to show. */
  private async _loadPropInventory(): Promise<boolean> {
    const props = await WarehouseService.fetchPropAll();
    if (!props || this.isClosing) return false;
    this._propItemsById = new Map(props.map((prop) => [prop.prop_id ?? 0, prop]));
    this._propInventoryLoaded = true;
    for (const card of SPEED_CARD_CONFIGS) {
      const node = this.node.find(card.nodeName)!;
      node.active = true;
      write(node, 'CardNameLabel', this._nameOf(card));
      write(node, 'CardCountLabel', `×${this.getSpeedPropCount(card.propId)}`);
    }
    return true;
  }

  private async _onSpeedClicked(card: SpeedCard): Promise<void> {
    if (!this._canUse || this._landId <= 0) return;
    const count = this.getSpeedPropCount(card.propId);
    if (count === 0) {
      this._openPropTasks(card);
      this.closeSelf();
      return;
    }
    if (!(count > 0)) return;
    this._submitting = true;
    this._refreshTime();
    const land = await PlantService.useProp(this._landId, card.propId);
    this._submitting = false;
    // Its new time has reached the garden already, and may have closed the popup.
    if (this.isClosing) return;
    if (land) await this._loadPropInventory();
    this._refreshTime();
  }

  private _openPropTasks(card: SpeedCard): void {
    const prop = this._propItemsById.get(card.propId);
    const resourceName = this._nameOf(card);
    const resource: ResourceTaskDialogOpenData = {
      resourceType: 'prop',
      id: prop?.shop_id ?? card.propId,
      resourceName,
      ownedCount: 0,
      iconResource: prop?.imageResource || card.iconResource,
      iconUrl: prop?.image_url,
      description: `${resourceName}可通过完成资源任务获取。`,
    };
    void App.instance.uiManager.open('ResourceTaskDialog', resource);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenPlantDetailPopup: GardenPlantDetailPopup;
  }
}
