import {
  type Fields,
  listOf,
  numberOf,
  optionalNumber,
  recordOf,
  recordsOf,
  textOf,
  toFlag,
} from '#framework/core/helpers/record';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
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
  static toFriendListData(data: unknown): GardenStealFriend[] {
    return recordsOf(data, 'friends').map((friend) => {
      const gardenLevel = numberOf(friend, 'garden_level');
      const wealth = (name: string) =>
        optionalNumber(friend, name) ?? numberOf(friend.wealth_info, name, gardenLevel);
      const canSteal = toFlag(friend.can_steal);
      const todayAlreadyStolen = toFlag(friend.today_already_stolen);
      return {
        userId: numberOf(friend, 'user_id'),
        hostUserId: numberOf(friend, 'user_id'),
        nickname: textOf(friend, 'nickname'),
        avatar: textOf(friend, 'avatar'),
        gender: numberOf(friend, 'gender'),
        intimacyRelation: numberOf(friend.relation, 'intimacy_relation'),
        gardenLevel,
        wealthLevel: wealth('wealth_lv'),
        wealthClass: wealth('wealth_class'),
        canSteal,
        todayAlreadyStolen,
        showStealIcon: canSteal && !todayAlreadyStolen,
      };
    });
  }

  static toGuestHomeData(info: unknown): GardenGuestHome {
    const host = recordOf(info, 'host_profile');
    const user = recordOf(info, 'user_info');
    const lands = recordsOf(info, 'lands');
    const level = numberOf(host, 'level', 1);
    const currentLevelExp = numberOf(host, 'current_level_exp');
    const nickname = textOf(user, 'nickname') || 'TA';
    const avatar = textOf(user, 'avatar');
    return {
      hostUserId: numberOf(host, 'user_id'),
      hostMemberInfoId: textOf(user, 'id'),
      hostNickname: nickname,
      hostAvatar: avatar,
      hostLevel: level,
      homeData: {
        user: {
          userId: textOf(user, 'user_id') || textOf(host, 'user_id'),
          avatar,
          // Shown as the garden's name.
          nickname: `${nickname}的花园`,
        },
        level: {
          level,
          currentExp: numberOf(host, 'exp'),
          currentLevelExp,
          nextLevelExp: Math.max(currentLevelExp + 1, numberOf(host, 'next_level_exp', 100)),
        },
        resource: { flowerCoin: 0, redPacketBalance: 0 },
        plots: Array.from({ length: PLOTS }, (_, index) => toPlot(index, lands)),
        buildings: GardenDataMapper.toBuildings(listOf(info, 'buildings')),
        mainTask: null,
        warehouse: [],
        unlocked_seeds: [],
      },
    };
  }

  static toPluckResult(info: unknown): GardenPluckResult {
    const pluckedItems = recordsOf(info, 'plucked_items').map((item) => ({
      landId: numberOf(item, 'land_id'),
      index: numberOf(item, 'index', -1),
      flowerId: numberOf(item, 'flower_id'),
      amount: numberOf(item, 'amount'),
    }));
    return {
      pluckedItems,
      timeStolen: numberOf(info, 'time_stolen'),
      dailyQuotaLeft: optionalNumber(info, 'daily_quota_left') ?? null,
      totalAmount: pluckedItems.reduce((sum, { amount }) => sum + amount, 0),
    };
  }

  static toStealerRecords(data: unknown): GardenStealerRecord[] {
    return recordsOf(data, 'items').map((stealer) => ({
      stealerUserId: numberOf(stealer, 'stealer_user_id'),
      hostUserId: numberOf(stealer, 'stealer_user_id'),
      nickname: textOf(stealer, 'nickname'),
      avatar: textOf(stealer, 'avatar'),
      stolenAt: numberOf(stealer, 'stolen_at'),
      totalAmount: numberOf(stealer, 'total_amount'),
      summaryText: recordsOf(stealer, 'stolen_summary')
        .map((flower) => `${textOf(flower, 'flower_name')}×${numberOf(flower, 'amount')}`)
        .join('、'),
      canSteal: toFlag(stealer.can_steal),
      showStealIcon: toFlag(stealer.can_steal),
    }));
  }
}

/** A visited garden's lands name their fields differently from the owner's. */
function toPlot(index: number, lands: Fields[]): GardenPlot {
  const land = lands.find((candidate) => optionalNumber(candidate, 'index') === index);
  if (!land) return { index, unlocked: false, status: GardenPlotStatus.Locked, level: 1 };
  const status = STATUS.get(textOf(land, 'status')) ?? GardenPlotStatus.Purchased;
  const landId = numberOf(land, 'land_id');
  const flowerId = numberOf(land, 'flower_id');
  return {
    index,
    unlocked: status !== GardenPlotStatus.Locked,
    status,
    level: 1,
    unlockLevel: optionalNumber(land, 'unlock_level')?.toString(),
    cropId: landId > 0 ? String(landId) : undefined,
    flowerId: flowerId > 0 ? flowerId : undefined,
    flowerMatureUrl: textOf(land, 'flower_mature_url') || undefined,
    cropName: flowerId > 0 ? `花朵${flowerId}` : undefined,
    plantedAt: optionalNumber(land, 'planted_at'),
    matureAt: optionalNumber(land, 'mature_at'),
    remainingHarvest: numberOf(land, 'remaining_harvest'),
  };
}
