import { type Fields, numberOf, optionalNumber, recordsOf, textOf } from '#framework/core/helpers/record';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { QzGardenErrorCode } from '#games/garden/data/calls/QzGardenErrorCode';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { type GardenLevelUpInfo, readLevelUp } from '#games/garden/data/records/GardenLevelUpInfo';
import {
  EMPTIED_PLOT,
  type GardenPlot,
  GardenPlotStatus,
  type SpeedupPropId,
} from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { GardenInfoRefreshService } from './GardenInfoRefreshService';
import { takeBalance } from './takeBalance';

export interface UnlockedLand {
  land: { index: number; id?: number };
  remaining_flower_coins?: number;
}

/** Times are epoch seconds. */
export interface PlantedLand {
  mature_at?: number;
  planted_at?: number;
  flower_mature_url?: string;
}

export interface SpedUpLand {
  new_mature_at?: number;
  remaining_prop_count?: number;
}

export interface Harvest {
  rewards?: { type: string; flower_id?: number; count?: number }[];
  exp_gained?: number;
  level_up?: GardenLevelUpInfo;
}

/**
 * What the owner does with plots. Each action gives the server's answer and has put it into the garden by then;
 * null means that it failed and the player knows why. Land ids are the plots' `cropId` as numbers.
 */
export class PlantService {
  /** What to plant next, as the server recommends it. */
  static fetchSeedRecommend(): Promise<unknown> {
    return gardenApiCall(gardenGet(DaDuzaruAPI.QZ_GARDEN_SEED_RECOMMEND), '加载种植推荐失败');
  }

  static async unlockLand(plotIndex: number): Promise<UnlockedLand | null> {
    const request = gardenPost(DaDuzaruAPI.LAND_UNLOCK, { land_index: plotIndex });
    const answer = await gardenApiCall(request, '解锁土地失败');
    if (!answer) return null;
    const index = numberOf(answer.land, 'index', plotIndex);
    const id = optionalNumber(answer.land, 'id');
    const unlocked = {
      land: { index, id },
      remaining_flower_coins: optionalNumber(answer, 'remaining_flower_coins'),
    };
    const { garden } = dataCenter();
    // Home data may have brought the plot before this answer, and the player may have planted there since.
    const status = garden.homeData?.plots.find((plot) => plot.index === index)?.status;
    if (status !== GardenPlotStatus.Planted && status !== GardenPlotStatus.CanHarvest)
      garden.updatePlotByIndex(index, {
        unlocked: true,
        status: GardenPlotStatus.Purchased,
        level: 1,
        cropId: id?.toString(),
        flowerId: undefined,
        cropName: undefined,
        unlockLevel: undefined,
        remainingTime: undefined,
      });
    takeBalance(unlocked.remaining_flower_coins);
    // Brings the next plot that is for sale.
    void GardenInfoRefreshService.requestRefresh('land:unlockSuccess');
    return unlocked;
  }

  static async plant(
    landId: number,
    flowerId: number,
    displayName = '',
    { skipButlerUnlockGuide = false } = {},
  ): Promise<PlantedLand | null> {
    const updatePlot = updateUnlessHarvested(landId);
    const request = gardenPost(DaDuzaruAPI.LAND_PLANT, { land_id: landId, flower_id: flowerId });
    const planted = await gardenApiCall(request, '种植失败');
    if (!planted) return null;
    const land = {
      mature_at: optionalNumber(planted.land, 'mature_at'),
      planted_at: optionalNumber(planted.land, 'planted_at'),
      flower_mature_url: textOf(planted.land, 'flower_mature_url', 'image_mature_url') || undefined,
    };
    if (!land.mature_at) GardenInfoRefreshService.noteDoubt();
    updatePlot({
      status: GardenPlotStatus.Planted,
      matureAt: 0,
      remainingTime: undefined,
      ...(land.mature_at && ripening(land.mature_at)),
      plantedAt: land.planted_at ?? GardenTimeUtil.now(),
      flowerId,
      flowerMatureUrl: land.flower_mature_url,
      cropName: displayName || `花种 ${flowerId}`,
    });
    ButlerService.refreshUnlockProgressIfNeeded('plant:success');
    if (!skipButlerUnlockGuide) ButlerService.enqueueUnlockGuideAutoIfFirstPlant();
    return land;
  }

  static async useProp(
    landId: number,
    propId: SpeedupPropId,
    { skipToast = false } = {},
  ): Promise<SpedUpLand | null> {
    const updatePlot = updateUnlessHarvested(landId);
    const request = gardenPost(DaDuzaruAPI.BAG_USE_PROP, { land_id: landId, prop_id: propId });
    const answer = await gardenApiCall(request, '使用道具失败', () => skipToast);
    if (!answer) return null;
    const spedUp = {
      new_mature_at: optionalNumber(answer, 'new_mature_at'),
      remaining_prop_count: optionalNumber(answer, 'remaining_prop_count'),
    };
    if (spedUp.new_mature_at === undefined) void GardenInfoRefreshService.requestRefresh('prop:noTime');
    else updatePlot(ripening(spedUp.new_mature_at));
    return spedUp;
  }

  /** With `applyLocally` false, the caller changes the plot itself, after its effects. */
  static async harvest(landId: number, applyLocally = true): Promise<Harvest | null> {
    dataCenter().garden.harvestedLands.push(landId);
    const request = gardenPost(DaDuzaruAPI.LAND_HARVEST, { land_id: landId });
    const data = await gardenApiCall(request, '收获失败', (code, answer) => {
      const serverNow = numberOf(answer.data, 'server_now');
      // The flower was ripe by our clock only.
      if (code === QzGardenErrorCode.LandHarvest5106 && serverNow > 0)
        dataCenter().garden.setServerNow(serverNow);
      // The butler was quicker, as the player is about to see.
      return ButlerService.isLandInRound(landId);
    });
    if (!data) return null;
    const harvest = readHarvest(data);
    ButlerService.refreshUnlockProgressIfNeeded('harvest:success');
    if (applyLocally) {
      dataCenter().garden.updatePlot(landId, EMPTIED_PLOT);
      void GardenInfoRefreshService.requestRefresh('plant:harvestSuccess');
    }
    if (harvest.level_up) {
      PopupQueue.enqueue('GardenBuildingLevelUpPopup', { level_up: harvest.level_up, source: 'harvest' });
    }
    return harvest;
  }
}

/** For an answer about a flower: gives what updates its plot, unless the player has harvested it in the meantime. */
function updateUnlessHarvested(landId: number): (patch: Partial<GardenPlot>) => void {
  const { garden } = dataCenter();
  const harvestsBefore = garden.harvestedLands.length;
  return (patch) => {
    if (!garden.harvestedLands.includes(landId, harvestsBefore)) garden.updatePlot(landId, patch);
  };
}

function readHarvest(data: Fields): Harvest {
  return {
    rewards: recordsOf(data, 'rewards').map((reward) => ({
      type: textOf(reward, 'type'),
      flower_id: optionalNumber(reward, 'flower_id'),
      count: optionalNumber(reward, 'count'),
    })),
    exp_gained: optionalNumber(data, 'exp_gained'),
    level_up: readLevelUp(data.level_up),
  };
}

/** What a plot gains from the time at which its flower ripens. */
function ripening(matureAt: number): Partial<GardenPlot> {
  const left = matureAt - GardenTimeUtil.now();
  return left > 0
    ? { matureAt, remainingTime: GardenTimeUtil.formatRemainSec(left) }
    : { matureAt, remainingTime: undefined, status: GardenPlotStatus.CanHarvest };
}
