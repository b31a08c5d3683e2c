import type { BuildingNodeName } from './BuildingTypes';

export enum GardenPlotStatus {
  Locked = 'locked',
  /** The next plot to buy, its level reached. */
  Unlockable = 'unlockable',
  /** Open and empty. */
  Purchased = 'purchased',
  /** Growing. */
  Planted = 'planted',
  CanHarvest = 'canHarvest',
}

export enum GardenBuildingStatus {
  Empty = 'empty',
  Built = 'built',
  Locked = 'locked',
}

/** How far the owner is with a kind of flower. */
export enum GardenFlowerStatus {
  Owned = 'owned',
  CanSynthesize = 'canSynthesize',
  NeedPlant = 'needPlant',
  NeedUpgrade = 'needUpgrade',
  NeedFragment = 'needFragment',
  Locked = 'locked',
}

/** How a card of the building list looks. */
export enum GardenBuildingExchangeStatus {
  CanBuild = 'canBuild',
  Displaying = 'displaying',
  NeedUpgrade = 'needUpgrade',
  NeedPlant = 'needPlant',
  Locked = 'locked',
}

export enum GardenTaskTargetType {
  Plant = 'plant',
  Building = 'building',
  Shop = 'shop',
  Warehouse = 'warehouse',
  BuildList = 'buildList',
}

/** The cards that make a flower ripen sooner. */
export enum SpeedupPropId {
  Min5 = 4,
  Min15 = 5,
  /** Ripe at once. */
  Immediate = 6,
}

export const SPEEDUP_DELTA_SEC: Record<SpeedupPropId, number> = {
  [SpeedupPropId.Min5]: 300,
  [SpeedupPropId.Min15]: 900,
  [SpeedupPropId.Immediate]: Number.POSITIVE_INFINITY,
};

/** One garden as the scene shows it, the owner's or a visited one. Replaced whole, never edited in place. */
export interface GardenHomeData {
  user: { userId: string; avatar: string; nickname: string };
  level: GardenLevel;
  resource: {
    flowerCoin: number;
    /** In cents. */
    redPacketBalance: number;
  };
  /** In the server's order. */
  plots: GardenPlot[];
  /** One for each category, built or not. */
  buildings: GardenBuildingRecord[];
  mainTask: GardenMainTask | null;
  warehouse: unknown[];
  /** Flower ids whose seeds the owner may plant. */
  unlocked_seeds?: number[];

  // The owner's garden only:
  /** The server's time of the answer, in epoch seconds. */
  serverNow?: number;
  landConfig?: GardenLandConfigEntry[];
  hasSynthesizableFlower?: boolean;
  hasBuildableBuilding?: boolean;
}

/** Experience counts from the garden's first day; a level bar shows the part between the last two. */
export interface GardenLevel {
  level: number;
  currentExp: number;
  /** Where the current level began. */
  currentLevelExp: number;
  /** Where the next level begins. */
  nextLevelExp: number;
}

export interface GardenPlot {
  /** The place on the map, from 0; its map node is numbered from 1. */
  index: number;
  unlocked: boolean;
  status: GardenPlotStatus;
  level: number;
  /** The garden level that opens a locked plot. */
  unlockLevel?: string;
  /** The server's land id, by which all actions on the plot name it. */
  cropId?: string;
  flowerId?: number;
  flowerMatureUrl?: string;
  cropName?: string;
  /** How long a growing flower still took when this record was made, as "00:12:30". */
  remainingTime?: string;
  /** Epoch seconds of the server's clock, as `matureAt`. */
  plantedAt?: number;
  matureAt?: number;
  /** How many flowers a visitor may still pluck. */
  remainingHarvest?: number;
}

/** Turns a plot into an empty one when merged into it. */
export const EMPTIED_PLOT: Partial<GardenPlot> = {
  status: GardenPlotStatus.Purchased,
  plantedAt: undefined,
  matureAt: undefined,
  remainingTime: undefined,
  flowerId: undefined,
  flowerMatureUrl: undefined,
  cropName: undefined,
};

/** What stands on the map for one category of buildings. */
export interface GardenBuildingRecord {
  /** The name of the category's map node, as `categoryId`. */
  id: BuildingNodeName;
  categoryId: BuildingNodeName;
  categoryName: string;
  name: string;
  status: GardenBuildingStatus;
  /** 0 while nothing is placed. */
  level: number;
  /** The category's number. */
  sort: number;
  /** Epoch seconds; 0 while nothing is placed. */
  placedAt?: number;
  iconUrl?: string;
  isCoreBuilding?: boolean;
  coreBonusPercent?: number;
  desc?: string;
  /** The garden level that opens the next level of the building. */
  nextUnlockLevel?: number;
  /** All levels that the owner has built, ascending. */
  builtLevels?: number[];
}

/** What a plot costs to open. */
export interface GardenLandConfigEntry {
  /** The plot's `index` + 1. */
  id: number;
  /** The garden level it takes. */
  unlock_level: number;
  unlock_cost_coins: number;
}

export interface GardenMainTask {
  id: string;
  desc: string;
  current: number;
  target: number;
  targetType: GardenTaskTargetType;
  reward: { icon: string; count: number };
  dailyCompleted: boolean;
}
