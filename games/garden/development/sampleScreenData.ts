/*
 * Builds sample records for the garden's flower collection, flower coin shop, warehouse and
 * building exchange. Short tuple tables hold what differs from entry to entry, and each exported
 * function maps its tables into full records, filling in the fields that are the same for every
 * row. The seed fragment table serves two screens, the shop and the warehouse, so an edit there
 * shows in both. Totals such as `current` and `target` are written by hand beside the mapped rows,
 * not counted from them.
 */
import {
  BuildingDisplayStatus,
  type GardenBuildingExchangeData,
} from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import { GrowthDirection } from '#games/garden/data/records/BuildingTypes';
import type {
  GardenFlowerCoinShopData,
  GardenShopItem,
} from '#games/garden/data/records/GardenFlowerCoinShopData';
import type { GardenFlowerCollectionData } from '#games/garden/data/records/GardenFlowerCollectionData';
import {
  GardenBuildingExchangeStatus as Building,
  GardenFlowerStatus as Flower,
} from '#games/garden/data/records/GardenTypes';
import type {
  GardenWarehouseData,
  GardenWarehouseItem,
} from '#games/garden/data/records/GardenWarehouseData';

/** What four screens could show without a server. Each call makes new records. */

const FLOWERS: [
  id: string,
  name: string,
  status: Flower,
  current: number,
  target: number,
  unlockLevel?: number,
][] = [
  ['tulip', '郁金香', Flower.Owned, 1, 1],
  ['red_rose', '红玫瑰', Flower.Owned, 1, 1],
  ['pink_rose', '粉玫瑰', Flower.NeedPlant, 0, 1],
  ['white_lily', '白百合', Flower.NeedFragment, 3, 10],
  ['gerbera', '金盏菊', Flower.NeedPlant, 0, 1],
  ['lavender', '薰衣草', Flower.CanSynthesize, 10, 10],
  ['white_lily_locked', '白百合', Flower.Locked, 0, 1],
  ['gerbera_locked', '金盏菊', Flower.NeedUpgrade, 0, 1, 20],
  ['lavender_locked', '薰衣草', Flower.NeedUpgrade, 0, 1, 20],
];

/**
 * The `target` of 9 equals the number of rows in FLOWERS only because both were typed that way; a
 * tenth row needs a new `target` too. Rows with no sixth element still get an `unlockLevel` key,
 * holding undefined.
 */
export function createMockGardenFlowerCollectionData(): GardenFlowerCollectionData {
  // Shared by all flowers through the spread below; 79200 seconds make 22 hours of growth.
  const growth = { growSec: 79200, yieldPerHarvest: 1, yieldSteal: 0, flowerCoin: 2 };
  return {
    current: 1,
    target: 9,
    growthDirection: GrowthDirection.Craft,
    growthBonusPercent: 10,
    flowers: FLOWERS.map(([id, name, status, current, target, unlockLevel]) => ({
      id,
      name,
      status,
      current,
      target,
      unlockLevel,
      ...growth,
    })),
  };
}

/**
 * Price, purchased and dailyLimit are neighbouring numbers, so the compiler accepts them in a
 * wrong order; only the labels guard the positions.
 */
type Ware = [id: string, name: string, price: number, purchased: number, dailyLimit: number, picture: string];

/**
 * The rows cover an untouched limit (0 of 10), a part-used one (1 of 5) and a used-up one (3 of
 * 3). The warehouse takes just the id, name and picture from here.
 */
const FRAGMENTS: Ware[] = [
  ['basic_seed_fragment', '基础种子碎片', 100, 0, 10, 'basic'],
  ['middle_seed_fragment', '中级种子碎片', 300, 1, 5, 'middle'],
  ['advanced_seed_fragment', '高级种子碎片', 800, 3, 3, 'advanced'],
];

/**
 * The same three cases as the fragments: 0 of 20, 1 of 10, and 2 of 2, which can't be bought.
 */
const SPEED_CARDS: Ware[] = [
  ['speed_5min', '5分钟加速卡', 150, 0, 20, '5min'],
  ['speed_15min', '15分钟加速卡', 400, 1, 10, '15min'],
  ['speed_instant', '立即成熟卡', 1200, 2, 2, 'instant'],
];

export function createMockGardenFlowerCoinShopData(): GardenFlowerCoinShopData {
  // Turns one table into shop items. `canBuy` weighs purchases against the limit and ignores the
  // price: 1 < 5 gives true, 3 < 3 gives false. `current` and `target` repeat the same two
  // numbers. The picture name joins family and picture, as in `garden_coin_shop_seed_basic`.
  const shelf = (wares: Ware[], type: GardenShopItem['type'], family: string) =>
    wares.map(([id, name, price, purchased, dailyLimit, picture]) => ({
      id,
      name,
      type,
      price,
      purchased,
      dailyLimit,
      current: purchased,
      target: dailyLimit,
      canBuy: purchased < dailyLimit,
      imageResource: `garden_coin_shop_${family}_${picture}`,
      shop_item_id: 0,
      sold_out: false,
      imageUrl: '',
    }));
  return {
    current: 1200,
    target: 2000,
    seedFragments: shelf(FRAGMENTS, 'seedFragment', 'seed'),
    speedItems: shelf(SPEED_CARDS, 'speedItem', 'speed'),
  };
}

/**
 * The picture is chosen apart from the id, so several rows share one. The numbered endings keep
 * the ids distinct where a flower comes up more than once.
 */
const STORED_FLOWERS: [id: string, count: number, picture: string][] = [
  ['tulip_yellow_1', 12, 'tulip_yellow'],
  ['tulip_red_1', 12, 'red_rose'],
  ['tulip_pink_1', 12, 'pink_rose'],
  ['tulip_orange_1', 999, 'orange'],
  ['white_lily_1', 12, 'tulip_yellow'],
  ['lavender_1', 999, 'red_rose'],
  ['white_lily_2', 12, 'pink_rose'],
  ['lavender_2', 999, 'orange'],
  ['lavender_3', 999, 'red_rose'],
];

const STORED_PROPS: [id: string, name: string, picture: string, desc: string, source: string][] = [
  [
    'speed_5min',
    '5分钟加速卡',
    '5min',
    '剩余生长时间缩短5分钟，不足5分钟时立即成熟。',
    '花朵币商店、日常任务',
  ],
  ['speed_15min', '15分钟加速卡', '15min', '剩余生长时间缩短15分钟。', '花朵币商店、主线任务'],
  ['instant_grow', '立即成熟卡', 'instant', '让一块土地上的鲜花立即成熟。', '花朵币商店'],
];

export function createMockGardenWarehouseData(): GardenWarehouseData {
  // Gives a complete item with default count, description and source, which the callers below
  // replace where their table has its own. Only flowers get the sell caption; fragments and props
  // get the one for obtaining more.
  const item = (
    type: GardenWarehouseItem['type'],
    id: string,
    name: string,
    picture: string,
  ): GardenWarehouseItem => ({
    id,
    type,
    name,
    count: 12,
    actionText: type === 'flower' ? '出售' : '获取更多',
    imageResource: `garden_warehouse_${picture}`,
    image_url: '',
    desc: '红玫瑰象征热烈的爱，自古便是表达心意的花。',
    source: '种植收获、完成任务',
  });
  // The table's own values must come after `...item(...)`, or the defaults would win: the orange
  // tulip would show 12 instead of 999. Fragments keep all defaults, and the empty places in their
  // destructuring skip price, purchased and dailyLimit.
  return {
    flowers: STORED_FLOWERS.map(([id, count, picture]) => ({
      ...item('flower', id, '郁金香', `flower_${picture}`),
      count,
    })),
    fragments: FRAGMENTS.map(([id, name, , , , picture]) =>
      item('seedFragment', id, name, `fragment_${picture}`),
    ),
    props: STORED_PROPS.map(([id, name, picture, desc, source]) => ({
      ...item('prop', id, name, `prop_speed_${picture}`),
      desc,
      source,
    })),
  };
}

/**
 * The category ids run from 1 to 9 without a repeat, though not in row order. The rows with an
 * unlock level are those that DISPLAY turns into Locked.
 */
const BUILDINGS: [
  id: string,
  categoryId: number,
  name: string,
  status: Building,
  current: number,
  unlockLevel?: number,
][] = [
  ['fountain', 4, '喷泉', Building.CanBuild, 10],
  ['flower_workshop', 5, '花坊', Building.Displaying, 20],
  ['leisure_area', 3, '休闲区', Building.Displaying, 20],
  ['swing', 8, '秋千', Building.CanBuild, 18],
  ['flower_shop', 7, '花店', Building.Displaying, 20],
  ['pavilion', 2, '密友亭', Building.NeedPlant, 10],
  ['pond', 9, '池塘', Building.Locked, 0, 20],
  ['windmill', 1, '风车', Building.NeedUpgrade, 0, 20],
  ['waterwheel', 6, '水车房', Building.Locked, 0, 20],
];

/**
 * Being a Record over Building, this stops compiling when a status is added without a display
 * status. NeedUpgrade and Locked both end up as Locked.
 */
const DISPLAY: Record<Building, BuildingDisplayStatus> = {
  [Building.CanBuild]: BuildingDisplayStatus.CanBuild,
  [Building.Displaying]: BuildingDisplayStatus.Displaying,
  [Building.NeedPlant]: BuildingDisplayStatus.MaterialsShort,
  [Building.NeedUpgrade]: BuildingDisplayStatus.Locked,
  [Building.Locked]: BuildingDisplayStatus.Locked,
};

/**
 * The leisure area borrows the pavilion's picture, giving `garden_building_pavilion_lv1`. The
 * `lv1` in the path is fixed text, so changing `level` leaves the picture as it is.
 */
export function createMockGardenBuildingExchangeData(): GardenBuildingExchangeData {
  return {
    current: 1,
    target: 9,
    buildings: BUILDINGS.map(([id, categoryId, name, status, current, unlockLevel]) => ({
      id,
      categoryId,
      name,
      status,
      current,
      unlockLevel,
      level: 1,
      bonusValue: 10,
      target: 18,
      imageResource: `daduzaru/building/garden_building_${id === 'leisure_area' ? 'pavilion' : id}_lv1/spriteFrame`,
      description: '',
      isCoreBuilding: false,
      displayStatus: DISPLAY[status],
      displayStatusDesc: '',
      buildingType: 1,
      unlockConditionDesc: '',
      unlockCondition: null,
    })),
  };
}
