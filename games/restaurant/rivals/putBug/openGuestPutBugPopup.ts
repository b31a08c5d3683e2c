import { App } from '#framework/core/App';
import { RoomStay } from '#framework/room/RoomStay';
import { RestaurantPropsApi } from '#games/restaurant/api/RestaurantPropsApi';
import { visitedFamily } from '#games/restaurant/rivals/deeds';
import type { PutBugTarget } from './GuestPutBug';

export interface GuestPutBugOpenOptions {
  /** By default the room's family. */
  targetFamilyId?: string | number;
  clanName?: string;
  bugStock?: number;
  useDemo?: boolean;
  /** Shown in place of the server's list. */
  targets?: readonly PutBugTarget[];
}

export function openGuestPutBugPopup(options: GuestPutBugOpenOptions = {}) {
  return App.instance.uiManager.open('GuestPutBugPopup', options);
}

/** What a guest's bug button does: opens the list for the room's family, with the stock from the bag. */
export async function openGuestPutBugEntry(options: GuestPutBugOpenOptions = {}) {
  const family = visitedFamily();
  const bugStock = options.bugStock ?? (await RoomStay.during(RestaurantPropsApi.getBugQty()));
  return openGuestPutBugPopup({
    ...options,
    targetFamilyId: options.targetFamilyId ?? family.targetFamilyId,
    clanName: options.clanName ?? family.clanName,
    bugStock,
  });
}
