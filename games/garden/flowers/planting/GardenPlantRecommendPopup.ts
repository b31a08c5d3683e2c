import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { Sprite } from '#engine/view/Sprite';
import { yuan } from '#framework/core/helpers/format';
import { clamp } from '#framework/core/helpers/numbers';
import { onTone } from '#framework/ui/kit/specs';
import { write } from '#framework/ui/write';
import { PlantService } from '#games/garden/data/services/PlantService';
import type { PlotOpenData } from './GardenPlantImagePopupBase';
import { GardenSeedPopupBase } from './GardenSeedPopupBase';
import { readSeedRecommend, type SeedRecommendData } from './SeedRecommendData';
import { SEED_CARD, seedCard } from './seedCard';

/** Panels are this much higher than the cards in them. */
const BUILDING_ROOM = 216;
/** So many rows of needed flowers are seen at once. */
const MOST_ROWS = 2;
const PANEL_GAP = 8;
const ARROW_STEP = 140;
/** What the ribbon has room for; a longer header is scaled down. */
const HEADER_WIDTH = 540;

/** What an empty plot opens: the flowers that the next building needs, and the other seeds. */
export class GardenPlantRecommendPopup extends GardenSeedPopupBase {
  override prefabPath = 'prefab/daduzaru/popup/plantArea/GardenPlantRecommendPopup';
  private _data: SeedRecommendData = readSeedRecommend(null);

  override onLoad(): void {
    this._buildingList.set({
      make: (index) => this._makeSeedCard(seedCard, () => this._data.building_flowers[index()]!),
      show: (card, index) => this._drawBuildingCard(card, index),
    });
    this._otherList.set({
      make: (index) => this._makeSeedCard(seedCard, () => this._data.other_flowers[index()]!),
      show: (card, index) => {
        const flower = this._data.other_flowers[index]!;
        this._refreshSeedCard(card, flower, `${flower.owned_count}朵`);
      },
    });
    this.listen(this._otherList.node, 'scrolled', this._refreshArrows);
    this.onTap('OtherScrollLeft', () => this._scrollBy(-ARROW_STEP));
    this.onTap('OtherScrollRight', () => this._scrollBy(ARROW_STEP));
  }

  override async onOpen(data?: PlotOpenData): Promise<void> {
    this._takePlot(data);
    this._setupMaskInputBlocker();
    const answer = await PlantService.fetchSeedRecommend();
    if (this.isClosing) return;
    this._data = readSeedRecommend(answer);
    this._layOut();
    const opened = super.onOpen(data);
    this._buildingList.fill(this._data.building_flowers.length);
    this._otherList.fill(this._data.other_flowers.length);
    this._refreshArrows();
    await opened;
  }

  private get _buildingList(): ListView {
    return this.node.find('BuildingFlowerList')!.ensure(ListView);
  }

  private get _otherList(): ListView {
    return this.node.find('OtherFlowerList')!.ensure(ListView);
  }

  private _layOut(): void {
    const { building, building_flowers, other_flowers } = this._data;
    const { columns, gap } = this._buildingList;
    const rows = clamp(Math.ceil(building_flowers.length / columns), 1, MOST_ROWS);
    const upper = this.node.find('BuildingPanel')!;
    upper.active = building !== null;
    upper.height = BUILDING_ROOM + rows * (SEED_CARD[1] + gap[1]) - gap[1];
    const { height } = this.node.find('OtherPanel')!;
    this._getAnimationContentNode()!.height = height + (building ? upper.height + PANEL_GAP : 0);
    write(this.node, 'OtherSectionTitle', building ? '其他花种（已合成）' : '');
    for (const [index, slot] of this.node.find('EmptySlots')!.children.entries())
      slot.active = index >= other_flowers.length;
    this._drawHeader();
  }

  /** The title, and the building's red packet behind it, together in the middle. */
  private _drawHeader(): void {
    const { building } = this._data;
    const header = this.node.find('BuildingHeader')!;
    write(header, 'BuildingTitleLabel', building ? `当前建造：${building.name}` : '种花升级，解锁更多建筑');
    write(header, 'RedPacketAmountLabel', building ? `${yuan(building.redpacket_amount)}元` : '');
    const [title, icon, amount] = header.children as [Node, Node, Node];
    icon.active = building !== null;
    const width = title.width + (building ? 18 + icon.width + 2 + amount.width : 0);
    header.scale = Math.min(1, HEADER_WIDTH / width);
    title.x = (title.width - width) / 2;
    icon.x = title.x + title.width / 2 + 18 + icon.width / 2;
    amount.x = icon.x + icon.width / 2 + 2 + amount.width / 2;
  }

  private _drawBuildingCard(card: Node, index: number): void {
    const flower = this._data.building_flowers[index]!;
    this._refreshSeedCard(card, flower, `还差${flower.shortage_count}朵`);
    const tag = card.child('StatusTag')!;
    tag.active = true;
    const look = flower.canPlant ? 'plant' : 'synth';
    const path = `daduzaru/plantRecommend/garden_plant_recommend_tag_${look}`;
    tag.ensure(Sprite).frame = Game.running.assets.frame(path);
    const words = flower.canPlant ? onTone('种植', 'green', 24) : onTone('合成', 'gold', 24);
    tag.child('TagLabel')!.ensure(Label).set(words);
  }

  private _refreshArrows(): void {
    const { offset, maxOffset } = this._otherList.node.ensure(ScrollView);
    for (const [name, canScroll] of [
      ['OtherScrollLeft', offset > 0],
      ['OtherScrollRight', offset < maxOffset - 0.5],
    ] as const) {
      const arrow = this.node.find(name)!;
      arrow.active = maxOffset > 1;
      arrow.opacity = canScroll ? 255 : 90;
      arrow.ensure(Button).interactable = canScroll;
    }
  }

  private _scrollBy(distance: number): Promise<void> {
    const scroll = this._otherList.node.ensure(ScrollView);
    return scroll.scrollTo(scroll.offset + distance, 0.12);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenPlantRecommendPopup: GardenPlantRecommendPopup;
  }
}
