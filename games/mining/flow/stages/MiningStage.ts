import type { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import type { MiningRoundView } from '#games/mining/core/MiningRoundView';
import type { Match } from '#games/mining/flow/Match';
import { resolveSelfMemberId } from '#games/mining/flow/seats/seatRecords';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { MINING_ROUND_SECONDS, miningTierForScore } from '#games/mining/match/MiningChallengePolicy';
import { dataCenter } from '#games/mining/models';
import { openMiningSettle } from '#games/mining/popups/settle/openMiningSettle';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { MiningPhase, ServerPhase } from '#games/mining/session/model/MiningPhase';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { mineTiers } from './mineTiers';
import { settleDataOf } from './settleDataOf';

/** The mining stage: runs the board on the server's mirror, or locally, and ends in the settlement. */
export class MiningStage {
  private _isStarting = false;
  private _stopFollowing: (() => void) | undefined;

  constructor(private readonly _match: Match) {}

  /** The session that is being mined; empty in a local match. */
  get sessionId(): string {
    const { playingSessionId } = this._match.round;
    return playingSessionId || MiningGameSync.instance.session?.sessionId || dataCenter().mining.sessionId;
  }

  /** The server's round has a mirror, but no ores yet. */
  get lacksMap(): boolean {
    const { session } = MiningGameSync.instance;
    return session !== undefined && session.peek().mapRevision <= 0;
  }

  /** The score picks the mine of a local match; online the server does. */
  async begin(stackScore: number): Promise<void> {
    const { round, feed } = this._match;
    if (round.isAt('mining', 'settle') || this._isStarting) return;
    if (MINING_LOCAL_MOCK || MiningGameSync.instance.ready) return this._mount(stackScore);

    const { mining } = dataCenter();
    const { sessionId } = mining;
    const isCurrent = round.thisRound();
    this._isStarting = true;
    await feed.refresh();
    if (!isCurrent()) return;
    this._isStarting = false;
    const isSameSession =
      !sessionId || (sessionId === mining.sessionId && !mining.isSessionFinished(sessionId));
    if (isSameSession && mining.selectionStage !== 'idle') this._mount(stackScore);
  }

  /** Shows the settlement, and returns to idle when it is closed. */
  async finish(): Promise<void> {
    const { round, room } = this._match;
    if (round.step !== 'mining') return;
    round.step = 'settle';
    room.notice.matchEnded();
    const isCurrent = round.thisRound();
    const { mining } = dataCenter();
    const { sessionId } = this;
    mining.markSessionFinished(sessionId);
    const result = room.board.getRoundResult();
    this._clearBoard();
    mining.setPhase(MiningPhase.Settle);
    try {
      await openMiningSettle(settleDataOf(sessionId, result));
    } catch (error) {
      console.error('[MiningFlow] 结算展示失败', error);
    }
    if (isCurrent()) this._match.enterIdle();
  }

  reset(): void {
    this._isStarting = false;
    this._clearBoard();
    MiningGameSync.instance.detach();
    this._match.room.board.setRemoteSession(null);
  }

  private _mount(stackScore: number): void {
    const { round, room, stack } = this._match;
    const { mining } = dataCenter();
    if (round.isAt('mining', 'settle')) return;
    if (!MINING_LOCAL_MOCK && mining.roomGamePhase !== ServerPhase.mining) return;
    round.playingSessionId ||= mining.sessionId;
    round.step = 'mining';
    MiningBridge.reportPlaying(true);
    room.notice.resetRound();

    stack.reset();
    this._setScene(stackScore);
    const session = MiningGameSync.instance.attach(resolveSelfMemberId())?.session;
    room.board.setRemoteSession(session ?? null);
    this._listenToBoard();

    // Each of these makes the model speak, and the server's result may be waiting there to end the stage at once.
    const steps = [
      () => mining.setCurrentRoundCoins(session ? null : 0),
      () => mining.setPhase(MiningPhase.Digging),
      () => session && this._follow(session),
      () => room.board.startRound(MINING_ROUND_SECONDS),
    ];
    for (const step of steps) if (round.step === 'mining') void step();
  }

  private _setScene(stackScore: number): void {
    const { shell, board } = this._match.room;
    const tier = MINING_LOCAL_MOCK
      ? miningTierForScore(stackScore)
      : mineTiers().find(({ mineId }) => mineId === dataCenter().mining.mineId);
    shell.hidePrepare();
    shell.closeGameSelect();
    shell.micStage?.setPlaying(true);
    shell.setChatExpanded(false);
    shell.setMatchRemaining(MINING_ROUND_SECONDS);
    board.setChallengeTier(tier?.name ?? '');
    board.clearOres();
    board.setRoundVisible(true);
  }

  private _listenToBoard(): void {
    const { shell, board } = this._match.room;
    board.onRoundTimeout = () => void this.finish();
    board.onRoundCleared = () => void this.finish();
    board.onRoundTick = (seconds) => shell.setMatchRemaining(seconds);
    board.onRoundCoins = (coins) => dataCenter().mining.setCurrentRoundCoins(coins);
  }

  private _follow(session: MiningRemoteSession): void {
    const { shell, board } = this._match.room;
    const show = (view: MiningRoundView) => {
      shell.setMiningBackdrop(view.backgroundUrl);
      board.syncRoundCoins(view);
    };
    this._stopFollowing = session.subscribe(show);
    show(session.sample());
  }

  private _clearBoard(): void {
    const { board } = this._match.room;
    this._stopFollowing?.();
    this._stopFollowing = undefined;
    board.set({ onRoundTimeout: null, onRoundCleared: null, onRoundTick: null, onRoundCoins: null });
    board.stopRoundTimer();
    board.clearOres();
    board.setRoundVisible(false);
  }
}
