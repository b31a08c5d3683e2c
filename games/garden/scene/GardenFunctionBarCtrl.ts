import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { yuan } from '#framework/core/format';
import type { Fields } from '#framework/core/record';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import { resolveBuildEntryRewardCents } from '#games/garden/buildings/buildEntry';
import { GardenContext } from '#games/garden/data/GardenContext';
import type { GardenHomeData } from '#games/garden/data/GardenTypes';
import { ButlerEntryStatus } from '#games/garden/social/ButlerTypes';
import { GuideTarget } from '#games/garden/tasks/GuideTarget';

/** From left to right; each is a child of that name. */
export const FUNCTION_ENTRIES = [
  'FlowerEntry',
  'ShopEntry',
  'WarehouseEntry',
  'BuildEntry',
  'FriendEntry',
  'ButlerEntry',
] as const;
export type FunctionEntry = (typeof FUNCTION_ENTRIES)[number];

/** The row of entries at the bottom of the garden. What an entry opens is the scene's business. */
export class GardenFunctionBarCtrl extends Component {
  /** With the entry's name. */
  static readonly EVENT_ENTRY_CLICKED = 'garden-function-entry-clicked';

  override onLoad(): void {
    for (const name of FUNCTION_ENTRIES) {
      const entry = this.node.child(name);
      if (entry) write(entry, 'Caption', App.instance.i18nManager.t(`garden_entry_${name}`));
      onTap(this, entry, () => {
        console.log('[GardenFunctionBar] click', name);
        this.node.emit(GardenFunctionBarCtrl.EVENT_ENTRY_CLICKED, name);
      });
    }
    this.node.child('BuildEntry')?.ensure(GuideTarget).setTargetKey('daduzaru.function.build');
    const catalogue = GardenContext;
    const onCatalogue = () => this.refreshBuildEntryReward();
    catalogue.addBuildingListListener(onCatalogue);
    this.atEnd(() => catalogue.removeBuildingListListener(onCatalogue));
    this.refreshBuildEntryReward();
    this._spread();
  }

  refresh(homeData: GardenHomeData | null): void {
    this.node.active = homeData !== null;
    if (!homeData) return;
    this.setEntryWarning('FlowerEntry', homeData.hasSynthesizableFlower === true);
    this.refreshBuildEntryReward();
  }

  setEntryWarning(entry: FunctionEntry, isShown: boolean): void {
    const icon = this.node.child(`${entry}/${entry}WarningIcon`);
    if (icon) icon.active = isShown;
  }

  /** Promises the largest red packet that a building can bring now. */
  refreshBuildEntryReward(): void {
    const { buildingLimitedListItems: limited, buildingListItems: permanent } = GardenContext;
    const cents = Math.floor(resolveBuildEntryRewardCents(limited, permanent));
    const badge = this.node.child('BuildEntry/BuildEntryRewardBadge');
    if (cents > 0) showBadge(badge, 'daduzaru_building_redpacket_amount', { amount: yuan(cents) });
    else if (badge) badge.active = false;
  }

  setButlerEntry(status: ButlerEntryStatus, quotaRemain: number): void {
    const entry = this.node.child('ButlerEntry');
    if (!entry) return;
    entry.active = status !== ButlerEntryStatus.Hidden;
    this._spread();
    const isLocked = status === ButlerEntryStatus.Locked;
    const picture = `daduzaru/hud/garden_entry_butler${isLocked ? '_lock' : ''}`;
    void setPicture(entry.child('ButlerEntryImage'), picture);
    const badge = entry.child('ButlerStatusBadge');
    if (status === ButlerEntryStatus.Hosting) showBadge(badge, 'daduzaru_butler_working');
    else if (!isLocked && quotaRemain > 0)
      showBadge(badge, 'daduzaru_butler_remaining_count', { count: Math.floor(quotaRemain) });
    else if (badge) badge.active = false;
  }

  /** The entries that there are share the whole width. */
  private _spread(): void {
    const entries = FUNCTION_ENTRIES.flatMap((name) => this.node.child(name) ?? []).filter(
      (entry) => entry.active,
    );
    for (const [i, entry] of entries.entries())
      entry.x = ((i + 0.5) / entries.length - 0.5) * this.node.width;
  }
}

/** Shows a text on a badge, which is as wide as that needs and grows to the left. */
function showBadge(badge: Node | null, key: string, values?: Fields): void {
  const label = badge?.child('Label')?.getComponent(Label);
  if (!badge || !label) return;
  label.text = App.instance.i18nManager.t(key, values);
  badge.active = true;
  badge.width = Math.max(56, Math.ceil(label.node.width + 24));
  label.node.x = -badge.width / 2;
}
