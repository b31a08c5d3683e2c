/** What the garden's core buildings improve; 0 while the owner has chosen nothing. */
export enum GrowthDirection {
  /** Shorter growing time. */
  Craft = 1,
  /** Higher selling price. */
  Prosperity = 2,
  /** Fewer building materials. */
  Inspiration = 3,
}

/** The kinds of buildings. The server knows them by number, the map by the name of their node. */
export const BUILDING_CATEGORY_META = [
  { categoryId: 1, nodeName: 'windmill', displayName: '风车' },
  { categoryId: 2, nodeName: 'pavilion', displayName: '密友亭' },
  { categoryId: 3, nodeName: 'leisure_area', displayName: '休闲区' },
  { categoryId: 4, nodeName: 'fountain', displayName: '喷泉' },
  { categoryId: 5, nodeName: 'flower_workshop', displayName: '花坊' },
  { categoryId: 6, nodeName: 'waterwheel', displayName: '水车' },
  { categoryId: 7, nodeName: 'flower_shop', displayName: '花店' },
  { categoryId: 8, nodeName: 'swing', displayName: '秋千' },
  { categoryId: 9, nodeName: 'pond', displayName: '池塘' },
  { categoryId: 10, nodeName: 'mentor_hall', displayName: '师徒堂' },
  { categoryId: 11, nodeName: 'love_tree', displayName: '爱情树' },
] as const;

/**
 * Drawn from the table, whose `as const` keeps the literal values, so a new row widens this type
 * and the node names by itself.
 */
export type BuildingCategoryMeta = (typeof BUILDING_CATEGORY_META)[number];
export type BuildingNodeName = BuildingCategoryMeta['nodeName'];

/**
 * Written out apart from the table, so it must stay equal to the number in the `love_tree` row.
 */
export const LOVE_TREE_CATEGORY_ID = 11;

/**
 * Null for a number without a row, such as 0 or 12.
 */
export function getBuildingCategoryMeta(categoryId: number): BuildingCategoryMeta | null {
  return BUILDING_CATEGORY_META.find((row) => row.categoryId === categoryId) ?? null;
}

/**
 * The name must match exactly: 'pond' gives 9, 'Pond' gives null.
 */
export function getCategoryIdByNodeName(nodeName: string): number | null {
  return BUILDING_CATEGORY_META.find((row) => row.nodeName === nodeName)?.categoryId ?? null;
}

export function isLoveTreeCategory(categoryId: number): boolean {
  return categoryId === LOVE_TREE_CATEGORY_ID;
}

/**
 * The type promises a text for every number, but there are entries for 0 to 3 only, so a lookup
 * with an unchecked direction needs a fallback. The percentage is put in as it comes, without
 * rounding; its sign belongs to the text, so callers pass 5 and not -5 for fewer materials.
 */
export const BUILDING_GROWTH_DIRECTION_HINT_MAP: Record<number, (percent: number) => string> = {
  0: (percent) => `核心 +${percent}%`,
  [GrowthDirection.Craft]: (percent) => `+${percent}% 种植时间↓`,
  [GrowthDirection.Prosperity]: (percent) => `+${percent}% 售卖价格↑`,
  [GrowthDirection.Inspiration]: (percent) => `-${percent}% 建造材料`,
};

export function buildGrowthDirectionHint(direction: number, percent: number): string {
  // A direction without an entry, say 7, reads like 0: with 5 percent it gives "核心 +5%". Entry 0
  // must therefore stay in the map, as the `!` relies on it.
  const hint = BUILDING_GROWTH_DIRECTION_HINT_MAP[direction] ?? BUILDING_GROWTH_DIRECTION_HINT_MAP[0]!;
  return hint(percent);
}
