/*
 * Turns the cook panel's loosely typed fields into what the adding overlays show and send, and
 * tells from the same panel whether the order cooks and its dish shows. Plates and seasonings pass
 * through a shared filter that drops entries without a positive id, and the `ensure` variants fill
 * an empty result from the fixed tables here. Rare fish instead get a row per kind, with defaults
 * for what is missing. The functions keep no state, so they can be called in any order.
 */
import {
  firstOf,
  numberOf,
  recordOf,
  textOf,
  toCount,
  toFlag,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import type { CookPanel, CookPanelPlate, CookPanelSeasoning } from '#games/restaurant/cook/CookPanel';
import { OrderState } from '#games/restaurant/orders/OrderDto';

export interface CookPlateRow {
  /** Below 0: a placeholder for a cook who has none. */
  id: number;
  name: string;
  icon: string;
  quantity: number;
  bonusPct: number;
}

export interface CookSeasoningRow {
  /**
   * Below 0 for a placeholder, as with the plates.
   */
  id: number;
  name: string;
  icon: string;
  quantity: number;
  /** This order already has it. */
  used: boolean;
}

export type RareFishKey = 'supreme' | 'rainbow';

export interface CookRareFishRow {
  key: RareFishKey;
  /**
   * 0 when the panel names no fish; `buildFishItems` leaves such an entry out.
   */
  fishId: number;
  name: string;
  icon: string;
  stock: number;
  remainQuota: number;
  bonusPctPer: number;
  added: number;
  hint: string;
}

const PICTURES = 'restaurant/ui/cook/add/img_cook_';

/**
 * The order matters twice: the position gives the placeholder's id (-1, -2, -3) and is what
 * `localPlateIcon` looks up.
 */
const PLATES = [
  { name: '蓝格盘', icon: `${PICTURES}plate_blue_grid`, bonusPct: 3 },
  { name: '花漾盘', icon: `${PICTURES}plate_flower`, bonusPct: 3 },
  { name: '金边盘', icon: `${PICTURES}plate_ornate`, bonusPct: 10 },
];

/**
 * The first two characters of each name must stay distinct, because `localSeasonIcon` matches by
 * them and takes the first hit.
 */
const SEASONINGS = [
  { name: '黄油', icon: `${PICTURES}season_butter` },
  { name: '芥末', icon: `${PICTURES}season_wasabi` },
  { name: '迷迭香', icon: `${PICTURES}season_rosemary` },
];

/**
 * Used where the panel gives no name or no bonus; a bonus of 0 counts as none.
 */
const RARE_FISH = {
  supreme: { name: '至尊三文鱼', bonusPctPer: 100 },
  rainbow: { name: '七彩三文鱼', bonusPctPer: 500 },
};

export function mapPlateRows(plates: CookPanelPlate[] | null | undefined): CookPlateRow[] {
  return rowsOf(plates, (plate) => ({
    id: numberOf(plate, 'plate_id'),
    name: textOf(plate, 'name') || '盘子',
    icon: textOf(plate, 'icon'),
    quantity: toCount(firstOf(plate, 'quantity')),
    bonusPct: numberOf(plate, 'bonus_pct'),
  }));
}

/** Never empty: a cook without plates is shown what there is to buy. */
export function ensurePlateRows(plates: CookPanelPlate[] | null | undefined): CookPlateRow[] {
  const rows = mapPlateRows(plates);
  // Negative ids can't collide with real rows, which are above 0.
  return rows.length > 0 ? rows : PLATES.map((plate, i) => ({ id: -1 - i, quantity: 0, ...plate }));
}

export function mapSeasoningRows(
  seasonings: CookPanelSeasoning[] | null | undefined,
  usedId: unknown = 0,
): CookSeasoningRow[] {
  // The default `usedId` of 0 marks no row that is returned, since an entry whose id is 0 is
  // filtered out afterwards.
  return rowsOf(seasonings, (seasoning) => {
    const id = numberOf(seasoning, 'seasoning_id');
    return {
      id,
      name: textOf(seasoning, 'name') || '调料',
      icon: textOf(seasoning, 'icon'),
      quantity: toCount(firstOf(seasoning, 'quantity')),
      used: toFlag(firstOf(seasoning, 'used')) || id === toNumber(usedId),
    };
  });
}

/** Never empty, like `ensurePlateRows`. */
export function ensureSeasoningRows(
  seasonings: CookPanelSeasoning[] | null | undefined,
  usedId: unknown = 0,
): CookSeasoningRow[] {
  const rows = mapSeasoningRows(seasonings, usedId);
  if (rows.length > 0) return rows;
  return SEASONINGS.map((seasoning, i) => ({ id: -1 - i, quantity: 0, used: false, ...seasoning }));
}

function rowsOf<T, Row extends { id: number }>(
  list: T[] | null | undefined,
  toRow: (entry: T) => Row,
): Row[] {
  // Filtering comes after mapping, so the test sees the converted id: the text '7' passes as 7,
  // while a missing id is dropped. Anything that is no array gives an empty list.
  return Array.isArray(list) ? list.map(toRow).filter((row) => row.id > 0) : [];
}

export function mapRareFishRows(panel: CookPanel | null | undefined): CookRareFishRow[] {
  // The fixed list of keys sets the order and guarantees both rows, even for a null panel.
  return (['supreme', 'rainbow'] as const).map((key) => {
    const supply = recordOf(recordOf(panel, 'fish_supply'), key);
    const fish = recordOf(supply, 'fish');
    return {
      key,
      fishId: numberOf(fish, 'fish_id'),
      name: textOf(fish, 'name') || RARE_FISH[key].name,
      icon: textOf(fish, 'icon'),
      stock: toCount(supply.stock),
      remainQuota: toCount(firstOf(supply, 'remain_quota', 'max')),
      bonusPctPer: toNumber(supply.bonus_pct_per) || RARE_FISH[key].bonusPctPer,
      added: toCount(supply.added),
      hint: textOf(supply, 'hint'),
    };
  });
}

/** The chosen rare fish in the form in which the server takes them. */
export function buildFishItems(
  entries: { fishId: number; qty: number }[],
): { fish_id: number; qty: number }[] {
  // Quantities are converted before the filter, so the check applies to the number that is sent:
  // 2.7 goes out as 2.
  return entries
    .map(({ fishId, qty }) => ({ fish_id: fishId, qty: toCount(qty) }))
    .filter((item) => item.fish_id > 0 && item.qty > 0);
}

export function localPlateIcon(index: number): string {
  // Wraps round, so index 3 gives the first plate again. The index must be a whole number from 0
  // up: -1 % 3 is -1, which finds no entry.
  return PLATES[index % PLATES.length]!.icon;
}

export function localSeasonIcon(name: string, index: number): string {
  // The server's names vary, but they share the first two characters.
  const known = SEASONINGS.find((seasoning) => name.includes(seasoning.name.slice(0, 2)));
  return (known ?? SEASONINGS[index % SEASONINGS.length]!).icon;
}

export function localRareFishIcon(key: RareFishKey): string {
  // The key is part of the picture's path, so renaming a key also changes which picture is asked
  // for.
  return `${PICTURES}fish_${key}`;
}

export function panelHasPlate(panel: CookPanel | null | undefined): boolean {
  // The first spelling that is present decides, even if it holds 0: plate_id 0 with plateId 4
  // means no plate.
  return numberOf(panel, ['plate_id', 'plateId']) > 0;
}

export function panelHasSeasoning(panel: CookPanel | null | undefined): boolean {
  return numberOf(panel, ['seasoning_id', 'seasoningId']) > 0;
}

/** The order's clock runs: it is neither paused nor out of fish. */
export function isActivelyCooking(panel: CookPanel | null | undefined): boolean {
  // A panel that doesn't tell the quantity is not taken for an empty pot. The remaining seconds
  // play no part here, unlike in `shouldShowPotDish`.
  const potQty = firstOf(panel, 'pot_qty', 'potQty');
  return (
    numberOf(panel, 'state') === OrderState.Cooking &&
    ['cooking', ''].includes(cookStateOf(panel)) &&
    (potQty === undefined || toNumber(potQty) > 0)
  );
}

/** A paused order keeps its dish in the pot; one whose time or fish ran out doesn't. */
export function shouldShowPotDish(panel: CookPanel | null | undefined): boolean {
  const state = numberOf(panel, 'state');
  // Either field can say that the order is paused; an order in the cooking state with cook_state
  // 'Paused' counts too.
  const paused = state === OrderState.Paused || cookStateOf(panel) === 'paused';
  // A pause waives only the check of the time. The picture must still be there, and a quantity of
  // 0 hides the dish even then.
  return (
    (state === OrderState.Cooking || state === OrderState.Paused) &&
    (paused || !ranOut(firstOf(panel, 'remain_seconds', 'remainSeconds'))) &&
    toText(firstOf(recordOf(panel, 'fish'), 'meat_cooked_icon', 'meatCookedIcon')) !== '' &&
    !ranOut(firstOf(panel, 'pot_qty', 'potQty'))
  );
}

function cookStateOf(panel: CookPanel | null | undefined): string {
  // Lower case lets the callers compare with 'cooking' and 'paused' however the panel writes them.
  return toText(firstOf(panel, 'cook_state', 'cookState')).toLowerCase();
}

/** False also for a value that is missing or no number. */
function ranOut(value: unknown): boolean {
  // `Number(undefined)` is NaN, and NaN <= 0 is false, so an untold time or quantity doesn't hide
  // the dish.
  return Number(value) <= 0;
}

/** A fixed cooking order for the developer's demo of the rare fish overlay. */
export function createDemoRareFishPanel(orderId: string | number = 'demo-rare-fish'): CookPanel {
  // With fish in the pot and 192 seconds left, `isActivelyCooking` holds. The fish has no cooked
  // picture, so `shouldShowPotDish` is false.
  return {
    order_id: orderId,
    cook_type: 2,
    state: 2,
    cook_state: 'cooking',
    pot_qty: 1,
    remain_seconds: 192,
    current_amount: 9999,
    fish: { fish_id: 1, name: '煎三文鱼', count: 90 },
    fish_supply: {
      supreme: demoSupply(101, 'supreme', 5, 2),
      rainbow: demoSupply(102, 'rainbow', 3, 1),
    },
  };
}

function demoSupply(fishId: number, key: RareFishKey, stock: number, max: number) {
  // Name and bonus come from the defaults, so the demo's rows read the same as those filled in for
  // missing data.
  const { name, bonusPctPer } = RARE_FISH[key];
  return {
    fish: { fish_id: fishId, name },
    stock,
    remain_quota: max,
    max,
    bonus_pct_per: bonusPctPer,
    added: 0,
  };
}
