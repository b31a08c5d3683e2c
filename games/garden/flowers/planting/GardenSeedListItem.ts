import { type Fields, isRecord, listOf, numberOf, textOf } from '#framework/core/helpers/record';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenSilentGet } from '#games/garden/data/calls/GardenApiWrap';
import { dataCenter } from '#games/garden/models';
import type { Seed } from './GardenSeedPopupBase';

/** An entry of the server's list of seeds, as far as it is shown. */
export interface GardenSeedListItem extends Seed {
  /** How many flowers of the kind the owner has in store. */
  owned_count: number;
  sort_order: number;
}

/**
 * The seeds that the owner can plant, fewest flowers first; where the server doesn't tell, those that the garden knows,
 * each with `fallbackCount` flowers.
 */
export async function fetchUnlockedSeeds(fallbackCount = 0): Promise<GardenSeedListItem[]> {
  const label = '[GardenPlantFlowerSelectPopup] seed/list';
  const data = await gardenSilentGet(DaDuzaruAPI.QZ_GARDEN_SEED_LIST, label);
  if (!data)
    return (dataCenter().garden.homeData?.unlocked_seeds ?? []).map((flower_id) =>
      toSeed({ flower_id, owned_count: fallbackCount }),
    );
  return listOf(data, 'items')
    .filter(isRecord)
    .filter(({ unlocked }) => unlocked === true)
    .map(toSeed)
    .sort((a, b) => a.owned_count - b.owned_count || a.sort_order - b.sort_order);
}

function toSeed(item: Fields): GardenSeedListItem {
  return {
    flower_id: numberOf(item, 'flower_id'),
    name: textOf(item, 'name'),
    image_mature_url: textOf(item, 'image_mature_url'),
    canPlant: true,
    owned_count: numberOf(item, 'owned_count'),
    sort_order: numberOf(item, 'sort_order'),
  };
}
