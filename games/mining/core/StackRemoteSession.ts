/*
 * Turns the server's messages into the state of a stacking game, and sends the player's drops the
 * other way without touching that state. Each message passes a check that the game still runs and
 * that its sequence number is new; then it may set the clock, the turn, the score and the tower,
 * and it ends in one step that publishes the result to listeners. The order matters: the clock and
 * the tower must be up to date before a sliding block is built from them, and that block is lifted
 * afterwards if the tower has reached it. Once the game has ended, later messages are refused.
 */
import { deepCopy } from '#framework/core/helpers/deepCopy';
import { eachProgram } from '#framework/core/program';
import { DEFAULT_STACK_CONFIG } from '#games/mining/stack/StackEngine';
import type { StackServerClock, StackSession } from '#games/mining/stack/StackSession';
import { initialStackState, stackHueOf } from '#games/mining/stack/StackStart';
import type { StackConfig, StackPlaceRequest, StackPlayer, StackState } from '#games/mining/stack/StackTypes';
import type {
  StackingEndedRecord,
  StackingEventRecord,
  StackingSnapshotRecord,
  WireInt,
} from './MiningRealtimeCodec';
import { MirrorLog } from './MirrorLog';
import { ObservedSession } from './ObservedSession';
import { ServerClock, tolerating } from './ServerClock';
import type { BlockPlaced, StackMoving, StackRect, TurnStarted } from './StackingMessages';
import { StackRemoteTower } from './StackRemoteTower';
import { isSameWay, stackMotionFrom } from './stackMotionFrom';
import { WireOrder, wireIntKey, wireNs } from './WireOrder';

export { wireIntKey as stackWireIntKey, wireNs as stackWireNs };

/**
 * A server time up to this far from the local estimate, either way, leaves the estimate alone;
 * beyond it, the server's time is taken.
 */
const CLOCK_TOLERANCE_MS = 250;

/** How long after its block set off a turn may be announced, behind the pause after a drop and a slow line. */
const ANNOUNCED_WITHIN_MS = 2000;

const MAX_LEVEL_NOTES = 20;
/**
 * Counted over the sessions together, not for each one, since the counter lives outside the class.
 */
const MAX_DISPOSAL_NOTES = 3;

export interface StackRemoteSessionOptions {
  sessionId: string;
  players: readonly StackPlayer[];
  selfMemberId?: string;
  spectator?: boolean;
  /** Sends the drop of that turn's block; false when it didn't go out. */
  uplink?: { drop(turnId: WireInt): boolean };
  /**
   * Local time in milliseconds. Its zero point doesn't matter, because server times are tied to
   * its readings.
   */
  clock: () => number;
  config?: Partial<StackConfig>;
}

type WireResult = StackingEndedRecord['stackingEnded']['result'];

let disposals: number;
eachProgram(() => {
  disposals = 0;
});

/**
 * The client's mirror of a stacking game that the server plays, in the shape of the local game. It never goes
 * on by itself: a drop shows once the server has placed the block.
 */
export class StackRemoteSession extends ObservedSession<StackState> implements StackSession {
  readonly spectator: boolean;
  private readonly _selfMemberId: string;
  private readonly _uplink: StackRemoteSessionOptions['uplink'];
  private readonly _clock: ServerClock;
  private readonly _log = new MirrorLog('StackRemote');

  /**
   * Changed in place and handed out as a deep copy only, so that no view can alter it.
   */
  private readonly _state: StackState;
  private readonly _tower: StackRemoteTower;
  /**
   * Both deadlines are in milliseconds of the game's elapsed time, not local time, so another
   * local clock leaves them valid. Null means that none is known.
   */
  private _turnDeadlineMs: number | null = null;
  private _totalDeadlineMs: number | null = null;

  /**
   * Holds the turn that is on. The same id may come again, so it is compared and set by hand and
   * not used up like the sequence numbers below.
   */
  private readonly _turnOrder = new WireOrder();
  /** Of the turns and the end. Placements are ordered among themselves only. */
  private readonly _eventOrder = new WireOrder();
  /**
   * Kept apart so that a placement which arrives after a newer turn still adds its block: with one
   * shared order, a placement numbered 4 would be lost behind a turn numbered 5.
   */
  private readonly _placedOrder = new WireOrder();
  private readonly _snapshotOrder = new WireOrder();

  constructor(options: StackRemoteSessionOptions) {
    super();
    const { sessionId, players, clock } = options;
    if (!sessionId) throw new Error('Remote stack requires a session id');
    if (players?.length !== 2) throw new Error('Remote stack requires exactly two players');
    if (typeof clock !== 'function') throw new Error('Remote stack requires a host clock');
    this.spectator = options.spectator ?? false;
    this._selfMemberId = options.selfMemberId ?? '';
    this._uplink = options.uplink;
    this._clock = new ServerClock(clock, tolerating(CLOCK_TOLERANCE_MS));
    const config = { ...DEFAULT_STACK_CONFIG, ...options.config };
    this._state = initialStackState(sessionId, players, config, clock());
    this._tower = new StackRemoteTower(config, this._log);
  }

  // What the screen reads and does

  get myTurn(): boolean {
    // False while a placed block settles, so a second drop can't go up before the next turn
    // starts.
    return !this.spectator && this._state.phase === 'moving' && this._activePlayerId === this._selfMemberId;
  }

  snapshot(): StackState {
    return deepCopy(this._state);
  }

  peek() {
    return {
      sessionId: this._state.sessionId,
      turnId: this._state.turnId,
      phase: this._state.phase,
      blocks: this._state.blocks.length,
      listeners: this._listeners.size,
      disposed: this._disposed,
    };
  }

  /**
   * Moves the observed time forward only, and tells no listener. A time that is not finite is
   * ignored.
   */
  tick(nowMs = this._clock.now()): void {
    if (Number.isFinite(nowMs) && nowMs > this._state.observedAtMs) this._state.observedAtMs = nowMs;
  }

  place({ turnId, playerId }: StackPlaceRequest): void {
    if (this._disposed || !this.myTurn || playerId !== this._selfMemberId) return;
    // A request made for an earlier turn must not drop the block of this one. Nothing is shown
    // here, whether or not the drop went out.
    if (wireIntKey(turnId) === this._turnOrder.last) this._uplink?.drop(turnId);
  }

  /** The server ends the game. */
  timeUp(): void {}

  serverClock(): StackServerClock {
    // The functions read the fields at each call, so a view may keep this object across turns.
    // What is left of a turn is its deadline minus the elapsed time.
    return {
      elapsedMs: (localMs) => this._clock.elapsedMs(localMs),
      turnDeadlineMs: () => this._turnDeadlineMs,
      totalDeadlineMs: () => this._totalDeadlineMs,
    };
  }

  setClock(now: () => number): void {
    // These times are local readings, so they move by the difference between the clocks: from 2000
    // to 2500 when the new one is 500 ahead. Otherwise the sliding block would jump.
    const shiftMs = this._clock.setClock(now);
    const { motion, placement } = this._state;
    this._state.observedAtMs += shiftMs;
    if (motion) motion.startedAtMs += shiftMs;
    if (placement) placement.atMs += shiftMs;
  }

  override dispose(): void {
    // A repeated call is not counted, as the flag is tested first.
    if (!this._disposed && ++disposals <= MAX_DISPOSAL_NOTES) {
      // A mirror that ends too early leaves no other trace of who ended it.
      const callers = new Error().stack?.split('\n').slice(2, 5) ?? [];
      const trace = callers.map((line) => line.trim()).join(' | ');
      console.info(`[StackRemote] dispose #${disposals} ${trace}`);
    }
    super.dispose();
  }

  // What the server says

  apply(
    message: StackingEventRecord | { messageType: 'SNAPSHOT'; snapshot: StackingSnapshotRecord } | undefined,
    nowMs = this._clock.now(),
  ): void {
    if (this._disposed || !message) return;
    switch (message.messageType) {
      case 'TURN_STARTED':
        this.applyTurnStarted(message.turnStarted, nowMs);
        break;
      case 'BLOCK_PLACED':
        this.applyBlockPlaced(message.blockPlaced, nowMs);
        break;
      case 'STACKING_ENDED':
        this.applyStackingEnded(message.stackingEnded, nowMs);
        break;
      case 'SNAPSHOT':
        this.applySnapshot(message.snapshot, nowMs);
        break;
      default:
        // The cast is needed because the types rule this case out, while a message from the wire
        // may still bring it.
        this._log.skip('message', 'unknown_type', { type: (message as StackingEventRecord).messageType });
    }
  }

  applyTurnStarted(started: TurnStarted, nowMs = this._clock.now()): void {
    if (!this._isRunning('turn_started', started)) return;
    const { eventSeq, turnId, top, moving } = started;
    if (!this._isNew(this._eventOrder, eventSeq, 'turn_started', 'event_seq_stale')) return;
    // An equal id passes, as a turn may be announced again. The event number is used up by now
    // even when the turn is refused.
    if (!wireIntKey(turnId) || this._turnOrder.compare(turnId) < 0) {
      this._log.skip('turn_started', 'turn_id_regress', { turnId, current: this._turnOrder.last });
      return;
    }

    // The event carries no time but the start of its block, which has been sliding since the last drop. A clock
    // set back to that would show the block where the server no longer has it, so a clock that fits stays.
    const slidMs = this._clock.elapsedMs(nowMs) - moving.startedElapsedNs / 1e6;
    // A clock at 10 s fits a start at 9 s, but not one at 12 s or 3 s. An unsynced clock never
    // fits, since it only counts from when it was made.
    const fits = this._clock.synced && slidMs >= 0 && slidMs <= ANNOUNCED_WITHIN_MS;
    if (!fits) this._syncClock(nowMs, moving.startedElapsedNs);

    // Goes before the slide, which needs the new active player for its block and must know whether
    // the motion still there is this turn's.
    const sameTurn = this._takeTurn(started);
    this._state.resumeAtMs = 0;
    this._slide(top, moving, sameTurn, nowMs);
    this._liftMotionAboveTop('turn_started', { sameTurn });
    this._changed(nowMs);
  }

  applyBlockPlaced(placed: BlockPlaced, nowMs = this._clock.now()): void {
    if (!this._isRunning('block_placed', placed)) return;
    const { eventSeq, turnId, memberId: playerId, kind, scoreDelta, combo } = placed;
    if (!this._isNew(this._placedOrder, eventSeq, 'block_placed', 'event_seq_stale')) return;
    if (!wireIntKey(turnId)) {
      this._log.skip('block_placed', 'turn_id_empty', { seq: eventSeq });
      return;
    }

    const state = this._state;
    const late = this._turnOrder.compare(turnId) < 0;
    const wireLayers = this._tower.takeLayers(placed.layers);
    const block = this._tower.blockFrom(placed.retained, this._placedLevel(wireLayers, late), playerId, kind);
    // Must be worked out before the turn settles, because settling clears the motion whose block
    // shows what was lost.
    const offcut = this._tower.offcutOf(placed, block, state.motion?.block);
    this._tower.insert(block);
    state.placement = { kind, playerId, atMs: nowMs, block, kept: block, offcut, scoreDelta, combo };

    // A placement of an earlier turn only adds its block; the turn that is on now goes on.
    if (!late) {
      this._takeScore(placed);
      this._settle();
      state.resumeAtMs = nowMs;
      state.turnId = turnId || state.turnId;
    }
    // Matters for a late placement, whose turn leaves the motion running; otherwise the motion has
    // just been cleared.
    this._liftMotionAboveTop('block_placed', { wireLayers, late });
    this._changed(nowMs);
  }

  applyStackingEnded(ended: StackingEndedRecord['stackingEnded'], nowMs = this._clock.now()): void {
    // Shares its order with the turns, so an end numbered below the last turn is stale. A second
    // end is dropped without a note.
    if (this._state.phase === 'ended' || !this._eventOrder.take(ended.eventSeq)) return;
    this._syncClock(nowMs, ended.elapsedNs);
    this._finish(ended.result);
    this._turnDeadlineMs = null;
    this._changed(nowMs);
  }

  /** Takes over the server's whole state, whatever events have come before. */
  applySnapshot(snapshot: StackingSnapshotRecord | undefined, nowMs = this._clock.now()): boolean {
    if (!this._isRunning('snapshot', snapshot)) return false;
    if (!this._isNew(this._snapshotOrder, snapshot.snapshotSeq, 'snapshot', 'seq_stale')) return false;

    this._syncClock(nowMs, snapshot.elapsedNs);
    // No check against the last turn here: a snapshot may also set the turn back, and later turns
    // are then compared with that one.
    const sameTurn = this._takeTurn(snapshot);
    this._takeScore(snapshot);
    this._state.comboScore = snapshot.comboScore;
    this._state.resumeAtMs = nowMs;
    const wireLayers = this._tower.takeLayers(snapshot.layers);
    this._tower.takeBlocks(snapshot.blocks, wireLayers);

    // A result ends the game whatever the phase says. By now the tower has been taken over, from
    // which the sliding block gets its level and the result its count of perfect blocks.
    if (snapshot.phase === 'ended' || snapshot.result) this._finish(snapshot.result);
    else if (snapshot.moving) this._slide(snapshot.top, snapshot.moving, sameTurn, nowMs);
    else this._settle();
    this._liftMotionAboveTop('snapshot', { wireLayers, sameTurn });
    this._changed(nowMs);
    return true;
  }

  private get _activePlayerId(): string {
    return this._state.players[this._state.activePlayerIndex]?.id ?? '';
  }

  private _isRunning<T extends { turnId: number }>(kind: string, message: T | undefined): message is T {
    if (message && this._state.phase !== 'ended') return true;
    return this._log.skip(kind, message ? 'phase_ended' : 'empty', { turnId: message?.turnId });
  }

  private _isNew(order: WireOrder, seq: unknown, kind: string, reason: string): boolean {
    // Taking a number also uses it up, so this is called once for a message and before anything
    // changes.
    return order.take(seq) || this._log.skip(kind, reason, { seq, last: order.last });
  }

  /** A 0 means that the server doesn't say. */
  private _syncClock(nowMs: number, elapsedNs: WireInt): void {
    // The clock itself would accept a 0 as its first time and fall back to zero, so a first block
    // without a start has to be stopped here.
    if (wireNs(elapsedNs) > 0) this._clock.sync(nowMs, elapsedNs);
  }

  /** True when it is the turn that was on already. */
  private _takeTurn(turn: TurnStarted | StackingSnapshotRecord): boolean {
    const state = this._state;
    const key = wireIntKey(turn.turnId);
    // Compared before the last turn is overwritten. Without a motion the block has already been
    // placed, so the turn counts as new and its block slides afresh.
    const sameTurn = key === this._turnOrder.last && state.motion !== null;
    if (key) {
      this._turnOrder.last = key;
      state.turnId = Number(key);
    }
    // An id that matches neither player counts as the first one.
    state.activePlayerIndex = turn.activeMemberId === state.players[1]?.id ? 1 : 0;
    this._turnDeadlineMs = deadlineMs(turn.turnDeadlineNs);
    this._totalDeadlineMs = deadlineMs(turn.totalDeadlineNs);
    return sameTurn;
  }

  private _takeScore({ score, combo, maxCombo }: BlockPlaced | StackingSnapshotRecord): void {
    Object.assign(this._state, { score, combo, maxCombo });
  }

  /** Only a late placement may lie below the top; for any other, the server's count must be wrong. */
  private _placedLevel(wireLayers: number, late: boolean): number {
    // With the top at 2, a count of 0 gives level 3, 2 replaces the top block and 5 leaves a gap.
    // A 1 is followed when late, and otherwise becomes 3.
    const { topLevel } = this._tower;
    if (wireLayers === 0) return topLevel + 1;
    if (late || wireLayers >= topLevel) return wireLayers;
    this._levelNote('placed_low', { wire: wireLayers, late });
    return topLevel + 1;
  }

  /** A turn that is announced again leaves its block where it is. */
  private _slide(top: StackRect, moving: StackMoving, sameTurn: boolean, nowMs: number): void {
    const state = this._state;
    const block = this._tower.blockFrom(top, this._tower.nextLevel, this._activePlayerId);
    // The last argument turns elapsed time into local time: at local 1500 with 200 elapsed it is
    // 1300, so a start at 200 falls on 1500.
    const motion = stackMotionFrom(moving, block, nowMs - this._clock.elapsedMs(nowMs));
    state.phase = 'moving';
    // The motion that stays keeps its old block and level too, which is why callers lift it
    // afterwards.
    if (!sameTurn || !state.motion || !isSameWay(state.motion, motion)) state.motion = motion;
  }

  private _settle(): void {
    this._state.phase = 'settling';
    this._state.motion = null;
  }

  private _finish(result: WireResult | undefined): void {
    const state = this._state;
    // Without a result, the scores come from the state, which a snapshot has filled just before.
    const { score, maxCombo, comboScore } = result ?? state;
    state.phase = 'ended';
    state.motion = null;
    state.result = {
      sessionId: state.sessionId,
      players: deepCopy(state.players),
      layers: result?.layers ?? this._tower.topLevel,
      score,
      maxCombo,
      comboScore,
      perfectCount: this._tower.perfectCount,
      reason: result?.endReason ?? 'time_limit',
    };
  }

  /** A block that arrives late may take the level at which the moving one slides. */
  private _liftMotionAboveTop(tag: string, details: object): void {
    const block = this._state.motion?.block;
    const top = this._tower.topLevel;
    if (!block || block.level > top) return;
    // With the top at 1, a block sliding at 1 goes to 2. Its hue has to follow, as it is derived
    // from the level.
    const level = top + 1;
    this._levelNote(tag, { top, was: block.level, level, ...details });
    block.level = level;
    block.hue = stackHueOf(level);
  }

  private _levelNote(tag: string, details: object): void {
    const about = {
      sessionId: this._state.sessionId,
      spectator: this.spectator,
      self: this._selfMemberId || '(空)',
      turnId: this._turnOrder.last,
      serverLayers: this._tower.serverLayers,
      ...details,
    };
    this._log.note('[StackLevel]', MAX_LEVEL_NOTES, (n) => `${tag} ${JSON.stringify({ ...about, n })}`);
  }

  private _changed(nowMs: number): void {
    // The tower replaces its list when blocks change, so the state holds an outdated one until
    // this line.
    this._state.blocks = this._tower.blocks;
    this._state.perfectCount = this._tower.perfectCount;
    this._state.observedAtMs = nowMs;
    this._state.revision++;
    if (this._listeners.size === 0) return;
    const state = this.snapshot();
    // Runs over a copy, so that listeners may subscribe or leave meanwhile. If one disposes the
    // session, the rest are not called; if one throws, the error reaches whoever applied the
    // message, with the state already changed.
    for (const listener of [...this._listeners]) {
      if (this._disposed) return;
      listener(state);
    }
  }
}

/**
 * A deadline that is not finite means none; 5e9 becomes 5000.
 */
function deadlineMs(deadlineNs: number): number | null {
  return Number.isFinite(deadlineNs) ? deadlineNs / 1e6 : null;
}
