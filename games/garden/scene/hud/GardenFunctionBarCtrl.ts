/*
 * Runs the row of entry buttons: it captions them, passes taps on as one event with the entry's
 * name, and keeps warnings, badges and positions up to date. Home data comes in through refresh,
 * the butler's state through setButlerEntry, and the building reward is read from GardenContext
 * whenever its list changes. Both badges go through one writer that fits their width to the text.
 * Whatever changes which entries are active must spread them again afterwards, as positions are
 * worked out from the active ones alone.
 */
import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { yuan } from '#framework/core/helpers/format';
import type { Fields } from '#framework/core/helpers/record';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { resolveBuildEntryRewardCents } from '#games/garden/buildings/list/buildEntry';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import type { GardenHomeData } from '#games/garden/data/records/GardenTypes';
import { ButlerEntryStatus } from '#games/garden/social/butler/ButlerTypes';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';

/** From left to right; each is a child of that name. */
export const FUNCTION_ENTRIES = [
  'FlowerEntry',
  'ShopEntry',
  'WarehouseEntry',
  'BuildEntry',
  'FriendEntry',
  'ButlerEntry',
] as const;
/**
 * The union of the names above, so a new entry there is at once accepted by the warning methods;
 * it also needs a garden_entry_ text.
 */
export type FunctionEntry = (typeof FUNCTION_ENTRIES)[number];

/** Keeps the outer entries off the tray's corners. */
const MARGIN = 16;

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
    // Lets the newbie guide find this button by its key; refresh fires the build_entry trigger.
    this.node.child('BuildEntry')?.ensure(GuideTarget).setTargetKey('daduzaru.function.build');
    this.listen(this.node, 'resized', this._spread);
    const catalogue = GardenContext;
    // Kept in a constant because the same function must be given to the remove call when the
    // component ends.
    const onCatalogue = () => this.refreshBuildEntryReward();
    catalogue.addBuildingListListener(onCatalogue);
    this.atEnd(() => catalogue.removeBuildingListListener(onCatalogue));
    // The list may have been loaded before the bar was, in which case no listener call would bring
    // the amount.
    this.refreshBuildEntryReward();
    this._spread();
  }

  /**
   * Null hides the whole bar and leaves its contents as they were; the next home data shows it
   * again.
   */
  refresh(homeData: GardenHomeData | null): void {
    this.node.active = homeData !== null;
    if (!homeData) return;
    // Entries left out here are switched off, so a warning set through setEntryWarning lasts only
    // until the next refresh.
    this.refreshWarnings({ FlowerEntry: homeData.hasSynthesizableFlower });
    this.refreshBuildEntryReward();
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('build_entry');
  }

  /**
   * The icon sits inside its entry, as in ShopEntry/ShopEntryWarningIcon, but is looked up from
   * the bar by name alone, hence the entry's name in front.
   */
  setEntryWarning(entry: FunctionEntry, isShown: boolean): void {
    setShown(this.node, `${entry}WarningIcon`, isShown);
  }

  /** An entry that isn't named shows none. */
  refreshWarnings(warnings: Partial<Record<FunctionEntry, boolean>>): void {
    for (const entry of FUNCTION_ENTRIES) this.setEntryWarning(entry, warnings[entry] === true);
  }

  /** Promises the largest red packet that a building can bring now. */
  refreshBuildEntryReward(): void {
    const { buildingLimitedListItems: limited, buildingListItems: permanent } = GardenContext;
    this.setBuildEntryReward(resolveBuildEntryRewardCents(limited, permanent));
  }

  /**
   * Takes cents and drops fractions: 105 reads as 1.05 yuan, while 0.9 becomes 0 and hides the
   * badge.
   */
  setBuildEntryReward(cents: number): void {
    const whole = Math.floor(cents);
    setShown(this.node, 'BuildEntryRewardBadge', whole > 0);
    this._writeBadge('BuildEntryReward', 'daduzaru_building_redpacket_amount', { amount: yuan(whole) });
  }

  setButlerEntry(status: ButlerEntryStatus, quotaRemain: number): void {
    const entry = this.node.child('ButlerEntry');
    if (!entry) return;
    entry.active = status !== ButlerEntryStatus.Hidden;
    // Must follow the change of active: without the butler, five entries share the width instead
    // of six.
    this._spread();
    const isLocked = status === ButlerEntryStatus.Locked;
    const picture = `daduzaru/hud/garden_entry_butler${isLocked ? '_lock' : ''}`;
    void setPicture(entry.child('ButlerEntryImage'), picture);
    const isHosting = status === ButlerEntryStatus.Hosting;
    // Hosting shows the badge even with nothing left, a locked butler never does, and otherwise
    // there must be quota.
    setShown(entry, 'ButlerStatusBadge', isHosting || (!isLocked && quotaRemain > 0));
    this.setButlerStatus(quotaRemain, isHosting);
  }

  setButlerStatus(count: number, isHosting: boolean): void {
    const key = isHosting ? 'daduzaru_butler_working' : 'daduzaru_butler_remaining_count';
    // Counts are cut to whole numbers from 0 up, so 2.7 gives 2 and -1 gives 0. The working text
    // has no place for the count.
    this._writeBadge('ButlerStatus', key, { count: Math.max(0, Math.floor(count)) });
  }

  /** A badge is as wide as its text needs, and grows to the left. */
  private _writeBadge(name: string, key: string, values: Fields): void {
    const badge = this.node.find(`${name}Badge`);
    const label = badge?.child(`${name}Label`)?.getComponent(Label);
    if (!badge || !label) return;
    // The text goes first, because the width below is measured from it. A label 50 wide gives a
    // badge of 74, one of 20 the minimum of 56.
    label.text = App.instance.i18nManager.t(key, values);
    badge.width = Math.max(56, Math.ceil(label.node.width + 24));
    // Half the width to the left of the badge's right edge is its middle, so the text stays
    // centred as the badge grows.
    label.node.x = -badge.width / 2;
  }

  /** The entries that there are share the whole width. */
  private _spread(): void {
    // Children that the layout lacks are dropped here, and hidden ones by the filter, so neither
    // leaves a gap.
    const entries = FUNCTION_ENTRIES.flatMap((name) => this.node.child(name) ?? []).filter(
      (entry) => entry.active,
    );
    // Each entry stands in the middle of an equal share. In a bar 832 wide, 800 are shared: six
    // entries stand 133.3 apart from -333.3 to 333.3, five stand 160 apart from -320 to 320.
    for (const [i, entry] of entries.entries())
      entry.x = ((i + 0.5) / entries.length - 0.5) * (this.node.width - 2 * MARGIN);
  }
}
