/*
 * Turns a rating into stars: it cleans the value, builds the row and lights the right number.
 * toStars rounds down and then clamps, so 3.7 gives 3 and 7 gives 5. showStars relies on the nodes
 * that starRow lays out, namely a row named Stars whose children each hold a Lit.
 */
import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { clamp } from '#framework/core/helpers/numbers';
import { toNumber } from '#framework/core/helpers/record';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

/**
 * Also the rating assumed when none is given. starRow centres its stars with i - 2, which suits
 * five, so change the two together.
 */
export const MAX_STARS = 5;

/** A family's rating: a whole number from 0 to 5. */
export const toStars = (value: unknown, fallback = MAX_STARS): number =>
  clamp(Math.floor(toNumber(value, fallback)), 0, MAX_STARS);

/** The row "Stars" about its middle: five grey stars, each with a golden one on top. */
export function starRow(x: number, y: number, pitch: number): NodeSpec {
  const { starGray, starGold } = RestaurantUiPaths.rating;
  // Each star is as wide as the pitch, so they stand side by side without a gap: at 33 they sit at
  // -66, -33, 0, 33 and 66.
  const size = [pitch, pitch] as const;
  return {
    name: 'Stars',
    x,
    y,
    size: [pitch * MAX_STARS, pitch],
    children: Array.from({ length: MAX_STARS }, (_, i) => ({
      name: `Star_${i}`,
      x: (i - 2) * pitch,
      size,
      sprite: starGray,
      children: [{ name: 'Lit', size, sprite: starGold }],
    })),
  };
}

export function showStars(within: Node, stars: number): void {
  // Goes by the order of the children: 3 lights those at 0, 1 and 2 and hides the gold of the
  // rest. Without a row nothing happens.
  for (const [i, star] of nodeIn(within, 'Stars')?.children.entries() ?? []) setShown(star, 'Lit', i < stars);
}
