import { people } from '#apps/host/server/people';
import { Role } from './families';
import type { RoomPlan, Seat } from './Room';

const owner = people[3]!;
const USES: Seat['use'][] = ['owner', 'play', 'play', 'talk', 'talk', 'talk'];

/** A room for a match of two: its owner on seat 1, the players on 2 and 3, and three seats for guests. */
export const matchRoom: Pick<RoomPlan, 'roles' | 'seats' | 'regulars'> = {
  roles: new Map([[owner, Role.Owner]]),
  seats: USES.map((use, i) => ({ number: i + 1, use })),
  regulars: [[owner, 1], [people[2]!], [people[4]!]],
};
