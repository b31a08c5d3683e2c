import { type Fields, listOf, numberOf, optionalNumber } from '#framework/core/helpers/record';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import type { GardenFlowerCollectionData } from '#games/garden/data/records/GardenFlowerCollectionData';
import { GardenFlowerStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { GardenInfoRefreshService } from './GardenInfoRefreshService';

/** The owner's kinds of flowers. Null means that a request failed and the player knows why. */
export class FlowerService {
  static async getShowcase(): Promise<{
    raw: Fields;
    collection: GardenFlowerCollectionData;
  } | null> {
    const request = gardenGet(DaDuzaruAPI.FLOWER_SHOWCASE);
    const raw = await gardenApiCall(request, '加载橱窗失败');
    if (!raw) return null;
    const flowers = GardenDataMapper.toShowcase(listOf(raw, 'items'));
    const collection = {
      current: flowers.filter((flower) => flower.status === GardenFlowerStatus.Owned).length,
      target: flowers.length,
      flowers,
      growthDirection: optionalNumber(raw, 'growth_direction'),
      growthBonusPercent: optionalNumber(raw, 'growth_bonus_percent'),
    };
    return { raw, collection };
  }

  static async getFlowerList(): Promise<unknown[] | null> {
    const request = gardenGet(DaDuzaruAPI.FLOWER_LIST);
    const list = await gardenApiCall(request, '加载花种失败');
    return Array.isArray(list?.items) ? list.items : null;
  }

  /** Makes a seed from fragments, after which the flower can be planted. */
  static async synthesize(flowerId: number): Promise<{ flower_id: number } | null> {
    const request = gardenPost(DaDuzaruAPI.SEED_SYNTHESIZE, { flower_id: flowerId });
    const answer = await gardenApiCall(request, '合成失败');
    if (!answer) return null;
    const seed = { flower_id: numberOf(answer, 'flower_id', flowerId) };
    dataCenter().garden.unlockSeed(seed.flower_id);
    void GardenInfoRefreshService.requestRefresh('seed:synthesizeSuccess');
    return seed;
  }
}
