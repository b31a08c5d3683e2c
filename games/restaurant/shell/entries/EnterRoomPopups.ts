import { unlessCancelled } from '#engine/scene/CancelledWork';
import { GFM } from '#framework/core/GFM';
import { offerConsoleHook } from '#framework/core/helpers/consoleHook';
import { RoomStay } from '#framework/room/RoomStay';
import type { Id } from '#games/restaurant/api/restaurantCall';
import { openNewbieGuidePopup } from '#games/restaurant/guide/openNewbieGuidePopup';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { dataCenter } from '#games/restaurant/models';
import { restaurantLog } from '#games/restaurant/projectDef';
import {
  mockHallRewardsHttp,
  runHallRewardsEnterFlow,
  waitUiClosed,
} from '#games/restaurant/rewards/HallRewardsFlow';
import { RESTAURANT_ROOM_DISPLAYED } from '#games/restaurant/session/sessionEvents';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';
import type { ShellEntries } from './ShellEntries';

/** The popups that greet a member, one after the other, once the host has uncovered the room. */
export class EnterRoomPopups {
  private readonly _entries: ShellEntries;
  private _isArmed = false;

  constructor({ owner }: ShellContext, entries: ShellEntries) {
    this._entries = entries;
    owner.listen(GFM.EventMgr, RESTAURANT_ROOM_DISPLAYED, () => this._runIfDisplayed());
    offerConsoleHook(owner, '__mockHallRewards', (familyId?: Id) => mockHallRewardsHttp({ familyId }));
  }

  /** Lets them run once more; at once if the host has spoken already. */
  arm(): void {
    this._isArmed = true;
    this._runIfDisplayed();
  }

  private _runIfDisplayed(): void {
    // The gift is the room's. A first join that was lost is made again, and then arms them anew.
    if (!dataCenter().restaurant.roomSnapshot) return;
    if (!this._isArmed || !RestaurantBridge.consumeRoomDisplayedLatch()) return;
    this._isArmed = false;
    this._run().catch(
      unlessCancelled((error) => restaurantLog('[RestaurantShell] enter popup queue fail', error)),
    );
  }

  private async _run(): Promise<void> {
    if (await openNewbieGuidePopup()) await RoomStay.during(waitUiClosed('NewbieGuidePopup'));
    await runHallRewardsEnterFlow({ openOrder: () => this._entries.open('order') });
  }
}
