import { GFM } from '#framework/core/GFM';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { restaurantLog } from '#games/restaurant/projectDef';
import { RESTAURANT_ROOM_DISPLAYED } from '#games/restaurant/session/sessionEvents';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';
import type { ShellEntries } from './ShellEntries';

/** The popups that greet a member, one after the other, once the host has uncovered the room. */
export class EnterRoomPopups {
  private readonly _openOrder: () => void;
  private _isArmed = false;

  constructor({ owner }: ShellContext, entries: ShellEntries) {
    this._openOrder = () => entries.open('order');
    owner.listen(GFM.EventMgr, RESTAURANT_ROOM_DISPLAYED, () => this._runIfDisplayed());
  }

  /** Lets them run once more; at once if the host has spoken already. */
  arm(): void {
    this._isArmed = true;
    this._runIfDisplayed();
  }

  private _runIfDisplayed(): void {
    if (!this._isArmed || !RestaurantBridge.consumeRoomDisplayedLatch()) return;
    this._isArmed = false;
    runQueue(this._openOrder).catch((error) => restaurantLog('[Shell] enter popups fail', error));
  }
}

async function runQueue(_openOrder: () => void): Promise<void> {
  // WIRE(openNewbieGuidePopup): if (!isNewbieGuideDone()) open the guide and await its close (waitUiClosed).
  // WIRE(runHallRewardsEnterFlow): await runHallRewardsEnterFlow({ openOrder });
}
