import { Game } from '#engine/scene/Game';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { firstOf, parsed, textOf, toText } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { failedJoin, JOIN_ROOM_CODE, type JoinRoomResult } from '#framework/room/join/JoinRoomResult';
import type { JoinRequest } from '#framework/room/join/RoomJoin';
import { MIC_MEMBER_INFO_CHANGED, MIC_RELATION_CHANGED } from '#games/mining/host/HostEvents';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { JOIN_TIMED_OUT, MiningJoinRoom } from '#games/mining/host/MiningJoinRoom';
import { EWebGameEventBack, EWebGamePageEvent, HostEvent, MiningMessage } from '#games/mining/messages';
import { dataCenter } from '#games/mining/models';
import { MiningBgm } from '#games/mining/sound/MiningBgm';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { JoinedRoom } from './JoinedRoom';
import { MiningNetHandler } from './net/MiningNetHandler';
import { RoomProtocol } from './RoomProtocol';
import { MINING_SESSION_VISIBILITY } from './sessionEvents';
import type { MiningStateMachine } from './state/MiningStateMachine';

/** How long after a lost join the host is asked again. */
const RETRY_S = 3;
/** A host that was too slow once gets more time, or it would be too slow for ever. */
const RETRY_TIMEOUT_MS = 30_000;

type Control = (info?: unknown) => void;

/**
 * The room's session with the host. A host either drives it by the room protocol (see `RoomProtocol`), or leaves the
 * game in plain mode, where it joins once after the launch and is told to leave or re-enter without any ids.
 */
export class MiningSessionService {
  static get instance(): MiningSessionService {
    return program.getInstance(MiningSessionService);
  }

  private readonly _room = new JoinedRoom();
  private readonly _protocol = new RoomProtocol(this._room);
  private readonly _net = new MiningNetHandler(this.stateMachine, (push) => this._protocol.admitsPush(push));
  private _nativeBound = false;
  private _pageHidden = false;

  /** The host's commands. They come inside a "GC_Event", or without their `info` as messages of their own. */
  private readonly _controls: Record<string, Control> = {
    [HostEvent.qz_mining_start_sfx]: () => MiningSfx.instance.setPlaybackAllowed(true),
    [HostEvent.qz_mining_stop_sfx]: () => MiningSfx.instance.setPlaybackAllowed(false),
    [HostEvent.qz_mining_start_bgm]: () => MiningBgm.instance.setPlaybackAllowed(true),
    [HostEvent.qz_mining_stop_bgm]: () => MiningBgm.instance.setPlaybackAllowed(false),
    [EWebGameEventBack.QZ_MINING_LEAVE_ROOM]: (info) => this._onLeave(info),
    [EWebGameEventBack.QZ_MINING_REENTER_ROOM]: (info) => this._onReenter(info),
  };

  get stateMachine(): MiningStateMachine {
    return this._room.stateMachine;
  }

  get lastResult(): JoinRoomResult | null {
    return this._room.lastResult;
  }

  /** Listens to the host from now on, for as long as the program runs. */
  ensureNativeRoomEventsBound(): void {
    if (this._nativeBound) return;
    this._nativeBound = true;
    const app = App.instance;
    const bus = GFM.EventMgr;
    app.listen(Game.running, 'hide', () => this._onPageHidden());
    app.listen(Game.running, 'show', () => this._pageHidden && this._onPageShown());
    bus.on(EWebGameEventBack.GAME_EVENT, (event) => this._onGameEvent(event));
    for (const [name, control] of Object.entries(this._controls)) bus.on(name, () => control());
    bus.on(EWebGameEventBack.SHOW_RTC_EFFECT, (notice) => onSpeaking(parsed(notice)));
    bus.on(MIC_RELATION_CHANGED, (notice) => this._onRelationChanged(notice));
    bus.on(MIC_MEMBER_INFO_CHANGED, (notice) => this.stateMachine.applyMemberInfoChange(notice));
    bus.on(MINING_SESSION_VISIBILITY, (isVisible) => MiningBgm.instance.setVisible(isVisible));
    MiningSfx.instance.initialize();
    MiningBgm.instance.initialize(dataCenter().mining);
    MiningBridge.setRoomMessageGuard((roomId) => this._protocol.admitsMessage(roomId));
    MiningBridge.bind();
    this._net.bind();
    app.atEnd(() => this._net.unbind());
  }

  announceRoomProtocol(): void {
    GFM.NativeWebBridge.sendGameEvent(MiningMessage.PL_MiningRoomSessionProtocolReady, {});
  }

  /** The room's screen is there. Under the room protocol no room is joined before. */
  markRoomUiReady(): void {
    this._protocol.markUiReady();
  }

  /** The first join of plain mode; none if there has been one, or the host has taken over. */
  async startAfterLaunch({ fetchServer = false } = {}): Promise<JoinRoomResult> {
    const refusal = this._protocol.isActive
      ? 'room session managed'
      : this._room.isStarted && 'already started';
    if (refusal) return this.lastResult ?? failedJoin(refusal, { code: JOIN_ROOM_CODE.NO_ROOM });
    this._room.isStarted = true;
    return this._enter(fetchServer, this._room.newJoin());
  }

  /** Joins again, in plain mode. A result that was overtaken is returned without being applied. */
  refresh(fetchServer = true): Promise<JoinRoomResult> {
    return this._join({ fetchServer }, this._room.newJoin());
  }

  /** The member is back in the room, in plain mode. */
  async reenterLiveRoom(): Promise<void> {
    this._resumePage();
    this._room.isStarted = true;
    const isLatest = this._room.newJoin();
    await App.instance.whenPlayerNamed();
    if (!isLatest()) return;
    await this._enter(true, isLatest);
    if (!isLatest() || this._protocol.isActive) return;
    NativeUiGuard.resync();
    MiningBridge.requestDoubleEntry();
  }

  /**
   * A lost join is made again until another join or a leave overtakes it, since the host believes the player in the room
   * and won't send them again.
   */
  private async _enter(fetchServer: boolean, isLatest: () => boolean): Promise<JoinRoomResult> {
    let result = await this._join({ fetchServer }, isLatest);
    while (isLost(result) && isLatest()) {
      await App.instance.wait(RETRY_S);
      if (!App.isRunning || !isLatest()) break;
      result = await this._join({ fetchServer: true, timeoutMs: RETRY_TIMEOUT_MS }, isLatest);
    }
    return result;
  }

  private async _join(request: JoinRequest, isLatest: () => boolean): Promise<JoinRoomResult> {
    this.ensureNativeRoomEventsBound();
    const result = await MiningJoinRoom.fetch(request);
    if (!isLatest()) return result;
    this._room.lastResult = result;
    const snapshot = result.code === JOIN_ROOM_CODE.OK && result.data;
    if (!snapshot) return result;
    const state = snapshot.qz_mining_state;
    const isOwnState =
      toText(firstOf(state, 'room_id', 'roomId')) === toText(firstOf(snapshot.room, 'id', 'room_id'));
    this._room.apply(snapshot, { roomState: isOwnState ? state : undefined });
    if (this._protocol.isSettled) this._room.open();
    return result;
  }

  private _onGameEvent(event: unknown): void {
    const name = toText(firstOf(event, 'event', 'type'));
    if (name === EWebGamePageEvent.HIDE_GAME) this._onPageHidden();
    else if (name === EWebGamePageEvent.SHOW_GAME) this._onPageShown();
    else if (Object.hasOwn(this._controls, name)) this._controls[name]?.(firstOf(event, 'info'));
  }

  private _onLeave(info: unknown): void {
    const room = idsIn(info);
    if (room.roomId && room.roomEpoch) this._protocol.leave(room);
    else if (!this._protocol.isActive) {
      this._room.reset();
      this._room.isStarted = false;
    }
  }

  private _onReenter(info: unknown): void {
    const attempt = idsIn(info);
    if (Object.values(attempt).every(Boolean)) this._protocol.reenter(attempt);
    else if (!this._protocol.isActive) void this.reenterLiveRoom();
  }

  private _onPageHidden(): void {
    this._pageHidden = true;
    MiningGameSync.instance.suspendForPage();
    this._room.hide();
  }

  private _onPageShown(): void {
    this._resumePage();
    if (!this._room.isStarted || !this._protocol.isSettled) return;
    this._room.show();
    this._onRelationChanged();
  }

  private _resumePage(): void {
    this._pageHidden = false;
    MiningGameSync.instance.resumeAfterPage();
  }

  private _onRelationChanged(notice?: unknown): void {
    const roomId = textOf(notice, 'roomId', 'room_id');
    if (roomId && roomId !== String(dataCenter().mining.roomId)) return;
    this.stateMachine.refreshRelations();
    MiningBridge.requestDoubleEntry();
  }
}

/** Whether nobody has said yes or no. Without a host there is nobody to ask again. */
function isLost({ code }: JoinRoomResult): boolean {
  return MiningBridge.available && (code === JOIN_ROOM_CODE.FETCH_FAILED || code === JOIN_TIMED_OUT);
}

function idsIn(info: unknown) {
  return {
    roomId: textOf(info, 'roomId'),
    roomEpoch: textOf(info, 'roomEpoch'),
    attemptId: textOf(info, 'attemptId'),
  };
}

function onSpeaking(notice: unknown): void {
  const speaking = firstOf(notice, 'speaking', 'isSpeaking');
  const hasStopped = [false, 0, 'false', '0'].some((no) => no === speaking);
  dataCenter().mic.setSpeaking(toText(firstOf(notice, 'userId', 'memberId', 'member_id')), !hasStopped);
}
