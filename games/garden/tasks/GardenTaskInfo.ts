/** The server's record of a main task. What is optional here may also come as null. */
export interface GardenTaskInfo {
  task_id: number;
  name: string;
  description: string;
  progress: number;
  total: number;
  /** "pending" (under way), "finished" (its reward waits) or "claimed". */
  status: string;
  jump_route?: string | null;
  reward_items?: GardenRewardInfo[] | null;
}

export interface GardenResourceTaskInfo extends GardenTaskInfo {
  icon?: string | null;
  resource_type: string;
  cycle_type: string;
  daily_cap?: number | null;
  today_completed?: number | null;
}

export interface GardenRewardInfo {
  type: string;
  amount?: number | null;
  count?: number | null;
  flower_id?: number;
  fragment_type?: string;
  prop_id?: number | string | null;
  name?: string | null;
  icon?: string | null;
}
