import { unlessCancelled } from '#engine/scene/CancelledWork';
import { hostPresent } from '#framework/bridge/hostPresent';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { FetchedState } from '#framework/core/helpers/FetchedState';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { firstOf, textOf } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import {
  failedJoin,
  JOIN_ROOM_CODE,
  type JoinRoomResult,
  type JoinRoomSnapshot,
} from '#framework/room/join/JoinRoomResult';
import type { JoinRequest } from '#framework/room/join/RoomJoin';
import { RoomStay } from '#framework/room/RoomStay';
import { showWaitingSign } from '#framework/ui/showWaitingSign';
import { Toast } from '#framework/ui/Toast';
import { UILayer } from '#framework/ui/UILayer';
import { bindChat } from '#games/restaurant/chat/mapping/chatPushes';
import { roomIdOf } from '#games/restaurant/core/roomIdOf';
import { bindPutBug } from '#games/restaurant/host/bindPutBug';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { EWebGameEventBack, HostEvent } from '#games/restaurant/messages';
import { dataCenter } from '#games/restaurant/models';
import { restaurantLog } from '#games/restaurant/projectDef';
import { RestaurantBgmService } from '#games/restaurant/sound/RestaurantBgmService';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import { RestaurantJoinRoom } from './RestaurantJoinRoom';
import { ROOM_NEWS } from './RestaurantModel';
import { RestaurantNetHandler } from './RestaurantNetHandler';
import { RestaurantStateMachine } from './RestaurantStateMachine';
import { RESTAURANT_SESSION_REFRESHED } from './sessionEvents';

const { GAME_EVENT, SHOW_RTC_EFFECT, QZ_RESTAURANT_LEAVE_ROOM, QZ_RESTAURANT_REENTER_ROOM } =
  EWebGameEventBack;

/** How long after a failed join the host is asked again. */
const RETRY_MS = 3000;
/** A host that was too slow once gets more time, or it would be too slow for ever. */
const RETRY_TIMEOUT_MS = 30_000;

interface Join extends JoinRequest {
  /** The host's first answer, which decides whether the viewer is in. */
  answer?: JoinRoomResult;
  /** The game's own repeat of a failed join, of which the player was told. */
  isRetry?: boolean;
}

/** The viewer's presence in the room: joins it, leaves and enters again at the host's command, and switches the sound. */
export class RestaurantSessionService {
  static get instance(): RestaurantSessionService {
    return program.getInstance(RestaurantSessionService);
  }

  readonly stateMachine = new RestaurantStateMachine();
  private readonly _net = new RestaurantNetHandler(this.stateMachine);
  private readonly _room = new FetchedState(
    () => this._fetchRoom(),
    (room) => this._take(room),
    { isMissing: () => !dataCenter().restaurant.roomSnapshot, isRetried: true },
  );
  /** A join that isn't this one was overtaken: by another, or by leaving the room. */
  private _newestJoin: Join = {};
  private _started = false;
  private _nativeBound = false;
  /** Until the last room's screens are gone, what opens would be closed with them. */
  private _closing: Promise<unknown> = Promise.resolve();
  private _lastResult: JoinRoomResult | null = null;
  /** Takes the waiting sign away; null while there is none. */
  private _endWait: (() => void) | null = null;

  /** The last join that wasn't overtaken, also a failed one. */
  get lastResult(): JoinRoomResult | null {
    return this._lastResult;
  }

  ensureNativeRoomEventsBound(): void {
    if (this._nativeBound) return;
    this._nativeBound = true;
    const bus = GFM.EventMgr;
    bus.on(GAME_EVENT, (data) => this._obey(textOf(data, 'event', 'type')));
    for (const command of [QZ_RESTAURANT_LEAVE_ROOM, QZ_RESTAURANT_REENTER_ROOM])
      bus.on(command, () => this._obey(command));
    bus.on(SHOW_RTC_EFFECT, showSpeaker);
    RestaurantBridge.bind();
    bindChat();
    this._net.bind();
    dataCenter().restaurant.on(ROOM_NEWS, () => this._room.noteNews());
    bindPutBug();
  }

  /** The first join. If a re-enter has made it already, it is not made again. */
  async startAfterLaunch({ fetchServer = false } = {}): Promise<JoinRoomResult> {
    if (this._started) return this._lastResult ?? failedJoin('already started');
    this._started = true;
    RestaurantBgmService.instance.initialize();
    return this._join({ fetchServer }, 'startAfterLaunch');
  }

  refresh(fetchServer = true): Promise<JoinRoomResult> {
    return this._join({ fetchServer }, 'refresh');
  }

  async reenterLiveRoom(): Promise<void> {
    restaurantLog('[RestaurantSession] reenter_room', this._started);
    RoomStay.change();
    this._overtakeJoin();
    await RoomStay.during(Promise.all([this._closePopups(), App.instance.whenPlayerNamed()]));
    await this._showAfter(this._started ? this.refresh() : this.startAfterLaunch({ fetchServer: true }));
  }

  /** Leaves the room. */
  clearRoom(): void {
    const { chat, mic } = dataCenter();
    this._showWait(false);
    RestaurantBgmService.instance.setPlaybackAllowed(false);
    RestaurantSfx.instance.setPlaybackAllowed(false);
    RestaurantSfx.instance.stopAll();
    this._overtakeJoin();
    RestaurantBridge.clearRoomDisplayedLatch();
    void this._endStay();
    chat.reset();
    mic.setSelfMemberIdHint('');
    this._lastResult = null;
    this._started = false;
  }

  /** What was begun in the room ends, and the models forget it. Settles once its screens are gone. */
  private async _endStay(): Promise<void> {
    const { layout } = dataCenter();
    RoomStay.change();
    layout.reset();
    const closing = this._closePopups();
    this.stateMachine.clear();
    await closing;
    // A screen that closes may put back the layout that it found.
    layout.reset();
  }

  private _closePopups(): Promise<unknown> {
    this._closing = Promise.all([this._closing, closePopups()]);
    return this._closing;
  }

  private _obey(command: string): void {
    switch (command) {
      case QZ_RESTAURANT_LEAVE_ROOM:
        this.clearRoom();
        break;
      case QZ_RESTAURANT_REENTER_ROOM:
        this.reenterLiveRoom().catch(
          unlessCancelled((error) =>
            console.error('[RestaurantSession] reenter_room failed', maskCredentials(error)),
          ),
        );
        break;
      case HostEvent.qz_restaurant_start_bgm:
      case HostEvent.qz_restaurant_stop_bgm:
        RestaurantBgmService.instance.setPlaybackAllowed(command === HostEvent.qz_restaurant_start_bgm);
        break;
      case HostEvent.qz_restaurant_start_sfx:
      case HostEvent.qz_restaurant_stop_sfx:
        RestaurantSfx.instance.setPlaybackAllowed(command === HostEvent.qz_restaurant_start_sfx);
    }
  }

  private _overtakeJoin(join: Join = {}): void {
    this._room.forget();
    this._newestJoin = join;
  }

  private async _join(join: Join, reason: string): Promise<JoinRoomResult> {
    this.ensureNativeRoomEventsBound();
    this._overtakeJoin(join);
    const isJoined = await this._room.refresh();
    const result = join.answer!;
    if (!this._isNewest(join)) return result;
    this._lastResult = result;
    this._report(result, reason, isJoined);
    // Only a room that was joined is asked for again by itself.
    if (!isJoined) this._room.forget();
    else dataCenter().layout.reset();
    const isRetried = willRetry(result);
    this._showWait(isRetried && !dataCenter().restaurant.roomSnapshot);
    if (isRetried) void this._tryAgain(join);
    return result;
  }

  /** One sign for all attempts: the request of one that was overtaken may stay unanswered long after the room is there. */
  private _showWait(isWaiting: boolean): void {
    if (isWaiting === (this._endWait !== null)) return;
    this._endWait?.();
    this._endWait = null;
    if (!isWaiting) return;
    const ended = new Promise<void>((resolve) => {
      this._endWait = resolve;
    });
    showWaitingSign(ended);
  }

  /** Without this, the kitchen would stay empty, or another room's, until the host enters the room again. */
  private async _tryAgain({ isRetry }: Join): Promise<void> {
    if (!isRetry) Toast.showOnce('网络异常，正在重新进入房间');
    await RoomStay.during(new Promise((resolve) => setTimeout(resolve, RETRY_MS)));
    const join = { fetchServer: true, timeoutMs: RETRY_TIMEOUT_MS, isRetry: true };
    await this._showAfter(this._join(join, 'refresh'));
  }

  /** Has the shell begin anew after the join that has just been started, unless that is overtaken. */
  private async _showAfter(joined: Promise<JoinRoomResult>): Promise<void> {
    const join = this._newestJoin;
    const result = await joined;
    // Beginning anew empties the kitchen, so a repeat that has failed too leaves it as it is.
    if (!this._isNewest(join) || (join.isRetry && willRetry(result))) return;
    NativeUiGuard.resync();
    GFM.EventMgr.emit(RESTAURANT_SESSION_REFRESHED);
  }

  private _isNewest(join: Join): boolean {
    return App.isRunning && join === this._newestJoin;
  }

  private async _fetchRoom(): Promise<JoinRoomSnapshot | null> {
    const join = this._newestJoin;
    const answer = await RestaurantJoinRoom.fetch(join);
    const isFirst = !join.answer;
    join.answer ??= answer;
    // If it is asked again, the host's own copy won't do.
    join.fetchServer = true;
    const { code, data } = answer;
    if (code !== JOIN_ROOM_CODE.OK || !data || !this._isNewest(join)) return null;
    const { chat, restaurant } = dataCenter();
    // Right now, since the host may send the chat's first page next.
    if (isFirst) chat.reset();
    const former = restaurant.roomSnapshot;
    // The host has changed rooms without a leave, and the player may have begun something in the former meanwhile.
    if (former && roomIdOf(former) !== roomIdOf(data.room)) await this._endStay();
    return this._isNewest(join) ? data : null;
  }

  private _take(room: JoinRoomSnapshot): void {
    this.stateMachine.applyJoinSnapshot(room);
    dataCenter().mic.setSelfMemberIdHint(room.self_member_id);
  }

  private _report(
    { code, msg, fromServer, degraded }: JoinRoomResult,
    reason: string,
    isJoined: boolean,
  ): void {
    restaurantLog('[RestaurantSession] join_room', { reason, code, fromServer, degraded });
    const report = { code: String(code), reason };
    if (!isJoined) {
      console.warn('[RestaurantSession] join_room 未拿到有效快照', maskCredentials(msg));
      RestaurantBridge.reportSls('join_room', { ok: '0', ...report });
      return;
    }
    const source = { from_server: fromServer ? '1' : '0', degraded: degraded ? '1' : '0' };
    RestaurantBridge.reportSls('join_room', { ok: '1', ...report, ...source });
  }
}

const willRetry = ({ code }: JoinRoomResult) => code === JOIN_ROOM_CODE.FETCH_FAILED && hostPresent();

function showSpeaker(message: unknown): void {
  const { restaurant, mic } = dataCenter();
  if (restaurant.selfMemberId) mic.setSelfMemberIdHint(restaurant.selfMemberId);
  mic.applyRtcSpeak(firstOf(message, 'userId', 'memberId', 'uid'));
}

/** Closes all but the shell. A screen that fails to close is gone all the same, so the rest follow. */
async function closePopups(): Promise<void> {
  const { uiManager } = App.instance;
  for (let tries = uiManager.getStackDepth(); tries >= 0; tries--) {
    try {
      return await uiManager.closeAboveLayer(UILayer.Scene);
    } catch (error) {
      console.error('[RestaurantSession] close popup failed', maskCredentials(error));
    }
  }
}
