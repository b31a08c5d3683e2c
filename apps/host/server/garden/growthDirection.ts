import type { Fields } from '#framework/core/helpers/record';
import { CORE_CATEGORY, corePercent } from './buildingCatalogue';
import type { GardenState } from './GardenState';
import { refuse } from './refuse';

/** What the fountain's bonus does, once the owner has chosen. */
export const Direction = { Craft: 1, Prosperity: 2, Inspiration: 3 } as const;

const texts: Record<number, [name: string, desc: string]> = {
  [Direction.Craft]: ['匠心花园', '花朵种植时间更短'],
  [Direction.Prosperity]: ['繁荣花园', '每次花朵售卖价格更高'],
  [Direction.Inspiration]: ['灵感花园', '每次建筑物兑换资源更少'],
};

/** The level of a category that stands on the map, which is the highest owned; 0 for none. */
export function levelOnShow(garden: GardenState, category: number): number {
  return [3, 2, 1].find((level) => garden.built[`${category}_${level}`]) ?? 0;
}

export const coreBonus = (garden: GardenState) => corePercent(levelOnShow(garden, CORE_CATEGORY));

/** The bonus in percent, where the garden has chosen this direction. */
export function bonusPercent(garden: GardenState, direction: number): number {
  return garden.growthDirection === direction ? coreBonus(garden) : 0;
}

export function setGrowthDirection(garden: GardenState, direction: unknown): Fields {
  const [name, desc] = texts[direction as number] ?? refuse(5305);
  if (garden.growthDirection) return refuse(5304);
  if (coreBonus(garden) === 0) return refuse(5305);
  garden.growthDirection = direction as number;
  return {
    growth_direction: direction,
    bonus_percent: coreBonus(garden),
    name,
    desc,
    bonus_desc: '兑换更高级的喷泉可获得更高的加成值',
  };
}
