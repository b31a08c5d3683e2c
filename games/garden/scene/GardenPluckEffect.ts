import type { Node } from '#engine/scene/Node';
import type { GardenPluckResult } from '#games/garden/social/GardenStealTypes';

/** Shows over a friend's plots what the visitor took. Nothing rises yet. */
export class GardenPluckEffect {
  static show(_result: GardenPluckResult, _plantAreaRoot: Node | null): void {}
}
