import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { type GardenState, newGarden } from './GardenState';

/** Gives the owner a bare garden of level 1, in which the client's guide leads to the first payout. */
export function beginAsNewcomer(garden: GardenState, world: World): void {
  const bare = newGarden(String(garden.owner.member_id), world, 1);
  // Played already, so that no head start fills the plots.
  Object.assign(garden, bare, { isNewcomer: true, isPlayed: true });
}

/** While there is one, the client leads the newcomer to the first building. */
export function giftboxOf({ isNewcomer, built }: GardenState): Fields | undefined {
  return isNewcomer && Object.keys(built).length === 0 ? { red_packet_amount: 188 } : undefined;
}
