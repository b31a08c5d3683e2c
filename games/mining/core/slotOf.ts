import { FIELD_WIDTH, type Point } from '#games/mining/match/MiningMath';

export const NO_SLOT = -1;

/** 0 for the left player, 1 for the right one. Without a member id the place in the field decides. */
export function slotOf(players: readonly string[], memberId: string, place?: Point): number {
  if (memberId) return players.indexOf(memberId);
  return place && place.x >= FIELD_WIDTH / 2 ? 1 : 0;
}
