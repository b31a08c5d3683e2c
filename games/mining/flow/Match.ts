import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { MiningGameBoard } from '#games/mining/board/MiningGameBoard';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import type { MiningRoomNoticeFlow } from '#games/mining/popups/notice/MiningRoomNoticeFlow';
import { MINING_LOCAL_MOCK, miningLog } from '#games/mining/projectDef';
import type { MiningLiveRoomShell } from '#games/mining/room/shell/MiningLiveRoomShell';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { LocalRoad } from './LocalRoad';
import { MatchRound } from './MatchRound';
import { OnlinePick } from './prepare/OnlinePick';
import { PrepareProjection } from './prepare/PrepareProjection';
import { ReadyCheck } from './prepare/ReadyCheck';
import { TicketCounter } from './prepare/TicketCounter';
import { SeatActions } from './seats/SeatActions';
import { LostPushWatch } from './server/LostPushWatch';
import { RoomStateFeed } from './server/RoomStateFeed';
import { RoomStateProjection } from './server/RoomStateProjection';
import { MiningStage } from './stages/MiningStage';
import { StackResultStage } from './stages/StackResultStage';
import { StackStage } from './stages/StackStage';

/** What a match is played on. */
export interface MatchRoom {
  /** The flow's component, through which everything is scheduled. */
  owner: Component;
  shell: MiningLiveRoomShell;
  /** Holds the board and the stack game. */
  viewport: Node;
  board: MiningGameBoard;
  notice: MiningRoomNoticeFlow;
}

/** The mediator through which the parts of the flow reach each other and the room, and the way back to idle. */
export class Match {
  readonly round: MatchRound;
  readonly feed = new RoomStateFeed(this);
  readonly watch = new LostPushWatch(this);
  readonly projection = new RoomStateProjection(this);
  readonly seats = new SeatActions(this);
  readonly tickets = new TicketCounter(this);
  readonly prepare = new PrepareProjection(this);
  readonly ready = new ReadyCheck(this);
  readonly pick = new OnlinePick(this);
  readonly local = new LocalRoad(this);
  readonly stack = new StackStage(this);
  readonly stackResult = new StackResultStage(this);
  readonly mining = new MiningStage(this);

  private _resettingRound = false;

  constructor(readonly room: MatchRoom) {
    this.round = new MatchRound(room.owner);
  }

  /** While true, changes of the model are the reset's own and mean nothing. */
  get isResetting(): boolean {
    return this._resettingRound;
  }

  /** Ends the round and tells the host. `keepStack` leaves the model its game phase, mine and stacking result. */
  enterIdle(keepStack = false): void {
    this._resettingRound = true;
    try {
      MiningBridge.reportPlaying(false);
      this._clear(keepStack);
      MiningBridge.ready(false);
      void this.tickets.refresh();
      if (!MINING_LOCAL_MOCK) void this.feed.refresh();
    } finally {
      this._resettingRound = false;
    }
  }

  /** The first idle, of which neither host nor server need hear. */
  begin(): void {
    this._resettingRound = true;
    this._clear(false);
    this._resettingRound = false;
  }

  abortRound(reason: string, keepStack = false): void {
    miningLog('[MiningFlow] abort', reason, this.round.step, dataCenter().mining.phase);
    this.enterIdle(keepStack);
  }

  /** The room was left. Its models are reset by the session, and the host knows. */
  forgetRoom(): void {
    this.feed.setVisible(false);
    this.room.notice.resetRoomSession();
    this.tearDown();
    this.tickets.forget();
    MiningGameSync.instance.reset();
    MiningStackSync.instance.reset();
  }

  /** Drops what is under way and clears the screen of the match. */
  tearDown(): void {
    const { shell } = this.room;
    this.round.restart();
    const { watch, projection, seats, ready, stackResult, stack, mining } = this;
    for (const part of [watch, projection, seats, ready, stackResult, stack, mining]) part.reset();
    shell.closeGameSelect();
    shell.hidePrepare();
    shell.stopCountdown();
    shell.setMatchRemaining(null);
    shell.micStage?.setSideListVisible(true);
    shell.micStage?.setPlaying(false);
    this.room.notice.matchEnded();
  }

  private _clear(keepStack: boolean): void {
    const { mining } = dataCenter();
    this.tearDown();
    mining.setCurrentRoundCoins(null);
    mining.setPhase(MiningPhase.Idle);
    mining.setSelfReady(false);
    mining.clearReadyByMic();
    mining.clearSelection(keepStack);
    this.room.shell.setPrepareState('ready');
    this.prepare.refresh();
  }
}
