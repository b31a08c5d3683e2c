import type { NodeSpec } from '#engine/view/build';
import type { Look } from '#framework/ui/kit/specs';
import { goldenOutlinedIn, wordsOutlinedIn } from '#framework/ui/kit/theme';

export const sea = { deep: '#1d4f8c', night: '#0b2447', foam: '#c5f3ff', gold: '#ffe27a' } as const;

/** White bold words with an outline, which can be read over water and sky. */
export const overWater = wordsOutlinedIn(sea.deep);

export const golden = goldenOutlinedIn('#9a4f0c');

/** A label as large as its text. */
export const text = (name: string, label: Look, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  label,
  ...more,
});

/** A square picture. */
export const icon = (name: string, sprite: string, size: number, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  sprite,
  size: [size, size],
  ...more,
});

/** A stretching plate of dark blue glass. */
export const GLASS = 'fishing/ui/glass';
