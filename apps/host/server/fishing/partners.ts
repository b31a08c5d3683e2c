import { freeCompanions, sendTo, tryAs } from '#apps/host/server/room/companions';
import { secondsInPhase } from '#apps/host/server/room/phases';
import type { Member } from '#apps/host/server/room/Room';
import type { Fields } from '#framework/core/helpers/record';
import { FishingAPI } from '#games/fishing/core/net/fishingRoutes';
import { takeRole } from './lobby';
import { type Match, playerIn, ROLES, type Role, SEAT_OF } from './Match';

/** How long companions let a phase last before they act, in seconds. Alone, they leave time to read a settlement. */
const PATIENCE = { sit: 2, ready: 1, readyAlone: 3, readyAgain: 8, cast: 3, reel: 2 };
/** So long after an invitation has gone public, a companion answers it. */
const PUBLIC_MS = 4000;
const HOLD_MS = 800;
/**
 * How far from the bar's middle they stop at most, and how often they slip instead. They never miss a cast: the fish
 * would heal before each pull, and a newcomer would reel in vain for a minute.
 */
const AIM = { steady: 0.12, slips: 0.1, slip: { cast: 0.34, reel: 0.45 } };

/** A person who enters an idle room plays at once, and a second person takes the companion's place. */
export function welcome(match: Match, member: Member): void {
  const isLobby = match.phase === 'idle' || match.phase === 'ready_wait';
  if (member.isCompanion || !match.room.areCompanionsAwake || !isLobby) return;
  const role = ROLES.find((each) => playerIn(match, each)?.isCompanion !== false);
  if (role) takeRole(match, member, role);
}

/** Once a second: companions take the free seats, get ready after the person, cast and reel. */
export function letPartnersAct(match: Match): void {
  if (!match.room.areCompanionsAwake) return;
  const waited = secondsInPhase(match);
  const [reeler, caster] = ROLES.map((role) => companionIn(match, role));
  if (match.phase === 'idle' || match.phase === 'ready_wait') {
    if (waited >= PATIENCE.sit) for (const role of ROLES) fillSeat(match, role);
    for (const role of ROLES) getReady(match, role, waited);
  } else if (match.phase === 'cast' && caster && waited >= PATIENCE.cast) {
    ask(match, caster, FishingAPI.CAST_GESTURE, { action: 'start' });
    ask(match, caster, FishingAPI.CAST, { bar_pos_bp: aim(match, 'cast') });
  } else if (match.phase === 'reel' && reeler && waited >= PATIENCE.reel && Math.floor(waited) % 2 === 0) {
    ask(match, reeler, FishingAPI.REEL_GESTURE, { action: 'press' });
    match.room.world.after(HOLD_MS, () =>
      ask(match, reeler, FishingAPI.REEL, { bar_pos_bp: aim(match, 'reel') }),
    );
  }
}

function companionIn(match: Match, role: Role): Member | undefined {
  const player = playerIn(match, role);
  return player?.isCompanion ? player : undefined;
}

function fillSeat(match: Match, role: Role): void {
  const { room, invite } = match;
  if (playerIn(match, role) || (invite && room.world.now() < invite.publicAt + PUBLIC_MS)) return;
  const [free] = freeCompanions(room);
  if (free) sendTo(room, free, SEAT_OF[role]);
}

function getReady(match: Match, role: Role, waited: number): void {
  const companion = companionIn(match, role);
  const other = role === 'reeler' ? 'caster' : 'reeler';
  if (!companion || match.ready[role]) return;
  const alone = match.gamesSoFar > 0 ? PATIENCE.readyAgain : PATIENCE.readyAlone;
  const isDue = match.ready[other] ? waited >= PATIENCE.ready : companionIn(match, other) && waited >= alone;
  if (isDue) ask(match, companion, FishingAPI.READY, { ready: true });
}

function aim({ room: { world } }: Match, action: 'cast' | 'reel'): number {
  const spread = world.random() < AIM.slips ? AIM.slip[action] : AIM.steady;
  return Math.round(10_000 * (0.5 + spread * (2 * world.random() - 1)));
}

function ask(match: Match, { person }: Member, path: string, body: Fields): void {
  tryAs(match.room, person, path, { game_id: match.game?.id, ...body });
}
