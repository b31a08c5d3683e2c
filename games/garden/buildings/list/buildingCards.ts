import { GardenContext } from '#games/garden/data/model/GardenContext';
import { getBuildingCategoryMeta, isLoveTreeCategory } from '#games/garden/data/records/BuildingTypes';
import type { GardenBuildingListItem } from '#games/garden/data/records/GardenBuildingListItem';
import { GardenBuildingExchangeStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { t } from '#games/garden/ui/words';
import {
  BuildingDisplayStatus,
  type BuildingTab,
  type GardenBuildingExchangeData,
  type GardenBuildingExchangeItem,
} from './GardenBuildingExchangeItem';

/** How the building list presents what the catalogue holds. All of it works while the list is closed. */

const LOOKS: Record<BuildingDisplayStatus, { text: string; card: GardenBuildingExchangeStatus }> = {
  [BuildingDisplayStatus.CanBuild]: { text: '建造', card: GardenBuildingExchangeStatus.CanBuild },
  [BuildingDisplayStatus.Displaying]: { text: '展示中', card: GardenBuildingExchangeStatus.Displaying },
  [BuildingDisplayStatus.MaterialsShort]: { text: '花朵不足', card: GardenBuildingExchangeStatus.Locked },
  [BuildingDisplayStatus.Locked]: { text: '未解锁', card: GardenBuildingExchangeStatus.NeedUpgrade },
  [BuildingDisplayStatus.Built]: { text: '已建造', card: GardenBuildingExchangeStatus.Displaying },
};

/** Text keys of what a relation building asks for. */
const CONDITIONS = new Map([
  ['close_friends_count', 'daduzaru_building_cond_close_friends'],
  ['mentor_task_completed', 'daduzaru_building_cond_mentor_task'],
  ['cp_bound', 'daduzaru_building_cond_cp'],
]);

/** The garden level by which buildings open. */
export function buildingUserLevel(): number {
  return GardenContext.lastBuildingListUserLevel || (dataCenter().garden.homeData?.level.level ?? 1);
}

export function buildExchangeDataFromState(tab: BuildingTab = 'permanent'): GardenBuildingExchangeData {
  const items = tab === 'limited' ? GardenContext.buildingLimitedListItems : GardenContext.buildingListItems;
  const userLevel = buildingUserLevel();
  return {
    current: items.filter(isOwned).length,
    target: items.length,
    buildings: items.map((item) => mapItemToExchange(item, resolveDisplayStatus(item, userLevel), tab)),
  };
}

/** The cards of a category's levels, after the catalogue was loaded anew; none for a number that is no category's. */
export async function freshCardsOf(categoryId: number): Promise<GardenBuildingExchangeItem[]> {
  if (categoryId <= 0) return [];
  await GardenContext.refreshBuildingConfig();
  const tabs = [buildExchangeDataFromState('permanent'), buildExchangeDataFromState('limited')];
  return tabs.flatMap((tab) => tab.buildings).filter((card) => card.categoryId === categoryId);
}

/** The server's word counts; without it the owner's progress decides. */
export function resolveDisplayStatus(item: GardenBuildingListItem, userLevel: number): BuildingDisplayStatus {
  const { display_status: told, unlock_level: unlockLevel = 0 } = item;
  if (typeof told === 'number' && told in LOOKS) return told;
  if (isOwned(item)) return BuildingDisplayStatus.Displaying;
  const isOpen = isRelationBuilding(item) ? isConditionMet(item) : userLevel >= unlockLevel;
  if (!isOpen) return BuildingDisplayStatus.Locked;
  return hasEnoughMaterials(item) ? BuildingDisplayStatus.CanBuild : BuildingDisplayStatus.MaterialsShort;
}

export function isOwned(item: GardenBuildingListItem): boolean {
  return (item.building_id ?? 0) > 0;
}

export function isRelationBuilding(item: GardenBuildingListItem): boolean {
  return item.building_type === 2 || CONDITIONS.has(item.unlock_condition?.condition_type ?? '');
}

function isConditionMet({ unlock_condition: condition }: GardenBuildingListItem): boolean {
  if (!condition?.condition_type) return true;
  if (typeof condition.is_met === 'boolean') return condition.is_met;
  return (condition.current_value ?? 0) >= Math.max(1, condition.required_value ?? 1);
}

function hasEnoughMaterials({ material_cost_items: costs }: GardenBuildingListItem): boolean {
  return (costs ?? []).every((cost) => (cost.owned_count ?? 0) >= (cost.final_count ?? cost.count ?? 0));
}

/** What a relation building asks for, in words; "" for other buildings. */
export function resolveUnlockConditionDesc(item: GardenBuildingListItem): string {
  const { unlock_condition: condition, unlock_condition_desc: told } = item;
  if (isLoveTreeCategory(item.category_id ?? 0)) return t('daduzaru_building_cond_cp');
  if (told?.trim()) return told.trim();
  const key = CONDITIONS.get(condition?.condition_type ?? '');
  return key ? t(key, { count: condition?.required_value ?? 1 }) : '';
}

export function mapItemToExchange(
  item: GardenBuildingListItem,
  displayStatus: BuildingDisplayStatus,
  tab: BuildingTab = 'permanent',
): GardenBuildingExchangeItem {
  const { category_id: categoryId = 0, level = 0, unlock_condition: condition } = item;
  const category = getBuildingCategoryMeta(categoryId);
  const id = `${category?.nodeName ?? `category_${categoryId}`}_lv${level}`;
  const isCoreBuilding = Boolean(item.is_core_building);
  return {
    id,
    categoryId,
    name: item.name || category?.displayName || `品类${categoryId}-档位${level}`,
    status: LOOKS[displayStatus].card,
    level,
    bonusValue: isCoreBuilding ? (item.core_bonus_percent ?? 0) : 0,
    current: isOwned(item) ? 1 : 0,
    target: 1,
    unlockLevel: item.unlock_level,
    imageResource: `daduzaru/building/garden_building_${id}/spriteFrame`,
    iconUrl: item.icon_url,
    redpacketAmount: item.redpacket_amount,
    expReward: item.exp_reward,
    materialCost: item.material_cost_items,
    description: item.desc ?? item.description ?? '',
    isCoreBuilding,
    sortOrder: item.sort_order,
    displayStatus,
    displayStatusDesc: item.display_status_desc || LOOKS[displayStatus].text,
    buildingType: tab === 'limited' || item.building_type === 2 ? 2 : 1,
    unlockConditionDesc: resolveUnlockConditionDesc(item),
    unlockCondition: condition
      ? {
          conditionType: condition.condition_type,
          currentValue: condition.current_value ?? 0,
          requiredValue: condition.required_value ?? 1,
          isMet: condition.is_met,
        }
      : null,
    cp: Array.isArray(item.cp) ? item.cp : undefined,
    relatedMembers: mapRelatedMembers(item),
  };
}

function mapRelatedMembers(item: GardenBuildingListItem): GardenBuildingExchangeItem['relatedMembers'] {
  const members = (item.related_members ?? []).flatMap(
    ({ id, member_id: memberId = 0, avatar_url: avatarUrl }) =>
      id && avatarUrl ? [{ memberId, id, avatarUrl }] : [],
  );
  return members.length > 0 ? members : undefined;
}
