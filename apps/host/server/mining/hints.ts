import { hint } from '#apps/host/server/room/hints';
import { isBetweenMatches, type Match, Phase, sittersIn } from './Match';

/** Once a second: tells newcomers what the game's screen leaves unsaid. */
export function giveHints(match: Match): void {
  const { room } = match;
  if (!room.areCompanionsAwake) return;
  const sitters = sittersIn(match);
  for (const member of room.members) {
    const isPlayer = sitters.includes(member);
    if (isPlayer && match.phase === Phase.Mining && !match.haveShot.has(member.person))
      hint(room, member, '点一下矿区，放出钩子');
    else if (isPlayer && match.phase === Phase.Stacking && !match.haveStacked.has(member.person))
      hint(room, member, '方块滑到底座上方时，点 放置');
    else if (!isPlayer && isBetweenMatches(match) && !match.isWatched && sitters.includes(undefined))
      hint(room, member, '点 2号麦 或 3号麦 坐下，就能一起挖矿');
  }
}
