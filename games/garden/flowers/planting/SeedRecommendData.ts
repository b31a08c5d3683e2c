import { firstOf, isRecord, listOf, numberOf, recordOf, textOf } from '#framework/core/helpers/record';

/** What the server would plant next. */
export interface SeedRecommendData {
  /** What the owner builds at the moment; null for nothing. */
  building: { name: string; redpacket_amount: number } | null;
  /** Flowers that it still needs, then the other seeds, which are all there. */
  building_flowers: SeedRecommendFlower[];
  other_flowers: SeedRecommendFlower[];
}

export interface SeedRecommendFlower {
  flower_id: number;
  name: string;
  image_mature_url: string;
  /** Whether its seed can be planted; else it must first be made. */
  canPlant: boolean;
  owned_count: number;
  shortage_count: number;
}

/** Reads the answer, whose fields have gone by several names. */
export function readSeedRecommend(answer: unknown): SeedRecommendData {
  const building = recordOf(answer, 'building', 'Building');
  const name = textOf(building, 'name', 'building_name');
  return {
    building: name
      ? { name, redpacket_amount: numberOf(building, ['redpacket_amount', 'red_packet_amount']) }
      : null,
    building_flowers: listOf(answer, 'building_flowers', 'buildingFlowers').filter(isRecord).map(readFlower),
    other_flowers: listOf(answer, 'other_flowers', 'otherFlowers')
      .filter(isRecord)
      .map((flower) => ({ ...readFlower(flower), canPlant: true })),
  };
}

function readFlower(flower: object): SeedRecommendFlower {
  return {
    flower_id: numberOf(flower, ['flower_id', 'flowerId', 'id']),
    name: textOf(flower, 'name', 'flower_name', 'flowerName'),
    image_mature_url: textOf(flower, 'image_mature_url', 'imageMatureUrl'),
    canPlant:
      firstOf(flower, 'showcase_status', 'showcaseStatus') === 'unlocked' ||
      firstOf(flower, 'unlocked') === true,
    owned_count: Math.max(0, numberOf(flower, ['owned_count', 'ownedCount'])),
    shortage_count: Math.max(0, numberOf(flower, ['shortage_count', 'shortageCount'])),
  };
}
