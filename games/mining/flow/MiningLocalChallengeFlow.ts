import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { GFM } from '#framework/core/GFM';
import { componentIn } from '#framework/ui/componentIn';
import { Toast } from '#framework/ui/Toast';
import { MiningGameBoard } from '#games/mining/board/MiningGameBoard';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { EWebGameEventBack } from '#games/mining/messages';
import { dataCenter } from '#games/mining/models';
import { MiningRoomNoticeFlow } from '#games/mining/popups/notice/MiningRoomNoticeFlow';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { MIC_EVENT } from '#games/mining/room/mic/MicModel';
import { MiningLiveRoomShell, type TopBarAction } from '#games/mining/room/shell/MiningLiveRoomShell';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';
import { MINING_EVENT, MINING_TICKET_EVENT } from '#games/mining/session/model/MiningModel';
import { isMatchPlaying, MiningPhase } from '#games/mining/session/model/MiningPhase';
import {
  MINING_GAME_HEARD,
  MINING_SESSION_REFRESHED,
  MINING_SESSION_RESET,
  MINING_SESSION_VISIBILITY,
} from '#games/mining/session/sessionEvents';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { Match } from './Match';
import type { MatchStep } from './MatchRound';

/**
 * The match controller of the mining room. It mounts the live room and routes what the player, the models and the
 * room session report to the parts of a `Match`. With a host the server decides every step; without one, a demo
 * match is played on this device.
 */
export class MiningLocalChallengeFlow extends Component {
  private _match: Match | undefined;
  /** Whether the tickets are to be counted when the room session is ready again. */
  private _ticketRefreshOnSessionReady = true;

  /** Before the scene's own start, which waits for the room's screen. */
  override get executionOrder(): number {
    return -20;
  }

  get step(): MatchStep {
    return this._match?.round.step ?? 'idle';
  }

  override async start(): Promise<void> {
    const canvas = this.node.parent;
    if (!canvas) return;
    const shell = this.node.ensure(MiningLiveRoomShell);
    const isBuilt = await shell.mount(canvas);
    if (!this.isValid) return;

    const match = this._createMatch(shell, shell.gameHost ?? canvas);
    this._match = match;
    if (MINING_LOCAL_MOCK) match.local.seedRoom();
    this._listenToShell(match);
    this._listenToRoom(match);
    match.begin();
    if (!MINING_LOCAL_MOCK) match.watch.start();
    // Requests wait for the room, as nobody is signed in before. It may be there already.
    if (dataCenter().mining.roomId > 0) this._onRoomStateRestored(match);
    if (isBuilt) MiningSessionService.instance.markRoomUiReady();
  }

  override onDestroy(): void {
    this._match?.room.notice.dispose();
    MiningGameSync.instance.detach();
    MiningStackSync.instance.detach();
  }

  /** Also true for a match that the server has begun and this screen has yet to enter. */
  isInMatch(): boolean {
    if (this._match?.round.isUnderWay) return true;
    const { mining } = dataCenter();
    // Under its settlement, the model still holds the last stage of a finished match.
    if (mining.isSessionFinished(mining.sessionId)) return false;
    const { phase, selectionStage: stage } = mining;
    return (
      phase === MiningPhase.Countdown || isMatchPlaying(phase) || stage === 'countdown' || stage === 'playing'
    );
  }

  abortRound(reason: string, keepStack = false): void {
    this._match?.abortRound(reason, keepStack);
  }

  private _createMatch(shell: MiningLiveRoomShell, viewport: Node): Match {
    const board = componentIn(viewport, 'GameBoard', MiningGameBoard);
    const notice = new MiningRoomNoticeFlow({
      isInMatch: () => this.isInMatch(),
      waitForSessionResult: () => !MINING_LOCAL_MOCK && MiningBridge.available,
      abortRound: (reason) => this.abortRound(reason),
      exitRoom: () => this._exitRoom(),
      leaveMic: (micNum) => void this._match?.seats.leaveNow(micNum),
    });
    notice.start();
    return new Match({ owner: this, shell, viewport, board, notice });
  }

  private _listenToShell(match: Match): void {
    const { shell } = match.room;
    const { feed, round, local, ready, pick } = match;
    const isOpenAt = (step: MatchStep) => feed.isVisible && round.step === step;
    shell.onSeatAction = (micNum, action) => {
      if (feed.isVisible) void match.seats.onSeatAction(micNum, action);
    };
    shell.onPrepare = () => {
      if (isOpenAt('idle')) void (MINING_LOCAL_MOCK ? local.prepare() : ready.toggle());
    };
    shell.onGameSelection = (micNum, choice) => {
      if (isOpenAt('choosing')) void (MINING_LOCAL_MOCK ? local : pick).onGameSelection(micNum, choice);
    };
    shell.onGameSelectCancel = () => {
      if (!isOpenAt('choosing')) return;
      round.step = 'idle';
      round.clearTimers();
      void (MINING_LOCAL_MOCK ? local : ready).withdraw();
    };
    shell.onTopBarAction = (action) => !feed.isVisible || this._onTopBarAction(action);
  }

  private _listenToRoom(match: Match): void {
    const { mic, mining } = dataCenter();
    this.listen(mic, MIC_EVENT, () => match.prepare.refresh());
    this.listen(mining, MINING_EVENT, () => {
      match.prepare.refresh();
      match.projection.run();
    });

    // The button may still say that a ticket is missing.
    this.listen(mining, MINING_TICKET_EVENT, () => match.prepare.refresh());

    const bus = GFM.EventMgr;
    this.listen(bus, EWebGameEventBack.GC_AssetsChange, (payload) => match.tickets.onAssetsChanged(payload));
    this.listen(bus, MINING_GAME_HEARD, (game) => match.watch.onGameHeard(game));
    this.listen(bus, MINING_SESSION_RESET, () => {
      this._ticketRefreshOnSessionReady = true;
      match.forgetRoom();
    });
    this.listen(bus, MINING_SESSION_REFRESHED, () => this._onRoomStateRestored(match));
    this.listen(bus, MINING_SESSION_VISIBILITY, (isVisible) => match.feed.setVisible(isVisible !== false));
  }

  private _onRoomStateRestored(match: Match): void {
    match.feed.setVisible(true);
    match.projection.isAwaitingGame = false;
    // What came meanwhile is in the models, but not on the screen.
    match.projection.run();
    match.prepare.refresh();
    if (this._ticketRefreshOnSessionReady) {
      this._ticketRefreshOnSessionReady = false;
      void match.tickets.refresh({ force: true });
    }
    if (!MINING_LOCAL_MOCK) void match.feed.refresh();
  }

  /** Says whether it was dealt with here. */
  private _onTopBarAction(action: TopBarAction): boolean {
    if (action !== 'changeRoom') return false;
    if (this.isInMatch()) Toast.show('游戏中，不能切换房型');
    else MiningBridge.changeRoomType();
    return true;
  }

  private _exitRoom(): void {
    MiningBridge.reportPlaying(false);
    MiningBridge.exitGame();
  }
}
