import { GardenDataMapper } from '#games/garden/data/GardenDataMapper';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/GardenTypes';
import type {
  GardenGuestInfo,
  GardenGuestLandInfo,
  GardenPluckInfo,
  GardenStealerInfo,
  GardenStealFriendInfo,
} from './GardenStealInfo';
import type {
  GardenGuestHome,
  GardenPluckResult,
  GardenStealerRecord,
  GardenStealFriend,
} from './GardenStealTypes';

const PLOTS = 16;

const STATUS = new Map([
  ['locked', GardenPlotStatus.Locked],
  ['planted', GardenPlotStatus.Planted],
  ['mature', GardenPlotStatus.CanHarvest],
]);

/** Turns the server's records of visits into the garden's own. */
export class GardenStealDataMapper {
  static toFriendListData(data: { friends?: GardenStealFriendInfo[] | null }): GardenStealFriend[] {
    return (data.friends ?? []).map((friend) => ({
      userId: friend.user_id,
      hostUserId: friend.user_id,
      nickname: friend.nickname,
      avatar: friend.avatar,
      gender: friend.gender,
      intimacyRelation: friend.relation?.intimacy_relation ?? 0,
      gardenLevel: friend.garden_level,
      wealthLevel: friend.wealth_lv ?? friend.wealth_info?.wealth_lv ?? friend.garden_level,
      wealthClass: friend.wealth_class ?? friend.wealth_info?.wealth_class ?? friend.garden_level,
      canSteal: friend.can_steal,
      todayAlreadyStolen: friend.today_already_stolen,
      showStealIcon: friend.can_steal && !friend.today_already_stolen,
    }));
  }

  static toGuestHomeData(info: GardenGuestInfo): GardenGuestHome {
    const { host_profile: host, user_info: user } = info;
    const currentLevelExp = host.current_level_exp ?? 0;
    const avatar = user?.avatar ?? '';
    return {
      hostUserId: host.user_id,
      hostMemberInfoId: user?.id ?? '',
      hostNickname: user?.nickname ?? 'TA',
      hostAvatar: avatar,
      hostLevel: host.level,
      homeData: {
        user: {
          userId: String(user?.user_id ?? host.user_id),
          avatar,
          // Shown as the garden's name.
          nickname: `${user?.nickname || 'TA'}的花园`,
        },
        level: {
          level: host.level,
          currentExp: host.exp,
          currentLevelExp,
          nextLevelExp: Math.max(currentLevelExp + 1, host.next_level_exp ?? 100),
        },
        resource: { flowerCoin: 0, redPacketBalance: 0 },
        plots: Array.from({ length: PLOTS }, (_, index) => toPlot(index, info.lands)),
        buildings: GardenDataMapper.toBuildings(info.buildings),
        mainTask: null,
        warehouse: [],
        unlocked_seeds: [],
      },
    };
  }

  static toPluckResult(info: GardenPluckInfo): GardenPluckResult {
    const pluckedItems = (info.plucked_items ?? []).map((item) => ({
      landId: item.land_id,
      index: item.index,
      flowerId: item.flower_id,
      amount: item.amount,
    }));
    return {
      pluckedItems,
      timeStolen: info.time_stolen,
      dailyQuotaLeft: info.daily_quota_left,
      totalAmount: pluckedItems.reduce((sum, { amount }) => sum + amount, 0),
    };
  }

  static toStealerRecords(data: { items?: GardenStealerInfo[] | null }): GardenStealerRecord[] {
    return (data.items ?? []).map((stealer) => ({
      stealerUserId: stealer.stealer_user_id,
      hostUserId: stealer.stealer_user_id,
      nickname: stealer.nickname,
      avatar: stealer.avatar,
      stolenAt: stealer.stolen_at,
      totalAmount: stealer.total_amount,
      summaryText: (stealer.stolen_summary ?? [])
        .map(({ flower_name, amount }) => `${flower_name}×${amount}`)
        .join('、'),
      canSteal: stealer.can_steal ?? false,
      showStealIcon: stealer.can_steal ?? false,
    }));
  }
}

function toPlot(index: number, lands?: GardenGuestLandInfo[] | null): GardenPlot {
  const land = lands?.find((candidate) => candidate.index === index);
  if (!land) return { index, unlocked: false, status: GardenPlotStatus.Locked, level: 1 };
  const status = STATUS.get(land.status ?? '') ?? GardenPlotStatus.Purchased;
  const { land_id: landId = 0, flower_id: flowerId = 0 } = land;
  return {
    index,
    unlocked: status !== GardenPlotStatus.Locked,
    status,
    level: 1,
    unlockLevel: land.unlock_level == null ? undefined : String(land.unlock_level),
    cropId: landId > 0 ? String(landId) : undefined,
    flowerId: flowerId > 0 ? flowerId : undefined,
    flowerMatureUrl: land.flower_mature_url || undefined,
    cropName: flowerId > 0 ? `花朵${flowerId}` : undefined,
    plantedAt: land.planted_at ?? undefined,
    matureAt: land.mature_at ?? undefined,
    remainingHarvest: land.remaining_harvest ?? 0,
  };
}
