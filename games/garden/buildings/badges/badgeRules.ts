import { toCount } from '#framework/core/helpers/record';
import { isOwned, isRelationBuilding } from '#games/garden/buildings/list/buildingCards';
import { BuildingDisplayStatus } from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import type { GardenBuildingListItem } from '#games/garden/data/records/GardenBuildingListItem';
import { type GardenBuildingRecord, GardenBuildingStatus } from '#games/garden/data/records/GardenTypes';

// What the badges on the map promise. `items` are always the catalogue's levels of one category.

type Items = readonly GardenBuildingListItem[];
type Standing = Pick<GardenBuildingRecord, 'status' | 'level'>;

/** The server's status for an owned relation building that has gone dull. Cards don't know it. */
export const DUSTY = 6;

export interface Offer {
  mode: 'build' | 'upgrade';
  /** The red packet for it. */
  cents: number;
}

/**
 * The status that the server sends. Without one, ownership and level decide; flowers and relations count only on cards.
 */
export function resolveMapStatus(item: GardenBuildingListItem, userLevel: number): number {
  const { CanBuild, Displaying, Locked, Built } = BuildingDisplayStatus;
  const { display_status: told = 0, unlock_level: unlockLevel = 0 } = item;
  if (told >= CanBuild && told <= DUSTY) return told;
  if (isOwned(item)) return item.placed === true ? Displaying : Built;
  return !isRelationBuilding(item) && userLevel < unlockLevel ? Locked : CanBuild;
}

/** The red packet of the lowest level above this one that can be built now; null if none can. */
export function buildableCents(items: Items, userLevel: number, above = -1): number | null {
  const buildable = items.filter(
    (item) => resolveMapStatus(item, userLevel) === BuildingDisplayStatus.CanBuild,
  );
  return lowestCents(buildable, above);
}

/** The pavilion always names its next level, also while that is out of reach. */
export function pavilionOffer(items: Items, { status, level }: Standing): Offer | null {
  const builtLevels = items.filter(isBuilt).map(levelOf);
  const mode = builtLevels.length > 0 || status === GardenBuildingStatus.Built ? 'upgrade' : 'build';
  const cents = lowestCents(items, mode === 'build' ? -1 : Math.max(0, level, ...builtLevels));
  return cents === null ? null : { mode, cents };
}

export function mentorHallOffer(items: Items, building: Standing): Offer | null {
  const offer = pavilionOffer(items, building);
  return offer?.mode === 'build' && offer.cents > 0 ? offer : null;
}

function isBuilt(item: GardenBuildingListItem): boolean {
  const { Displaying, Built } = BuildingDisplayStatus;
  return [Displaying, Built, DUSTY].includes(resolveMapStatus(item, 0));
}

const levelOf = (item: GardenBuildingListItem) => item.level ?? 0;

function lowestCents(items: Items, above: number): number | null {
  const [lowest] = items.filter((item) => levelOf(item) > above).sort((a, b) => levelOf(a) - levelOf(b));
  return lowest ? toCount(lowest.redpacket_amount) : null;
}
