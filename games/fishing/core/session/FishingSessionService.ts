import { EWebGameState } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { parsed, textOf } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { RoomStay } from '#framework/room/RoomStay';
import { FISHING_EVENT } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { FishingStateMachine } from '#games/fishing/core/FishingStateMachine';
import { FishingMockDriver } from '#games/fishing/core/mock/FishingMockDriver';
import { FishingApi } from '#games/fishing/core/net/FishingApi';
import { FishingNetHandler } from '#games/fishing/core/net/FishingNetHandler';
import { FishingBgmService } from '#games/fishing/core/sound/FishingBgmService';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import { EWebGameEvent, EWebGameEventBack, HostEvent } from '#games/fishing/messages';
import { dataCenter } from '#games/fishing/models';
import { FISHING_USE_MOCK } from '#games/fishing/projectDef';
import type { FishingShell } from './FishingShell';
import { isOffline } from './isOffline';
import { PlayerActions } from './PlayerActions';
import { RoomLoader } from './RoomLoader';

/** With version 0, so that the pushes of the next room count as new. */
const NO_ROOM = { phase: 'idle', ver: 0, invite_wait: null };

/**
 * One stay in a fishing room. It turns the host's controls and the players' gestures into requests and the answers
 * into the model, and has the screens follow. It decides nothing of a match: the server does.
 */
export class FishingSessionService {
  static get instance(): FishingSessionService {
    return program.getInstance(FishingSessionService);
  }

  readonly sm = new FishingStateMachine(dataCenter().fishing);
  readonly net = new FishingNetHandler(this.sm, {
    onFishCaught: (key) => this.refreshSnapshotAfterFishResult(key),
    onCountdown: (key) => this.refreshSnapshotAfterCountdown(key),
    onGameEnded: (key) => this.refreshSnapshotAfterEnded(key),
  });
  readonly mock = new FishingMockDriver(this.sm);
  /** The scene puts the screens here. */
  shell: FishingShell | null = null;

  private readonly _room = new RoomLoader(this.sm);
  private readonly _actions = new PlayerActions(this.sm, this.mock, this._room);
  private _started = false;
  private _nativeBound = false;
  private _booting = false;
  /** The host said that the room was entered again while the boot had to finish first. */
  private _reenterQueued = false;
  /** The host has heard of a match's start, and is owed its end. */
  private _matchStartedNotified = false;
  private _lastPhase = FishingPhase.Idle;

  /** Listens to the host's controls, which may come before the start. */
  ensureNativeRoomEventsBound(): void {
    if (!this._nativeBound) GFM.EventMgr.on(EWebGameEventBack.GAME_EVENT, this._onHostControl, this);
    this._nativeBound = true;
  }

  async startAfterLaunch(): Promise<void> {
    if (this._started) return;
    this._started = true;
    this.ensureNativeRoomEventsBound();
    const { model } = this.sm;
    FishingBgmService.instance.initialize(model);
    FishingSfxService.instance.initialize(model);
    this.net.bind();
    model.on(FISHING_EVENT, this._onModelUpdated, this);
    GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.GET_GAMEROUND_INFO);
    this._booting = true;
    try {
      await this._bootAfterLaunch();
    } finally {
      this._booting = false;
    }
    if (this._reenterQueued) await this._refreshRoomSnapshot('queued-reenter');
    this.shell?.resyncTeaser();
  }

  async reenterLiveRoom(): Promise<void> {
    this._resyncHost();
    this._reenterQueued = true;
    if (!this._started || this._booting) return;
    await this._refreshRoomSnapshot('reenter');
    this._resyncHost();
  }

  /** Music and sounds stay off until the host's next start controls. */
  async leaveLiveRoom(): Promise<void> {
    FishingBgmService.instance.setPlaybackAllowed(false);
    FishingSfxService.instance.setPlaybackAllowed(false);
    FishingSfxService.instance.stopAll();
    const stay = this._forgetRoom();
    this.sm.applySnapshot(NO_ROOM);
    await this.shell?.closeAll();
    if (!stay.isOver && this._started) await this.shell?.openReadyShell();
  }

  toggleReady(seat = 3): Promise<void> {
    return this._actions.toggleReady(seat);
  }

  async readyBothForMock(): Promise<void> {
    if (FISHING_USE_MOCK) this.mock.readyBoth();
  }

  beginCastGesture(): void {
    this._actions.beginCastGesture();
  }

  /** `position` is where the timing bar stopped, from 0 to 1. */
  doCast(position: number): Promise<void> {
    return this._actions.doCast(position);
  }

  beginReelGesture(): void {
    this._actions.beginReelGesture();
  }

  /** Lets go of the reel on this screen only. */
  endReelGestureVisual(barPosBp = 0): void {
    this._actions.endReelGestureVisual(barPosBp);
  }

  doReel(position: number): Promise<void> {
    return this._actions.doReel(position);
  }

  notifyNativeMatchStart(): void {
    GFM.setGameState(EWebGameState.GAMESTART);
    GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.GAME_STAGE, { stage: 'start' });
  }

  notifyNativeMatchEnd(): void {
    GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.GAME_STAGE, { stage: 'end' });
  }

  refreshSnapshotAfterFishResult(key: string): Promise<void> {
    return this._room.probe('fish_result', key);
  }

  refreshSnapshotAfterCountdown(key: string): Promise<void> {
    return this._room.probe('countdown', key);
  }

  refreshSnapshotAfterEnded(key: string): Promise<void> {
    return this._room.probe('ended', key);
  }

  dispose(): void {
    GFM.EventMgr.targetOff(this);
    this.sm.model.targetOff(this);
    this.mock.dispose();
    this.net.unbind();
    this._nativeBound = false;
    this._started = false;
    this._forgetRoom();
    FishingBgmService.instance.dispose();
    FishingSfxService.instance.dispose();
    void this.shell?.closeAll();
    GFM.setGameState(EWebGameState.GAMEEND);
  }

  private _onHostControl(data: unknown): unknown {
    switch (textOf(parsed(data), 'event')) {
      case HostEvent.qz_fishing_reenter_room:
        return this.reenterLiveRoom();
      case HostEvent.qz_fishing_leave_room:
        return this.leaveLiveRoom();
      case HostEvent.qz_fishing_start_bgm:
        return FishingBgmService.instance.setPlaybackAllowed(true);
      case HostEvent.qz_fishing_stop_bgm:
        return FishingBgmService.instance.setPlaybackAllowed(false);
      case HostEvent.qz_fishing_start_sfx:
        return FishingSfxService.instance.setPlaybackAllowed(true);
      case HostEvent.qz_fishing_stop_sfx:
        return FishingSfxService.instance.setPlaybackAllowed(false);
    }
  }

  private async _bootAfterLaunch(): Promise<void> {
    const stay = RoomStay.current;
    await this.shell?.openReadyShell();
    if (this._reenterQueued) return this._refreshRoomSnapshot('boot-reenter');
    const roomId = await FishingApi.resolveRoomIdFromNative();
    // A room that was left meanwhile isn't loaded after all.
    if (!stay.isOver) await this._room.load(roomId, 'boot');
    if (isOffline(this.sm.model)) this.mock.startIdleLobby();
  }

  /** Asks the host for the room anew: it may be another one. */
  private async _refreshRoomSnapshot(reason: string): Promise<void> {
    this._reenterQueued = false;
    const stay = this._room.beginStay();
    try {
      const roomId = await FishingApi.resolveRoomIdFromNative(undefined, true);
      if (stay.isOver) return;
      if (roomId > 0) return await this._room.load(roomId, reason);
      console.warn('[FishingSession] reenter 未拿到有效 room_id，跳过 room_state', reason);
      void this._room.tryAgain();
    } finally {
      if (!stay.isOver && this._started) await this.shell?.openReadyShell();
    }
  }

  /** Drops all that is under way. */
  private _forgetRoom(): RoomStay {
    this._reenterQueued = false;
    this._matchStartedNotified = false;
    this._lastPhase = FishingPhase.Idle;
    this._actions.forgetGesturesOutside(FishingPhase.Idle);
    this._room.forgetProbes();
    FishingApi.clearRoomId();
    return this._room.beginStay();
  }

  private _resyncHost(): void {
    NativeUiGuard.resync();
    this.shell?.resyncTeaser();
  }

  private _onModelUpdated(): void {
    const { model } = this.sm;
    this._actions.forgetGesturesOutside(model.phase);
    this._room.probeForModel();
    this.shell?.sync(model);
    if (model.phase !== this._lastPhase) this._onPhaseChanged(this._lastPhase, model.phase);
  }

  /** Whoever joins a match after its countdown tells the host neither of its start nor of its end. */
  private _onPhaseChanged(from: FishingPhase, to: FishingPhase): void {
    this._lastPhase = to;
    this._room.changePhase(from, to);
    if (from === FishingPhase.Countdown && to === FishingPhase.Cast && !this._matchStartedNotified) {
      this._matchStartedNotified = true;
      this.notifyNativeMatchStart();
    } else if (to === FishingPhase.Settle && this._matchStartedNotified) {
      this._matchStartedNotified = false;
      this.notifyNativeMatchEnd();
    }
  }
}
