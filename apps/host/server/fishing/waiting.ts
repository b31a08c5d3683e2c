import { enterPhase } from '#apps/host/server/room/phases';
import { type Match, playerIn, ROLES } from './Match';
import { announce } from './reports';

/** Waits for two players who are ready, and tells everybody who sits where. */
export function openLobby(match: Match): void {
  const sitters = ROLES.filter((role) => playerIn(match, role));
  if (sitters.length !== 1) match.invite = undefined;
  enterPhase(match, sitters.length > 0 ? 'ready_wait' : 'idle');
  announce(match);
}
