/*
 * Shows the unlocked seeds as a list of cards for planting on the plot handed over at opening.
 * Loading sets up how cards are made and shown; opening notes the plot, shifts the panel if a
 * guide asks for it, then fetches the seeds and fills the list. Rows keep the order in which the
 * fetch returns them.
 */
import { ListView } from '#engine/view/ListView';
import { asRecord, numberOf } from '#framework/core/record';
import type { GardenPlot } from '#games/garden/data/GardenTypes';
import { fetchUnlockedSeeds, type GardenSeedListItem } from '#games/garden/flowers/GardenSeedListItem';
import { GardenSeedPopupBase } from '#games/garden/flowers/GardenSeedPopupBase';
import { seedCard } from '#games/garden/flowers/seedCard';
import { GuideTarget } from '#games/garden/tasks/GuideTarget';

/** Lets the owner choose among the seeds there are, those with the fewest flowers in store first. */
export class GardenPlantFlowerSelectPopup extends GardenSeedPopupBase {
  override prefabPath = 'prefab/daduzaru/popup/plantArea/GardenPlantFlowerSelectPopup';
  private _seeds: GardenSeedListItem[] = [];

  override onLoad(): void {
    super.onLoad();
    this._list.set({
      // The seed is looked up through `index()` at the time it is needed, so a card that has moved
      // to another row acts on that row's seed.
      make: (index) => this._makeSeedCard({ ...seedCard, scale: 0.8 }, () => this._seeds[index()]!),
      show: (card, index) => {
        const seed = this._seeds[index]!;
        this._refreshSeedCard(card, seed, `x${seed.owned_count}`);
        // The other rows clear the key, so a card that once stood first doesn't remain the guide's
        // target.
        card.ensure(GuideTarget).setTargetKey(index === 0 ? 'popup.flowerSelect.firstSeed' : '');
      },
    });
  }

  override async onOpen(data?: unknown): Promise<void> {
    this._plot = (asRecord(data).plot as GardenPlot | undefined) ?? null;
    this.applyGuideContentOffsetY(numberOf(data, 'guideContentOffsetY'));
    await super.onOpen(data);
    const seeds = await fetchUnlockedSeeds();
    // The popup may have been closed while the seeds were on their way.
    if (!this.isValid) return;
    // Set before the list is filled, because showing a card reads from `_seeds`.
    this._seeds = seeds;
    this._list.fill(seeds.length);
  }

  /** Moves the panel out of the way of what a guide shows. */
  applyGuideContentOffsetY(y: number): void {
    const content = this._getAnimationContentNode();
    // A value that isn't finite puts the panel back at 0 instead of breaking its position.
    if (content) content.y = Number.isFinite(y) ? y : 0;
  }

  private get _list(): ListView {
    return this.node.find('ListContent')!.ensure(ListView);
  }
}
