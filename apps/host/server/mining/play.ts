import type { Person } from '#apps/host/server/people';
import { enterPhase } from '#apps/host/server/room/phases';
import { tell } from '#apps/host/server/room/Room';
import type { RealtimeEvent } from '#games/mining/core/RealtimeMessages';
import {
  MATCH_COUNTDOWN_SECONDS,
  MINING_CHALLENGE_TIERS,
  miningTierForScore,
} from '#games/mining/match/MiningChallengePolicy';
import { DEFAULT_STACK_CONFIG } from '#games/mining/stack/StackEngine';
import { book, earningOf, payDoubles } from './books';
import { Choice, isUnderWay, type Match, Phase, type Session, stageOf } from './Match';
import { type Bond, setBond } from './relations';
import { announce, type Ending, harvestRecord, sendEvents, sendResult, sendSnapshot } from './reports';
import { MiningStage, StackStage, type Stage } from './Stage';
import { addTickets, ticketsOf } from './tickets';
import { openLobby } from './waiting';

/** A match from its countdown to its end. */

const TICK_MS = 50;
/** Clients take three seconds without a snapshot for a broken line. */
const SNAPSHOT_MS = 1000;
const STACK_RESULT_SECONDS = 5;
/** The result closes the clients' boards at once, so it lets the last ores come home first. */
const RESULT_AFTER_MS = 2000;
/** A block that missed falls before the result covers the tower. */
const FALL_MS = DEFAULT_STACK_CONFIG.failureMs;

export function countDown(match: Match, session: Session, mode: Choice): void {
  const { world } = match.room;
  if (session.players.some((person) => ticketsOf(world, person) < 1)) {
    breakOff(match, 'START_REJECTED');
    return;
  }
  for (const person of session.players) addTickets(world, person, -1);
  session.mode = mode;
  const begin = mode === Choice.HigherMine ? beginStacking : beginMining;
  enterPhase(match, Phase.Countdown, MATCH_COUNTDOWN_SECONDS, () => begin(match, session));
  announce(match);
}

function beginStacking(match: Match, session: Session): void {
  session.stack = new StackStage(match.room.world, session.id, session.players);
  run(match, Phase.Stacking, session.stack);
}

function showStackResult(match: Match, session: Session, { game }: StackStage): void {
  session.mineId = miningTierForScore(game.snapshot().score)?.mineId;
  enterPhase(match, Phase.StackResult, STACK_RESULT_SECONDS, () => beginMining(match, session));
  announce(match);
}

function beginMining(match: Match, session: Session): void {
  const { id, players, mineId = MINING_CHALLENGE_TIERS[0]!.mineId } = session;
  session.mineId = mineId;
  session.mining = new MiningStage(match.room.world, id, players, mineId, match.roundSeconds);
  run(match, Phase.Mining, session.mining);
}

function run(match: Match, phase: Phase, stage: Stage): void {
  const { world } = match.room;
  enterPhase(match, phase);
  match.stops.push(
    world.every(TICK_MS, () => catchUp(match)),
    world.every(SNAPSHOT_MS, () => {
      catchUp(match);
      sendSnapshot(match, stage);
    }),
  );
  // The state comes first: it tells the clients which game the frames belong to.
  announce(match);
  catchUp(match);
  sendSnapshot(match, stage);
}

/** Plays the running game on up to now, and tells what has happened. */
export function catchUp(match: Match): void {
  proceed(match, (stage) => stage.advance());
}

/** Ends the running game as if its time were up. */
export function cutShort(match: Match): void {
  proceed(match, (stage) => stage.timeUp());
}

function proceed(match: Match, step: (stage: Stage) => RealtimeEvent[]): void {
  const stage = stageOf(match);
  if (stage) follow(match, stage, step(stage));
}

/** Tells what has happened in the running game, and goes on after its end. */
export function follow(match: Match, stage: Stage, events: RealtimeEvent[]): void {
  const { session, room } = match;
  // A game that is over has no more events, so its end is met only once.
  if (!session || events.length === 0) return;
  sendEvents(match, events);
  if (!stage.isOver) return;
  const goOnAfter = (ms: number, next: () => void) => match.stops.push(room.world.after(ms, next));
  if (stage instanceof MiningStage) goOnAfter(RESULT_AFTER_MS, () => settle(match, session, stage));
  else if (stage instanceof StackStage)
    goOnAfter(stage.isMissed ? FALL_MS : 0, () => showStackResult(match, session, stage));
}

/** The session stays, with its last snapshot, until somebody is ready: for clients that have missed the end. */
function settle(match: Match, session: Session, { round }: MiningStage): void {
  const { room } = match;
  const { personalTotals } = round.state();
  for (const [slot, person] of session.players.entries()) {
    const { coin, silver } = personalTotals[slot]!;
    const partner = session.players[1 - slot]!;
    book(room.world, person, { sessionId: session.id, partner, coin, silver });
  }
  match.settled = session;
  sendEarnings(match, session);
  match.ready.clear();
  enterPhase(match, Phase.Ended);
  announce(match);
  tell(room, 'QZ_MINING_DOUBLE', { room_id: room.plan.id });
}

function sendEarnings(match: Match, session: Session): void {
  const players = session.players.map((person) => {
    const { coin, silver, doubleCoin } = earningOf(match.room.world, person, session.id)!;
    return { member_id: person.member_id, base_coin: coin, silver, double_coin: doubleCoin };
  });
  const harvests = session.mining?.round.state().harvests.map(harvestRecord);
  sendResult(match, session, 'NORMAL', { players, harvests });
}

/** Ties two members. Their last settlement may still be on show, and is told anew with what they are paid now. */
export function bind(match: Match, one: Person, other: Person, bond: Bond): void {
  const { room, settled } = match;
  setBond(room.world, one, other, bond);
  const isPaid = payDoubles(room.world, one, other);
  if (isPaid && settled) {
    match.revision++;
    sendEarnings(match, settled);
  }
  tell(room, 'ROOM_RELATION_BIND', { room_id: room.plan.id });
}

/** Ends the session without earnings. Tickets that were paid go back to all but the one who left. */
export function breakOff(match: Match, ending: Exclude<Ending, 'NORMAL'>, leaver?: Person): void {
  const { session } = match;
  if (!session) return;
  for (const person of session.players)
    if (isUnderWay(match) && person !== leaver) addTickets(match.room.world, person, 1);
  sendResult(match, session, ending);
  openLobby(match);
}

/** A player or the room's owner is gone. A round that has been mined to its end is settled all the same. */
export function abandon(match: Match, ending: 'PLAYER_EXIT' | 'HOST_CLOSED', leaver: Person): void {
  if (isUnderWay(match) && !match.session?.mining?.isOver) breakOff(match, ending, leaver);
}
