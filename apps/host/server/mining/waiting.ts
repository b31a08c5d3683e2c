import { enterPhase } from '#apps/host/server/room/phases';
import { type Match, Phase } from './Match';
import { announce } from './reports';

/** Waits for two players who are ready. A session that is given up takes both ready marks with it. */
export function openLobby(match: Match): void {
  if (match.session && match.phase !== Phase.Ended) match.ready.clear();
  match.session = undefined;
  enterPhase(match, Phase.Lobby);
  announce(match);
}
