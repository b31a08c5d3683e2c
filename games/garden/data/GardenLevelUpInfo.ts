/** `level_up` in the answers to a harvest, a build and the pickup of the butler's harvest. */
export interface GardenLevelUpInfo {
  new_level?: number;
  /** All experience after the gain. */
  exp?: number;
  /** The experience at which `new_level` begins, and at which the one after it does. */
  current_level_exp?: number;
  next_level_exp?: number;
  /** What the level brings, ready to show. Without it the lists below tell. */
  display_items?: GardenLevelUpDisplayItem[];
  unlocked_lands?: number[];
  unlocked_seeds?: number[];
  unlocked_buildings?: { category_id: number; level: number }[];
  rewards?: GardenLevelUpReward[];
}

export interface GardenLevelUpDisplayItem {
  type: string;
  id: number;
  level?: number;
  name: string;
  icon_url?: string;
  count?: number;
}

export interface GardenLevelUpReward {
  type: string;
  amount?: number;
  count?: number;
  flower_id?: number;
  fragment_id?: number;
  item_id?: number;
}
