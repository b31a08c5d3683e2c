import type { Node } from '#engine/scene/Node';

/** Shows how a flower is picked. It has no look of its own yet. */
export class PlantHarvestEffect {
  /** Settles when the flower has been picked. */
  static async play(_plantNode: Node | null): Promise<void> {}
}
