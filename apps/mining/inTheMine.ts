import { type Earning, earningsOf } from '#apps/host/server/mining/books';
import { type Match, matchIn, Phase } from '#apps/host/server/mining/Match';
import { msUntilCentred } from '#apps/host/server/mining/StackServerGame';
import { idOf } from '#apps/host/server/mining/Stage';
import { ticketsOf } from '#apps/host/server/mining/tickets';
import { roomsInUse } from '#apps/host/server/room/Room';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { playTill } from '#apps/host/testing/playTill';
import { wishesOf } from '#apps/host/testing/wishes';
import type { MiningState } from '#games/mining/core/MiningMessages';
import type { StackState } from '#games/mining/stack/StackTypes';

/** For tests: the stand-in's side of a mining game that is running. */

export { Phase, playTill };
export type Part = 2 | 3 | 'spectator';

const FRAME = 1 / 60;
/** A tap takes a frame, and the block is looked at only once a frame. */
const TAP_LEAD_MS = 1500 * FRAME;

type StandIn = Pick<BootedGame, 'server' | 'host'>;

const roomOn = ({ server, host }: StandIn) =>
  [...roomsInUse(server).values()].find(({ plan }) => plan.id === host.room.id);

export const isRoomInUse = (standIn: StandIn): boolean => roomOn(standIn) !== undefined;

/** The server's state of the match in the room that the player is in. */
export function matchOn(standIn: StandIn): Match {
  const room = roomOn(standIn);
  if (!room) throw new Error('Nobody has entered the mining room');
  return matchIn(room);
}

/** One of the side panel's switches, such as "round" with `{ seconds: 20 }`; see `mining.routes.ts`. */
export const wish = wishesOf('mining');

/**
 * From now on a companion joins the player on the other seat, gets ready after them, follows their pick and plays.
 * The others begin to chat and to move about.
 */
export function wakePartners(booted: BootedGame): void {
  matchOn(booted).room.areCompanionsAwake = true;
}

/** Takes a seat without a tap, and wakes the partners. For a spectator two of them play the higher mine. */
export async function takePart(booted: BootedGame, part: Part): Promise<void> {
  await wish(booted, 'seat', { seat: part });
  wakePartners(booted);
}

/** Lets time pass until the server has reached a phase. */
export async function playUntil(booted: BootedGame, phase: Phase): Promise<void> {
  const match = matchOn(booted);
  await playTill(booted, () => match.phase === phase).catch((cause) => {
    throw new Error(`The match is in ${Phase[match.phase]} and never gets to ${Phase[phase]}`, { cause });
  });
}

/** Lets time pass until a tap would drop the player's block on the tower's middle. False if the stacking ends first. */
export async function playUntilDropIsDue(booted: BootedGame): Promise<boolean> {
  const match = matchOn(booted);
  const isDue = () => {
    const { stack } = match.session ?? {};
    const motion = stack?.game.snapshot().motion;
    return (
      stack &&
      motion?.block.playerId === idOf(booted.player) &&
      msUntilCentred(motion, stack.elapsedMs) <= TAP_LEAD_MS
    );
  };
  await playTill(booted, () => match.phase !== Phase.Stacking || isDue(), FRAME);
  return match.phase === Phase.Stacking;
}

/** Lets time pass until the player's hook swings past an ore. False if the mining ends first. */
export async function playUntilOreInLine(booted: BootedGame): Promise<boolean> {
  const match = matchOn(booted);
  const isMining = () => match.session?.mining?.isOver === false;
  await playTill(booted, () => !isMining() || match.session?.mining?.round.oreInLine(idOf(booted.player)));
  return isMining();
}

export interface Truth {
  tickets: number;
  /** The player's settled matches, oldest first. */
  earnings: Earning[];
  /** Of the running session, or of the last one until somebody is ready again. */
  mineId?: number;
  tower?: StackState;
  mine?: MiningState;
}

/** What the screen should agree with. */
export function truthOf(booted: BootedGame): Truth {
  const { server, player } = booted;
  const { session } = matchOn(booted);
  return {
    tickets: ticketsOf(server, player),
    earnings: earningsOf(server, player),
    mineId: session?.mineId,
    tower: session?.stack?.game.snapshot(),
    mine: session?.mining?.round.state(),
  };
}
