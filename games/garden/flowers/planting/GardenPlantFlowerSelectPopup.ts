import { ListView } from '#engine/view/ListView';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import type { PlotOpenData } from './GardenPlantImagePopupBase';
import { fetchUnlockedSeeds, type GardenSeedListItem } from './GardenSeedListItem';
import { GardenSeedPopupBase } from './GardenSeedPopupBase';
import { smallSeedCard } from './seedCard';

/** Lets the owner choose among the seeds there are, those with the fewest flowers in store first. */
export class GardenPlantFlowerSelectPopup extends GardenSeedPopupBase {
  static readonly imageConfig = { resourceName: 'garden_plant_flower_select_bg', width: 720, height: 360 };

  override prefabPath = 'prefab/daduzaru/popup/plantArea/GardenPlantFlowerSelectPopup';
  private _seeds: GardenSeedListItem[] = [];

  override onLoad(): void {
    this._list.set({
      make: (index) => this._makeSeedCard(smallSeedCard, () => this._seeds[index()]!),
      show: (card, index) => {
        const seed = this._seeds[index]!;
        this._refreshSeedCard(card, seed, `x${seed.owned_count}`);
        if (index === 0) GuideTargetRegistry.register('popup.flowerSelect.firstSeed', card);
        else GuideTargetRegistry.unregister('popup.flowerSelect.firstSeed', card);
      },
    });
  }

  override async onOpen(data?: PlotOpenData & { guideContentOffsetY?: number }): Promise<void> {
    this._takePlot(data);
    this.applyGuideContentOffsetY(data?.guideContentOffsetY ?? 0);
    await super.onOpen(data);
    const seeds = await fetchUnlockedSeeds();
    if (this.isClosing) return;
    this._seeds = seeds;
    // Rows that leave room over stand in the middle of it.
    const { node, cell, gap, columns, padding } = this._list;
    const height = Math.ceil(seeds.length / columns) * (cell[1] + gap[1]) - gap[1];
    const margin = Math.max(padding[0], (node.height - height) / 2);
    this._list.set({ padding: [margin, margin] }).fill(seeds.length);
  }

  /** Moves the panel out of the way of what a guide shows. */
  applyGuideContentOffsetY(y: number): void {
    const content = this._getAnimationContentNode();
    if (content) content.y = Number.isFinite(y) ? y : 0;
  }

  private get _list(): ListView {
    return this.node.find('ListContent')!.ensure(ListView);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenPlantFlowerSelectPopup: GardenPlantFlowerSelectPopup;
  }
}
