export interface GardenTaskRewardPopupItem {
  icon?: string;
  name: string;
  count: number;
}
