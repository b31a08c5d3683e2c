/*
 * Translates the server's garden, building, land and showcase records into the shapes that the
 * client works with, and fills in what the server leaves out. toHomeData is the main way in: it
 * settles the rules for buying land first, because the plots need them, then maps lands and
 * buildings. The functions keep no state and leave the records they are given unchanged, though a
 * plot's remaining time depends on the clock.
 */
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { toText } from '#framework/core/helpers/record';
import { BUILDING_CATEGORY_META } from '#games/garden/data/BuildingTypes';
import type { GardenFlowerCard } from '#games/garden/data/GardenFlowerCollectionData';
import { createMockGardenPlots } from '#games/garden/data/GardenMockData';
import type {
  GardenBuildingInfo,
  GardenLandInfo,
  GardenProfileInfo,
  GardenShowcaseItem,
} from '#games/garden/data/GardenProfileInfo';
import { GardenTimeUtil } from '#games/garden/data/GardenTimeUtil';
import {
  type GardenBuildingRecord,
  GardenBuildingStatus,
  GardenFlowerStatus,
  type GardenHomeData,
  type GardenLandConfigEntry,
  type GardenPlot,
  GardenPlotStatus,
} from '#games/garden/data/GardenTypes';

/**
 * The server's locked is left out on purpose of the lookup: what isn't found here becomes Locked
 * in toPlot.
 */
const PLOT_STATUS = new Map([
  ['idle', GardenPlotStatus.Purchased],
  ['planted', GardenPlotStatus.Planted],
  ['mature', GardenPlotStatus.CanHarvest],
]);

const FLOWER_STATUS = new Map([
  ['unlocked', GardenFlowerStatus.Owned],
  ['level_locked', GardenFlowerStatus.NeedUpgrade],
  ['synthesizable', GardenFlowerStatus.CanSynthesize],
  ['fragment_lacking', GardenFlowerStatus.NeedFragment],
]);

/** Turns the server's records into the garden's own. */
export class GardenDataMapper {
  static toHomeData(info: GardenProfileInfo): GardenHomeData {
    const { profile, user_info: user } = info;
    const landConfig = toLandConfig(info);
    // The user's record is optional, so the id falls back to the profile's. The experience for the
    // next level is 100 if missing and never below 1, which keeps it usable as a divisor. If lands
    // are missing or empty, the plots come from createMockGardenPlots.
    return {
      user: {
        userId: toText(user?.user_id ?? profile.user_id),
        avatar: ApiConfig.getOwnerAvatarUrl(user?.avatar ?? ''),
        nickname: ApiConfig.nickname || user?.nickname || '花园主人',
      },
      level: {
        level: profile.level,
        currentExp: profile.exp,
        currentLevelExp: profile.current_level_exp ?? 0,
        nextLevelExp: Math.max(1, profile.next_level_exp ?? 100),
      },
      resource: { flowerCoin: profile.flower_coins, redPacketBalance: profile.red_packet_balance },
      plots: info.lands?.length ? toPlots(info.lands, landConfig, profile.level) : createMockGardenPlots(),
      buildings: GardenDataMapper.toBuildings(info.buildings),
      mainTask: null,
      warehouse: [],
      unlocked_seeds: info.unlocked_seeds ?? [],
      serverNow: info.server_now,
      landConfig,
      hasSynthesizableFlower: Boolean(info.has_synthesizable_flower),
      hasBuildableBuilding: Boolean(info.has_buildable_building),
    };
  }

  /** One record for each category, whatever the server lists. */
  static toBuildings(buildings?: GardenBuildingInfo[] | null): GardenBuildingRecord[] {
    return BUILDING_CATEGORY_META.map(({ categoryId, nodeName, displayName }) => {
      // Several records can belong to one category. The status, level and other details come from
      // the first placed one, while builtLevels gathers the levels of them all: 2, 1, 2 and a
      // missing level become 1, 2.
      const owned = (buildings ?? []).filter((building) => building?.category_id === categoryId);
      const placed = owned.find((building) => building.state === 'placed');
      const levels = owned.map((building) => building.level ?? 0).filter((level) => level > 0);
      // Both id and categoryId hold the node's name; the server's number for the category is kept
      // in sort.
      return {
        id: nodeName,
        categoryId: nodeName,
        categoryName: displayName,
        name: displayName,
        status: placed ? GardenBuildingStatus.Built : GardenBuildingStatus.Empty,
        level: placed?.level ?? 0,
        sort: categoryId,
        placedAt: placed?.placed_at ?? 0,
        iconUrl: placed?.icon_url,
        isCoreBuilding: placed?.is_core_building === true,
        coreBonusPercent: placed?.core_bonus_percent ?? 0,
        desc: placed?.desc,
        nextUnlockLevel: placed?.next_unlock_level,
        builtLevels: [...new Set(levels)].sort((a, b) => a - b),
      };
    });
  }

  static toShowcase(items?: GardenShowcaseItem[] | null): GardenFlowerCard[] {
    // A status that FLOWER_STATUS doesn't know is shown as Locked. Ids become strings here, and
    // the harvest is given by its lower bound, yield_min.
    return (items ?? []).map((item) => ({
      id: String(item.flower_id),
      name: item.name,
      status: FLOWER_STATUS.get(item.status) ?? GardenFlowerStatus.Locked,
      current: item.my_fragment_count,
      target: item.fragment_count,
      unlockLevel: item.unlock_level,
      description: item.description,
      imageMatureUrl: item.image_mature_url,
      fragmentType: item.fragment_type,
      growSec: item.grow_sec,
      yieldPerHarvest: item.yield_min,
      yieldSteal: item.yield_steal,
      flowerCoin: item.sell_price,
    }));
  }
}

/** The rules that the lands carry, else those of the garden. The first four plots are always open. */
function toLandConfig({ lands, land_config }: GardenProfileInfo): GardenLandConfigEntry[] | undefined {
  // The server's index counts from 0 and a rule's id from 1, so index 4 gives plot 5, the first
  // that can have a rule. Plots 1 to 4, those above 16 and lands without an unlock level give
  // none.
  const rules = (lands ?? []).flatMap(({ index, unlock_level, unlock_cost_coins }) => {
    const id = (index ?? 0) + 1;
    return unlock_level == null || id < 5 || id > 16
      ? []
      : [{ id, unlock_level, unlock_cost_coins: unlock_cost_coins ?? 0 }];
  });
  // One rule from the lands is enough to set the garden's own list aside; the two are never
  // merged. With neither, the result is undefined.
  return rules.length > 0 ? rules : land_config?.map((rule) => ({ ...rule }));
}

/**
 * Maps the lands to plots, then gives locked ones the level they ask for and marks the one that
 * can be bought now.
 */
function toPlots(
  lands: GardenLandInfo[],
  landConfig: GardenLandConfigEntry[] = [],
  gardenLevel: number,
): GardenPlot[] {
  // This count doubles as the position of the first locked land, which holds only while the open
  // lands stand first in the list.
  const open = lands.filter((land) => land.status !== 'locked').length;
  return lands.map((land, position) => {
    const plot = toPlot(land, position);
    const rule = landConfig.find(({ id }) => id === plot.index + 1);
    // Open plots need no rule, and a locked plot without one stays Locked and shows no level.
    if (plot.status !== GardenPlotStatus.Locked || !rule) return plot;
    // Plots are bought one after the other: only the first one behind the open ones can be for sale.
    const forSale = position === open && gardenLevel >= rule.unlock_level;
    return {
      ...plot,
      unlockLevel: String(rule.unlock_level),
      status: forSale ? GardenPlotStatus.Unlockable : plot.status,
    };
  });
}

function toPlot(land: GardenLandInfo, position: number): GardenPlot {
  // A missing or unfamiliar status locks the plot, so a new server status can't open one by
  // accident.
  const status = PLOT_STATUS.get(land.status ?? '') ?? GardenPlotStatus.Locked;
  const matureAt = land.mature_at ?? undefined;
  // Nulls from the server become undefined, and a land without an index takes its place in the
  // list. The remaining time is a text made at the moment of mapping, for planted plots only;
  // matureAt goes along for a later count.
  return {
    index: land.index ?? position,
    unlocked: status !== GardenPlotStatus.Locked,
    status,
    level: 1,
    cropId: land.id == null ? undefined : String(land.id),
    flowerId: land.seed_type ?? undefined,
    flowerMatureUrl: land.flower_mature_url || land.image_mature_url,
    cropName: land.flower_name || undefined,
    remainingTime:
      status === GardenPlotStatus.Planted && matureAt !== undefined
        ? GardenTimeUtil.formatRemainSec(matureAt - GardenTimeUtil.now())
        : undefined,
    plantedAt: land.planted_at ?? undefined,
    matureAt,
  };
}
