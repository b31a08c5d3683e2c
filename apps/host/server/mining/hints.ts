/*
 * Chooses a line of help for each member of a room by seat, by phase and by what that person has
 * done before. An empty string stands for having nothing to say.
 */
import type { Person } from '#apps/host/server/people';
import { hint } from '#apps/host/server/room/hints';
import type { Member } from '#apps/host/server/room/Room';
import { isBetweenMatches, type Match, Phase, sittersIn } from './Match';

/** Once a second: tells newcomers what the game's screen leaves unsaid. */
export function giveHints(match: Match): void {
  const { room } = match;
  if (!room.areCompanionsAwake) return;
  const sitters = sittersIn(match);
  for (const member of room.members) {
    const isPlayer = sitters.includes(member);
    // Called with an empty string too, since that is what takes away a hint that no longer holds.
    hint(room, member, isPlayer ? forPlayer(match, member.person) : forWatcher(match, sitters));
  }
}

function forPlayer({ phase, haveStacked, haveShot }: Match, person: Person): string {
  if (phase === Phase.Stacking && !haveStacked.has(person)) return '方块滑到底座上方时，点 放置';
  return phase === Phase.Mining && !haveShot.has(person) ? '点一下矿区，放出钩子' : '';
}

function forWatcher(match: Match, sitters: (Member | undefined)[]): string {
  const isSeatFree = isBetweenMatches(match) && !match.isWatched && sitters.includes(undefined);
  return isSeatFree ? '点 2号麦 或 3号麦 坐下，就能一起挖矿' : '';
}
