import type { GardenMaterialCostItem } from '#games/garden/data/records/GardenBuildingListItem';
import type { GardenBuildingExchangeStatus } from '#games/garden/data/records/GardenTypes';

/** How far the owner is with a building. */
export enum BuildingDisplayStatus {
  CanBuild = 1,
  Displaying = 2,
  /** Open, but flowers are missing. */
  MaterialsShort = 3,
  /** A garden level or a relation is missing. */
  Locked = 4,
  /** Built, while a higher level of it is on display. */
  Built = 5,
}

/** The two tabs of the building list. */
export type BuildingTab = 'permanent' | 'limited';

/** The content of one tab. */
export interface GardenBuildingExchangeData {
  /** How many the owner has, and how many there are. */
  current: number;
  target: number;
  buildings: GardenBuildingExchangeItem[];
}

/** The card of one building of one level. */
export interface GardenBuildingExchangeItem {
  /** "fountain_lv2" */
  id: string;
  /** The category's number. */
  categoryId: number;
  name: string;
  status: GardenBuildingExchangeStatus;
  level: number;
  /** The bonus of a core building in percent, else 0. */
  bonusValue: number;
  /** 1 of 1 when owned, else 0 of 1. */
  current: number;
  target: number;
  unlockLevel?: number;
  imageResource: string;
  iconUrl?: string;
  /** In cents. */
  redpacketAmount?: number;
  expReward?: number;
  materialCost?: GardenMaterialCostItem[];
  description: string;
  isCoreBuilding: boolean;
  sortOrder?: number;
  displayStatus: BuildingDisplayStatus;
  displayStatusDesc: string;
  /** 2: a relation building. */
  buildingType: 1 | 2;
  unlockConditionDesc: string;
  unlockCondition: {
    conditionType?: string;
    currentValue: number;
    requiredValue: number;
    isMet?: boolean;
  } | null;
  cp?: unknown[];
  relatedMembers?: { memberId: number; id: string; avatarUrl: string }[];
}
