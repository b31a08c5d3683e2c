import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { clamp } from '#framework/core/helpers/numbers';
import { showPicture } from '#framework/ui/pictures/showPicture';

/** The resource path of the butler as he is dressed at a level. */
export const butlerPicture = (level = 1): string =>
  `daduzaru/butler/garden_butler_catlv${clamp(Math.floor(level), 1, 3)}`;

/** The butler himself, so many times as large as in the garden. */
export const butlerArt = (x: number, y: number, size: number, level = 1): NodeSpec => ({
  name: 'ButlerArt',
  x,
  y,
  size: [140 * size, 196 * size],
  sprite: butlerPicture(level),
});

/** Dresses the "ButlerArt" of a popup for a level. */
export function showButler(within: Node, level?: number): void {
  void showPicture(within.find('ButlerArt'), '', butlerPicture(level));
}
