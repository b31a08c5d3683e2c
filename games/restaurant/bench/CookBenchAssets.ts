import { type MicCookKind, micCookTypeToKind } from '#games/restaurant/mic/MicCookType';

/** The bench's tables: its pots and cuts of fish, and where their pictures and skeletons lie. */

/** "fry" is deep-frying, "pan" is pan-frying. */
export type CookKind = Exclude<MicCookKind, 'hang'>;

/** In the order in which the server numbers them, from 1. */
export const COOK_MEAT_KINDS = ['white', 'skin', 'red', 'tri'] as const;
export type MeatKind = (typeof COOK_MEAT_KINDS)[number];

export const COOK_BENCH_W = 720;
export const COOK_BENCH_H = 608;

export const COOK_TOOL_SPINE_SCALE = { plate: 0.38, season: 1, rareFish: 0.56, tip: 1, addOil: 1, flipOp: 1 };
export const COOK_FIRE_SPINE_SCALE = { big: 0.72, small: 0.72 };
export const COOK_BUG_SPINE_SCALE = 1.1;

export const COOK_KIND_TO_POT_NODE: Record<CookKind, string> = {
  fry: 'PotFry',
  pan: 'PotPan',
  boil: 'PotBoil',
  steam: 'PotSteam',
  roast: 'PotRoast',
};

/** The folders of the cooking loops. Mind that "fry" is the pan's. */
export const COOK_KIND_TO_SPINE: Record<CookKind, string> = {
  fry: 'deepfry',
  pan: 'fry',
  boil: 'boil',
  steam: 'evaporate',
  roast: 'bake',
};

export const COOK_KIND_TO_FOOD_SKIN_PREFIX: Record<CookKind, string> = {
  fry: 'zha',
  pan: 'jian',
  boil: 'zhu',
  steam: 'zheng',
  roast: 'kao',
};

/** A heavy loop is stepped by hand at a lower frame rate, and each step is timed. */
export const COOK_LOOP_SPINE_HEAVY: Record<CookKind, boolean> = {
  fry: true,
  pan: false,
  boil: true,
  steam: true,
  roast: true,
};

export const COOK_MEAT_TO_FOOD_SKIN_SUFFIX: Record<MeatKind, number> = { white: 1, skin: 2, red: 3, tri: 4 };

/** The one part that the flip's skeleton shows for each food skin. */
export const TURNOVER_SKIN_TO_FOOD_ATT: Readonly<Record<string, string>> = Object.fromEntries(
  Object.entries({
    jian: [13, 8, 18, 1],
    zha: [11, 6, 16, 2],
    kao: [12, 7, 17, 3],
    zheng: [15, 10, 20, 5],
    zhu: [14, 9, 19, 4],
  }).flatMap(([prefix, parts]) => parts.map((part, i) => [`${prefix}_${i + 1}`, `food${part}`])),
);

const SPRITES = 'restaurant/ui/cook/bench';
const SPINES = 'restaurant/spine/cook';
const sprite = (name: string) => `${SPRITES}/img_bench_${name}`;

export const CookBenchAssetPaths = {
  bgFar: sprite('bg_far'),
  counter: sprite('counter'),
  waiter: sprite('waiter'),
  chatBubble: sprite('chat_bubble'),
  rareFish: sprite('rare_fish'),
  seasoning: sprite('seasoning'),
  oil: sprite('oil'),
  spatula: sprite('spatula'),
  plates: sprite('plates'),
  fire: sprite('fire'),
  burnt: sprite('burnt'),
  meat: (meat: MeatKind) => sprite(`meat_${meat}`),
  pot: (kind: CookKind) => sprite(`pot_${kind}`),
  dish: (meat: MeatKind, kind: CookKind) => `${SPRITES}/dish/img_bench_dish_${meat}_${kind}`,

  waiterSpine: `${SPINES}/server/server`,
  cookLoop: (kind: CookKind) => `${SPINES}/${COOK_KIND_TO_SPINE[kind]}/${COOK_KIND_TO_SPINE[kind]}`,
  toolPlate: `${SPINES}/plate/skeleton`,
  toolSeason: `${SPINES}/season/add`,
  toolRareFish: `${SPINES}/rareFish/endchess`,
  toolTip: `${SPINES}/tip/tip`,
  toolAddOil: `${SPINES}/addOil/add_oil`,
  toolFlipOp: `${SPINES}/turnover/turnover`,
  fireBig: `${SPINES}/bigFire/big_fire`,
  fireSmall: `${SPINES}/smallFire/small_fire`,
  bugWorm: `${SPINES}/worm/worm`,
} as const;

/** Whatever is no cook type gives the pan. */
export function cookKindFromType(type: unknown): CookKind {
  const kind = micCookTypeToKind(type);
  return !kind || kind === 'hang' ? 'pan' : kind;
}

/** The skins to try for this fish in this pot, such as "jian_1" for pan-fried white fish. */
export function cookKindFoodSkins(kind: CookKind, meat: MeatKind | null): string[] {
  return meat ? [`${COOK_KIND_TO_FOOD_SKIN_PREFIX[kind]}_${COOK_MEAT_TO_FOOD_SKIN_SUFFIX[meat]}`] : [];
}

export function turnoverFoodAttForSkin(skin: string): string | null {
  return TURNOVER_SKIN_TO_FOOD_ATT[skin] ?? null;
}
