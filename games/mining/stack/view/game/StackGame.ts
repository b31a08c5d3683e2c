/*
 * Runs one stacking game at a time, held in a run that startGame builds and _release ends. Each
 * frame moves the run's time on, ticks the session, checks the match and turn limits and draws.
 * Taps and expired turns meet in _drop, which asks the session to place the block; the session
 * answers through its subscription, and _apply passes the new state to the countdowns, frame,
 * sound, result panel and callbacks. A callback may dispose or restart the game, so code that goes
 * on after one first compares its run with the current one.
 */
import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { LocalStackSession } from '#games/mining/stack/LocalStackSession';
import { StackEngine } from '#games/mining/stack/StackEngine';
import { sampleStackMotion } from '#games/mining/stack/StackMath';
import type { StackSession } from '#games/mining/stack/StackSession';
import type { StackGameResult, StackPlacement, StackState } from '#games/mining/stack/StackTypes';
import { StackFrame } from '#games/mining/stack/view/frame/StackFrame';
import { StackResultPanel } from '#games/mining/stack/view/frame/StackResultPanel';
import { StackCountdowns } from './StackCountdowns';
import { StackFeedback } from './StackFeedback';
import type { StackGameOptions } from './StackGameOptions';
import { STAGE_HEIGHT, STAGE_WIDTH } from './StackLayout';
import { StackStage } from './StackStage';

export type { StackGameOptions };

/** All that belongs to one start of the screen. Any callback may end it, so each step asks whether it is current. */
interface Run {
  readonly options: StackGameOptions;
  readonly session: StackSession;
  readonly clock: () => number;
  readonly countdowns: StackCountdowns;
  readonly stage: StackStage;
  readonly unsubscribe: () => void;
  /**
   * The last state applied, including a miss that missIn added, so it can differ from the
   * session's own snapshot.
   */
  state: StackState;
  /** Never goes back. */
  nowMs: number;
  frame?: StackFrame;
  resultPanel?: StackResultPanel;
  hostMessage: string;
  /**
   * The last drop that was sounded and announced.
   */
  placementKey: string;
  completedSessionId: string;
}

/**
 * Keeps the ids of local sessions apart when two start in the same millisecond.
 */
let localSessions = 0;

/** The stacking game's screen: drives a session frame by frame, turns taps into drops and draws the tower. */
export class StackGame extends Component {
  private readonly _feedback = new StackFeedback();
  private _controlled = new Set<string>();
  private _run: Run | null = null;

  /** Throws when the players or rules are invalid. */
  static mount(parent: Node, options: StackGameOptions): StackGame {
    const node = parent.addChild(new Node('StackGame'));
    node.setSize(parent.width || STAGE_WIDTH, parent.height || STAGE_HEIGHT);
    const game = node.addComponent(StackGame);
    // Registered before the start, so that destroying the node also releases a game that failed
    // halfway.
    game.atEnd(() => game._release());
    try {
      game.startGame(options);
    } catch (error) {
      node.destroy();
      throw error;
    }
    return game;
  }

  startGame(options: StackGameOptions): void {
    // Must come before anything is built, because it destroys the children of this node.
    this._release();
    const clock = options.clock ?? (() => performance.now());
    const nowMs = clock();
    const session = options.session ?? localSession(options, nowMs);
    session.setClock?.(clock);
    this._controlled = new Set(options.controlledPlayerIds ?? options.players.map(({ id }) => id));
    // The subscription's callback reads this constant, which has no value until the object is
    // complete, so a session must not notify while it is being subscribed to.
    const run: Run = {
      options,
      session,
      clock,
      nowMs,
      state: session.snapshot(),
      countdowns: new StackCountdowns(session, options, nowMs),
      stage: new StackStage(this.node, options),
      unsubscribe: session.subscribe((state) => this._apply(run, state)),
      hostMessage: '',
      placementKey: '',
      completedSessionId: '',
    };
    this._run = run;
    if (!options.frameless)
      run.frame = new StackFrame(run.stage.node, options, this._feedback, {
        drop: (playerId) => this._drop(run, playerId),
        exit: options.onExit ?? (() => this._restart(run)),
      });
    // Needs _run to be set already, since _apply ignores news for a run that isn't current.
    this._apply(run, run.state);
    const about = session.peek?.();
    if (about) console.log(`[StackGame] mounted ${JSON.stringify(about)}`);
    // The callbacks in _apply may have ended the run. Fitting comes after the frame is built, so
    // that its nodes are placed too.
    this._run?.stage.fit();
  }

  /** Drops the block of whoever's turn it is, if this screen plays for them. */
  placeActive(): void {
    if (this._run) this._drop(this._run, activePlayerId(this._run.state));
  }

  setControlledPlayerIds(ids: readonly string[]): void {
    this._controlled = new Set(ids);
    this._run?.frame?.show(this._run.state, this._controlled);
  }

  setHostMessage(text: string): void {
    if (!this._run) return;
    // Kept in the run because the result panel may be built later.
    this._run.hostMessage = text;
    this._run.frame?.setHostMessage(text);
    this._run.resultPanel?.setHostMessage(text);
  }

  getSnapshot(): StackState | null {
    return this._run?.session.snapshot() ?? null;
  }

  /** The top of the tower as last drawn, in the coordinates of the child "Stage". */
  topBlockPoint(): Point | null {
    return this._run?.stage.board.lastTopPoint() ?? null;
  }

  dispose(): void {
    this.node.destroy();
  }

  override update(seconds: number): void {
    const run = this._run;
    if (!run) return;
    // The tick can bring a new state and, with it, callbacks that replace or end the run, hence
    // the checks below.
    run.session.tick(advance(run));
    if (this._run === run) this._runMatchTimer(run);
    if (this._run === run) this._runTurnTimer(run);
    if (this._run === run) run.stage.draw(run.state, run.nowMs, seconds);
  }

  private _runMatchTimer(run: Run): void {
    if (run.state.result) return;
    run.countdowns.reportMatch(run.nowMs);
    // The timer's callback may just have ended the run.
    if (this._run === run && run.countdowns.mustEndMatch(run.nowMs)) run.session.timeUp(run.nowMs);
  }

  private _runTurnTimer(run: Run): void {
    if (run.state.phase !== 'moving') return;
    run.countdowns.reportTurn(run.nowMs);
    if (run.countdowns.mustEndTurn(run.nowMs)) this.placeActive();
  }

  private _drop(run: Run, playerId: string): void {
    const { state, session } = run;
    if (!this._controlled.has(playerId) || state.phase !== 'moving' || playerId !== activePlayerId(state))
      return;
    // Takes the moment of the tap rather than of the last frame, so a match limit that passed in
    // between still wins over the drop.
    const atMs = advance(run);
    if (run.countdowns.mustEndMatch(atMs)) session.timeUp(atMs);
    else session.place({ sessionId: state.sessionId, turnId: state.turnId, playerId, atMs });
  }

  private _apply(run: Run, news: StackState): void {
    if (this._run !== run) return;
    const { options } = run;
    const { result } = news;
    // Must run before the run's state is replaced, because missIn needs the motion from the state
    // before this one.
    const state = { ...news, placement: missIn(news, run) ?? news.placement };
    run.state = state;
    run.countdowns.follow(state, run.nowMs);
    // Following a new turn may report its seconds to the owner.
    if (this._run !== run) return;
    run.frame?.show(state, this._controlled);
    this._playPlacement(run, state);
    if (result && options.showResultView !== false) run.resultPanel ??= this._buildResultPanel(run, result);
    options.onProgress?.(state);
    if (this._run !== run || !result || result.sessionId === run.completedSessionId) return;
    // Noted before the callback, so that news arriving during it can't complete the same game
    // twice.
    run.completedSessionId = result.sessionId;
    options.onComplete?.(result);
  }

  /** Once for each drop, although every later state still carries it. */
  private _playPlacement(run: Run, { sessionId, placement }: StackState): void {
    if (!placement) return;
    // The session id is part of the key because a new game starts again at the same levels.
    const key = `${sessionId}:${placement.block.level}:${placement.atMs}`;
    if (key === run.placementKey) return;
    run.placementKey = key;
    this._feedback.play(placement.kind, placement.combo, run.options.feedbackVolume?.() ?? 1);
    run.stage.announce(placement);
  }

  private _buildResultPanel(run: Run, result: StackGameResult): StackResultPanel {
    const { onConfirm, session, resultActionLabel } = run.options;
    // With a session handed in and no onConfirm, the panel gets no action at all.
    const restart = session ? null : () => this._restart(run);
    const action = onConfirm ? () => onConfirm(result) : restart;
    const panel = new StackResultPanel(run.stage.node, result, resultActionLabel, action);
    panel.setHostMessage(run.hostMessage);
    return panel;
  }

  /** A session that was handed in can't begin again. */
  private _restart({ options }: Run): void {
    if (!options.session) this.startGame(options);
  }

  private _release(): void {
    const run = this._run;
    // Cleared first, so news that arrives during the teardown is ignored. The session is disposed
    // only if it was made here; one that was handed in stays its owner's.
    this._run = null;
    run?.unsubscribe();
    if (run && !run.options.session) run.session.dispose();
    this._feedback.dispose();
    this.node.destroyChildren();
  }
}

function localSession({ players, rules }: StackGameOptions, nowMs: number): StackSession {
  localSessions++;
  return new LocalStackSession(
    new StackEngine(`stack-local-${Date.now()}-${localSessions}`, [...players], nowMs, rules),
  );
}

/**
 * The drop that ended a server's game, which no message places: the block that was sliding until then. It has slid
 * on while the news was under way, and is put back beside the tower where it came over it.
 */
function missIn({ result, placement, blocks }: StackState, { state, nowMs }: Run): StackPlacement | null {
  // The motion comes from the state before the news, the tower from the news itself.
  const { motion } = state;
  const top = blocks.at(-1);
  if (result?.reason !== 'miss' || placement?.kind === 'miss' || !motion || !top) return null;
  const { axis } = motion;
  const sliding = sampleStackMotion(motion, nowMs);
  // The distance between the centres at which the two blocks just touch.
  const reach = (axis === 'x' ? top.width + sliding.width : top.depth + sliding.depth) / 2;
  const aside = sliding[axis] - top[axis];
  // With the tower at 0, a reach of 2.8 and the block at −0.52, it goes back to −2.8; at −3 it
  // stays there. A block exactly at the centre goes to the positive side.
  const block = { ...sliding, [axis]: top[axis] + (aside < 0 ? -1 : 1) * Math.max(Math.abs(aside), reach) };
  const { playerId } = block;
  return { kind: 'miss', playerId, atMs: nowMs, block, kept: null, offcut: block, scoreDelta: 0, combo: 0 };
}

function advance(run: Run): number {
  // If the clock falls from 1000 to 990, the run stays at 1000, so countdowns and motion don't
  // jump back.
  run.nowMs = Math.max(run.nowMs, run.clock());
  return run.nowMs;
}

const activePlayerId = (state: StackState) => state.players[state.activePlayerIndex]?.id ?? '';
