import type { GardenBuildingInfo } from '#games/garden/data/GardenProfileInfo';

/** The server's records of visits. What is optional here may also come as null. */

export interface GardenStealFriendInfo {
  user_id: number;
  nickname: string;
  avatar: string;
  gender: number;
  relation?: { intimacy_relation?: number } | null;
  garden_level: number;
  wealth_lv?: number | null;
  wealth_class?: number | null;
  wealth_info?: { wealth_lv?: number; wealth_class?: number } | null;
  /** The server allows plucking this friend. */
  can_steal: boolean;
  today_already_stolen: boolean;
}

export interface GardenGuestInfo {
  host_profile: {
    user_id: number;
    level: number;
    exp: number;
    current_level_exp?: number | null;
    next_level_exp?: number | null;
  };
  user_info?: { user_id?: number; id?: string; nickname?: string; avatar?: string } | null;
  lands?: GardenGuestLandInfo[] | null;
  buildings?: GardenBuildingInfo[] | null;
}

/** Named differently from the owner's own lands. */
export interface GardenGuestLandInfo {
  index: number;
  /** "locked", "planted", "mature"; anything else is an empty plot. */
  status?: string;
  unlock_level?: number | null;
  land_id?: number;
  flower_id?: number;
  flower_mature_url?: string;
  planted_at?: number | null;
  mature_at?: number | null;
  /** What the visitor may still pluck. */
  remaining_harvest?: number;
}

export interface GardenPluckInfo {
  plucked_items?: { land_id: number; index: number; flower_id: number; amount: number }[] | null;
  time_stolen: number;
  daily_quota_left: number;
}

export interface GardenStealerInfo {
  stealer_user_id: number;
  nickname: string;
  avatar: string;
  stolen_at: number;
  total_amount: number;
  stolen_summary?: { flower_name: string; amount: number }[] | null;
  can_steal?: boolean;
}
