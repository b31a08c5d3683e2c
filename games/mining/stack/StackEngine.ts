/*
 * Runs a game as a small state machine: a block moves, a drop starts a pause called settling, and
 * the end of that pause opens the other player's turn or ends the game. Time comes in only through
 * arguments, and place passes its own time to advance first, so a pause that is over closes before
 * the drop is judged. The public calls change one private state object, and snapshot hands out
 * copies of it, from which restore can build an engine that plays on.
 */
import { deepCopy } from '#framework/core/helpers/deepCopy';
import { intersectStackBlock, sampleStackMotion } from './StackMath';
import { initialStackState, stackHueOf } from './StackStart';
import type {
  StackBlock,
  StackConfig,
  StackEndReason,
  StackMotion,
  StackPlaceAnswer,
  StackPlaceRequest,
  StackPlayer,
  StackState,
} from './StackTypes';

export const DEFAULT_STACK_CONFIG: Readonly<StackConfig> = Object.freeze({
  initialWidth: 2.8,
  initialDepth: 2.8,
  blockHeight: 0.28,
  travelDistance: 3.4,
  initialSpeed: 2.6,
  speedStep: 0.22,
  speedEveryLayers: 5,
  maxSpeed: 5.8,
  perfectTolerance: 0.08,
  baseScore: 1,
  comboScoreStep: 1,
  settleMs: 380,
  failureMs: 850,
  maxLayers: 0,
});

/**
 * Zero is refused for these. speedEveryLayers, for one, is a divisor in _startMotion, and a block
 * without width or depth could never overlap the tower.
 */
const POSITIVE_FIELDS = [
  'initialWidth',
  'initialDepth',
  'blockHeight',
  'travelDistance',
  'initialSpeed',
  'maxSpeed',
  'speedEveryLayers',
] as const;

/**
 * The rules of the stacking game: two players take turns at dropping a sliding block on one tower, and what
 * hangs over falls. Without a clock of its own, so the same calls always give the same game.
 */
export class StackEngine {
  private _state: StackState;
  /** The next block slides from the last drop on, so the pause counts against its turn. */
  private _nextStartMs: number | null = null;

  constructor(
    sessionId: string,
    players: StackPlayer[],
    nowMs: number,
    overrides: Partial<StackConfig> = {},
  ) {
    if (!sessionId || !Number.isFinite(nowMs)) {
      throw new Error('Stack requires a session id and finite clock');
    }
    if (!areTwoPlayers(players)) throw new Error('Stack requires exactly two distinct players');
    // The check runs on the merged result, so an override that is explicitly undefined is rejected
    // and does not fall back to the default.
    const config = { ...DEFAULT_STACK_CONFIG, ...overrides };
    checkConfig(config);
    this._state = { ...initialStackState(sessionId, players, config, nowMs), turnId: 1 };
    this._startMotion(nowMs);
  }

  static restore(snapshot: StackState): StackEngine {
    const state = deepCopy(snapshot);
    if (state?.schemaVersion !== 1) throw new Error('Unsupported Stack snapshot');
    // The constructor serves as the check of session id, players, clock and config. The fresh game
    // it builds is then replaced by the saved state; only its merged config stays, so fields
    // absent from the snapshot take their defaults.
    const engine = new StackEngine(state.sessionId, state.players, state.observedAtMs, state.config);
    if (!isSoundState(state)) throw new Error('Invalid Stack snapshot');
    if (state.motion && !isSoundMotion(state.motion)) throw new Error('Invalid Stack motion');
    engine._state = { ...state, config: engine._state.config };
    // Needed when the snapshot was taken during a pause. In a moving phase the value is stale but
    // harmless, because the next drop overwrites it before advance reads it.
    engine._nextStartMs = state.placement?.atMs ?? null;
    return engine;
  }

  get revision(): number {
    return this._state.revision;
  }

  /** A deep copy. */
  snapshot(): StackState {
    return deepCopy(this._state);
  }

  /** Tells the time. True when a pause ended with it, which starts the next turn or ends the game. */
  advance(nowMs: number): boolean {
    const state = this._state;
    if (!Number.isFinite(nowMs) || nowMs < state.observedAtMs) return false;
    // The time is noted even when no pause ends, and without a new revision. The pause is over at
    // resumeAtMs itself.
    state.observedAtMs = nowMs;
    if (state.phase !== 'settling' || nowMs < state.resumeAtMs) return false;
    if (state.pendingEnd) {
      this._finish(state.pendingEnd);
      return true;
    }
    state.activePlayerIndex = 1 - state.activePlayerIndex;
    state.turnId++;
    state.revision++;
    // The new block has been sliding since the drop. With a pause of 380 ms and a speed of 2.6 it
    // is already 0.988 units from its low end when the turn opens.
    this._startMotion(this._nextStartMs ?? state.resumeAtMs);
    this._nextStartMs = null;
    return true;
  }

  place({ sessionId, turnId, playerId, atMs }: StackPlaceRequest): StackPlaceAnswer {
    const state = this._state;
    if (sessionId !== state.sessionId) return 'wrong_session';
    if (!Number.isFinite(atMs) || atMs < state.observedAtMs) return 'invalid_time';
    // May start the next turn, so the turn id is compared only afterwards. A second request for
    // the same turn gets 'not_moving' during the pause and 'wrong_turn' once the next turn has
    // begun.
    this.advance(atMs);
    if (turnId !== state.turnId) return 'wrong_turn';
    if (state.phase !== 'moving' || !state.motion) return 'not_moving';
    if (playerId !== state.players[state.activePlayerIndex]?.id) return 'wrong_player';
    this._drop(state.motion, playerId, atMs);
    return 'accepted';
  }

  /**
   * Unlike timeUp, this overrides an end that is still pending: cancelling in the pause after a
   * miss gives 'cancelled'.
   */
  cancel(): void {
    if (this._state.phase !== 'ended') this._finish('cancelled');
  }

  /** The caller's time limit ran out. A miss or a completion that is still settling keeps its reason. */
  timeUp(nowMs: number): void {
    const state = this._state;
    if (state.result) return;
    // A time that is not finite still ends the game; it just leaves the clock as it was.
    if (Number.isFinite(nowMs)) state.observedAtMs = Math.max(state.observedAtMs, nowMs);
    this._finish(state.pendingEnd ?? 'time_limit');
  }

  private _drop(motion: StackMotion, playerId: string, atMs: number): void {
    const state = this._state;
    const { config, blocks } = state;
    const block = sampleStackMotion(motion, atMs);
    const cut = intersectStackBlock(block, blocks.at(-1)!, motion.axis, config.perfectTolerance);
    let scoreDelta = 0;
    if (cut.kept) {
      blocks.push(cut.kept);
      // The combo is raised before the score is worked out, so the first perfect drop already
      // earns a bonus. With the default config, the third in a row gives 1 + 3 * 1 = 4 points and
      // a partial drop gives 1.
      state.combo = cut.perfect ? state.combo + 1 : 0;
      state.maxCombo = Math.max(state.maxCombo, state.combo);
      scoreDelta = config.baseScore + state.combo * config.comboScoreStep;
      state.score += scoreDelta;
      if (cut.perfect) {
        state.perfectCount++;
        state.comboScore += scoreDelta;
      }
      // blocks includes the foundation, hence the strict comparison: with maxLayers 10 the game is
      // complete at 11 blocks.
      if (config.maxLayers > 0 && blocks.length > config.maxLayers) state.pendingEnd = 'completed';
    } else {
      state.pendingEnd = 'miss';
    }
    state.placement = {
      kind: cut.perfect ? 'perfect' : cut.kept ? 'partial' : 'miss',
      playerId,
      atMs,
      block,
      kept: cut.kept,
      offcut: cut.offcut,
      scoreDelta,
      combo: state.combo,
    };
    state.motion = null;
    state.phase = 'settling';
    state.resumeAtMs = atMs + (cut.kept ? config.settleMs : config.failureMs);
    state.revision++;
    this._nextStartMs = atMs;
  }

  /**
   * Odd levels slide along x, even ones along z. The revision is left to the caller.
   */
  private _startMotion(startedAtMs: number): void {
    const { config, blocks, players, activePlayerIndex } = this._state;
    const top = blocks.at(-1)!;
    const level = blocks.length;
    const axis = level % 2 === 1 ? 'x' : 'z';
    // With the defaults, levels 1 to 5 run at 2.6 and level 6 at 2.82; the cap of 5.8 is reached
    // at level 76.
    const steps = Math.floor((level - 1) / config.speedEveryLayers);
    this._state.phase = 'moving';
    // The block copies the top, so it takes over the trimmed size and lines up on the other axis.
    // Its place on the sliding axis is not meant to be read directly: sampleStackMotion works it
    // out from the time.
    this._state.motion = {
      axis,
      anchor: top[axis],
      distance: config.travelDistance,
      from: top[axis] - config.travelDistance,
      limit: top[axis] + config.travelDistance,
      speed: Math.min(config.maxSpeed, config.initialSpeed + steps * config.speedStep),
      startedAtMs,
      block: { ...top, level, hue: stackHueOf(level), playerId: players[activePlayerIndex]!.id },
    };
  }

  /**
   * Callers make sure that the game has not ended yet. The last placement is kept, and layers
   * leaves out the foundation.
   */
  private _finish(reason: StackEndReason): void {
    const state = this._state;
    const { sessionId, players, score, maxCombo, comboScore, perfectCount } = state;
    state.phase = 'ended';
    state.motion = null;
    state.pendingEnd = null;
    state.revision++;
    state.result = {
      sessionId,
      players: deepCopy(players),
      layers: state.blocks.length - 1,
      score,
      maxCombo,
      comboScore,
      perfectCount,
      reason,
    };
  }
}

function areTwoPlayers(players: StackPlayer[]): boolean {
  return (
    Array.isArray(players) &&
    players.length === 2 &&
    players.every((player) => player?.id && player.name) &&
    players[0]?.id !== players[1]?.id
  );
}

function checkConfig(config: StackConfig): void {
  // Walks the keys of the defaults, so a missing field is caught while an unknown one is ignored.
  for (const field of Object.keys(DEFAULT_STACK_CONFIG) as (keyof StackConfig)[]) {
    if (!Number.isFinite(config[field]) || config[field] < 0) {
      throw new Error(`Invalid Stack config: ${field}`);
    }
  }
  for (const field of POSITIVE_FIELDS) {
    if (config[field] <= 0) throw new Error(`Stack config must be positive: ${field}`);
  }
  const { maxLayers, speedEveryLayers, maxSpeed, initialSpeed } = config;
  if (!Number.isInteger(maxLayers) || !Number.isInteger(speedEveryLayers) || maxSpeed < initialSpeed) {
    throw new Error('Invalid Stack difficulty configuration');
  }
}

function isSoundState(state: StackState): boolean {
  const { phase, blocks } = state;
  // Each phase depends on one record: the motion to drop from, the placement being shown, or the
  // final result.
  const needed = phase === 'moving' ? state.motion : phase === 'settling' ? state.placement : state.result;
  const counters = [
    state.score,
    state.combo,
    state.maxCombo,
    state.comboScore,
    state.perfectCount,
    state.resumeAtMs,
    state.revision,
  ];
  return (
    Array.isArray(blocks) &&
    blocks.length > 0 &&
    blocks.every(
      (block, level) => block?.level === level && isSoundBlock(block) && Number.isFinite(block.hue),
    ) &&
    ['moving', 'settling', 'ended'].includes(phase) &&
    Boolean(needed) &&
    [0, 1].includes(state.activePlayerIndex) &&
    Number.isInteger(state.turnId) &&
    state.turnId >= 1 &&
    counters.every((value) => Number.isFinite(value) && value >= 0)
  );
}

function isSoundBlock({ x, z, width, depth, height }: StackBlock): boolean {
  return [x, z, width, depth, height].every(Number.isFinite) && width > 0 && depth > 0 && height > 0;
}

/**
 * from and limit are not required, because sampleStackMotion falls back to anchor and distance.
 */
function isSoundMotion({ axis, speed, distance, anchor, startedAtMs, block }: StackMotion): boolean {
  return (
    [speed, distance, anchor, startedAtMs].every(Number.isFinite) &&
    speed > 0 &&
    distance > 0 &&
    (axis === 'x' || axis === 'z') &&
    [block?.x, block?.z, block?.width, block?.depth, block?.height, block?.level].every(Number.isFinite)
  );
}
