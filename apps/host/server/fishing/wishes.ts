import type { Person } from '#apps/host/server/people';
import { fail } from '#apps/host/server/routes';
import { fishes, rods, themes } from './catalogue';
import { isPlaying, type Match, roleIn, runningGame } from './Match';
import { announce, rodFields } from './reports';
import { endGame } from './rounds';

/** What the rules bring about only now and then, at once: for the side panel, and for tests. */

function pick<T>(table: Record<string, T>, name: unknown): T {
  return Object.entries(table).find(([known]) => known === name)?.[1] ?? fail(6109, `No "${name}" here`);
}

export function setTheme(match: Match, name: unknown): void {
  match.theme = pick(themes, name);
  announce(match, {}, 'theme');
}

export function setRod(match: Match, name: unknown): void {
  match.rod = pick(rods, name);
  announce(match, rodFields(match), 'rod');
}

/** "normal" or a rare level; anything else leaves the bites to the rules again. */
export function fixLevel(match: Match, name: unknown): void {
  match.fixedLevel = fishes.find(({ level }) => (level || 'normal') === name)?.level;
}

const nameIn = (table: object, value: unknown) =>
  Object.entries(table).find(([, known]) => known === value)?.[0] ?? '';

/** How the switches stand, under the names that the side panel gives them. */
export const settingsFor = (match: Match, person: Person) => ({
  'My role': roleIn(match, person) ?? 'spectator',
  Fish: match.fixedLevel === undefined ? 'any' : match.fixedLevel || 'normal',
  Theme: nameIn(themes, match.theme),
  Rod: nameIn(rods, match.rod),
});

export function endNow(match: Match): void {
  endGame(match, runningGame(match));
}

/** The next game begins with a rare fish. One that is running ends for it. */
export function promiseRare(match: Match): void {
  match.nextRare = true;
  if (isPlaying(match)) endNow(match);
  else announce(match, {}, 'promise');
}
