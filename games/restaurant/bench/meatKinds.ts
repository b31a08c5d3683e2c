import { firstOf, textOf, toNumber, toText } from '#framework/core/helpers/record';
import type { CookPanelFish } from '#games/restaurant/cook/CookPanel';
import { COOK_MEAT_KINDS, type MeatKind } from './CookBenchAssets';

const WORDS: Record<MeatKind, string[]> = {
  white: ['white', '白', '白鱼', '白鱼块', '1'],
  skin: ['skin', '带皮', '带皮鱼', '2'],
  red: ['red', '红', '红鱼', '红鱼条', '3'],
  tri: ['tri', 'triangle', '三角', '三角片', '三角片鱼', '4'],
};

/** The first that fits wins: a skin-on triangle counts as skin-on. */
const NAME_HINTS: [MeatKind, RegExp][] = [
  ['skin', /带皮/],
  ['tri', /三角/],
  ['red', /红鱼|红肉|鱼条/],
  ['white', /白鱼|白肉/],
];

/** The cut of an order's fish: by its fields, else by its name, else by the names of its pictures. */
export function meatKindFromFish(fish: CookPanelFish | null | undefined): MeatKind | null {
  const word = toText(
    firstOf(fish, 'meat_kind', 'meatKind', 'meat_shape', 'meatShape', 'meat_skin', 'meatSkin'),
  ).toLowerCase();
  return (
    COOK_MEAT_KINDS.find((meat) => WORDS[meat].includes(word)) ??
    meatKindFromSpineSuffix(toNumber(firstOf(fish, 'meat_skin', 'meatSkin', 'meat_shape', 'meatShape'))) ??
    NAME_HINTS.find(([, hint]) => hint.test(textOf(fish, 'name')))?.[0] ??
    meatKindFromIconUrl(toText(firstOf(fish, 'meat_cooked_icon', 'meatCookedIcon'))) ??
    meatKindFromIconUrl(toText(firstOf(fish, 'meat_raw_icon', 'meatRawIcon')))
  );
}

/** The cut that a picture's address names, as in "meat_red.png". A word inside a longer one doesn't count. */
export function meatKindFromIconUrl(address: string): MeatKind | null {
  const names = (meat: MeatKind) =>
    new RegExp(`(meat[_-]?|dish_)${meat}|(^|[_/-])${meat}([_./-]|$)`, 'i').test(address);
  return COOK_MEAT_KINDS.find(names) ?? null;
}

export function meatKindFromSpineSuffix(suffix: number): MeatKind | null {
  return COOK_MEAT_KINDS[suffix - 1] ?? null;
}
