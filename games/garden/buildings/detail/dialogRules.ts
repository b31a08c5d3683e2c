/*
 * Decides from a card's data which dialog it gets, what its button and tip say, and how its unlock
 * condition reads. The functions touch no nodes: the popup uses them to choose and to act,
 * fillDialog to write the results. dialogNameOf is the hinge, since both footerOf and the popup's
 * confirm step follow its answer, so the words on the button and what a tap does change together.
 */
import type { ButtonFace } from '#games/garden/buildings/actionButton';
import {
  BuildingDisplayStatus,
  type GardenBuildingExchangeItem,
} from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import {
  GO_FIND,
  hasRelationUnlock,
  isRelationConditionMet,
  shownRelationOf,
} from '#games/garden/buildings/relations';
import { t } from '#games/garden/ui/words';

// Which dialog a building's card gets, and what that says.

type Card = GardenBuildingExchangeItem;
export type BuildingDialogName = 'BuildDialog' | 'DisplayDialog' | 'RelationBuildingDetailPopup';

const { CanBuild, Displaying, MaterialsShort, Locked, Built } = BuildingDisplayStatus;

/**
 * Registration and loading both build the path here, so the two can't drift apart.
 */
export const dialogPath = (name: string) => `prefab/daduzaru/popup/buildingShop/innerDialog/${name}`;

/** The lower end of a dialog. Each of the two is left out where the dialog has none. */
export interface DialogFooter {
  button?: ButtonFace;
  tip?: string;
}

/** Of a category's levels, the one that is nearest to being built. */
export function pickCard(cards: readonly Card[]): Card | undefined {
  // Goes status by status, not card by card, and keeps the given order within a status. With level
  // 2 locked, level 3 short of materials and level 4 ready to build, level 4 comes first.
  const inOrder = [CanBuild, MaterialsShort, Locked].flatMap((status) =>
    cards.filter(({ displayStatus }) => displayStatus === status),
  );
  // With none of the three statuses present, the first card is shown; an empty list gives
  // undefined.
  return inOrder[0] ?? cards[0];
}

/**
 * Type 2 keeps the relation dialog in every status. Another building with a relation condition has
 * it only while locked, and moves on to the build or display dialog afterwards.
 */
export function dialogNameOf(card: Card): BuildingDialogName {
  const { buildingType, displayStatus: status } = card;
  if (buildingType === 2 || (hasRelationUnlock(card) && status === Locked))
    return 'RelationBuildingDetailPopup';
  return status === CanBuild || status === MaterialsShort ? 'BuildDialog' : 'DisplayDialog';
}

/**
 * The checks build on each other. A Built card gets a tip and no button, whatever its dialog.
 * Relation cards come before the Locked check, or a locked one would ask for a garden level
 * instead of the relation. The last line is then left with CanBuild and MaterialsShort.
 */
export function footerOf(card: Card): DialogFooter {
  const { displayStatus: status, unlockLevel = 20 } = card;
  if (status === Built) return { tip: '当前有更高级的建筑正在展示中' };
  if (dialogNameOf(card) === 'RelationBuildingDetailPopup') return { button: relationButton(card) };
  if (status === Locked)
    return { button: { look: 'locked', text: '去升级' }, tip: `花园等级达到LV.${unlockLevel}解锁` };
  if (status === Displaying) return { button: { look: 'display', text: '展示中' } };
  return { button: { look: 'green', text: status === MaterialsShort ? '去种植' : '建造' } };
}

/**
 * Once the condition is met, the status merely separates a building on display from one to be
 * built. Before that, couple and friends get a button for finding someone, while a mentor task or
 * an unknown relation gets the locked look.
 */
function relationButton(card: Card): ButtonFace {
  if (isRelationConditionMet(card))
    return card.displayStatus === Displaying
      ? { look: 'display', text: '展示中' }
      : { look: 'green', text: '去建造' };
  const relation = shownRelationOf(card);
  if (relation && relation !== 'mentor') return { look: 'green', text: t(GO_FIND[relation]) };
  // A relation that gets this far is the mentor one. `||` also replaces an empty description.
  return {
    look: 'locked',
    icon: 'lock',
    text: relation ? '完成出师任务解锁' : card.unlockConditionDesc || '未解锁',
  };
}

/**
 * Built counts as well: such a building is owned although a higher one is on display.
 */
export function isCardOwned({ displayStatus }: Card): boolean {
  return displayStatus === Displaying || displayStatus === Built;
}

/**
 * The couple's title is fixed and wins over the card's own description. For friends, the
 * description gets the prefix unless it has it already; without one, a required value of 3 gives
 * "解锁条件：拥有3个密友".
 */
export function conditionTitle(card: Card): string {
  const { unlockCondition: condition, unlockConditionDesc: told } = card;
  const relation = shownRelationOf(card);
  if (relation === 'couple') return t('daduzaru_building_cond_cp');
  if (told) return relation === 'friends' && !told.startsWith('解锁条件') ? `解锁条件：${told}` : told;
  if (relation === 'mentor') return '完成出师任务';
  return relation === 'friends' && condition ? `解锁条件：拥有${condition.requiredValue}个密友` : '解锁条件';
}

/**
 * Without a condition on the card, a locked building reads 0/1 and any other 1/1. The total is at
 * least 1, so the bar isn't asked to show a share of zero.
 */
export function conditionProgress({
  unlockCondition: condition,
  displayStatus,
}: Card): [done: number, total: number] {
  return [
    condition?.currentValue ?? (displayStatus === Locked ? 0 : 1),
    Math.max(1, condition?.requiredValue ?? 1),
  ];
}
