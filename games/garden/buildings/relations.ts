import { isLoveTreeCategory } from '#games/garden/data/records/BuildingTypes';
import type { GardenBuildingExchangeItem } from './list/GardenBuildingExchangeItem';

// What a relation building asks for. A server may name it by a type, or only in the words of its condition.

export type Relation = 'couple' | 'friends' | 'mentor';
type Card = Pick<GardenBuildingExchangeItem, 'categoryId' | 'unlockCondition' | 'unlockConditionDesc'>;

/** In the order in which they count. */
const RELATIONS: [relation: Relation, conditionType: string, words: RegExp][] = [
  ['couple', 'cp_bound', /CP|组成/],
  ['friends', 'close_friends_count', /密友/],
  ['mentor', 'mentor_task_completed', /出师/],
];

/** Text keys of the buttons that lead to a room where the relation can be made. */
export const GO_FIND = {
  couple: 'daduzaru_building_go_find_cp',
  friends: 'daduzaru_building_go_find_friend',
};

export function relationOf({ categoryId, unlockCondition, unlockConditionDesc }: Card): Relation | null {
  if (isLoveTreeCategory(categoryId)) return 'couple';
  const type = unlockCondition?.conditionType;
  return RELATIONS.find((row) => row[1] === type || row[2].test(unlockConditionDesc))?.[0] ?? null;
}

/** The same for the dialog's panel, where a condition's record counts before its words, except for a couple. */
export function shownRelationOf(card: Card): Relation | null {
  const relation = relationOf(card);
  if (relation === 'couple' || !card.unlockCondition) return relation;
  return relationOf({ ...card, unlockConditionDesc: '' });
}

export function hasRelationUnlock(card: Card): boolean {
  return Boolean(card.unlockCondition?.conditionType) || relationOf(card) !== null;
}

export function isRelationConditionMet({ unlockCondition: condition, unlockConditionDesc }: Card): boolean {
  if (!condition?.conditionType) return !/密友|出师|CP/.test(unlockConditionDesc);
  const { isMet, currentValue, requiredValue } = condition;
  return typeof isMet === 'boolean' ? isMet : currentValue >= Math.max(1, requiredValue);
}
