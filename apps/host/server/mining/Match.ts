import type { Person } from '#apps/host/server/people';
import { type Phased, startIn } from '#apps/host/server/room/phases';
import { type Member, type Room, sitterOn } from '#apps/host/server/room/Room';
import { MINING_ROUND_SECONDS } from '#games/mining/match/MiningChallengePolicy';
import type { MiningStage, Players, StackStage, Stage } from './Stage';

/** As the clients number them. */
export enum Phase {
  Lobby = 1,
  Picking = 2,
  Stacking = 6,
  StackResult = 7,
  Mining = 8,
  Ended = 10,
  Countdown = 11,
}

export enum Choice {
  None = 0,
  HigherMine = 1,
  DefaultMine = 2,
}

export const PLAYER_SEATS: readonly number[] = [2, 3];

/** Someone who tries the game should soon see a settlement. */
const QUICK_ROUND_SECONDS = 60;

/** From the moment that two players are ready to their settlement. */
export interface Session {
  id: string;
  players: Players;
  choices: Map<Person, Choice>;
  /** What both have picked, from the countdown on. */
  mode?: Choice;
  /** Known when mining begins, or with the tower's result. */
  mineId?: number;
  stack?: StackStage;
  mining?: MiningStage;
}

/** The mining in one room. */
export interface Match extends Phased<Phase> {
  /** Grows with every push of the state, across sessions. */
  revision: number;
  ready: Set<Person>;
  /** None in the lobby. */
  session?: Session;
  /** The last one that was mined to its end. */
  settled?: Session;
  sessionsSoFar: number;
  /** Who has found out how to drop a block or to shoot, and needs no hint. */
  haveStacked: Set<Person>;
  haveShot: Set<Person>;

  // What the switches have set.
  roundSeconds: number;
  doPartnersDisagree: boolean;
  /** Companions take both seats, not only the one beside a person. */
  isWatched: boolean;
}

const newMatches = () => new Map<Room, Match>();

export function matchIn(room: Room): Match {
  const matches = room.world.stateOf(newMatches, '');
  const match = matches.get(room) ?? {
    ...startIn<Phase>(room, Phase.Lobby),
    revision: 1,
    ready: new Set(),
    sessionsSoFar: 0,
    haveStacked: new Set(),
    haveShot: new Set(),
    roundSeconds: room.world.headStart ? QUICK_ROUND_SECONDS : MINING_ROUND_SECONDS,
    doPartnersDisagree: false,
    isWatched: false,
  };
  matches.set(room, match);
  return match;
}

export const seatNumbered = ({ room }: Match, number: number) => room.seats[number - 1]!;

/** Who sits on seats 2 and 3 now. */
export const sittersIn = (match: Match): (Member | undefined)[] =>
  PLAYER_SEATS.map((number) => sitterOn(match.room, seatNumbered(match, number)));

/** The one on the other player's seat, for a member who plays. */
export function partnerOf(match: Match, person: Person): Member | undefined {
  const sitters = sittersIn(match);
  const place = sitters.findIndex((sitter) => sitter?.person === person);
  return place < 0 ? undefined : sitters[1 - place];
}

/** The game that runs, or else the session's last. */
export const stageOf = ({ session }: Match): Stage | undefined => session?.mining ?? session?.stack;

export const isBetweenMatches = ({ phase }: Match) => phase === Phase.Lobby || phase === Phase.Ended;

/** The tickets are paid, and the settlement is still to come. */
export const isUnderWay = (match: Match) => !isBetweenMatches(match) && match.phase !== Phase.Picking;
