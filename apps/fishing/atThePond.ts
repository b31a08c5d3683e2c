import { type Match, matchIn, type Phase, type Role } from '#apps/host/server/fishing/Match';
import { roomsInUse } from '#apps/host/server/room/Room';
import type { World } from '#apps/host/server/routes';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { playTill } from '#apps/host/testing/playTill';
import { wishesOf } from '#apps/host/testing/wishes';

/** For tests: the stand-in's side of a fishing game that is running. */

export type Part = Role | 'spectator';

/** The server's state of the match, once the player has entered its room. */
export function matchOn(server: World): Match {
  const room = [...roomsInUse(server).values()].find(({ plan }) => plan.game === 'fishing');
  if (!room) throw new Error('Nobody has entered the fishing room');
  return matchIn(room);
}

/** One of the side panel's switches; see `fishing.routes.ts`. */
export const wish = wishesOf('fishing');

/** Takes a part, and has the companions take the others. They get ready after the player. */
export async function takePart(booted: BootedGame, role: Part): Promise<void> {
  await wish(booted, 'role', { role });
  matchOn(booted.server).room.areCompanionsAwake = true;
}

/** Lets time pass until the server has reached a phase. */
export async function playUntil(booted: BootedGame, phase: Phase): Promise<void> {
  const match = matchOn(booted.server);
  await playTill(booted, () => match.phase === phase).catch((cause) => {
    throw new Error(`The match stays in "${match.phase}" and never gets to "${phase}"`, { cause });
  });
}
