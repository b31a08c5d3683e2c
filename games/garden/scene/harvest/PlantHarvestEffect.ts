import type { Node } from '#engine/scene/Node';
import { GardenPlantSpineRenderer } from '#games/garden/scene/plots/GardenPlantSpineRenderer';

/** Shows how a flower is picked. */
export class PlantHarvestEffect {
  /** Settles when the flower has been picked. */
  static async play(plantNode: Node | null): Promise<void> {
    await plantNode?.getComponent(GardenPlantSpineRenderer)?.playHarvestOnce();
  }
}
