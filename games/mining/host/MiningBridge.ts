/*
 * Sends the room's requests to the host and reads back the entries the host has told. Requests
 * return no answer: it comes later as a message to `HostEvents`, whose instance holds all the
 * state read here. `bind` therefore has to run before answers can be heard. Some requests go out
 * regardless, while others are dropped silently without a host.
 */
import { hostPresent } from '#framework/bridge/hostPresent';
import type { GameMessage } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import { EWebGameEvent, MiningMessage } from '#games/mining/messages';
import { dataCenter } from '#games/mining/models';
import { miningLog } from '#games/mining/projectDef';
import { HostEvents, type RoomMessageGuard } from './HostEvents';
import type { DoubleEntryInfo } from './MiningDoubleEntry';
import type { RoomEntries, RoomEntryKind } from './MiningRoomEntries';

const events = () => GFM.getInstance(HostEvents);
/**
 * As text, because the entries keep their room id as text and are compared with `===`.
 */
const currentRoom = () => String(dataCenter().mining.roomId);

function send(event: GameMessage, data: object = {}): void {
  GFM.NativeWebBridge.sendGameEvent(event, data);
}

/** For requests that are part of normal running, whose warning would fill the log of a game without a host. */
function sendIfHosted(event: GameMessage, data: object): void {
  if (MiningBridge.available) send(event, data);
}

/**
 * An entry left from another room reads as null even if nobody has cleared it.
 */
const ofThisRoom = <T extends { roomId: string }>(entry: T | null) =>
  entry?.roomId === currentRoom() ? entry : null;

/** All that the room asks of its host, and the side entries as the host last told them. */
export const MiningBridge = {
  get available(): boolean {
    return hostPresent('usable');
  },

  get doubleEntry(): DoubleEntryInfo | null {
    return ofThisRoom(events().doubleEntry);
  },

  get roomEntries(): RoomEntries | null {
    return ofThisRoom(events().roomEntries);
  },

  /** Listens to the host for the rest of the program. */
  bind(): void {
    // A second round of listeners would handle every host message twice.
    if (events().isBound) return;
    // The listeners come first, so that chat sent in answer to the subscription finds them in
    // place.
    events().bind();
    MiningBridge.subscribeRoomChat();
  },

  setRoomMessageGuard(guard: RoomMessageGuard): void {
    events().guard = guard;
  },

  // The match.

  /** False if the input can't be sent. */
  sendRealtimeInput(routeGameId: number | string, logicId: number | string, bytes?: Uint8Array): boolean {
    // Read once, so that the check and the log line below agree.
    const { available } = MiningBridge;
    const route = toNumber(routeGameId);
    // The route may come as text, so it is made a number before the check; 0 and below count as no
    // route.
    if (!available || route <= 0 || !bytes?.length) {
      miningLog('[MiningBridge] realtime_input skipped', { available, route, size: bytes?.length ?? 0 });
      return false;
    }
    const input = { routeGameId: route, logicId: toNumber(logicId), payload: bytesToBase64(bytes) };
    send(EWebGameEvent.QZ_MINING_REALTIME_INPUT, input);
    return true;
  },
  // Called without an argument it reports ready; `ready(false)` takes that back.
  ready: (ready = true) => sendIfHosted(EWebGameEvent.QZ_MINING_READY, { ready }),
  reportPlaying: (playing: boolean) => sendIfHosted(EWebGameEvent.QZ_MINING_PLAYING, { playing }),
  // The default room is worked out at each call, so it is the one the game is in at that moment.
  openNoTicketDialog: (roomId: number | string = currentRoom()) =>
    sendIfHosted(EWebGameEvent.OPEN_NO_TICKET_DIALOG, { roomId: String(roomId) }),

  // The seats. `vantorApplied` says that the game has told the server itself.

  upMic: (seat: { micNum: number; vantorApplied?: boolean; action?: 'apply' | 'jump' | 'recover' }) =>
    send(EWebGameEvent.QZ_MINING_UP_MIC, seat),
  // Without a seat, `send` puts an empty object in its place.
  leaveMic: (seat?: { vantorApplied?: boolean }) => send(EWebGameEvent.QZ_MINING_LEAVE_MIC, seat),
  toggleMic: () => send(EWebGameEvent.QZ_MINING_TOGGLE_MIC),
  /** Only for another member on one of the seats 2 to 6. */
  openMicRelation(micNum: number): void {
    const { mic, mining } = dataCenter();
    const uid = mic.occupantAt(micNum)?.encId;
    // The range alone would let 2.5 through; the occupant's id is what rules it out, along with
    // empty seats.
    if (uid && micNum >= 2 && micNum <= 6 && micNum !== mic.selfMicNum)
      sendIfHosted(MiningMessage.PL_OpenMicRelation, { micNum, uid, roomId: mining.roomId });
  },
  // This and the summon requests below go out without asking whether there is a host.
  requestFindGuestState: () => send(MiningMessage.PL_MiningFindGuestState),
  findGuest: (micNum: number) => send(MiningMessage.PL_MiningFindGuest, { micNum }),
  requestSummonInfo: () => send(MiningMessage.PL_GameSummonInfo),
  openSummon: (micNum: number) => send(MiningMessage.PL_OpenGameSummon, { micNum }),
  summonExpose: () => send(MiningMessage.PL_GameSummonExpose),
  summonTimeout: () => send(MiningMessage.PL_GameSummonTimeout),

  // The entries at the room's side.

  requestDoubleEntry(): void {
    // In no room there is nothing to ask for, and the count of requests stays as it is.
    if (!MiningBridge.available || dataCenter().mining.roomId <= 0) return;
    // Raised before sending, so that even an immediate answer matches. Answers to earlier requests
    // stop counting: after two calls only number 2 is taken.
    events().doubleRequest += 1;
    send(MiningMessage.PL_RoomDoubleEntry, {
      roomId: currentRoom(),
      kind: 'mining',
      requestId: events().doubleRequest,
    });
  },
  openDoubleEntry(): void {
    // Read through the getter, so an entry of a room since left can't be opened.
    const entry = MiningBridge.doubleEntry;
    if (entry) sendIfHosted(MiningMessage.PL_OpenRoomDoubleEntry, { roomId: entry.roomId, kind: entry.kind });
  },
  // Unlike the double entry, this carries no request number; the answer is matched by its room
  // alone.
  requestRoomEntries: () => sendIfHosted(MiningMessage.PL_RoomSideEntries, { roomId: currentRoom() }),
  /** `id` is that of the banner, or the mentor entry's target. */
  openRoomEntry: (kind: RoomEntryKind, id = '') =>
    sendIfHosted(MiningMessage.PL_RoomSideEntryClick, { roomId: currentRoom(), kind, id }),
  // Also makes a pending double entry answer stale, and tells listeners even if there was nothing
  // to clear.
  clearRoomEntries: () => events().clearRoomEntries(),

  // The chat. `nativeId` is the host's id of a message.

  subscribeRoomChat: () => sendIfHosted(MiningMessage.PL_SubscribeRoomChat, { enabled: true }),
  /** A reply gives its `quote` in `extra`. */
  openInput: (mode = 'text', extra: Fields = {}) =>
    send(EWebGameEvent.QZ_MINING_OPEN_INPUT, { ...extra, mode }),
  openChat: () => send(EWebGameEvent.QZ_MINING_OPEN_CHAT),
  // Both ids are required here; an empty room isn't replaced by the current one as in
  // `chatAction`.
  requestChatBubble(nativeId: string, roomId: string, width: number, height: number): void {
    if (nativeId && roomId)
      sendIfHosted(MiningMessage.PL_RoomChatBubble, { nativeId, roomId, width, height });
  },
  openChatMember(nativeId: string, roomId: string): void {
    if (nativeId && roomId) sendIfHosted(MiningMessage.PL_OpenChatMember, { nativeId, roomId });
  },
  previewChatImage: (url: string) => sendIfHosted(MiningMessage.PL_PreviewChatImage, { url }),
  retryChat: (localMsgId: string) => sendIfHosted(MiningMessage.PL_RetryChatMessage, { localMsgId }),
  // An empty `roomId` means the current room, but without a message id or an action nothing is
  // sent.
  chatAction(nativeId: string, action: string, roomId = ''): void {
    if (nativeId && action)
      sendIfHosted(MiningMessage.PL_RoomChatAction, { nativeId, action, roomId: roomId || currentRoom() });
  },

  // The host's own pages.

  openGift: () => send(EWebGameEvent.QZ_MINING_OPEN_GIFT),
  openMember: (member?: { memberId?: string; nickname?: string }) =>
    send(EWebGameEvent.QZ_MINING_OPEN_MEMBER, member),
  openMemberList: () => send(EWebGameEvent.QZ_MINING_OPEN_MEMBER_LIST),
  openFamilyInfo: () => send(EWebGameEvent.QZ_MINING_OPEN_FAMILY_INFO),
  openShare: () => send(EWebGameEvent.QZ_MINING_OPEN_SHARE),
  openTopMenu: () => send(EWebGameEvent.QZ_MINING_OPEN_TOP_MENU),
  changeRoomType: () => send(EWebGameEvent.QZ_MINING_CHANGE_ROOM_TYPE, { from: 'mining' }),
  exitGame: () => send(EWebGameEvent.EXIT_GAME),
};
