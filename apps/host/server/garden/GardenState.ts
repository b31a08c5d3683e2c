import { findPerson, type Person, people } from '#apps/host/server/people';
import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { buildings, RELATIONS, type Relations } from './buildingCatalogue';
import { expAtLevel, type Flower, flowers, type Grade, MAX_LEVEL, plots, REAL_PACE } from './catalogue';

export interface Crop {
  flowerId: number;
  /** Epoch seconds. */
  plantedAt: number;
  matureAt: number;
  /** Members who took their share. */
  pluckedBy: number[];
}

export interface Land {
  /** 0 while locked. */
  id: number;
  crop?: Crop;
}

/** What the owner has done so far, counted for the tasks. */
export type Deed = 'plant' | 'harvest' | 'sell' | 'unlock' | 'synthesize' | 'buy' | 'speed' | 'pluck';

interface Today {
  day: number;
  /** Wares bought and units done of daily tasks, by id. */
  bought: Record<number, number>;
  tasks: Record<number, number>;
  /** Members whose garden was plucked. */
  plucked: number[];
  butlerHarvests: number;
  butlerStarted: boolean;
  /** Spent on the mic, in the company of all playmates. */
  micMinutes: number;
}

const newDay = (day: number): Today => ({
  day,
  bought: {},
  tasks: {},
  plucked: [],
  butlerHarvests: 0,
  butlerStarted: false,
  micMinutes: 0,
});

interface Visit {
  visitor: number;
  at: number;
  flowers: Record<number, number>;
}

interface ButlerState {
  playmates: number[];
  /** When it began to tend the garden; 0 while it rests. */
  hostingSince: number;
  /** How many rounds it has told the owner of. */
  rounds: number;
  /** Ends the timer by which it looks at the plots while it is hosting. */
  stopLooking?: () => void;
  /** Harvests that wait for the owner's return. */
  pending: { times: number; flowers: Record<number, number>; exp: number };
  /** The last claim, which a client that missed the answer may repeat. */
  claimed?: { requestId: unknown; answer: Fields };
}

/** One member's garden. The rules are functions that read and change it. */
export interface GardenState {
  owner: Person;
  /** A player looks after it. */
  isPlayed: boolean;
  /** Begun anew to be led by the guide; see `newcomer.ts`. */
  isNewcomer: boolean;
  /** Epoch seconds of the request that is being answered. */
  now: number;
  pace: 'quick' | 'real';
  exp: number;
  coins: number;
  /** In cents. */
  redPacket: number;
  /** The first red packet was paid out. */
  isPaidOut: boolean;
  growthDirection: number;
  lands: Land[];
  seeds: number[];
  flowers: Record<number, number>;
  fragments: Record<Grade, number>;
  props: Record<number, number>;
  /** Buildings owned, by "category_level", with the time they were built. */
  built: Record<string, number>;
  relations: Relations;
  deeds: Record<Deed, number>;
  /** Main tasks whose reward was taken. */
  tasksClaimed: number;
  visits: Visit[];
  butler: ButlerState;
  /** What counts per day, emptied when `day` changes. */
  today: Today;
  /** Tells the owner something at once. */
  push(record: Fields): void;
}

export const levelOf = (garden: GardenState) => {
  let level = 1;
  while (level < MAX_LEVEL && garden.exp >= expAtLevel(level + 1)) level++;
  return level;
};

/** No two gardens have a land id in common. */
export const landId = (owner: Person, index: number) => 501 + 100 * people.indexOf(owner) + index;

export function newGarden(ownerId: string, world: World, atLevel?: number): GardenState {
  const owner = findPerson(ownerId)!;
  const level = atLevel ?? owner.gardenLevel;
  const started = level > 1;
  const bought = plots.filter((plot) => plot.coins > 0 && level > plot.level);
  const made = flowers.filter((flower) => flower.fragments > 0 && level > flower.unlockLevel);
  // Tests begin with the butler unlocked, or he would introduce himself after their first seed.
  const playmates = world.headStart ? [] : people.filter((person) => person !== owner).slice(-2);
  return {
    owner,
    isPlayed: false,
    isNewcomer: false,
    now: Math.floor(world.now() / 1000),
    pace: 'quick',
    exp: started ? Math.round(expAtLevel(level + 0.5)) : 0,
    coins: started ? 100 * level : 100,
    redPacket: 0,
    isPaidOut: false,
    growthDirection: 0,
    lands: plots.map((plot, i) => ({ id: plot.coins === 0 || bought.includes(plot) ? landId(owner, i) : 0 })),
    seeds: flowers.filter((flower) => flower.fragments === 0 || made.includes(flower)).map(({ id }) => id),
    flowers: {},
    fragments: { low: started ? 0 : 3, mid: 0, high: 0 },
    props: { 4: 3, 5: 1, 6: 1 },
    built: Object.fromEntries(
      buildings
        .filter((building) => level > building.unlockLevel)
        .map(({ category, level }) => [`${category}_${level}`, Math.floor(world.now() / 1000)]),
    ),
    relations: { ...RELATIONS.some },
    deeds: {
      plant: 0,
      harvest: 0,
      sell: 0,
      buy: 0,
      speed: 0,
      pluck: 0,
      // These can't be done twice, so tasks that ask for them would never end.
      unlock: bought.length,
      synthesize: made.length,
    },
    tasksClaimed: 0,
    visits: [],
    butler: {
      playmates: playmates.map(({ member_id }) => member_id),
      hostingSince: 0,
      rounds: 0,
      pending: { times: 0, flowers: {}, exp: 0 },
    },
    today: newDay(0),
    push: (record) => world.push(owner, record),
  };
}

/** The number of the calendar day in China. */
export const dayOf = (ms: number) => Math.floor(ms / 3_600_000 / 24 + 8 / 24);

/** A member's garden as it is now. */
export function gardenAt(world: World, person: Person): GardenState {
  const garden = world.stateOf(newGarden, String(person.member_id));
  garden.now = Math.floor(world.now() / 1000);
  const day = dayOf(world.now());
  if (garden.today.day !== day) garden.today = newDay(day);
  return garden;
}

/** A newcomer waits for the first flower in front of a dimmed garden. */
const FIRST_FLOWER_SEC = 2;

/** Seconds that a flower takes in this garden. */
export function growSec(garden: GardenState, flower: Flower): number {
  if (garden.isNewcomer && garden.deeds.harvest === 0) return FIRST_FLOWER_SEC;
  return flower.growSec * (garden.pace === 'real' ? REAL_PACE : 1);
}
