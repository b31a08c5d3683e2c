import { clamp } from '#framework/core/helpers/numbers';

/** The ore catalogue: what there is to dig for, what it is worth, and how many of each kind a mine site has. */

export const MINERAL_CATEGORIES = ['stone', 'copper', 'silver', 'gold', 'diamond'] as const;
type MineralCategory = (typeof MINERAL_CATEGORIES)[number];

export const MINERAL_SPECS = ['mini', 'small', 'medium', 'large'] as const;
export type MineralSpec = (typeof MINERAL_SPECS)[number];

export const CATEGORY_NAME: Readonly<Record<MineralCategory, string>> = {
  stone: '石头',
  copper: '铜矿',
  silver: '银矿',
  gold: '金矿',
  diamond: '钻石',
};

export const SPEC_NAME: Readonly<Record<MineralSpec, string>> = {
  mini: '迷你',
  small: '小',
  medium: '中',
  large: '大',
};

export const MAX_ORE_RADIUS = 45;
export const MINING_ORE_COUNT = 50;

export interface OreDef {
  readonly kind: string;
  readonly category?: MineralCategory;
  readonly spec?: MineralSpec;
  readonly name: string;
  readonly spritePath: string;
  readonly radius: number;
  readonly weight: number;
  readonly coin: number;
  readonly silver: number;
  readonly chest: boolean;
  readonly rare: boolean;
}

/** By size, from mini to large. */
const RADIUS = [18, 25, 33, 42] as const;
type BySize = readonly [number, number, number, number];
const VALUES: Readonly<Record<MineralCategory, { coin: BySize; weight: BySize; silver: BySize }>> = {
  stone: { coin: [5, 10, 15, 20], weight: [1, 1.5, 2, 2.5], silver: [0, 0, 0, 0] },
  copper: { coin: [100, 200, 300, 400], weight: [1.5, 2, 2.5, 3], silver: [0, 0, 0, 0] },
  silver: { coin: [200, 350, 500, 650], weight: [2, 2.5, 3, 3.5], silver: [0, 0, 0, 0] },
  gold: { coin: [500, 800, 1200, 1500], weight: [2.5, 3, 3.5, 4], silver: [0, 0, 0, 0] },
  diamond: { coin: [900, 1800, 2700, 3600], weight: [0.5, 1, 1.5, 2], silver: [20, 50, 80, 100] },
};

const CHESTS = [
  ['chest_stone', '岩藏宝箱', 1000, 0],
  ['chest_copper', '青铜宝箱', 2500, 50],
  ['chest_silver', '月银宝箱', 4500, 100],
  ['chest_gold', '鎏金宝箱', 7000, 200],
  ['chest_diamond', '晶钻宝箱', 9500, 300],
  ['chest_unknown', '宝箱', 0, 0],
] as const;

/** The kinds of every size and category first, then the chests. */
export const ORE_DEFS: readonly OreDef[] = [
  ...MINERAL_CATEGORIES.flatMap((category) =>
    MINERAL_SPECS.map((spec, size) => ({
      kind: `${category}_${spec}`,
      category,
      spec,
      name: CATEGORY_NAME[category],
      spritePath: '',
      radius: RADIUS[size]!,
      weight: VALUES[category].weight[size]!,
      coin: VALUES[category].coin[size]!,
      silver: VALUES[category].silver[size]!,
      chest: false,
      rare: category === 'diamond',
    })),
  ),
  ...CHESTS.map(([kind, name, coin, silver]) => ({
    kind,
    name,
    spritePath: '',
    radius: 42,
    weight: 3,
    coin,
    silver,
    chest: true,
    rare: true,
  })),
];

const DEFS_BY_KIND = new Map(ORE_DEFS.map((def) => [def.kind, def]));

export function oreDefOf(kind: string): OreDef | undefined {
  return DEFS_BY_KIND.get(kind);
}

/** The catalogue kind for the numbers that a server gives, 0 meaning that it gave none. */
export function oreKindFromWire(category: number, spec: number, isChest: boolean, radius = 0): string {
  if (isChest) return 'chest_unknown';
  return `${at(MINERAL_CATEGORIES, category - 1)}_${at(MINERAL_SPECS, spec > 0 ? spec - 1 : sizeOf(radius))}`;
}

/** Without a radius, small. */
function sizeOf(radius: number): number {
  if (!(radius > 0)) return 1;
  return [21.5, 29, 37.5].filter((limit) => radius > limit).length;
}

function at<T>(list: readonly T[], index: number): T {
  return list[clamp(Math.floor(index) || 0, 0, list.length - 1)]!;
}

export const MINE_SITE_NAMES = ['碎岩浅层', '青铜矿脉', '月银矿脉', '鎏金矿脉', '晶钻秘境'] as const;

/** Per site one row of ore counts: the four sizes of each category in turn. */
// biome-ignore format: one category per column
export const MINE_SITE_COUNTS: readonly (readonly number[])[] = [
  [4, 6, 5, 3,  1, 3, 4, 2,  3, 3, 2, 2,  3, 2, 2, 1,  2, 1, 1, 0],
  [2, 2, 1, 1,  5, 5, 3, 2,  4, 4, 3, 2,  4, 3, 2, 1,  2, 2, 1, 1],
  [1, 1, 1, 1,  4, 3, 2, 1,  5, 5, 3, 2,  4, 4, 3, 2,  3, 2, 2, 1],
  [1, 1, 1, 0,  3, 2, 2, 1,  3, 4, 3, 2,  6, 5, 4, 2,  3, 3, 2, 2],
  [1, 1, 0, 0,  2, 1, 1, 1,  4, 3, 2, 2,  5, 6, 4, 2,  4, 5, 4, 2],
];

export interface OreCount {
  kind: string;
  count: number;
}

/** The ores that a mine site starts with. */
export function mineSiteOpening(site: number): OreCount[] {
  return at(MINE_SITE_COUNTS, Number.isFinite(site) ? site : 0)
    .map((count, i) => ({ kind: ORE_DEFS[i]!.kind, count }))
    .filter(({ count }) => count > 0);
}

export const DEFAULT_SPAWN = {
  count: 50,
  left: -300,
  right: 300,
  bottom: -620,
  top: -80,
  minGap: 70,
  maxTries: 80,
} as const;

const CATEGORY_WEIGHT: Readonly<Record<MineralCategory, number>> = {
  stone: 30,
  copper: 18,
  silver: 10,
  gold: 6,
  diamond: 3,
};
const SPEC_WEIGHT: Readonly<Record<MineralSpec, number>> = { mini: 1.4, small: 1, medium: 0.6, large: 0.35 };

const PICKS = ORE_DEFS.flatMap((def) =>
  def.category && def.spec ? [{ def, weight: CATEGORY_WEIGHT[def.category] * SPEC_WEIGHT[def.spec] }] : [],
);
const ALL_WEIGHTS = PICKS.reduce((sum, { weight }) => sum + weight, 0);

/** A random kind; the common ones come up more often, chests never. */
export function pickOreDef(random: () => number = Math.random): OreDef {
  let left = random() * ALL_WEIGHTS;
  const pick = PICKS.find(({ weight }) => {
    left -= weight;
    return left <= 0;
  });
  return (pick ?? PICKS[0]!).def;
}
