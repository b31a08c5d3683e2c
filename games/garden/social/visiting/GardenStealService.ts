import { App } from '#framework/core/App';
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
import {
  type GardenPluckResult,
  type GardenStealerRecord,
  type GardenStealFriend,
  PLUCKED,
} from './GardenStealTypes';

const ENTRY_FAILED = '进入好友花园失败';

/** Tells whom the player plucks from now on. An answer that is on its way still offers their flowers. */
function watchPlucks(): (hostUserId: number) => boolean {
  const { pluckedHosts } = dataCenter().gardenSceneMode;
  const plucksBefore = pluckedHosts.length;
  return (hostUserId) => pluckedHosts.includes(hostUserId, plucksBefore);
}

/** Visits between gardens. Null, or false, means that a request failed and the player knows why. */
export class GardenStealService {
  static async fetchFriends(): Promise<GardenStealFriend[] | null> {
    const isPlucked = watchPlucks();
    const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_STEAL_FRIENDS);
    const data = await gardenApiCall(request, '好友列表加载失败');
    if (!data) return null;
    const friends = GardenStealDataMapper.toFriendListData(data);
    return friends.map((friend) => (isPlucked(friend.hostUserId) ? { ...friend, ...PLUCKED } : friend));
  }

  /** Who plucked from the owner's garden. */
  static async fetchStealerList(): Promise<GardenStealerRecord[] | null> {
    const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_STEALER_LIST);
    const data = await gardenApiCall(request, '信箱加载失败');
    return data && GardenStealDataMapper.toStealerRecords(data);
  }

  /**
   * Shows another member's garden, unless a later tap has led elsewhere or opened something meanwhile. `canSteal` is false
   * where the player is known to have plucked already.
   */
  static async enterGuest(hostUserId: number, canSteal?: boolean, showFriendBar = false): Promise<boolean> {
    const { gardenSceneMode } = dataCenter();
    const isInTime = gardenSceneMode.setOut();
    const isStillThere = App.instance.uiManager.watchFront();
    const isPlucked = watchPlucks();
    const request = gardenPost(DaDuzaruAPI.QZ_GARDEN_STEAL_ENTER, { host_user_id: hostUserId });
    const info = await gardenApiCall(request, ENTRY_FAILED);
    if (!info) return false;
    if (!isRecord(info.host_profile)) {
      Toast.show(ENTRY_FAILED);
      return false;
    }
    // What the player has opened since belongs to the garden behind it, if there is one yet.
    if (gardenSceneMode.activeHomeData && !isStillThere()) return true;
    if (!isInTime()) return true;
    const { homeData, hostUserId: userId, hostMemberInfoId } = GardenStealDataMapper.toGuestHomeData(info);
    const profile = {
      userId: String(userId),
      memberInfoId: hostMemberInfoId,
      avatar: homeData.user.avatar,
      gardenName: homeData.user.nickname,
      level: homeData.level.level,
    };
    const hostCanSteal =
      canSteal !== false && !isPlucked(hostUserId) && (hasVisitorStealablePlots(homeData.plots) || null);
    gardenSceneMode.enterVisitorMode(homeData, profile, false, hostCanSteal, showFriendBar);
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
