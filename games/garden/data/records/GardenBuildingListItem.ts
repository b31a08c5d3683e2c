/** One building of one level, as the server lists it with the owner's progress. Any field may be missing. */
export interface GardenBuildingListItem {
  /** The category's number; with `level` it names the building. */
  category_id?: number;
  level?: number;
  config_id?: number;
  name?: string;
  icon_url?: string;
  /** The server sends one of these two. */
  desc?: string;
  description?: string;
  sort_order?: number;
  /** The garden level that it takes. */
  unlock_level?: number;
  /** The garden level that opens the next level of the category. */
  next_unlock_level?: number;
  /** Above 0 once the owner has built it. */
  building_id?: number;
  /** Stands on the map. */
  placed?: boolean;
  /** See `BuildingDisplayStatus`; also 6 for a relation building that has gone dull. */
  display_status?: number;
  display_status_desc?: string;
  /** 2: a relation building, which needs people in place of a garden level. */
  building_type?: number;
  unlock_condition?: GardenUnlockConditionInfo | null;
  unlock_condition_desc?: string;
  material_cost_items?: GardenMaterialCostItem[];
  /** What building it brings, in cents. */
  redpacket_amount?: number;
  exp_reward?: number;
  /** Core buildings carry the bonus of the chosen growth direction. */
  is_core_building?: boolean;
  core_bonus_percent?: number;
  /** Who is bound to a relation building. */
  related_members?: GardenRelatedMember[];
  cp?: unknown;
  status?: unknown;
  enabled?: boolean;
}

export interface GardenRelatedMember {
  id?: string;
  member_id?: number;
  avatar_url?: string;
}

export interface GardenUnlockConditionInfo {
  /** "close_friends_count", "mentor_task_completed" or "cp_bound". */
  condition_type?: string;
  current_value?: number;
  required_value?: number;
  is_met?: boolean;
}

export interface GardenMaterialCostItem {
  name?: string;
  image_url?: string;
  /** The listed cost, and the one after the growth bonus. */
  count?: number;
  final_count?: number;
  owned_count?: number;
}
