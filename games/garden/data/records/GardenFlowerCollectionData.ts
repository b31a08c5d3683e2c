import type { GardenFlowerStatus } from './GardenTypes';

/** Every kind of flower, and how far the owner is with each. */
export interface GardenFlowerCollectionData {
  /** How many kinds the owner has, and how many there are. */
  current: number;
  target: number;
  flowers: GardenFlowerCard[];
  growthDirection?: number;
  growthBonusPercent?: number;
}

export interface GardenFlowerCard {
  /** The flower id. */
  id: string;
  name: string;
  status: GardenFlowerStatus;
  /** Fragments that the owner has, and that the seed takes. */
  current: number;
  target: number;
  unlockLevel?: number;
  description?: string;
  imageMatureUrl?: string;
  fragmentType?: string;
  growSec?: number;
  yieldPerHarvest?: number;
  /** What visitors can pluck on top. */
  yieldSteal?: number;
  /** What one flower sells for. */
  flowerCoin?: number;
}
