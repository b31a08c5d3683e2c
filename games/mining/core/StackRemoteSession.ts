import { DEFAULT_STACK_CONFIG } from '#games/mining/stack/StackEngine';
import type { StackServerClock, StackSession } from '#games/mining/stack/StackSession';
import type {
  StackBlock,
  StackConfig,
  StackGameResult,
  StackMotion,
  StackPlaceRequest,
  StackPlayer,
  StackState,
} from '#games/mining/stack/StackTypes';
import type {
  StackingEndedRecord,
  StackingEventRecord,
  StackingSnapshotRecord,
  WireInt,
} from './MiningRealtimeCodec';
import { RemoteSession } from './RemoteSession';
import { ServerClock } from './ServerClock';
import type { BlockPlaced, StackingBlock, StackMoving, StackRect, TurnStarted } from './StackingMessages';
import { WireOrder, wireIntKey } from './WireOrder';

/** How long a message may be under way; a difference up to that says nothing about the clock. */
const CLOCK_TOLERANCE_MS = 250;

/**
 * How long after its block set off a turn may be announced: the block slides through the pause after a drop, and
 * the line may be slow. Behind a slower line than this the whole state is asked for anew.
 */
const ANNOUNCED_WITHIN_MS = 2000;

/** Below this, a difference in size is a rounding error. */
const EPSILON = 1e-6;

export interface StackRemoteSessionOptions {
  sessionId: string;
  players: readonly StackPlayer[];
  selfMemberId?: string;
  spectator?: boolean;
  /** Sends the drop of that turn's block; false when it didn't go out. */
  uplink?: { drop(turnId: WireInt): boolean };
  clock: () => number;
  config?: Partial<StackConfig>;
}

type WireResult = StackingEndedRecord['stackingEnded']['result'];

/**
 * The client's mirror of a stacking game that the server plays, in the shape of the local game. It never goes
 * on by itself: a drop shows once the server has placed the block.
 */
export class StackRemoteSession extends RemoteSession<StackState> implements StackSession {
  /** Of all mirrors, for the log. */
  static disposals = 0;

  readonly spectator: boolean;
  private readonly _config: StackConfig;
  private readonly _selfMemberId: string;
  private readonly _uplink: StackRemoteSessionOptions['uplink'];
  private readonly _state: StackState;

  private _turnDeadlineMs: number | null = null;
  private _totalDeadlineMs: number | null = null;
  private readonly _turn = new WireOrder();
  /** Of the turns and the end. Placements are ordered among themselves only. */
  private readonly _eventOrder = new WireOrder();
  private readonly _placedOrder = new WireOrder();
  private readonly _snapshotOrder = new WireOrder();
  /** The highest number of layers that the server has reported. */
  private _serverLayers = 0;

  constructor(options: StackRemoteSessionOptions) {
    const { sessionId, players, clock, config } = options;
    if (!sessionId) throw new Error('Remote stack requires a session id');
    if (players?.length !== 2) throw new Error('Remote stack requires exactly two players');
    if (typeof clock !== 'function') throw new Error('Remote stack requires a host clock');
    const serverClock = new ServerClock(clock, (server, estimate) =>
      Math.abs(server - estimate) <= CLOCK_TOLERANCE_MS ? estimate : server,
    );
    super('StackRemote', serverClock);
    this.spectator = options.spectator ?? false;
    this._selfMemberId = options.selfMemberId ?? '';
    this._uplink = options.uplink;
    this._config = { ...DEFAULT_STACK_CONFIG, ...config };
    this._state = {
      schemaVersion: 1,
      sessionId,
      revision: 0,
      config: this._config,
      players: players.map((player) => ({ ...player })),
      phase: 'moving',
      activePlayerIndex: 0,
      turnId: 0,
      score: 0,
      combo: 0,
      maxCombo: 0,
      comboScore: 0,
      perfectCount: 0,
      blocks: [this._foundation()],
      motion: null,
      placement: null,
      resumeAtMs: 0,
      observedAtMs: this._clock.now(),
      pendingEnd: null,
      result: null,
    };
  }

  get myTurn(): boolean {
    return !this.spectator && this._state.phase === 'moving' && this._activePlayerId === this._selfMemberId;
  }

  snapshot(): StackState {
    return structuredClone(this._state);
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

  tick(nowMs = this._clock.now()): void {
    if (!this._disposed && nowMs > this._state.observedAtMs) this._state.observedAtMs = nowMs;
  }

  place({ turnId, playerId }: StackPlaceRequest): void {
    if (this._disposed || !this.myTurn || playerId !== this._selfMemberId) return;
    if (wireIntKey(turnId) === this._turn.last) this._uplink?.drop(turnId);
  }

  /** The server ends the game. */
  timeUp(): void {}

  serverClock(): StackServerClock {
    return {
      elapsedMs: (localMs) => this._clock.elapsedMs(localMs),
      turnDeadlineMs: () => this._turnDeadlineMs,
      totalDeadlineMs: () => this._totalDeadlineMs,
    };
  }

  setClock(now: () => number): void {
    const shiftMs = this._clock.setClock(now);
    const { motion, placement } = this._state;
    this._state.observedAtMs += shiftMs;
    if (motion) motion.startedAtMs += shiftMs;
    if (placement) placement.atMs += shiftMs;
  }

  override dispose(): void {
    if (!this._disposed && ++StackRemoteSession.disposals <= 3) {
      // A mirror that ends too early leaves no other trace of who ended it.
      const callers = new Error().stack?.split('\n').slice(2, 5) ?? [];
      const trace = callers.map((line) => line.trim()).join(' | ');
      console.info(`[StackRemote] dispose #${StackRemoteSession.disposals} ${trace}`);
    }
    super.dispose();
  }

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
        this._skip('message', 'unknown_type', { type: (message as StackingEventRecord).messageType });
    }
  }

  applyTurnStarted(started: TurnStarted, nowMs = this._clock.now()): void {
    const { eventSeq: seq, turnId, moving } = started;
    if (!this._isRunning('turn_started', started)) return;
    const { last } = this._eventOrder;
    if (!this._eventOrder.take(seq)) {
      this._skip('turn_started', 'event_seq_stale', { seq, last });
      return;
    }
    if (this._turn.compare(turnId) < 0) {
      this._skip('turn_started', 'turn_id_regress', { turnId, current: this._turn.last });
      return;
    }

    const sameTurn = this._isCurrentTurn(turnId);
    this._startTurn(turnId);
    // The event carries no time of its own. Only a clock that can't be right is set to the start of its block.
    const slidMs = this._clock.elapsedMs(nowMs) - moving.startedElapsedNs / 1e6;
    const fits = this._clock.synced && slidMs >= 0 && slidMs <= ANNOUNCED_WITHIN_MS;
    if (!fits) this._clock.sync(nowMs, moving.startedElapsedNs);
    this._takeDeadlines(started);
    const state = this._state;
    state.activePlayerIndex = this._playerIndex(started.activeMemberId);
    state.phase = 'moving';
    state.resumeAtMs = 0;
    state.motion = this._motionFor(started.top, moving, sameTurn, nowMs);
    this._liftMotionAboveTop('turn_started', { sameTurn });
    this._changed(nowMs);
  }

  applyBlockPlaced(placed: BlockPlaced, nowMs = this._clock.now()): void {
    const { eventSeq: seq, turnId, memberId, kind } = placed;
    if (!this._isRunning('block_placed', placed)) return;
    const { last } = this._placedOrder;
    if (!this._placedOrder.take(seq)) {
      this._skip('block_placed', 'event_seq_stale', { seq, last });
      return;
    }

    const late = this._turn.compare(turnId) < 0;
    const wireLayers = this._takeLayers(placed.layers);
    const top = this._topLevel();
    let level = wireLayers || top + 1;
    if (!late && level < top) {
      this._levelNote('placed_low', { wire: wireLayers, late });
      level = top + 1;
    }
    const block = this._blockFrom(placed.retained, level, memberId, kind);
    const offcut = this._offcutFor(placed, block);
    const state = this._state;
    this._setBlocks([...state.blocks.filter((known) => known.level !== level), block]);

    // A placement of an earlier turn adds its block, and the turn that is on now goes on.
    if (!late) {
      state.score = placed.score;
      state.combo = placed.combo;
      state.maxCombo = placed.maxCombo;
      state.motion = null;
      state.phase = 'settling';
      state.resumeAtMs = nowMs;
      state.turnId = turnId || state.turnId;
    }
    this._liftMotionAboveTop('block_placed', { wireLayers, late });
    const { scoreDelta, combo } = placed;
    state.placement = {
      kind,
      playerId: memberId,
      atMs: nowMs,
      block,
      kept: block,
      offcut,
      scoreDelta,
      combo,
    };
    this._changed(nowMs);
  }

  applyStackingEnded(ended: StackingEndedRecord['stackingEnded'], nowMs = this._clock.now()): void {
    if (this._state.phase === 'ended' || !this._eventOrder.take(ended.eventSeq)) return;
    this._syncClock(nowMs, ended.elapsedNs);
    this._state.phase = 'ended';
    this._state.motion = null;
    this._state.result = this._resultFrom(ended.result);
    this._turnDeadlineMs = null;
    this._changed(nowMs);
  }

  /** Takes over the server's whole state. Placed blocks above the snapshot's tower stay. */
  applySnapshot(snapshot: StackingSnapshotRecord | undefined, nowMs = this._clock.now()): boolean {
    if (!this._isRunning('snapshot', snapshot)) return false;
    const { snapshotSeq: seq, turnId, moving } = snapshot;
    const { last } = this._snapshotOrder;
    if (!this._snapshotOrder.take(seq)) return this._skip('snapshot', 'seq_stale', { seq, last });

    this._syncClock(nowMs, snapshot.elapsedNs);
    this._takeDeadlines(snapshot);
    const sameTurn = this._isCurrentTurn(turnId);
    this._startTurn(turnId);
    const state = this._state;
    state.activePlayerIndex = this._playerIndex(snapshot.activeMemberId);
    state.score = snapshot.score;
    state.combo = snapshot.combo;
    state.maxCombo = snapshot.maxCombo;
    state.comboScore = snapshot.comboScore;
    const wireLayers = this._takeLayers(snapshot.layers);
    this._mergeBlocks(this._blocksFrom(snapshot.blocks, wireLayers), wireLayers);

    const ended = snapshot.phase === 'ended' || snapshot.result !== undefined;
    state.resumeAtMs = nowMs;
    state.phase = ended ? 'ended' : moving ? 'moving' : 'settling';
    state.motion = moving && !ended ? this._motionFor(snapshot.top, moving, sameTurn, nowMs) : null;
    this._liftMotionAboveTop('snapshot', { wireLayers, sameTurn });
    state.result = ended ? this._resultFrom(snapshot.result) : null;
    this._changed(nowMs);
    return true;
  }

  private _changed(nowMs: number): void {
    this._state.observedAtMs = nowMs;
    this._state.revision++;
    if (this._listeners.size === 0) return;
    const state = this.snapshot();
    for (const listener of [...this._listeners]) {
      if (this._disposed) return;
      listener(state);
    }
  }

  private _isRunning<T extends { turnId: number }>(kind: string, message: T | undefined): message is T {
    if (message && this._state.phase !== 'ended') return true;
    return this._skip(kind, message ? 'phase_ended' : 'empty', { turnId: message?.turnId });
  }

  private get _activePlayerId(): string {
    return this._state.players[this._state.activePlayerIndex]?.id ?? '';
  }

  private _playerIndex(memberId: string): number {
    return memberId === this._state.players[1]?.id ? 1 : 0;
  }

  /** Whether the turn's block is sliding already. */
  private _isCurrentTurn(turnId: number): boolean {
    return wireIntKey(turnId) === this._turn.last && this._state.motion !== null;
  }

  private _startTurn(turnId: number): void {
    this._turn.last = wireIntKey(turnId);
    this._state.turnId = turnId;
  }

  /** A 0 means that the server doesn't say. */
  private _syncClock(nowMs: number, elapsedNs: WireInt): void {
    if (Number(elapsedNs) !== 0) this._clock.sync(nowMs, elapsedNs);
  }

  private _takeDeadlines(from: { turnDeadlineNs: number; totalDeadlineNs: number }): void {
    this._turnDeadlineMs = from.turnDeadlineNs / 1e6;
    this._totalDeadlineMs = from.totalDeadlineNs / 1e6;
  }

  private _takeLayers(layers: number): number {
    const counted = layers > 0 && Number.isFinite(layers) ? Math.trunc(layers) : 0;
    this._serverLayers = Math.max(this._serverLayers, counted);
    return counted;
  }

  private _topLevel(): number {
    return this._state.blocks.at(-1)?.level ?? 0;
  }

  private _setBlocks(blocks: StackBlock[]): void {
    this._state.blocks = blocks.sort((a, b) => a.level - b.level);
    this._state.perfectCount = blocks.filter((block) => block.kind === 'perfect').length;
  }

  private _foundation(): StackBlock {
    const { initialWidth: width, initialDepth: depth } = this._config;
    return this._blockFrom({ centerX: 0, centerZ: 0, width, depth }, 0, '');
  }

  private _blockFrom(
    rect: StackRect,
    level: number,
    playerId: string,
    kind?: StackBlock['kind'],
  ): StackBlock {
    return {
      level,
      x: rect.centerX,
      z: rect.centerZ,
      width: Math.max(0.001, rect.width),
      depth: Math.max(0.001, rect.depth),
      height: this._config.blockHeight,
      hue: hueOf(level),
      playerId,
      ...(kind && { kind }),
    };
  }

  /** A repeated announcement leaves the block where it is. */
  private _motionFor(top: StackRect, moving: StackMoving, sameTurn: boolean, nowMs: number): StackMotion {
    const { axis } = moving;
    const from = Math.min(moving.from, moving.limit);
    const limit = Math.max(moving.from, moving.limit);
    const speed = Math.max(EPSILON, moving.speed);
    const known = this._state.motion;
    if (
      sameTurn &&
      known?.axis === axis &&
      known.from === from &&
      known.limit === limit &&
      known.speed === speed
    ) {
      return known;
    }

    const distance = Math.max(EPSILON, (limit - from) / 2);
    const level = Math.max(this._topLevel(), this._serverLayers) + 1;
    // The way from the low end to the high one counts as the first. A block that sets off at the high end has
    // that way behind it.
    const startsHigh = moving.direction < 0 !== moving.from > moving.limit;
    const firstWayMs = startsHigh ? ((2 * distance) / speed) * 1000 : 0;
    const movedMs = this._clock.elapsedMs(nowMs) - moving.startedElapsedNs / 1e6;
    return {
      axis,
      anchor: (from + limit) / 2,
      distance,
      speed,
      startedAtMs: nowMs - movedMs - firstWayMs,
      from,
      limit,
      block: this._blockFrom(top, level, this._activePlayerId),
    };
  }

  private _liftMotionAboveTop(tag: string, details: object): void {
    const block = this._state.motion?.block;
    const top = this._topLevel();
    if (!block || block.level > top) return;
    const level = top + 1;
    this._levelNote(tag, { top, was: block.level, level, ...details });
    block.level = level;
    block.hue = hueOf(level);
  }

  /** What falls. When the server doesn't say, it is what the moving block has lost. */
  private _offcutFor(placed: BlockPlaced, kept: StackBlock): StackBlock | null {
    const { level, playerId, kind } = kept;
    const removed = placed.removed[0];
    if (removed) return this._blockFrom(removed, level, playerId, kind);
    const moving = this._state.motion?.block;
    if (kind !== 'partial' || moving?.level !== level) return null;
    const axis = moving.width - kept.width > EPSILON ? 'x' : 'z';
    const size = axis === 'x' ? 'width' : 'depth';
    const offcut = moving[size] - kept[size];
    if (offcut <= EPSILON) return null;

    this._note('[StackRemote] removed 为空，按移动块现算碎块 ', 5, (n) =>
      JSON.stringify({ turnId: placed.turnId, axis, offcut: Number(offcut.toFixed(4)), n }),
    );
    // The moving block's centre is still that of the block below, and what is kept lies off it towards the
    // side that hung over.
    const side = kept[axis] < moving[axis] ? -1 : 1;
    return { ...kept, [axis]: kept[axis] + (side * (kept[size] + offcut)) / 2, [size]: offcut };
  }

  private _resultFrom(result: WireResult | undefined): StackGameResult {
    const { sessionId, players, score, maxCombo, comboScore, perfectCount } = this._state;
    return {
      sessionId,
      players: players.map((player) => ({ ...player })),
      layers: result?.layers ?? this._topLevel(),
      score: result?.score ?? score,
      maxCombo: result?.maxCombo ?? maxCombo,
      comboScore: result?.comboScore ?? comboScore,
      perfectCount,
      reason: result?.endReason ?? 'time_limit',
    };
  }

  /** The tower of a snapshot. Levels that can't be right are counted anew from the bottom. */
  private _blocksFrom(placed: StackingBlock[], layers: number): StackBlock[] {
    if (placed.length === 0) return [this._foundation()];
    const declared = placed.map(({ level }) => (Number.isFinite(level) ? Math.trunc(level) : 0));
    let levels = declared;
    const rising = declared.every((level, i) => level > (declared[i - 1] ?? 0));
    if (!rising || (layers !== 0 && layers !== placed.length)) {
      const hasFoundation = layers > 0 && placed.length > layers;
      const foundation = hasFoundation ? declared.findIndex((level) => level <= 0) : -1;
      let next = 1;
      levels = declared.map((_, i) => (i === foundation ? 0 : next++));
      this._note('[StackRemote] placed_blocks layer 不可信，按报文顺序重排 ', 5, (n) =>
        JSON.stringify({ layers, declared, assigned: levels, n }),
      );
    }
    return placed.map((block, i) => this._blockFrom(block.rect, levels[i]!, block.memberId, block.kind));
  }

  /** A snapshot may lack the last blocks, which are known from their placement. */
  private _mergeBlocks(blocks: StackBlock[], layers: number): void {
    const topLevel = blocks.reduce((top, { level }) => Math.max(top, level), 0);
    const above = this._state.blocks.filter((block) => block.level > topLevel);
    this._setBlocks([...blocks, ...above]);
    if (layers > topLevel) {
      this._note('[StackRemote] 快照塔比 layers 薄 ', 5, (n) =>
        JSON.stringify({ layers, placed: blocks.length, topLevel, merged: this._state.blocks.length, n }),
      );
    }
  }

  private _levelNote(tag: string, details: object): void {
    const { sessionId } = this._state;
    const { spectator, _selfMemberId, _serverLayers: serverLayers } = this;
    const self = _selfMemberId || '(空)';
    const turnId = this._turn.last;
    this._note('[StackLevel] ', 20, (n) => {
      return `${tag} ${JSON.stringify({ sessionId, spectator, self, turnId, serverLayers, ...details, n })}`;
    });
  }
}

function hueOf(level: number): number {
  return (165 + 13 * level) % 360;
}
