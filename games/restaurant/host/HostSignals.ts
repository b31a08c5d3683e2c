import { ApiUtil } from '#framework/bridge/ApiUtil';
import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { type Fields, firstOf, numberOf, textOf, toId, withoutGaps } from '#framework/core/helpers/record';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { roomIdOf } from '#games/restaurant/core/roomIdOf';
import { EWebGameEventBack } from '#games/restaurant/messages';
import { dataCenter } from '#games/restaurant/models';
import { restaurantLog } from '#games/restaurant/projectDef';
import { isEmptyPatch, roomTopPatch } from '#games/restaurant/session/roomPatches';
import { RESTAURANT_ROOM_DISPLAYED } from '#games/restaurant/session/sessionEvents';
import { hostPayload } from './hostPayload';

/** The state of the host's red packet. */
export interface RedPacketSync {
  /** "idle", "limit", "running", "pause" or "resume"; anything else means "hidden". */
  action: string;
  /** The ring's angle, 0 to 360. */
  progress?: number;
  /** The whole countdown. */
  totalSec?: number;
}

/** The red packet's figures aren't read from texts. */
const numberOnly = (value: unknown) => (typeof value === 'number' ? value : undefined);

export type RedPacketListener = (sync: RedPacketSync) => void;
export type HubActionListener = (action: string, payload: Fields) => void;

/**
 * What the host says unasked, apart from the chat and the session's commands. It may speak before the shell listens,
 * so the room's display, the red packet's state and one invitation are kept. Screens use it through `RestaurantBridge`.
 */
export class HostSignals {
  roomDisplayedLatch = false;
  readonly redPacketListeners = new Set<RedPacketListener>();
  readonly hubActionListeners = new Set<HubActionListener>();
  readonly inviteCookListeners = new Set<() => void>();
  private _lastRedPacketSync: RedPacketSync | null = null;
  private _pendingInviteCook = false;

  constructor() {
    const bus = GFM.EventMgr;
    bus.on(EWebGameEventBack.QZ_RESTAURANT_KEYBOARD_INSET, onKeyboardInset);
    bus.on(EWebGameEventBack.QZ_RESTAURANT_INVITE_ARRIVE, this._onInviteArrive, this);
    bus.on(EWebGameEventBack.QZ_RESTAURANT_HUB_ACTION, this._onHubAction, this);
    bus.on(EWebGameEventBack.QZ_RESTAURANT_UP_MIC_BACK, onUpMicBack);
    bus.on(EWebGameEventBack.QZ_RESTAURANT_RED_PACKET_SYNC, this._onRedPacketSync, this);
    bus.on(EWebGameEventBack.QZ_RESTAURANT_ROOM_TOP_SYNC, onRoomTopSync);
    bus.on(EWebGameEventBack.GAME_EVENT, this._onGcGameEvent, this);
    console.log('[RestaurantBridge] bound');
  }

  addRedPacketListener(listener: RedPacketListener): void {
    this.redPacketListeners.add(listener);
    if (this._lastRedPacketSync) listener(this._lastRedPacketSync);
  }

  addInviteCookListener(listener: () => void): void {
    this.inviteCookListeners.add(listener);
    if (!this._pendingInviteCook) return;
    this._pendingInviteCook = false;
    listener();
  }

  private _onGcGameEvent(message: unknown): void {
    if (textOf(message, 'event', 'type') !== EWebGameEventBack.QZ_RESTAURANT_ROOM_DISPLAYED) return;
    this.roomDisplayedLatch = true;
    GFM.EventMgr.emit(RESTAURANT_ROOM_DISPLAYED);
  }

  private _onRedPacketSync(message: unknown): void {
    const payload = hostPayload(message);
    this._lastRedPacketSync = withoutGaps({
      action: textOf(payload, 'action') || 'hidden',
      progress: numberOnly(payload?.progress),
      totalSec: numberOnly(payload?.totalSec),
    });
    restaurantLog('[RestaurantBridge] red_packet_sync', this._lastRedPacketSync);
    callEach('red_packet_sync', this.redPacketListeners, this._lastRedPacketSync);
  }

  private _onHubAction(message: unknown): void {
    const payload = hostPayload(message) ?? {};
    const action = textOf(payload, 'action');
    if (action) callEach('hub_action', this.hubActionListeners, action, payload);
    else console.warn('[RestaurantBridge] hub_action empty', maskCredentials(message));
  }

  private _onInviteArrive(): void {
    this._pendingInviteCook = this.inviteCookListeners.size === 0;
    callEach('invite_cook', this.inviteCookListeners);
  }
}

/** A listener that fails doesn't keep the others from hearing. */
function callEach<Args extends unknown[]>(
  name: string,
  all: Set<(...args: Args) => void>,
  ...args: Args
): void {
  for (const listener of [...all]) {
    try {
      listener(...args);
    } catch (error) {
      console.error(`[RestaurantBridge] ${name} listener fail`, maskCredentials(error));
    }
  }
}

function onKeyboardInset(message: unknown): void {
  const payload = hostPayload(message);
  const heightPx = numberOf(payload, ['heightPx', 'height']);
  const viewHeightPx = numberOf(payload, ['viewHeightPx', 'viewH']);
  const inset = LayoutMetrics.nativePxToDesign(heightPx, viewHeightPx);
  const visH = LayoutMetrics.visibleHeight;
  console.log('[RestaurantBridge] keyboard_inset', { heightPx, viewHeightPx, inset, visH });
  dataCenter().layout.setKeyboardInset(inset);
}

/** Only a refusal matters: the seats follow the room's pushes. */
function onUpMicBack(message: unknown): void {
  const answer = firstOf(message, 'data') ?? message;
  if (answer) ApiUtil.checkResp(answer);
}

function onRoomTopSync(message: unknown): void {
  const { restaurant } = dataCenter();
  const room = restaurant.roomSnapshot;
  const sync = hostPayload(message);
  if (!room || !sync) return;
  const [pushedId, ownId] = [toId(sync.id), roomIdOf(room)];
  // The host has moved to another room without saying so.
  if (pushedId && !['', '-1', pushedId].includes(ownId)) {
    GFM.EventMgr.emit(EWebGameEventBack.QZ_RESTAURANT_REENTER_ROOM);
    return;
  }
  const patch = roomTopPatch(room, sync);
  if (isEmptyPatch(patch)) return;
  restaurant.replaceRoom({ ...room, ...patch });
  restaurantLog('[RestaurantBridge] room_top_sync', patch);
}
