import type { Person } from '#apps/host/server/people';
import { type Room, tell } from '#apps/host/server/room/Room';
import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { areClose, type Bond, setBond } from './relations';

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

export function book(world: World, person: Person, share: Omit<Earning, 'endedAt' | 'doubleCoin'>): Earning {
  const doubleCoin = areClose(world, person, share.partner) ? share.coin : 0;
  const earning = { ...share, endedAt: world.now(), doubleCoin };
  earningsOf(world, person).push(earning);
  return earning;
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

/** Ties two members, pays what they had left undoubled, and tells the room. */
export function bind(room: Room, one: Person, other: Person, bond: Bond): void {
  const { world } = room;
  setBond(world, one, other, bond);
  const double = (person: Person, partner: Person) => {
    for (const earning of earningsOf(world, person))
      if (earning.partner === partner) earning.doubleCoin = earning.coin;
  };
  if (areClose(world, one, other)) {
    double(one, other);
    double(other, one);
  }
  tell(room, 'ROOM_RELATION_BIND', { room_id: room.plan.id });
}
