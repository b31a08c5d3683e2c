/*
 * Builds the garden's typed records from loosely typed server answers, falling back to defaults
 * where fields are missing. `toHomeData` is the main path: it reads the profile, user and lands,
 * settles the unlock rules first, and then uses them with the garden level to decide which locked
 * plot is for sale. Buildings are folded into one record per category, and flowers become cards
 * one by one. The mapper keeps no state, but the result also depends on the clock, through the
 * remaining time of growing plots, and on `ApiConfig`, through the owner's name and avatar.
 */
import { ApiConfig } from '#framework/bridge/ApiConfig';
import {
  type Fields,
  firstOf,
  isRecord,
  listOf,
  numberOf,
  optionalNumber,
  recordOf,
  recordsOf,
  textOf,
  toFlag,
  toNumber,
} from '#framework/core/helpers/record';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { createMockGardenPlots } from '#games/garden/data/samples/GardenMockData';
import { BUILDING_CATEGORY_META } from './BuildingTypes';
import type { GardenFlowerCard } from './GardenFlowerCollectionData';
import {
  type GardenBuildingRecord,
  GardenBuildingStatus,
  GardenFlowerStatus,
  type GardenHomeData,
  type GardenLandConfigEntry,
  type GardenPlot,
  GardenPlotStatus,
} from './GardenTypes';
import { sentText } from './readBuildingListItem';

/**
 * A status that isn't listed here counts as locked. `Unlockable` has no entry because the server
 * doesn't decide it; `toPlots` does.
 */
const PLOT_STATUS = new Map([
  ['idle', GardenPlotStatus.Purchased],
  ['planted', GardenPlotStatus.Planted],
  ['mature', GardenPlotStatus.CanHarvest],
]);

/**
 * A `Map` finds just these keys, whereas a plain object would also answer to inherited names such
 * as "constructor". Other statuses become `Locked`.
 */
const FLOWER_STATUS = new Map([
  ['unlocked', GardenFlowerStatus.Owned],
  ['level_locked', GardenFlowerStatus.NeedUpgrade],
  ['synthesizable', GardenFlowerStatus.CanSynthesize],
  ['fragment_lacking', GardenFlowerStatus.NeedFragment],
]);

/** Turns the server's records into the garden's own. */
export class GardenDataMapper {
  /**
   * Takes an answer of any shape. The name and avatar pass through `ApiConfig`, whose nickname
   * goes before the one sent, so this suits the owner's garden and not a visited one.
   */
  static toHomeData(info: unknown): GardenHomeData {
    const profile = recordOf(info, 'profile');
    const user = recordOf(info, 'user_info');
    const lands = recordsOf(info, 'lands');
    const level = numberOf(profile, 'level', 1);
    // Needed before the plots are made, since they take their unlock levels from it; it is also
    // handed on in the result.
    const landConfig = toLandConfig(info);
    // Without lands the sample plots stand in, and neither the rules nor the level touch them.
    // `nextLevelExp` is 100 when missing and at least 1 when sent. In `unlocked_seeds`, an id that
    // reads as 0 turns into an empty list, which `flatMap` drops.
    return {
      user: {
        userId: textOf(user, 'user_id') || textOf(profile, 'user_id'),
        avatar: ApiConfig.getOwnerAvatarUrl(textOf(user, 'avatar')),
        nickname: ApiConfig.nickname || textOf(user, 'nickname') || '花园主人',
      },
      level: {
        level,
        currentExp: numberOf(profile, 'exp'),
        currentLevelExp: numberOf(profile, 'current_level_exp'),
        nextLevelExp: Math.max(1, numberOf(profile, 'next_level_exp', 100)),
      },
      resource: {
        flowerCoin: numberOf(profile, 'flower_coins'),
        redPacketBalance: numberOf(profile, 'red_packet_balance'),
      },
      plots: lands.length > 0 ? toPlots(lands, landConfig, level) : createMockGardenPlots(),
      buildings: GardenDataMapper.toBuildings(listOf(info, 'buildings')),
      mainTask: null,
      warehouse: [],
      unlocked_seeds: listOf(info, 'unlocked_seeds').flatMap((id) => toNumber(id) || []),
      serverNow: optionalNumber(info, 'server_now'),
      landConfig,
      hasSynthesizableFlower: toFlag(firstOf(info, 'has_synthesizable_flower')),
      hasBuildableBuilding: toFlag(firstOf(info, 'has_buildable_building')),
    };
  }

  /** One record for each category, whatever the server lists. */
  static toBuildings(buildings?: unknown[] | null): GardenBuildingRecord[] {
    // Walking the fixed categories instead of the server's list keeps the count and order stable
    // and leaves out unknown categories.
    return BUILDING_CATEGORY_META.map(({ categoryId, nodeName, displayName }) => {
      const owned = (buildings ?? [])
        .filter(isRecord)
        .filter((building) => numberOf(building, 'category_id') === categoryId);
      // The first placed entry supplies the level, picture and bonus. If there is none, the
      // readers below work on undefined and give 0 or undefined, which makes the empty record.
      const placed = owned.find((building) => building.state === 'placed');
      // Takes placed and unplaced entries alike; a missing level reads as 0 and is dropped. Levels
      // 3, 1, 2, 3 end as [1, 2, 3] below, where the comparison by number keeps 10 from sorting
      // before 2.
      const levels = owned.map((building) => numberOf(building, 'level')).filter((level) => level > 0);
      return {
        id: nodeName,
        categoryId: nodeName,
        categoryName: displayName,
        name: displayName,
        status: placed ? GardenBuildingStatus.Built : GardenBuildingStatus.Empty,
        level: numberOf(placed, 'level'),
        sort: categoryId,
        placedAt: numberOf(placed, 'placed_at'),
        iconUrl: textOf(placed, 'icon_url') || undefined,
        isCoreBuilding: placed?.is_core_building === true,
        coreBonusPercent: numberOf(placed, 'core_bonus_percent'),
        desc: sentText(placed, 'desc'),
        nextUnlockLevel: optionalNumber(placed, 'next_unlock_level'),
        builtLevels: [...new Set(levels)].sort((a, b) => a - b),
      };
    });
  }

  /**
   * Makes one card for each record, in the order sent, and skips entries that aren't records.
   * Fragment counts default to 0, while the optional details stay undefined so that missing can be
   * told from zero.
   */
  static toShowcase(items?: unknown[] | null): GardenFlowerCard[] {
    return (items ?? []).filter(isRecord).map((item) => ({
      id: textOf(item, 'flower_id'),
      name: textOf(item, 'name'),
      status: FLOWER_STATUS.get(textOf(item, 'status')) ?? GardenFlowerStatus.Locked,
      current: numberOf(item, 'my_fragment_count'),
      target: numberOf(item, 'fragment_count'),
      unlockLevel: optionalNumber(item, 'unlock_level'),
      description: textOf(item, 'description') || undefined,
      imageMatureUrl: textOf(item, 'image_mature_url') || undefined,
      fragmentType: textOf(item, 'fragment_type') || undefined,
      growSec: optionalNumber(item, 'grow_sec'),
      yieldPerHarvest: optionalNumber(item, 'yield_min'),
      yieldSteal: optionalNumber(item, 'yield_steal'),
      flowerCoin: optionalNumber(item, 'sell_price'),
    }));
  }
}

/** The rules that the lands carry, else those of the garden. The first four plots are always open. */
function toLandConfig(info: unknown): GardenLandConfigEntry[] | undefined {
  // Rules are numbered from 1 and lands from 0, so the land at index 5 gives rule 6. The range
  // keeps the fifth to the sixteenth plot.
  const ofLands = recordsOf(info, 'lands')
    .flatMap((land) => toLandRule(land, numberOf(land, 'index') + 1))
    .filter(({ id }) => id >= 5 && id <= 16);
  // One rule from the lands is enough to set the general list aside; the two are not merged.
  if (ofLands.length > 0) return ofLands;
  const ofGarden = recordsOf(info, 'land_config').flatMap((rule) => toLandRule(rule, numberOf(rule, 'id')));
  return ofGarden.length > 0 ? ofGarden : undefined;
}

/**
 * Returns a list of one or none, so that `flatMap` drops a rule without a level. A missing cost
 * does not drop it but becomes 0.
 */
function toLandRule(rule: Fields, id: number): GardenLandConfigEntry[] {
  const unlock_level = optionalNumber(rule, 'unlock_level');
  if (unlock_level === undefined) return [];
  return [{ id, unlock_level, unlock_cost_coins: numberOf(rule, 'unlock_cost_coins') }];
}

/**
 * Maps the lands in their order and turns at most one locked plot into the one for sale. This
 * relies on the server listing the locked lands after all the others.
 */
function toPlots(
  lands: Fields[],
  landConfig: GardenLandConfigEntry[] = [],
  gardenLevel: number,
): GardenPlot[] {
  // Counts by the raw status, so a land in an unknown state counts as open here although it shows
  // locked, and doesn't hold up the sale of the next one.
  const open = lands.filter((land) => land.status !== 'locked').length;
  return lands.map((land, position) => {
    const plot = toPlot(land, position);
    // Found by the plot's own index, while the sale below goes by its position in the list.
    const rule = landConfig.find(({ id }) => id === plot.index + 1);
    if (plot.status !== GardenPlotStatus.Locked || !rule) return plot;
    // Plots are bought one after the other: only the first one behind the open ones can be for sale.
    const forSale = position === open && gardenLevel >= rule.unlock_level;
    // With five open lands, position 5 is next: its rule of level 3 makes it unlockable from
    // garden level 3 and leaves it locked at 2. `unlocked` stays false in both cases.
    return {
      ...plot,
      unlockLevel: String(rule.unlock_level),
      status: forSale ? GardenPlotStatus.Unlockable : plot.status,
    };
  });
}

/**
 * Reads a land by itself, without rules or neighbours, so it never gives `Unlockable`. The
 * position in the list replaces a missing index.
 */
function toPlot(land: Fields, position: number): GardenPlot {
  const status = PLOT_STATUS.get(textOf(land, 'status')) ?? GardenPlotStatus.Locked;
  const matureAt = optionalNumber(land, 'mature_at');
  // The remaining time is a snapshot taken at mapping, and just for a growing plot with a known
  // end: ripe at 1090 and now 1000 gives "00:01:30". `matureAt` is kept beside it for a fresh
  // calculation.
  return {
    index: numberOf(land, 'index', position),
    unlocked: status !== GardenPlotStatus.Locked,
    status,
    level: 1,
    cropId: textOf(land, 'id') || undefined,
    flowerId: optionalNumber(land, 'seed_type'),
    flowerMatureUrl: textOf(land, 'flower_mature_url', 'image_mature_url') || undefined,
    cropName: textOf(land, 'flower_name') || undefined,
    remainingTime:
      status === GardenPlotStatus.Planted && matureAt !== undefined
        ? GardenTimeUtil.formatRemainSec(matureAt - GardenTimeUtil.now())
        : undefined,
    plantedAt: optionalNumber(land, 'planted_at'),
    matureAt,
  };
}
