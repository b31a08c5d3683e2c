import {
  type Fields,
  isRecord,
  listOf,
  numberOf,
  optionalNumber,
  recordsOf,
  textOf,
  toNumber,
} from '#framework/core/helpers/record';

/** `level_up` in the answers to a harvest, a build and the pickup of the butler's harvest. */
export interface GardenLevelUpInfo {
  new_level?: number;
  /** All experience after the gain. */
  exp?: number;
  /** The experience at which `new_level` begins, and at which the one after it does. */
  current_level_exp?: number;
  next_level_exp?: number;
  /** What the level brings, ready to show. Without it the lists below tell. */
  display_items?: GardenLevelUpDisplayItem[];
  unlocked_lands?: number[];
  unlocked_seeds?: number[];
  unlocked_buildings?: { category_id: number; level: number }[];
  rewards?: GardenLevelUpReward[];
}

export interface GardenLevelUpDisplayItem {
  type: string;
  id: number;
  level?: number;
  name: string;
  icon_url?: string;
  count?: number;
}

export interface GardenLevelUpReward {
  type: string;
  amount?: number;
  count?: number;
  flower_id?: number;
  fragment_id?: number;
  item_id?: number;
}

/** Undefined for an answer that brings no new level. */
export function readLevelUp(info: unknown): GardenLevelUpInfo | undefined {
  if (!isRecord(info)) return undefined;
  const list = <T>(name: string, read: (item: Fields) => T) =>
    Array.isArray(info[name]) ? recordsOf(info, name).map(read) : undefined;
  const ids = (name: string) =>
    Array.isArray(info[name])
      ? listOf(info, name)
          .map((id) => toNumber(id, -1))
          .filter((id) => id >= 0)
      : undefined;
  return {
    new_level: optionalNumber(info, 'new_level'),
    exp: optionalNumber(info, 'exp'),
    current_level_exp: optionalNumber(info, 'current_level_exp'),
    next_level_exp: optionalNumber(info, 'next_level_exp'),
    display_items: list('display_items', (item) => ({
      type: textOf(item, 'type'),
      id: numberOf(item, 'id'),
      level: optionalNumber(item, 'level'),
      name: textOf(item, 'name'),
      icon_url: textOf(item, 'icon_url') || undefined,
      count: optionalNumber(item, 'count'),
    })),
    unlocked_lands: ids('unlocked_lands'),
    unlocked_seeds: ids('unlocked_seeds'),
    unlocked_buildings: list('unlocked_buildings', (building) => ({
      category_id: numberOf(building, 'category_id'),
      level: numberOf(building, 'level'),
    })),
    rewards: list('rewards', (reward) => ({
      type: textOf(reward, 'type'),
      amount: optionalNumber(reward, 'amount'),
      count: optionalNumber(reward, 'count'),
      flower_id: optionalNumber(reward, 'flower_id'),
      fragment_id: optionalNumber(reward, 'fragment_id'),
      item_id: optionalNumber(reward, 'item_id'),
    })),
  };
}
