import { isRecord } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { sendBusinessEvent } from '#games/garden/data/calls/sendBusinessEvent';
import { BusinessEvent } from '#games/garden/messages';
import { dataCenter } from '#games/garden/models';
import { GardenStealDataMapper } from './GardenStealDataMapper';
import { hasVisitorStealablePlots } from './GardenStealPlotUtil';
import type { GardenPluckResult, GardenStealerRecord, GardenStealFriend } from './GardenStealTypes';

const ENTRY_FAILED = '进入好友花园失败';

/** Visits between gardens. Null, or false, means that a request failed and the player knows why. */
export class GardenStealService {
  static async fetchFriends(): Promise<GardenStealFriend[] | null> {
    const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_STEAL_FRIENDS);
    const data = await gardenApiCall(request, '好友列表加载失败');
    return data && GardenStealDataMapper.toFriendListData(data);
  }

  /** Who plucked from the owner's garden. */
  static async fetchStealerList(): Promise<GardenStealerRecord[] | null> {
    const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_STEALER_LIST);
    const data = await gardenApiCall(request, '信箱加载失败');
    return data && GardenStealDataMapper.toStealerRecords(data);
  }

  /** Shows another member's garden. `canSteal` is false where the caller knows that there is nothing to pluck. */
  static async enterGuest(hostUserId: number, canSteal?: boolean, showFriendBar = false): Promise<boolean> {
    const mode = dataCenter().gardenSceneMode;
    const plucksBefore = mode.pluckedHosts.length;
    const request = gardenPost(DaDuzaruAPI.QZ_GARDEN_STEAL_ENTER, { host_user_id: hostUserId });
    const info = await gardenApiCall(request, ENTRY_FAILED);
    if (!info) return false;
    if (!isRecord(info.host_profile)) {
      Toast.show(ENTRY_FAILED);
      return false;
    }
    const { homeData, hostUserId: userId, hostMemberInfoId } = GardenStealDataMapper.toGuestHomeData(info);
    const profile = {
      userId: String(userId),
      memberInfoId: hostMemberInfoId,
      avatar: homeData.user.avatar,
      gardenName: homeData.user.nickname,
      level: homeData.level.level,
    };
    // If the player plucked while this answer was on its way, it still offers the flowers.
    const isPlucked = mode.pluckedHosts.includes(hostUserId, plucksBefore);
    const hostCanSteal =
      canSteal !== false && !isPlucked && (hasVisitorStealablePlots(homeData.plots) || null);
    mode.enterVisitorMode(homeData, profile, false, hostCanSteal, showFriendBar);
    return true;
  }

  /** The popup closes at once, without waiting for the garden. */
  static enterGuestFromPopup(hostUserId: number, closePopup: () => void, canSteal?: boolean): void {
    if (!hostUserId) return;
    closePopup();
    void GardenStealService.enterGuest(hostUserId, canSteal, true);
  }

  static async pluck(hostUserId: number): Promise<GardenPluckResult | null> {
    const request = gardenPost(DaDuzaruAPI.QZ_GARDEN_STEAL_PLUCK, { host_user_id: hostUserId });
    const info = await gardenApiCall(request, '偷取失败');
    if (!info) return null;
    dataCenter().gardenSceneMode.pluckedHosts.push(hostUserId);
    const result = GardenStealDataMapper.toPluckResult(info);
    sendBusinessEvent(BusinessEvent.qz_garden_steal_pluck_done, {
      host_user_id: hostUserId,
      items_count: result.pluckedItems.length,
      total_amount: result.totalAmount,
    });
    return result;
  }
}
