import { getBuildingCategoryMeta } from '#games/garden/data/records/BuildingTypes';
import type {
  GardenLevelUpDisplayItem,
  GardenLevelUpInfo,
  GardenLevelUpReward,
} from '#games/garden/data/records/GardenLevelUpInfo';

const numbered = (name: string, id?: number) => (id ? `${name}#${id}` : name);

const rewards = new Map<string, (reward: GardenLevelUpReward) => GardenLevelUpDisplayItem>([
  ['flower_coin', ({ amount }) => ({ type: 'flower_coin', id: 0, name: '花朵币', count: amount })],
  ['flower', ({ flower_id: id = 0, count }) => ({ type: 'flower', id, name: numbered('花种', id), count })],
  [
    'fragment',
    ({ fragment_id: id = 0, count }) => ({ type: 'fragment', id, name: numbered('碎片', id), count }),
  ],
  ['prop', ({ item_id: id = 0, count }) => ({ type: 'item', id, name: numbered('道具', id), count })],
  ['seed_unlocked', ({ flower_id: id = 0 }) => seed(id)],
]);

/** What a new level brings. Where the server doesn't say it ready to show, its lists tell. */
export function levelUpItems(levelUp: GardenLevelUpInfo): GardenLevelUpDisplayItem[] {
  if (levelUp.display_items?.length) return levelUp.display_items;
  return [
    ...(levelUp.unlocked_lands ?? []).map((id) => ({ type: 'land', id, name: '土地' })),
    ...(levelUp.unlocked_seeds ?? []).map(seed),
    ...(levelUp.unlocked_buildings ?? []).map(({ category_id: id, level }) => {
      const building = getBuildingCategoryMeta(id)?.displayName ?? numbered('建筑', id);
      return { type: 'building', id, level, name: `Lv.${level} ${building}` };
    }),
    ...(levelUp.rewards ?? []).map(
      (reward) => rewards.get(reward.type)?.(reward) ?? { type: 'unknown', id: 0, name: '?' },
    ),
  ];
}

function seed(id: number): GardenLevelUpDisplayItem {
  return { type: 'seed', id, name: numbered('花种', id) };
}
