import type { Person } from '#apps/host/server/people';
import { type Phased, startIn } from '#apps/host/server/room/phases';
import { type Member, type Room, sitterOn } from '#apps/host/server/room/Room';
import { fail } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';
import { type Fish, type Rod, rods, themes } from './catalogue';

export type Phase =
  'idle' | 'ready_wait' | 'countdown' | 'cast' | 'wait_hook' | 'reel' | 'fish_result' | 'ended';

export const SEAT_OF = { reeler: 2, caster: 3 };
export type Role = keyof typeof SEAT_OF;
export const ROLES: Role[] = ['reeler', 'caster'];

/** One cast and what comes of it. */
interface Round {
  number: number;
  isSwinging?: boolean;
  isPressing?: boolean;
  castGrade?: FishingGrade;
  /** From the bite on. */
  fight?: Fight;
}

export interface Fight {
  fish: Fish;
  hp: number;
  hits: number;
  hookedAt: number;
  /** Set when it is over. */
  result?: 'catch' | 'escape';
  seconds?: number;
}

/** One player's share of a game. */
interface Tally {
  perfect: number;
  good: number;
  damage: number;
}

/** From a countdown to its settlement. */
export interface Game {
  id: string;
  /** 0 until the first cast. */
  endsAt: number;
  players: Record<Role, Person>;
  tallies: Record<Role, Tally>;
  catches: { fish: Fish; roundNo: number }[];
  round: Round;
}

/** The fishing in one room. */
export interface Match extends Phased<Phase> {
  /** Grows with every push. */
  ver: number;
  ready: Record<Role, boolean>;
  /** The running game, or else the last. */
  game?: Game;
  gamesSoFar: number;
  fishSoFar: number;
  /** The next bite is a rare fish's. */
  nextRare: boolean;
  /** The rarity of all bites, where a switch has fixed it. */
  fixedLevel?: Fish['level'];
  /** A free seat is kept for this member until then. */
  invite?: { person: Person; publicAt: number };
  theme: Fields;
  rod: Rod;
}

const newMatches = () => new Map<Room, Match>();

export function matchIn(room: Room): Match {
  const matches = room.world.stateOf(newMatches, '');
  const match = matches.get(room) ?? {
    ...startIn<Phase>(room, 'idle'),
    ver: 1,
    ready: { reeler: false, caster: false },
    gamesSoFar: 0,
    fishSoFar: 0,
    nextRare: false,
    theme: themes.day,
    rod: rods.bamboo,
  };
  matches.set(room, match);
  return match;
}

export const seatFor = ({ room }: Match, role: Role) => room.seats[SEAT_OF[role] - 1]!;

export const playerIn = (match: Match, role: Role): Member | undefined =>
  sitterOn(match.room, seatFor(match, role));

export const roleIn = (match: Match, person: Person) =>
  ROLES.find((role) => playerIn(match, role)?.person === person);

export const isPlaying = ({ phase }: Match) => ['cast', 'wait_hook', 'reel', 'fish_result'].includes(phase);

export const runningGame = (match: Match): Game =>
  (isPlaying(match) && match.game) || fail(6102, '现在没有进行中的对局');
