/*
 * Copies the state of the models and of the host bridge into the room's views, in one direction. A
 * change in the mining or mic model runs the whole room sync again, while the two host events
 * refresh just the entries they concern. The sync methods read the present state afresh instead of
 * taking it from the event, so the first pass in the constructor can use the same ones. Clock and
 * visibility are public, because the owner drives them between events.
 */
import type { Component } from '#engine/scene/Component';
import { GFM } from '#framework/core/GFM';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { MINING_DOUBLE_ENTRY_CHANGED, miningDoubleEntryVisible } from '#games/mining/host/MiningDoubleEntry';
import { MINING_ROOM_ENTRIES_CHANGED, roomEntriesVisible } from '#games/mining/host/MiningRoomEntries';
import { dataCenter } from '#games/mining/models';
import { MIC_EVENT } from '#games/mining/room/mic/MicModel';
import { MINING_EVENT } from '#games/mining/session/model/MiningModel';
import { isMatchPlaying, MiningPhase } from '#games/mining/session/model/MiningPhase';
import type { RoomViews } from './roomViews';
import { syncTopBar } from './topBar/syncTopBar';

/** Keeps the room's bars and entries in step with the models and with what the host has told. */
export class RoomMirror {
  private readonly _views: RoomViews;
  private readonly _matchRemaining: () => number | null;
  /**
   * The room that was last asked about. 0 stands for none, since ids up to 0 are never asked
   * about.
   */
  private _doubleRoomId = 0;
  private _phase: MiningPhase | null = null;

  /** It listens for as long as the owner lives. */
  constructor(owner: Component, views: RoomViews, matchRemaining: () => number | null) {
    this._views = views;
    this._matchRemaining = matchRemaining;
    const { mic, mining } = dataCenter();
    owner.listen(mining, MINING_EVENT, () => this._syncRoom());
    owner.listen(mic, MIC_EVENT, () => this._syncRoom());
    owner.listen(GFM.EventMgr, MINING_ROOM_ENTRIES_CHANGED, () => this._syncEntries());
    owner.listen(GFM.EventMgr, MINING_DOUBLE_ENTRY_CHANGED, () => this._syncDoubleEntry());
    this._syncEntries();
    this._syncDoubleEntry();
    this._syncRoom();
    // Comes last, so that the listeners are in place before an answer can be announced.
    MiningBridge.requestRoomEntries();
  }

  /** The running stage's time, else the room's. */
  syncClock(): void {
    // Only null falls back to the room's time: a stage with 0 seconds left still shows 0.
    this._views.infoBar.setRemaining(this._matchRemaining() ?? dataCenter().mining.remainingSeconds);
  }

  /** Shows or hides the entries. Called in each frame, since nothing announces that a popup has opened. */
  syncVisibility(): void {
    const { chatDrawer, stackHud, roomEntries, doubleEntry } = this._views;
    const { phase } = dataCenter().mining;
    // The stage's display can still be up when the phase has moved on, so either of the two counts
    // as stacking.
    const isStacking = phase === MiningPhase.Stacking || stackHud.node.active;
    const isChatOpen = chatDrawer.expanded && !chatDrawer.isLow;
    roomEntries.node.active = roomEntriesVisible(isChatOpen, isStacking, MiningBridge.roomEntries);
    doubleEntry.setVisible(miningDoubleEntryVisible(phase, NativeUiGuard.visible, MiningBridge.doubleEntry));
  }

  private _syncRoom(): void {
    const { topBar, hostChip, chatDrawer, input, infoBar } = this._views;
    const { mic, mining } = dataCenter();
    const playing = isMatchPlaying(mining.phase);
    syncTopBar(topBar);
    hostChip.sync();
    chatDrawer.sync();
    input.setMicVisible(mic.onMic && !mining.canChangeRoomType);
    infoBar.setRoundCoins(mining.currentRoundCoins, playing);
    infoBar.setTimerVisible(playing);
    this.syncClock();
    this._requestDoubleEntry();
  }

  /** Asks in each new room, and after each match, which may have added coins to double. */
  private _requestDoubleEntry(): void {
    const { roomId, phase } = dataCenter().mining;
    const isAfterMatch = phase === MiningPhase.Idle && this._phase === MiningPhase.Settle;
    // Noted before the return below. Otherwise a Settle seen in a known room would be lost, and
    // the Idle after it wouldn't ask again.
    this._phase = phase;
    // Room 7 asks at its first event, as 7 differs from 0, and its later events stop here. When
    // Settle turns to Idle it asks once more, and only once, because the next event finds Idle
    // already noted.
    if (roomId <= 0 || (roomId === this._doubleRoomId && !isAfterMatch)) return;
    this._doubleRoomId = roomId;
    MiningBridge.requestDoubleEntry();
  }

  private _syncEntries(): void {
    this._views.roomEntries.applyState(MiningBridge.roomEntries);
    this._views.hostChip.sync();
  }

  private _syncDoubleEntry(): void {
    this._views.doubleEntry.render(MiningBridge.doubleEntry);
  }
}
