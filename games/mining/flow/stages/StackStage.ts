import type { Point } from '#engine/scene/geometry';
import type { Match } from '#games/mining/flow/Match';
import { resolveSelfMemberId } from '#games/mining/flow/seats/seatRecords';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import {
  miningTierForScore,
  STACK_TOTAL_SECONDS,
  STACK_TURN_SECONDS,
} from '#games/mining/match/MiningChallengePolicy';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { MiningPhase, ServerPhase } from '#games/mining/session/model/MiningPhase';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import type { StackGameResult, StackState } from '#games/mining/stack/StackTypes';
import { StackGame } from '#games/mining/stack/view/game/StackGame';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { mineTiers } from './mineTiers';
import { activeSeat, stackPlayers } from './stackPlayers';

/** The gain shows once the view has moved up to the new block. */
const GAIN_AFTER_SECONDS = 0.35;

/** The stacking stage: mounts the game on the server's mirror, or on a local session, and feeds the room's HUD. */
export class StackStage {
  private _game: StackGame | undefined;
  private _isStarting = false;
  /** The last tier announced, and the last placement whose gain was shown. */
  private _tierId = '';
  private _deltaKey = '';

  constructor(private readonly _match: Match) {}

  get hasTurn(): boolean {
    return (this._game?.getSnapshot()?.turnId ?? 0) > 0;
  }

  /** Nothing has come from the server yet, or nothing comes any more. */
  get isStalled(): boolean {
    return !this.hasTurn || MiningStackSync.instance.recoveryHint() !== undefined;
  }

  async begin(): Promise<void> {
    const { round, feed, projection } = this._match;
    if (round.step === 'stack' || this._isStarting) return;
    if (MINING_LOCAL_MOCK || MiningStackSync.instance.ready) return this._mount();

    this._isStarting = true;
    const isCurrent = round.thisRound();
    await feed.refresh();
    if (!isCurrent()) return;
    this._isStarting = false;
    const { selectionStage, roomGamePhase } = dataCenter().mining;
    if (selectionStage === 'idle') return;
    if (roomGamePhase === ServerPhase.transition || roomGamePhase === ServerPhase.mining)
      projection.enterPlaying();
    else this._mount();
  }

  /** Takes the tower and its HUD off the screen. */
  reset(): void {
    const { shell } = this._match.room;
    this._isStarting = false;
    this._game?.dispose();
    this._game = undefined;
    MiningStackSync.instance.detach();
    shell.hideStackHud();
    shell.setStackBackdrop(false);
    shell.setStackPlaceHandler(null);
    shell.micStage?.setBigSeatsVisible(true);
  }

  private _mount(): void {
    const { round, room } = this._match;
    const { mining } = dataCenter();
    if (round.isAt('stack', 'mining', 'settle')) return;
    if (!MINING_LOCAL_MOCK && mining.roomGamePhase !== ServerPhase.stacking) return;
    round.playingSessionId = mining.sessionId;
    round.step = 'stack';
    MiningBridge.reportPlaying(true);
    room.notice.resetRound();

    this._tierId = miningTierForScore(0, mineTiers())?.id ?? '';
    this._deltaKey = '';
    this._setScene();
    this._game?.dispose();
    this._game = this._mountGame();
    mining.setCurrentRoundCoins(0);
    mining.setPhase(MiningPhase.Stacking);
  }

  private _setScene(): void {
    const { round, room } = this._match;
    const { shell } = room;
    shell.hidePrepare();
    shell.closeGameSelect();
    shell.micStage?.setPlaying(true);
    shell.micStage?.setBigSeatsVisible(false);
    shell.setStackBackdrop(true);
    shell.showStackHud();
    shell.setMatchRemaining(STACK_TOTAL_SECONDS);
    shell.setStackMineTiers(mineTiers());
    shell.setStackScore(0);
    shell.setStackTurn(2, 'moving');
    shell.hideStackTierToast();
    shell.hideStackScoreDelta();
    shell.setStackPlaceHandler(() => {
      if (round.step === 'stack') this._game?.placeActive();
    });
  }

  private _mountGame(): StackGame {
    const { shell, viewport } = this._match.room;
    const sync = MiningStackSync.instance;
    const players = stackPlayers(sync.identity?.participants);
    const selfMemberId = resolveSelfMemberId();
    const remote = sync.attach(players, selfMemberId);
    return StackGame.mount(viewport, {
      players,
      session: remote?.session,
      controlledPlayerIds: remote && (remote.spectator || !selfMemberId ? [] : [selfMemberId]),
      feedbackVolume: () => (MiningSfx.instance.playbackAllowed ? MiningSfx.instance.volumeScale : 0),
      compact: true,
      frameless: true,
      showResultView: false,
      groundY: shell.stackGroundY(),
      baseFramePath: MiningUiPaths.stack.baseGlow,
      turnLimitMs: STACK_TURN_SECONDS * 1000,
      totalLimitMs: STACK_TOTAL_SECONDS * 1000,
      onMatchTimer: (seconds) => shell.setMatchRemaining(seconds),
      onTurnTimer: (seconds, urgent) => shell.setStackTurnTimer(seconds, urgent),
      onProgress: (state) => this._onProgress(state),
      onComplete: (result) => this._onComplete(result),
    });
  }

  private _onProgress(state: StackState): void {
    const { shell } = this._match.room;
    shell.setStackScore(state.score);
    const tier = miningTierForScore(state.score, mineTiers());
    if (tier && tier.id !== this._tierId) {
      this._tierId = tier.id;
      shell.showStackTierToast(tier);
    }
    this._showGain(state);
    shell.setStackTurn(activeSeat(state), state.phase, MINING_LOCAL_MOCK);
  }

  private _showGain({ sessionId, placement }: StackState): void {
    if (!placement || !(placement.scoreDelta > 0)) return;
    const key = `${sessionId}:${placement.block.level}:${placement.atMs}`;
    if (key === this._deltaKey) return;
    this._deltaKey = key;
    const { round, room } = this._match;
    room.owner.after(GAIN_AFTER_SECONDS, () => {
      if (round.step === 'stack') room.shell.showStackScoreDelta(placement.scoreDelta, this._topInWorld());
    });
  }

  private _topInWorld(): Point | null {
    const top = this._game?.topBlockPoint();
    return (top && this._game?.node.child('Stage')?.toWorld(top.x, top.y)) ?? null;
  }

  private _onComplete(result: StackGameResult): void {
    const { round, room, feed, projection, stackResult } = this._match;
    if (MINING_LOCAL_MOCK) {
      void stackResult.show(result);
      return;
    }
    round.step = 'stackResult';
    room.shell.setStackPlaceHandler(null);
    void feed.refresh();
    // Not from inside the game's own call: the projection may dispose of the game, or find it not mounted yet.
    room.owner.nextFrame(() => projection.run());
  }
}
