import { BaseUI } from '#framework/ui/BaseUI';
import { Toast } from '#framework/ui/Toast';
import { UILayer } from '#framework/ui/UILayer';

/** Opens in the place of a screen that doesn't exist yet: says so, and is gone at once. */
export class ComingSoonScreen extends BaseUI {
  /** The lowest, so that no other screen is paused for it. */
  override layer = UILayer.Scene;

  override onOpen(): void {
    Toast.showOnce('敬请期待');
    this.closeSelf();
  }
}

/** What the garden already leads to. A screen of the same name takes the place of its entry here. */
const NAMES = [
  'GardenBuildReminderPopup',
  'GardenBuildingDescPopup',
  'GardenBuildingDetailPopup',
  'GardenBuildingExchangePopup',
  'GardenBuildingGrowthDirectionV2Popup',
  'GardenGrowthDirectionInfoPopup',
  'GardenLevelIntroPopup',
] as const;

export const screensToCome = Object.fromEntries(NAMES.map((name) => [name, ComingSoonScreen]));

type NameToCome = (typeof NAMES)[number] | 'GardenBuildingBuildSuccessPopup';

declare module '#framework/ui/screens' {
  interface Screens extends Record<NameToCome, BaseUI> {}
}
