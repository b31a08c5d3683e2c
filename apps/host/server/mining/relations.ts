import { type Person, people } from '#apps/host/server/people';
import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';

/** What two members are to each other. */
export interface Bond {
  arePlaymates: boolean;
  /** 1 couple, 2 to 4 the kinds of close friends; 0 neither. */
  intimacy: number;
}

export const BONDS = {
  stranger: { arePlaymates: false, intimacy: 0 },
  playmate: { arePlaymates: true, intimacy: 0 },
  friend: { arePlaymates: true, intimacy: 2 },
  couple: { arePlaymates: true, intimacy: 1 },
} satisfies Record<string, Bond>;

const PLAYMATES = 3;
const LEVEL = 3;

const keyOf = (one: Person, other: Person) => [one.uid, other.uid].sort().join('|');

/** At first only the first member has ties. */
const newBonds = () =>
  new Map<string, Bond>(
    people.map((person) => {
      const { intimacy } = person;
      return [keyOf(people[0]!, person), { arePlaymates: intimacy > 0, intimacy }];
    }),
  );

export const bondOf = (world: World, one: Person, other: Person): Bond =>
  world.stateOf(newBonds, '').get(keyOf(one, other)) ?? BONDS.stranger;

export function setBond(world: World, one: Person, other: Person, bond: Bond): void {
  world.stateOf(newBonds, '').set(keyOf(one, other), bond);
}

/** Whether what the two mine together counts twice. */
export const areClose = (world: World, one: Person, other: Person) => bondOf(world, one, other).intimacy > 0;

export function relationRecord({ arePlaymates, intimacy }: Bond): Fields {
  return {
    state: 0,
    normal_ship: arePlaymates ? PLAYMATES : 0,
    intimacy_ship: { intimacy_relation: intimacy, intimacy_level: intimacy && LEVEL, freeze_status: 0 },
  };
}
