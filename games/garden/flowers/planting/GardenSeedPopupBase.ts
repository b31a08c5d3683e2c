import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { App } from '#framework/core/App';
import { write } from '#framework/ui/write';
import { PlantService } from '#games/garden/data/services/PlantService';
import { GardenLandDragController } from '#games/garden/scene/plots/GardenLandDragController';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { showFlower } from '#games/garden/ui/itemPictures';
import { GardenPlantImagePopupBase } from './GardenPlantImagePopupBase';

/** A kind of flower that the popups offer for a plot. */
export interface Seed {
  flower_id: number;
  name: string;
  image_mature_url: string;
  /** Whether the owner has its seed; else it must first be made. */
  canPlant: boolean;
}

export function seedName({ flower_id, name }: Seed): string {
  return name.trim() || (flower_id > 0 ? `花种 ${flower_id}` : '花种');
}

/** The base of the popups that offer seeds: a tap plants one on the popup's plot, a long press begins a whole row. */
export class GardenSeedPopupBase extends GardenPlantImagePopupBase {
  private _submitting = false;

  protected _makeSeedCard(spec: NodeSpec, seed: () => Seed): Node {
    const card = build(spec);
    this._bindCard(card, {
      tap: () => this._onFlowerClicked(seed()),
      canDrag: () => seed().canPlant,
      drag: (touchId, start) => {
        const { flower_id: flowerId, image_mature_url: iconUrl } = seed();
        if (flowerId <= 0) return;
        const payload = { flowerId, seedName: seedName(seed()), iconUrl };
        GardenLandDragController.instance?.begin('plant', payload, touchId, start, { isInPopup: true });
        this.closeSelf();
      },
    });
    return card;
  }

  protected _refreshSeedCard(card: Node, seed: Seed, count: string): void {
    write(card, 'NameLabel', seedName(seed));
    write(card, 'CountLabel', count);
    showFlower(card, seed.image_mature_url);
  }

  private async _onFlowerClicked(seed: Seed): Promise<void> {
    if (!this._submitting) await (seed.canPlant ? this._plant(seed) : this._goToSynthesis(seed));
  }

  private async _plant(seed: Seed): Promise<void> {
    if (this._landId <= 0 || seed.flower_id <= 0) {
      this.closeSelf();
      return;
    }
    this._submitting = true;
    const land = await PlantService.plant(this._landId, seed.flower_id, seedName(seed));
    this._submitting = false;
    if (!land) return;
    NewbieGuide.instance?.notifyPlantSeedSuccess();
    if (!this.isClosing) this.closeSelf();
  }

  private _goToSynthesis({ flower_id }: Seed): Promise<unknown> {
    this.closeSelf();
    return App.instance.uiManager.open('GardenFlowerCollectionPopup', { focusFlowerId: String(flower_id) });
  }
}
