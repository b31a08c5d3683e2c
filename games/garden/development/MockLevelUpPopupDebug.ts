import { PopupQueue } from '#framework/ui/PopupQueue';
import type {
  GardenLevelUpDisplayItem,
  GardenLevelUpInfo,
} from '#games/garden/data/records/GardenLevelUpInfo';

/** Lets a developer look at the level-up popup without levelling up: `__mockLevelUpPopup()` in the console. */

/** They name no icon, so the popup shows the game's own pictures. */
const DISPLAY_ITEMS: readonly GardenLevelUpDisplayItem[] = [
  { type: 'seed', id: 1001, name: '郁金香', count: 1 },
  { type: 'building', id: 4, level: 3, name: 'Lv.3 喷泉', count: 1 },
  { type: 'flower_coin', id: 0, name: '花朵币', count: 100 },
  { type: 'seed', id: 1002, name: '玫瑰', count: 1 },
  { type: 'building', id: 5, level: 2, name: 'Lv.2 花坊', count: 1 },
  { type: 'flower_coin', id: 0, name: '花朵币', count: 200 },
  { type: 'land', id: 10, name: '土地', count: 1 },
  { type: 'fragment', id: 1003, name: '茉莉碎片', count: 5 },
  { type: 'flower', id: 1001, name: '郁金香', count: 10 },
  { type: 'seed', id: 1004, name: '向日葵', count: 1 },
  { type: 'building', id: 1, level: 1, name: 'Lv.1 风车', count: 1 },
  { type: 'flower_coin', id: 0, name: '花朵币', count: 500 },
];

/** As older servers tell it: in lists, from which the popup makes its items. */
const LEGACY_LISTS = {
  unlocked_lands: [10, 11],
  unlocked_seeds: [1001, 1002],
  unlocked_buildings: [{ category_id: 4, level: 3 }],
  rewards: [
    { type: 'flower_coin', amount: 100 },
    { type: 'flower', flower_id: 1001, count: 10 },
    { type: 'fragment', fragment_type: 'low', count: 5 },
  ],
};

const EMPTY_LISTS = { unlocked_lands: [], unlocked_seeds: [], unlocked_buildings: [], rewards: [] };

export function enqueueMockLevelUpPopup(
  source = 'build',
  { new_level: newLevel = 5, items_count: itemsCount = 7, use_legacy: useLegacy = false } = {},
): void {
  const display_items = DISPLAY_ITEMS.slice(0, Math.max(0, itemsCount));
  const level_up: GardenLevelUpInfo = {
    new_level: newLevel,
    ...(useLegacy ? LEGACY_LISTS : { ...EMPTY_LISTS, display_items }),
  };
  PopupQueue.enqueue('GardenBuildingLevelUpPopup', { level_up, source: `${source}-mock` });
  console.log('[mock] LevelUpPopup enqueued:', { source, newLevel, itemsCount, useLegacy });
}

Object.assign(globalThis, { __mockLevelUpPopup: enqueueMockLevelUpPopup });
console.log('[dev] __mockLevelUpPopup mounted. 用法: __mockLevelUpPopup(source?, opts?)');
