import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { latest } from '#framework/core/helpers/latest';
import type { JoinRoomResult, JoinRoomSnapshot } from '#framework/room/join/JoinRoomResult';
import { MiningRoomStateApi } from '#games/mining/api/MiningRoomStateApi';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import { MiningBgm } from '#games/mining/sound/MiningBgm';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { MINING_SESSION_REFRESHED, MINING_SESSION_RESET, MINING_SESSION_VISIBILITY } from './sessionEvents';
import { MiningStateMachine } from './state/MiningStateMachine';

/** The popups that belong to one room. */
const ROOM_POPUPS = ['MiningRoomNoticePopup', 'MiningSettlePopup', 'StackResultPopupView'] as const;

/** The room's data, however the room was joined: puts a join's snapshot into the models, and wipes them again. */
export class JoinedRoom {
  readonly stateMachine = new MiningStateMachine();
  /** Begins a join, which overtakes all earlier ones. The result tells whether it is still the latest. */
  readonly newJoin = latest();
  /** Whether a join has been started; under the room protocol, whether one has succeeded. */
  isStarted = false;
  lastResult: JoinRoomResult | null = null;
  /** Settles when the popups of all earlier rooms are closed. */
  popupsClosed: Promise<unknown> = Promise.resolve();

  /** `roomState` is the match's state, where it is as new as the snapshot. */
  apply(
    snapshot: JoinRoomSnapshot,
    { isResumed = false, roomState }: { isResumed?: boolean; roomState?: unknown },
  ): void {
    const { mining, chat } = dataCenter();
    mining.applyJoinRoomSnapshot(snapshot);
    chat.bindRoom(String(mining.roomId));
    this.stateMachine.onSnapshotApplied(!isResumed);
    this.stateMachine.applyRoomState(roomState, roomState);
    this.stateMachine.refreshRelations();
    mining.noteMicProjected();
  }

  /** Asks the host for what it knows of the room, and has the views show it. */
  open(): void {
    MiningBridge.subscribeRoomChat();
    MiningBridge.requestRoomEntries();
    this.show();
  }

  show(): void {
    GFM.EventMgr.emit(MINING_SESSION_VISIBILITY, true);
    GFM.EventMgr.emit(MINING_SESSION_REFRESHED);
  }

  hide(): void {
    GFM.EventMgr.emit(MINING_SESSION_VISIBILITY, false);
  }

  /** Drops the answers that are under way too. The sounds stay silent until the host allows them again. */
  reset(): void {
    this.newJoin();
    this.lastResult = null;
    this.hide();
    GFM.EventMgr.emit(MINING_SESSION_RESET);
    this._closePopups();
    MiningSfx.instance.setPlaybackAllowed(false);
    MiningSfx.instance.setVolumeScale();
    MiningBgm.instance.setPlaybackAllowed(false);
    MiningBridge.clearRoomEntries();
    MiningRoomStateApi.invalidate();
    MiningGameSync.instance.reset();
    MiningStackSync.instance.reset();
    this.stateMachine.resetRoomSession();
    const { mining, mic, chat } = dataCenter();
    mining.resetRoomSession();
    mic.reset();
    chat.reset();
  }

  private _closePopups(): void {
    const { uiManager } = App.instance;
    for (const popup of ROOM_POPUPS) uiManager.cancelPendingOpens(popup);
    const closes = ROOM_POPUPS.filter((popup) => uiManager.isOpen(popup)).map((popup) =>
      uiManager.close(popup).catch((error) => console.warn('[MiningSession] close old UI failed', error)),
    );
    this.popupsClosed = Promise.all([this.popupsClosed, ...closes]);
  }
}
