/*
 * Sends the owner's actions on plots to the garden's server and writes each successful answer into
 * the shared garden model. An action posts its request through `gardenApiCall`, stops with null if
 * that gives null, and otherwise updates the plot or the coins before it returns the answer.
 * Planting and speeding up share `ripening`, which turns a ripening time into plot fields.
 * Follow-up work, such as a refresh of the garden, butler progress or the level-up popup, is
 * started but not awaited.
 */
import { numberOf } from '#framework/core/helpers/record';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { DaDuzaruAPI } from '#games/garden/data/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/GardenApiWrap';
import { GardenInfoRefreshService } from '#games/garden/data/GardenInfoRefreshService';
import type { GardenLevelUpInfo } from '#games/garden/data/GardenLevelUpInfo';
import { GardenTimeUtil } from '#games/garden/data/GardenTimeUtil';
import {
  EMPTIED_PLOT,
  type GardenPlot,
  GardenPlotStatus,
  type SpeedupPropId,
} from '#games/garden/data/GardenTypes';
import { gardenPost } from '#games/garden/data/gardenPost';
import { QzGardenErrorCode } from '#games/garden/data/QzGardenErrorCode';
import { dataCenter } from '#games/garden/models';
import { ButlerService } from '#games/garden/social/butler/ButlerService';

export interface UnlockedLand {
  land: { index: number; id: number };
  remaining_flower_coins: number;
}

/** Times are epoch seconds. */
export interface PlantedLand {
  mature_at?: number;
  planted_at?: number;
  flower_mature_url?: string;
  image_mature_url?: string;
}

export interface SpedUpLand {
  new_mature_at: number;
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
    // Passes the answer on as it came; nothing is written into the garden here.
    return gardenApiCall(gardenGet(DaDuzaruAPI.QZ_GARDEN_SEED_RECOMMEND), '加载种植推荐失败');
  }

  static async unlockLand(plotIndex: number): Promise<UnlockedLand | null> {
    const request = gardenPost(DaDuzaruAPI.LAND_UNLOCK, { land_index: plotIndex });
    const unlocked = await gardenApiCall<UnlockedLand>(request, '解锁土地失败');
    if (!unlocked) return null;
    const { index, id } = unlocked.land;
    // Goes by index because the plot receives its `cropId` only with this update; `updatePlot`,
    // which the other actions use, needs that id.
    dataCenter().garden.updatePlotByIndex(index, {
      unlocked: true,
      status: GardenPlotStatus.Purchased,
      level: 1,
      cropId: String(id),
      flowerId: undefined,
      cropName: undefined,
      unlockLevel: undefined,
      remainingTime: undefined,
    });
    // The server sends the balance after the payment, so it replaces the old one and no price is
    // subtracted here.
    dataCenter().garden.updateFlowerCoin(unlocked.remaining_flower_coins);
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
    const request = gardenPost(DaDuzaruAPI.LAND_PLANT, { land_id: landId, flower_id: flowerId });
    const planted = await gardenApiCall<{ land?: PlantedLand }>(request, '种植失败');
    if (!planted) return null;
    const land = planted.land ?? {};
    // The order of the fields matters. Planted, 0 and no remaining time are the defaults for an
    // answer without `mature_at`; `ripening` comes after them so that it can override them, even
    // the status when the flower is ripe already.
    dataCenter().garden.updatePlot(landId, {
      status: GardenPlotStatus.Planted,
      matureAt: 0,
      remainingTime: undefined,
      ...(land.mature_at && ripening(land.mature_at)),
      plantedAt: land.planted_at ?? GardenTimeUtil.now(),
      flowerId,
      flowerMatureUrl: land.flower_mature_url || land.image_mature_url,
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
    const request = gardenPost(DaDuzaruAPI.BAG_USE_PROP, { land_id: landId, prop_id: propId });
    // With `skipToast` a refusal by the server passes without a toast, but a request that fails
    // outright still shows the network toast, since the hook isn't asked then.
    const spedUp = await gardenApiCall<SpedUpLand>(request, '使用道具失败', () => skipToast);
    // Only the fields from `ripening` change, so a prop that brings the time down to now makes the
    // plot harvestable at once.
    if (spedUp) dataCenter().garden.updatePlot(landId, ripening(spedUp.new_mature_at));
    return spedUp;
  }

  /** A caller that lets the plot change only after its effects passes false and does that itself. */
  static async harvest(landId: number, applyLocally = true): Promise<Harvest | null> {
    // `applyLocally` governs only the emptying of the plot and the refresh. Butler progress and
    // the level-up popup follow every successful harvest.
    const request = gardenPost(DaDuzaruAPI.LAND_HARVEST, { land_id: landId });
    const harvest = await gardenApiCall<Harvest>(request, '收获失败', (code, answer) => {
      const serverNow = numberOf(answer.data, 'server_now');
      // The flower was ripe by our clock only.
      if (code === QzGardenErrorCode.LandHarvest5106 && serverNow > 0)
        dataCenter().garden.setServerNow(serverNow);
      // False leaves the toast to `gardenApiCall`: the hook only corrects the clock, and the
      // player still reads why the harvest was refused.
      return false;
    });
    if (!harvest) return null;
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

/** What a plot gains from the time at which its flower ripens. */
function ripening(matureAt: number): Partial<GardenPlot> {
  // With a `matureAt` of 1000 and a clock at 940, 60 seconds are left and the status isn't
  // touched. At 1000 or later nothing is left, so the remaining time is cleared and the plot can
  // be harvested.
  const left = matureAt - GardenTimeUtil.now();
  return left > 0
    ? { matureAt, remainingTime: GardenTimeUtil.formatRemainSec(left) }
    : { matureAt, remainingTime: undefined, status: GardenPlotStatus.CanHarvest };
}
