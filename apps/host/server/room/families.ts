import { type Person, people } from '#apps/host/server/people';
import { ROOM_IDS } from './roomIds';

/** A member's rank in a room, as the clients number it. */
export enum Role {
  Guest = 0,
  Owner = 4,
  Deputy = 6,
  Member = 8,
}

export interface Family {
  id: number;
  name: string;
  roles: Map<Person, Role>;
}

const family = (id: number, name: string, members: Person[]): Family => ({
  id,
  name,
  roles: new Map(members.map((person, i) => [person, [Role.Owner, Role.Deputy][i] ?? Role.Member])),
});

export const homeFamily = family(ROOM_IDS.restaurant, '小满和朋友们', people.slice(0, 6));
export const rivalFamily = family(ROOM_IDS.rivalRestaurant, '隔壁小馆', people.slice(6));

export const familyOf = (person: Person) => (homeFamily.roles.has(person) ? homeFamily : rivalFamily);

/** Whether a member of this rank may mute others and take them off their seats. */
export const isAdmin = (role: number) => role === Role.Owner || role === Role.Deputy;
