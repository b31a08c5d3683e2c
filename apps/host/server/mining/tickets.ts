/*
 * Keeps a count of entry tickets for each person in a world, and pushes them a bare notice,
 * without the number, whenever tickets are added or taken.
 */
import type { Person } from '#apps/host/server/people';
import type { World } from '#apps/host/server/routes';
import { TICKETS_PUSH } from './ticketsPush';

const FIRST_TICKETS = 5;

const newWallet = () => ({ tickets: FIRST_TICKETS });

export const ticketsOf = (world: World, person: Person) => world.stateOf(newWallet, person.uid).tickets;

/** Gives so many entry tickets, or takes them. */
export function addTickets(world: World, person: Person, count: number): void {
  const wallet = world.stateOf(newWallet, person.uid);
  // Never below zero: 1 ticket and a count of -3 leave 0.
  wallet.tickets = Math.max(0, wallet.tickets + count);
  world.push(person, { msgType: TICKETS_PUSH }, 'mining');
}
