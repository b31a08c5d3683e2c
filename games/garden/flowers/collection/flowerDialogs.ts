import { GrowthDirection } from '#games/garden/data/records/BuildingTypes';
import type {
  GardenFlowerCard,
  GardenFlowerCollectionData,
} from '#games/garden/data/records/GardenFlowerCollectionData';
import { GardenFlowerStatus } from '#games/garden/data/records/GardenTypes';

const { Owned, NeedPlant, CanSynthesize, NeedFragment, NeedUpgrade, Locked } = GardenFlowerStatus;

/** The dialog that tells about a flower, by how far the owner is with it. */
export const FLOWER_DIALOGS = {
  [Owned]: 'PlantDialog',
  [NeedPlant]: 'PlantDialog',
  [CanSynthesize]: 'UnlockDialog',
  [NeedFragment]: 'FragmentDialog',
  [NeedUpgrade]: 'UpgradeDialog',
  [Locked]: 'UnlockDialog',
} as const satisfies Record<GardenFlowerStatus, string>;
export type FlowerDialogName = (typeof FLOWER_DIALOGS)[GardenFlowerStatus];

/** What a flower's dialog says where the flower has no description of its own. */
export const FLOWER_TEXTS: Record<FlowerDialogName, (flower: GardenFlowerCard) => string> = {
  PlantDialog: ({ name }) => `${name}还没有种植，快去土地里种下它吧。`,
  UpgradeDialog: ({ name, unlockLevel = 20 }) => `${name}需要花园等级达到 LV.${unlockLevel} 后解锁。`,
  FragmentDialog: (flower) => `收集 ${flower.target} 个${fragmentGrade(flower).name}即可合成${flower.name}。`,
  UnlockDialog: ({ name }) => `解锁${name}后可在鲜花橱窗中展示。`,
};

/** Both the bag's and the older names of the grades. */
const GRADES = [
  { types: ['low', 'fragment_a'], name: '低阶种子碎片', icon: 'basic' },
  { types: ['mid', 'fragment_b'], name: '中阶种子碎片', icon: 'middle' },
  { types: ['high', 'fragment_c'], name: '高阶种子碎片', icon: 'advanced' },
];

/** The fragments that a flower's seed is made of. */
export function fragmentGrade({ fragmentType = '' }: GardenFlowerCard): { name: string; picture: string } {
  const grade = GRADES.find(({ types }) => types.includes(fragmentType));
  return {
    name: grade?.name ?? '种子碎片',
    picture: `daduzaru/flowercoinshop/garden_coin_shop_seed_${grade?.icon ?? 'basic'}`,
  };
}

/** What the badge over a flower that can't be had yet reads; "" for one that can. */
export function lockText({ status, unlockLevel = 0 }: GardenFlowerCard): string {
  if (status === NeedUpgrade) return unlockLevel > 0 ? `LV.${unlockLevel}` : '待解锁';
  return status === NeedFragment || status === Locked ? '待合成' : '';
}

/** Seconds that a flower takes in this garden, and what it would take without the garden's bonus, if there is one. */
export function growingTime(
  { growSec = 79200 }: GardenFlowerCard,
  { growthDirection, growthBonusPercent = 0 }: GardenFlowerCollectionData,
): { seconds: number; unreduced: number | null } {
  const bonus = growthDirection === GrowthDirection.Craft ? growthBonusPercent : 0;
  const seconds = Math.max(1, Math.round((growSec * (100 - bonus)) / 100));
  return { seconds, unreduced: bonus > 0 ? growSec : null };
}
