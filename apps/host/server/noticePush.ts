import type { Person } from './people';
import type { World } from './routes';

/** A push of the stand-in's own, which the host doesn't relay. */
export const NOTICE_PUSH = 'STAND_IN_NOTICE';

/** Has a member's host tell a game one of the `notices` of its messages file. */
export function tellNotice(world: World, person: Person, game: string, name: string): void {
  world.push(person, { msgType: NOTICE_PUSH, name }, game);
}
