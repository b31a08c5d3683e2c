import { RestaurantCenterApi } from '#games/restaurant/api/RestaurantCenterApi';
import { cookFxLog } from '#games/restaurant/bench/CookFxGuard';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { ownerFields, ownerProfile } from '#games/restaurant/cook/order/ownerProfile';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { applyRestaurantAudioVolume } from '#games/restaurant/sound/applyRestaurantAudioVolume';

/** Asks the center for the owner's revenue and the family's rank. A failure changes nothing. */
export async function refreshRevenue(station: CookStationPopup): Promise<void> {
  const ids = resolveOrderSessionIds();
  const ownerId = () => ownerProfile(station.order.options).memberId || ids.memberId;
  const memberId = ownerId();
  if (!memberId) return;
  const center = await RestaurantCenterApi.fetchCenter({ ...ids, memberId });
  // The station may be another member's by now.
  if (!center.ok || station.isClosing || ownerId() !== memberId) return;
  applyRestaurantAudioVolume(center.data.audio);
  const owner = ownerFields(station.order.options, center.data);
  station.consoleView.setOwner(owner);
  cookFxLog('popup revenue refreshed', { revenue: owner.familyRevenue, rank: owner.familyRank });
}
