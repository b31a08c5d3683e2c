import type { GardenLandConfigEntry } from '#games/garden/data/GardenTypes';

/** The server's record of the owner's garden. What is optional here may also come as null. */
export interface GardenProfileInfo {
  profile: {
    user_id?: number | string;
    level: number;
    exp: number;
    current_level_exp?: number | null;
    next_level_exp?: number | null;
    flower_coins: number;
    /** In cents. */
    red_packet_balance: number;
    growth_direction?: number | null;
  };
  user_info?: { user_id?: number | string; avatar?: string | null; nickname?: string | null } | null;
  lands?: GardenLandInfo[] | null;
  /** Rules for plots, where the lands don't carry their own. */
  land_config?: GardenLandConfigEntry[] | null;
  buildings?: GardenBuildingInfo[] | null;
  unlocked_seeds?: number[] | null;
  server_now?: number;
  has_synthesizable_flower?: boolean;
  has_buildable_building?: boolean;
  newbie_giftbox?: unknown;
}

export interface GardenLandInfo {
  /** The place on the map, from 0. */
  index?: number | null;
  id?: number | string | null;
  /** "idle", "planted", "mature" or "locked". */
  status?: string;
  /** The planted flower. */
  seed_type?: number | null;
  flower_name?: string;
  flower_mature_url?: string;
  image_mature_url?: string;
  /** Epoch seconds. */
  planted_at?: number | null;
  mature_at?: number | null;
  unlock_level?: number | null;
  unlock_cost_coins?: number | null;
}

export interface GardenBuildingInfo {
  category_id?: number;
  /** "placed": stands on the map. */
  state?: string;
  level?: number;
  placed_at?: number;
  icon_url?: string;
  is_core_building?: boolean;
  core_bonus_percent?: number;
  desc?: string;
  next_unlock_level?: number;
}

/** One kind of flower in the showcase. */
export interface GardenShowcaseItem {
  flower_id: number;
  name: string;
  /** "unlocked", "level_locked", "synthesizable", "fragment_lacking" or "offline". */
  status: string;
  my_fragment_count: number;
  /** How many fragments its seed takes. */
  fragment_count: number;
  unlock_level?: number;
  description?: string;
  image_mature_url?: string;
  fragment_type?: string;
  grow_sec?: number;
  yield_min?: number;
  yield_steal?: number;
  sell_price?: number;
}
