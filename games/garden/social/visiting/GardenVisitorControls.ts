import { Component } from '#engine/scene/Component';
import { toNumber } from '#framework/core/helpers/record';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { openHostPage } from '#games/garden/scene/gardenActions';
import { gardenPart } from '#games/garden/scene/gardenPart';
import { GardenPlantAreaCtrl } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { GardenTaskService } from '#games/garden/tasks/GardenTaskService';
import { GardenGuestFriendBarCtrl } from './GardenGuestFriendBarCtrl';
import { GardenOneClickPluckButtonCtrl } from './GardenOneClickPluckButtonCtrl';
import { GardenPluckEffect } from './GardenPluckEffect';
import { applyPluckResultToPlots, getVisitorStealDisabledReasonKey } from './GardenStealPlotUtil';
import { GardenStealService } from './GardenStealService';
import type { GardenStealFriend } from './GardenStealTypes';
import { VisitorOverlayCtrl } from './VisitorOverlayCtrl';

/** Seconds after which who goes home sees their garden as it was last known. */
const LONGEST_WAY_HOME = 5;

/** What a visitor has in a friend's garden: who lives there, the way home, the way on, and a button to pluck. */
export class GardenVisitorControls extends Component {
  /** Names the mode on the screen, for those who build the garden. */
  enableModeBadge = false;

  /** Follows the garden on the screen; at home all of it is hidden. */
  async refresh(): Promise<void> {
    await Promise.all([this._refreshOverlay(), this._refreshPluckButton(), this._refreshFriendBar()]);
  }

  /** Without a garden of their own to show, the player stays and may try again. */
  async returnHome(): Promise<void> {
    const { garden, gardenSceneMode } = dataCenter();
    const isInTime = gardenSceneMode.setOut();
    const load = GardenInfoRefreshService.refreshNow('visitor:return-home');
    await (garden.homeData ? Promise.race([load, this.wait(LONGEST_WAY_HOME)]) : load);
    // An earlier tap may have led home already.
    if (!this.isValid || !garden.homeData || !isInTime() || gardenSceneMode.isOwnerMode) return;
    gardenSceneMode.enterOwnerMode(garden.homeData);
    void GardenTaskService.loadCurrentTask();
  }

  private async _refreshOverlay(): Promise<void> {
    const overlay = await gardenPart(this, this._screen, 'VisitorOverlay', VisitorOverlayCtrl, {
      [VisitorOverlayCtrl.EVENT_RETURN_HOME_CLICKED]: () => this.returnHome(),
      [VisitorOverlayCtrl.EVENT_USER_INFO_CLICKED]: openHostPage,
    });
    const { visitorProfile, capabilities, activeHomeData } = dataCenter().gardenSceneMode;
    overlay?.refresh(visitorProfile, capabilities, this.enableModeBadge, activeHomeData);
  }

  private async _refreshFriendBar(): Promise<void> {
    const bar = await gardenPart(this, this._screen, 'GuestFriendBar', GardenGuestFriendBarCtrl, {
      [GardenGuestFriendBarCtrl.EVENT_FRIEND_CLICKED]: (friend: GardenStealFriend) => this._visit(friend),
    });
    const { isVisitorMode, showGuestFriendBar, hostUserId } = dataCenter().gardenSceneMode;
    if (!isVisitorMode) GardenGuestFriendBarCtrl.clearSession();
    bar?.refresh(isVisitorMode && showGuestFriendBar, hostUserId);
  }

  private async _refreshPluckButton(): Promise<void> {
    const button = await gardenPart(this, this._map, 'OneClickPluck', GardenOneClickPluckButtonCtrl, {
      [GardenOneClickPluckButtonCtrl.EVENT_ONE_CLICK_PLUCK_CLICKED]: () => this._pluck(),
    });
    if (!button) return;
    const mode = dataCenter().gardenSceneMode;
    const enabled = mode.isVisitorMode && mode.capabilities.canStealFromLand;
    const disabledReasonKey = getVisitorStealDisabledReasonKey(
      mode.activeHomeData?.plots ?? [],
      mode.visitorDailyQuotaLeft,
      mode.visitorHostCanSteal,
    );
    button.refresh({
      visible: mode.isVisitorMode,
      enabled,
      disabledReasonKey: enabled ? undefined : disabledReasonKey,
    });
    const middle = this._plantArea?.getCenter();
    if (middle) button.node.setWorldPosition(middle.x, middle.y);
    button.node.toFront();
  }

  private async _visit({ hostUserId, todayAlreadyStolen }: GardenStealFriend): Promise<void> {
    // Their flowers may have ripened since the bar was loaded, so its steal icon decides nothing.
    if (hostUserId) await GardenStealService.enterGuest(hostUserId, !todayAlreadyStolen, true);
  }

  private async _pluck(): Promise<void> {
    const mode = dataCenter().gardenSceneMode;
    const hostUserId = toNumber(mode.visitorProfile?.userId);
    const result = hostUserId ? await GardenStealService.pluck(hostUserId) : null;
    if (!result || !this.isValid) return;
    // The garden that the player came home to may have been loaded before the pluck was counted.
    if (!mode.isVisitorMode) void GardenInfoRefreshService.requestRefresh('visitor:latePluck');
    this._screen
      ?.child('GardenGuestFriendBar')
      ?.getComponent(GardenGuestFriendBarCtrl)
      ?.markHostStolen(hostUserId);
    // The player may have left the garden meanwhile, or entered it anew.
    const visited = mode.activeHomeData;
    if (!visited || mode.hostUserId !== hostUserId) return;
    GardenPluckEffect.show(result, this._plantArea?.node ?? null);
    applyPluckResultToPlots(visited.plots, result.pluckedItems);
    if (result.dailyQuotaLeft !== null) mode.setVisitorDailyQuotaLeft(result.dailyQuotaLeft);
    mode.setVisitorHostCanSteal(false);
    this._plantArea?.refresh(visited.plots);
    await this.refresh();
  }

  private get _screen() {
    return this.node.child('FixedOverlayRoot');
  }

  private get _map() {
    return this.node.child('MapView/Content');
  }

  private get _plantArea(): GardenPlantAreaCtrl | null {
    return this._map?.child('GardenPlantArea')?.getComponent(GardenPlantAreaCtrl) ?? null;
  }
}
