import type { GameMessage } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { type Fields, toNumber, toText } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { RoomStay } from '#framework/room/RoomStay';
import { RestaurantMicApi } from '#games/restaurant/api/RestaurantMicApi';
import { EWebGameEvent } from '#games/restaurant/messages';
import { isMicCookType } from '#games/restaurant/mic/MicCookType';
import { dataCenter } from '#games/restaurant/models';
import { HostSignals, type HubActionListener, type RedPacketListener } from './HostSignals';
import { nextBridgeSeq } from './nextBridgeSeq';
import { normalizeRoute } from './normalizeRoute';
import { logOlderChatRequest } from './olderChatDiagnostic';

export type { RedPacketSync } from './HostSignals';

export interface UpMicRequest {
  /** See `MicCookType`. */
  micCookType: number | string;
  /** Without it, the server picks a seat of that type. */
  micNum?: number | string;
}

/** The chat line that the viewer answers. */
export interface OpenInputQuote {
  msgId: string;
  senderId: string;
  senderNickname: string;
  metaType: string;
  preview: string;
}

/** Stands where a name would in a mention of all members. */
const EVERYONE = '所有人';

/** They listen from their first use on. */
const signals = () => program.getInstance(HostSignals);

function send(event: GameMessage, data: Fields = {}, requestId?: string): void {
  signals();
  GFM.NativeWebBridge.sendGameEvent(event, data, requestId);
}

/** Tells the host of a change of seats, unless it is in another room by then: it would open the microphone there. */
async function sendOnceDone(change: Promise<boolean>, event: GameMessage, data: Fields): Promise<void> {
  const stay = RoomStay.current;
  if ((await change) && !stay.isOver) send(event, { ...data, vantorApplied: true });
}

function report(event: GameMessage, key: string, value?: Fields): void {
  if (key) send(event, { key, value });
}

/** The screens' road to the host: what they ask of it, and what they want to hear from it. */
export const RestaurantBridge = {
  bind: (): void => void signals(),

  openChat: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_CHAT),
  openGift: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_GIFT),
  toggleMic: () => send(EWebGameEvent.QZ_RESTAURANT_TOGGLE_MIC),
  toggleSpeaker: () => send(EWebGameEvent.QZ_RESTAURANT_TOGGLE_SPEAKER),
  openFamilyInfo: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_FAMILY_INFO),
  openFamilyHome: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_FAMILY_HOME),
  goMyFamily: () => send(EWebGameEvent.QZ_RESTAURANT_GO_MY_FAMILY),
  openShare: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_SHARE),
  openTopMenu: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_TOP_MENU),
  openMemberList: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_MEMBER_LIST),
  openRedPacket: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_RED_PACKET),
  openHub: () => send(EWebGameEvent.QZ_RESTAURANT_OPEN_HUB),

  /** The host answers with chat lines. */
  openInput(
    mode: 'text' | 'image' = 'text',
    atName?: string,
    quote?: OpenInputQuote,
    atUid?: string,
    atMemberId?: string,
  ): void {
    const data = {
      mode,
      atName: atName || undefined,
      atUid: toText(atUid) || undefined,
      atMemberId: toText(atMemberId) || undefined,
      quote: quote && {
        msg_id: quote.msgId,
        sender_id: quote.senderId,
        sender_nickname: quote.senderNickname,
        meta_type: quote.metaType,
        preview: quote.preview,
      },
    };
    send(EWebGameEvent.QZ_RESTAURANT_OPEN_INPUT, data, `oi_${Date.now()}_${nextBridgeSeq()}`);
  },

  /** Asks once for the page at the chat's cursor. `gesture` only goes into the log. */
  loadOlderChat(beforeId: string, gesture = 0): void {
    const { chat } = dataCenter();
    if (chat.loadingOlder || chat.olderCursor !== beforeId) return;
    chat.loadingOlder = true;
    logOlderChatRequest(beforeId, gesture);
    send(EWebGameEvent.QZ_RESTAURANT_LOAD_OLDER_CHAT, { beforeId });
  },

  openWebView(address: string, showTitleBar = false): void {
    const url = toText(address);
    if (url) send(EWebGameEvent.QZ_RESTAURANT_OPEN_WEBVIEW, { url, show_title_bar: showTitleBar });
    else console.warn('[RestaurantBridge] openWebView empty url');
  },

  openMemberProfile(member: { memberId?: number | string; nickname?: string }): void {
    const rawId = toText(member.memberId);
    if (!rawId) {
      console.warn('[profile-self] openMemberProfile abort: empty memberId');
      return;
    }
    const { restaurant } = dataCenter();
    // The host knows the viewer's own page only by the encrypted id.
    const forcedSelf = restaurant.selfUid !== '' && restaurant.isSelf(rawId);
    const memberId = forcedSelf ? restaurant.selfUid : rawId;
    const name = toText(member.nickname);
    const nickname = name && name !== EVERYONE ? name : undefined;
    console.warn('[profile-self] openMemberProfile → native', {
      selfMid: restaurant.selfMemberId,
      forcedSelf,
      nickname,
    });
    send(EWebGameEvent.QZ_RESTAURANT_OPEN_MEMBER, { memberId, nickname });
  },

  /** Takes a seat on the server and then tells the host. A refusal is shown as a toast. Never rejects. */
  async upMic(request: UpMicRequest): Promise<void> {
    if (!isMicCookType(request.micCookType)) {
      console.warn('[RestaurantBridge] up_mic invalid micCookType', request);
      return;
    }
    const micCookType = toNumber(request.micCookType);
    const micNum = toNumber(request.micNum) > 0 ? toNumber(request.micNum) : undefined;
    const { restaurant, mic } = dataCenter();
    const { roomId, selfUid, selfMemberId } = restaurant;
    const action = micNum && mic.findSelfSeat(selfUid, selfMemberId) ? 'jump' : 'apply';
    const change =
      action === 'jump'
        ? RestaurantMicApi.jumpAndToast({ roomId, micNum })
        : RestaurantMicApi.applyAndToast({ roomId, micCookType, micNum });
    await sendOnceDone(change, EWebGameEvent.QZ_RESTAURANT_UP_MIC, { micCookType, micNum, action });
  },

  /** Takes a member off the mic, by default the viewer, and then tells the host. Never rejects. */
  async leaveMic({ targetId }: { targetId?: string } = {}): Promise<void> {
    const { roomId } = dataCenter().restaurant;
    const change = RestaurantMicApi.leaveAndToast({ roomId, targetId });
    await sendOnceDone(change, EWebGameEvent.QZ_RESTAURANT_LEAVE_MIC, {});
  },

  setCookingPanelVisible(visible: boolean): void {
    send(EWebGameEvent.QZ_RESTAURANT_COOKING_PANEL, { visible });
    RestaurantBridge.reportSls('cooking_panel', { visible: visible ? '1' : '0' });
  },

  /** A line for the host's operational log. */
  reportSls: (key: string, value?: Fields) => report(EWebGameEvent.QZ_RESTAURANT_SLS, key, value),
  /** An event for the host's analytics. */
  reportSensors: (key: string, value?: Fields) =>
    report(EWebGameEvent.QZ_RESTAURANT_DATA_STATICS, key, value),

  navigate(route: string): void {
    const jump_route = normalizeRoute(route);
    if (jump_route) send(EWebGameEvent.NAVIGATE, { jump_route });
  },

  openFamilyShop(): void {
    const { roomId } = dataCenter().restaurant;
    RestaurantBridge.navigate(roomId > 0 ? `/family/shop?room_id=${roomId}` : '/family/shop');
  },

  goFishingRecommend(): void {
    RestaurantBridge.navigate('/varno/fishing/recommend');
  },

  isSelfSender: (id: unknown): boolean => dataCenter().restaurant.isSelf(id),
  selfEncUid: (): string => dataCenter().restaurant.selfUid,

  /** Whether the host has said that the room is on display, and nobody has acted on it yet. */
  hasRoomDisplayedLatch: (): boolean => signals().roomDisplayedLatch,

  consumeRoomDisplayedLatch(): boolean {
    const wasSet = signals().roomDisplayedLatch;
    RestaurantBridge.clearRoomDisplayedLatch();
    return wasSet;
  },

  clearRoomDisplayedLatch(): void {
    signals().roomDisplayedLatch = false;
  },

  /** Hears the last state at once. */
  onRedPacketSync: (listener: RedPacketListener): void => signals().addRedPacketListener(listener),
  offRedPacketSync: (listener: RedPacketListener): void => void signals().redPacketListeners.delete(listener),
  onHubAction: (listener: HubActionListener): void => void signals().hubActionListeners.add(listener),
  offHubAction: (listener: HubActionListener): void => void signals().hubActionListeners.delete(listener),
  /** Hears at once of an invitation that came while nobody listened. */
  onInviteCook: (listener: () => void): void => signals().addInviteCookListener(listener),
  offInviteCook: (listener: () => void): void => void signals().inviteCookListeners.delete(listener),
};
