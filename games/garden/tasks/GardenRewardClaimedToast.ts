import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import type { GardenRewardItem } from '#games/garden/tasks/GardenTaskTypes';

const NAMES = new Map([
  ['flower_coin', '花朵币'],
  ['flower', '花朵'],
  ['fragment', '碎片'],
  ['seed_unlocked', '种子'],
  ['prop', '道具'],
]);

export interface GardenTaskRewardPopupItem {
  icon?: string;
  name: string;
  count: number;
}

/** Shows what a task brought. */
export class GardenRewardClaimedToast {
  static show(rewards: readonly GardenRewardItem[]): void {
    if (rewards.length === 0) {
      Toast.show('奖励已领取');
      return;
    }
    // The popup has room for two.
    const data = { rewards: rewards.slice(0, 2).map(toPopupItem) };
    App.instance.uiManager
      .open('GardenTaskRewardPopup', data)
      .catch((error) => console.error('[GardenRewardClaimedToast] popup failed:', error));
  }
}

function toPopupItem({ type, icon, name, count }: GardenRewardItem): GardenTaskRewardPopupItem {
  return { icon, name: name ?? NAMES.get(type) ?? '奖励', count: Math.max(0, count) };
}
