import type { Person } from '#apps/host/server/people';
import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { areClose } from './relations';

/** What one player got out of one match. */
export interface Earning {
  sessionId: string;
  endedAt: number;
  partner: Person;
  coin: number;
  silver: number;
  /** As much again as `coin` for close partners, also if they become so only afterwards. */
  doubleCoin: number;
}

const newBook = (): Earning[] => [];

/** A member's settled matches, oldest first. */
export const earningsOf = (world: World, person: Person) => world.stateOf(newBook, person.uid);

export const earningOf = (world: World, person: Person, sessionId: string): Earning | undefined =>
  earningsOf(world, person).find((earning) => earning.sessionId === sessionId);

export function book(world: World, person: Person, share: Omit<Earning, 'endedAt' | 'doubleCoin'>): void {
  const doubleCoin = areClose(world, person, share.partner) ? share.coin : 0;
  earningsOf(world, person).push({ ...share, endedAt: world.now(), doubleCoin });
}

/** The matches that would count twice if the member and their partner became close, newest first. */
export function openDoubles(world: World, person: Person): Fields[] {
  return earningsOf(world, person)
    .filter(({ coin, doubleCoin }) => coin > doubleCoin)
    .reverse()
    .map(({ sessionId, endedAt, partner: { uid, avatar, nickname }, coin }) => ({
      game_id: sessionId,
      ended_at_ms: endedAt,
      peer: { id: uid, avatar, nickname },
      mining_coin: coin,
    }));
}

/** Pays two members who are close now what they had left undoubled. False if there was nothing. */
export function payDoubles(world: World, one: Person, other: Person): boolean {
  if (!areClose(world, one, other)) return false;
  const open = [...earningsOf(world, one), ...earningsOf(world, other)].filter(
    ({ partner, coin, doubleCoin }) => (partner === one || partner === other) && coin > doubleCoin,
  );
  for (const earning of open) earning.doubleCoin = earning.coin;
  return open.length > 0;
}
