/** The main task that the owner is at, or whose reward waits. */
export interface GardenCurrentTask {
  taskId: number;
  name: string;
  description: string;
  progress: number;
  total: number;
  status: 'pending' | 'finished';
  /** Where the go button leads; may be empty. */
  jumpRoute: string;
  rewards: GardenRewardItem[];
}

/** A way to earn more of one resource. */
export interface GardenResourceTask {
  taskId: number;
  name: string;
  description: string;
  iconUrl: string;
  /** "flower_coin", "fragment", "prop", "flower" or "red_packet". */
  resourceType: string;
  jumpRoute: string;
  progress: number;
  total: number;
  status: 'pending' | 'finished' | 'claimed';
  /** "daily_repeat": can be done `dailyCap` times a day. */
  cycleType: string;
  dailyCap: number;
  todayCompleted: number;
  rewards: GardenRewardItem[];
}

export interface GardenRewardItem {
  /** "flower_coin", "flower", "fragment", "seed_unlocked", "prop" or another. */
  type: string;
  amount: number;
  count: number;
  /** The id of the flower or prop. */
  itemId?: string;
  flowerId?: number;
  fragmentType?: string;
  propId?: number;
  name?: string;
  icon?: string;
}
