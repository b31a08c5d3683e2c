/** A reward as the reward popup shows it. */
export interface GardenTaskRewardPopupItem {
  /** A web address; without one a coin is shown. */
  icon?: string;
  name: string;
  count: number;
}
