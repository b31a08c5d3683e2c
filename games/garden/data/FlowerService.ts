/*
 * Fetches the owner's flowers and turns fragments into seeds. Each method sends one request
 * through gardenApiCall together with the message for its failure, and gives null when no data
 * comes back. The showcase is also mapped into the garden's own cards, while a new seed is entered
 * in the shared garden data before a refresh is asked for.
 */
import { DaDuzaruAPI } from '#games/garden/data/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/GardenApiWrap';
import { GardenDataMapper } from '#games/garden/data/GardenDataMapper';
import type { GardenFlowerCollectionData } from '#games/garden/data/GardenFlowerCollectionData';
import { GardenInfoRefreshService } from '#games/garden/data/GardenInfoRefreshService';
import type { GardenShowcaseItem } from '#games/garden/data/GardenProfileInfo';
import { GardenFlowerStatus } from '#games/garden/data/GardenTypes';
import { gardenPost } from '#games/garden/data/gardenPost';
import { dataCenter } from '#games/garden/models';

export interface FlowerShowcase {
  items?: GardenShowcaseItem[] | null;
  growth_direction?: number;
  growth_bonus_percent?: number;
}

/** The owner's kinds of flowers. Null means that a request failed and the player knows why. */
export class FlowerService {
  static async getShowcase(): Promise<{
    raw: FlowerShowcase;
    collection: GardenFlowerCollectionData;
  } | null> {
    const request = gardenGet(DaDuzaruAPI.FLOWER_SHOWCASE);
    const raw = await gardenApiCall<FlowerShowcase>(request, '加载橱窗失败');
    if (!raw) return null;
    const flowers = GardenDataMapper.toShowcase(raw.items);
    // Counts kinds, not single flowers: with 12 kinds listed and 5 of them owned, current is 5 and
    // target 12. Missing items give an empty list and 0 of 0.
    const collection = {
      current: flowers.filter((flower) => flower.status === GardenFlowerStatus.Owned).length,
      target: flowers.length,
      flowers,
      growthDirection: raw.growth_direction,
      growthBonusPercent: raw.growth_bonus_percent,
    };
    // The server's record goes along with the mapped one for callers that need its original
    // fields.
    return { raw, collection };
  }

  /**
   * Null also stands for a reply without items; an empty list is returned as an empty array.
   */
  static async getFlowerList(): Promise<unknown[] | null> {
    const request = gardenGet(DaDuzaruAPI.FLOWER_LIST);
    const list = await gardenApiCall<{ items?: unknown[] }>(request, '加载花种失败');
    return list?.items ?? null;
  }

  /** Makes a seed from fragments, after which the flower can be planted. */
  static async synthesize(flowerId: number): Promise<{ flower_id: number } | null> {
    const request = gardenPost(DaDuzaruAPI.SEED_SYNTHESIZE, { flower_id: flowerId });
    const seed = await gardenApiCall<{ flower_id: number }>(request, '合成失败');
    if (!seed) return null;
    // The seed counts as unlocked at once, by the id in the reply, without waiting for the
    // refresh, which runs on its own and doesn't delay the result.
    dataCenter().garden.unlockSeed(seed.flower_id);
    void GardenInfoRefreshService.requestRefresh('seed:synthesizeSuccess');
    return seed;
  }
}
