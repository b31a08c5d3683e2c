import type { GardenBuildingListItem } from '#games/garden/data/records/GardenBuildingListItem';
import { buildingUserLevel, resolveDisplayStatus } from './buildingCards';
import { BuildingDisplayStatus, type BuildingTab } from './GardenBuildingExchangeItem';

/** What the entry to the building list promises, and which building the list then shows first. */

type Items = readonly GardenBuildingListItem[];

export interface BuildEntryFocus {
  focusTab: BuildingTab;
  /** The category's number. */
  focusCategoryId: number;
}

/** The largest red packet that can be had by building now, in cents; the limited buildings come first. */
export function resolveBuildEntryRewardCents(limited: Items, permanent: Items): number {
  return (mostRewarding(limited) ?? mostRewarding(permanent))?.redpacket_amount ?? 0;
}

export function resolveBuildEntryFocus(limited: Items, permanent: Items): BuildEntryFocus | null {
  return focusIn('limited', limited) ?? focusIn('permanent', permanent);
}

function focusIn(focusTab: BuildingTab, items: Items): BuildEntryFocus | null {
  const first = buildable(items).find((item) => (item.category_id ?? 0) > 0);
  const focusCategoryId = mostRewarding(items)?.category_id || first?.category_id;
  return focusCategoryId ? { focusTab, focusCategoryId } : null;
}

function buildable(items: Items): Items {
  const level = buildingUserLevel();
  return items.filter((item) => resolveDisplayStatus(item, level) === BuildingDisplayStatus.CanBuild);
}

/** The first of those with the largest red packet. */
function mostRewarding(items: Items): GardenBuildingListItem | undefined {
  const amount = (item?: GardenBuildingListItem) => item?.redpacket_amount ?? 0;
  return buildable(items).reduce<GardenBuildingListItem | undefined>(
    (best, item) => (amount(item) > amount(best) ? item : best),
    undefined,
  );
}
