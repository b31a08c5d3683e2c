import { unlessCancelled } from '#engine/scene/CancelledWork';
import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import type { GardenTaskRewardPopupItem } from './GardenTaskRewardPopupItem';
import type { GardenRewardItem } from './GardenTaskTypes';
import { rewardName } from './rewardTexts';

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
      .catch(unlessCancelled((error) => console.error('[GardenRewardClaimedToast] popup failed:', error)));
  }
}

function toPopupItem(reward: GardenRewardItem): GardenTaskRewardPopupItem {
  return { icon: reward.icon, name: rewardName(reward), count: Math.max(0, reward.count) };
}
