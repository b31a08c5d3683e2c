import type { NodeSpec } from './build';

/** The paths of the pictures that the sprites of a spec begin with, its children's included. */
export function picturesIn({ sprite, children = [] }: NodeSpec): string[] {
  const frame = typeof sprite === 'string' ? sprite : sprite?.frame;
  const below = children.flatMap(picturesIn);
  return typeof frame === 'string' ? [frame, ...below] : below;
}
