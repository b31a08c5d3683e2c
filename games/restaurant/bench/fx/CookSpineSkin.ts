import type { Skeleton } from '#engine/view/Skeleton';
import { turnoverFoodAttForSkin } from '#games/restaurant/bench/CookBenchAssets';

/** Dresses the bench's skeletons so that they show the order's fish and no other. */

const FOOD_PART = /^food\d*$/i;
const COOKED_PART = /^(zha|jian|zhu|zheng|kao)_\d/i;

const isFood = (slot: string, part: string | null) => /food/i.test(slot) || FOOD_PART.test(part ?? '');

/** Puts a food skin on a cooking loop, which keeps the pot of its default skin. False if it has no such skin. */
export function applyCookLoopFoodSkin(figure: Skeleton, name: string): boolean {
  const skin = name === 'default' ? null : figure.skeleton?.data.findSkin(name);
  if (!skin) {
    console.warn('[CookSpineSkin] loop food skin missing', name);
    return false;
  }
  figure.skin = name;
  // Food that only the default skin has would show through.
  for (const { data } of figure.skeleton?.slots ?? []) {
    const part = figure.partIn(data.name);
    if (!part || skin.getAttachment(data.index, part)) continue;
    if (isFood(data.name, part) || COOKED_PART.test(part)) figure.setPart(data.name, null);
  }
  return true;
}

/** The first of the skins that could be put on. */
export function applyCookLoopFoodSkinFromList(figure: Skeleton, names: readonly string[]): string | null {
  return names.find((name) => applyCookLoopFoodSkin(figure, name)) ?? null;
}

/** Puts a food skin on the flip's skeleton and holds its one food part. False if it has no such skin. */
export function applyFlipTargetSkin(figure: Skeleton, name: string): boolean {
  if (name === 'default' || !figure.skins.includes(name)) {
    console.warn('[CookSpineSkin] flip skin missing', name);
    return false;
  }
  figure.skin = name;
  syncSpineSkinFoodSlots(figure, name);
  return true;
}

export function applyFlipTargetSkinFromList(figure: Skeleton, names: readonly string[]): string | null {
  return names.find((name) => applyFlipTargetSkin(figure, name)) ?? null;
}

/** Holds the skin's food part and keeps all other food slots empty, whatever the animation says. Gives 1 if it is shown. */
export function syncSpineSkinFoodSlots(figure: Skeleton, skin: string): number {
  const wanted = turnoverFoodAttForSkin(skin);
  if (!wanted) {
    console.warn('[CookSpineSkin] no food att map for skin', skin);
    return 0;
  }
  clearAllFoodSlots(figure);
  return figure.holdPart('food', wanted) || figure.holdPart(wanted, wanted) ? 1 : 0;
}

export function clearAllFoodSlots(figure: Skeleton): void {
  for (const slot of foodSlotsOf(figure)) figure.holdPart(slot, null);
}

export function foodSlotsOf(figure: Skeleton): string[] {
  const slots = figure.skeleton?.data.slots.map(({ name }) => name) ?? [];
  return slots.filter((slot) => isFood(slot, figure.partIn(slot)));
}
