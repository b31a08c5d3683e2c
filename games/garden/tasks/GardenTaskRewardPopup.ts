import { BasePopup } from '#framework/ui/BasePopup';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import type { GardenTaskRewardPopupItem } from './GardenTaskRewardPopupItem';

const FALLBACK_ICON = 'daduzaru/reward/garden_flower_coin_reward_coin';
/** How far two rewards stand from the middle; a single one stands in it. */
const APART = 95;

/** Congratulates on what a task brought: one reward or two. */
export class GardenTaskRewardPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/reward/GardenTaskRewardPopup';
  override closeOnMaskClick = false;
  override ignoresStrayTaps = true;

  override onLoad(): void {
    this.onTap('ConfirmButton', () => this.closeSelf());
    this.node.find('ConfirmButton')?.ensure(GuideTarget).setTargetKey('popup.reward.acceptButton');
  }

  override async onOpen(data?: { rewards: GardenTaskRewardPopupItem[] }): Promise<void> {
    const rewards = data?.rewards ?? [];
    for (const [i, place] of (this.node.find('RewardArea')?.children ?? []).entries()) {
      const reward = rewards[i];
      place.active = reward !== undefined;
      if (!reward) continue;
      place.x = rewards.length > 1 ? APART * (2 * i - 1) : 0;
      write(place, 'RewardLabel', `${reward.name}x${Math.max(0, Math.floor(reward.count))}`);
      void showPicture(place.child('RewardIcon'), reward.icon, FALLBACK_ICON);
    }
    await super.onOpen(data);
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('flower_coin_reward_accept');
  }

  override async onClose(): Promise<void> {
    await super.onClose();
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('planted_flower_click');
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenTaskRewardPopup: GardenTaskRewardPopup;
  }
}
