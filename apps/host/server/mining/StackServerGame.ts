import type { RecordOf } from '#framework/core/protobuf/PbRecord';
import type { StackingEventRecord } from '#games/mining/core/MiningRealtimeCodec';
import type { StackingBlock, StackingSnapshot, StackRect } from '#games/mining/core/StackingMessages';
import { STACK_TOTAL_SECONDS, STACK_TURN_SECONDS } from '#games/mining/match/MiningChallengePolicy';
import { StackEngine } from '#games/mining/stack/StackEngine';
import type { StackBlock, StackMotion, StackPlayer, StackState } from '#games/mining/stack/StackTypes';
import { toNs } from './RealtimeServerCodec';

const TURN_MS = STACK_TURN_SECONDS * 1000;
const TOTAL_MS = STACK_TOTAL_SECONDS * 1000;
/** A patient game leaves each player at least so long for the first block. */
const FIRST_LOOK_MS = 8000;

/** In how many milliseconds the sliding block is over the tower next. */
export function msUntilCentred({ distance, speed, startedAtMs }: StackMotion, elapsedMs: number): number {
  const quarter = (1000 * distance) / speed;
  return 2 * quarter - ((elapsedMs - startedAtMs + quarter) % (2 * quarter));
}

/**
 * A stacking game as a server plays it: by the local rules, and with the time limits of a turn and of the game.
 * The caller says how far the time is and hands on what happened.
 */
export class StackServerGame {
  private readonly _engine: StackEngine;
  private readonly _placed: StackingBlock[] = [];
  private _announcedTurn = 0;
  private _eventSeq = 0;

  /** A patient game never ends with a first block that nobody dropped: it waits until that one hits the tower. */
  constructor(
    sessionId: string,
    players: StackPlayer[],
    private readonly _isPatient = false,
  ) {
    this._engine = new StackEngine(sessionId, players, 0);
  }

  /** The sequence number of the last event. */
  get eventSeq(): number {
    return this._eventSeq;
  }

  /** The game in the shape of the local one. */
  snapshot(): StackState {
    return this._engine.snapshot();
  }

  /** Plays on up to that time. */
  advance(toMs: number): StackingEventRecord[] {
    const events: StackingEventRecord[] = [];
    for (let game = this.snapshot(); !game.result; game = this.snapshot()) {
      const { motion, turnId } = game;
      if (motion && turnId !== this._announcedTurn) events.push(this._announce(game, motion));
      const dueMs = Math.min(motion ? this._deadlineOf(turnId, motion) : game.resumeAtMs, TOTAL_MS);
      this._engine.advance(Math.min(dueMs, toMs));
      if (dueMs > toMs) break;
      if (dueMs === TOTAL_MS) events.push(...this._end());
      else if (motion) events.push(...this._place(activeMemberId(game), turnId, true));
    }
    return events;
  }

  /** A drop out of turn does nothing. A miss has no event of its own: it ends the game. */
  drop(memberId: string, turnId: number): StackingEventRecord[] {
    return this._place(memberId, turnId, false);
  }

  /** Ends the game before its time. */
  timeUp(): StackingEventRecord[] {
    return this.snapshot().result ? [] : this._end();
  }

  state(): RecordOf<typeof StackingSnapshot> {
    const game = this.snapshot();
    const { motion, score, combo, maxCombo, comboScore } = game;
    return {
      ...this._turnOf(game),
      elapsedNs: toNs(game.observedAtMs),
      moving: motion ? movingOf(motion) : undefined,
      layers: this._placed.length,
      score,
      combo,
      maxCombo,
      comboScore,
      phase: game.result ? 2 : 1,
      blocks: [...this._placed],
      sfxVolume: 1,
    };
  }

  private _announce(game: StackState, motion: StackMotion): StackingEventRecord {
    this._announcedTurn = game.turnId;
    const turnStarted = { eventSeq: ++this._eventSeq, ...this._turnOf(game), moving: movingOf(motion) };
    return { messageType: 'TURN_STARTED', turnStarted };
  }

  private _turnOf(game: StackState) {
    const { turnId, motion } = game;
    return {
      turnId,
      activeMemberId: activeMemberId(game),
      top: rectOf(game.blocks.at(-1)!),
      turnDeadlineNs: motion ? toNs(this._deadlineOf(turnId, motion)) : 0,
      totalDeadlineNs: toNs(TOTAL_MS),
    };
  }

  private _deadlineOf(turnId: number, motion: StackMotion): number {
    const isFirst = turnId <= this.snapshot().players.length;
    if (!this._isPatient || !isFirst) return motion.startedAtMs + TURN_MS;
    const lookedAtMs = motion.startedAtMs + FIRST_LOOK_MS;
    return lookedAtMs + msUntilCentred(motion, lookedAtMs);
  }

  private _place(memberId: string, turnId: number, automatic: boolean): StackingEventRecord[] {
    const { sessionId, observedAtMs: atMs } = this.snapshot();
    if (this._engine.place({ sessionId, turnId, playerId: memberId, atMs }) !== 'accepted') return [];
    const { placement, score, combo, maxCombo } = this.snapshot();
    if (!placement?.kept || placement.kind === 'miss') return this._end();
    const { kind, kept, offcut, scoreDelta } = placement;
    this._placed.push({ memberId, rect: rectOf(kept), kind, level: kept.level });
    const blockPlaced = {
      eventSeq: ++this._eventSeq,
      turnId,
      memberId,
      automatic,
      kind,
      retained: rectOf(kept),
      removed: offcut ? [rectOf(offcut)] : [],
      scoreDelta,
      score,
      layers: kept.level,
      combo,
      maxCombo,
    };
    return [{ messageType: 'BLOCK_PLACED', blockPlaced }];
  }

  /** At once, also after a miss: the room leaves the block time to fall. */
  private _end(): StackingEventRecord[] {
    this._engine.timeUp(this.snapshot().observedAtMs);
    const { result, observedAtMs } = this.snapshot();
    if (!result) return [];
    const { layers, score, maxCombo, comboScore, reason } = result;
    const endReason = reason === 'miss' ? 'miss' : 'time_limit';
    const stackingEnded = {
      eventSeq: ++this._eventSeq,
      elapsedNs: toNs(observedAtMs),
      result: { layers, score, maxCombo, comboScore, endReason },
    } as const;
    return [{ messageType: 'STACKING_ENDED', stackingEnded }];
  }
}

function activeMemberId({ players, activePlayerIndex }: StackState): string {
  return players[activePlayerIndex]!.id;
}

function movingOf({ axis, from, limit, speed, startedAtMs }: StackMotion) {
  return { axis, from, limit, speed, direction: 1, startedElapsedNs: toNs(startedAtMs) } as const;
}

function rectOf({ x, z, width, depth }: StackBlock): StackRect {
  return { centerX: x, centerZ: z, width, depth };
}
