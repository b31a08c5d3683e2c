import { NO_TICKETS_PUSH, TICKETS_PUSH } from '#apps/host/server/mining/ticketsPush';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { recordOf, textOf } from '#framework/core/helpers/record';
import { isPlayerSeat } from '#games/mining/room/mic/seatNumbers';
import { eventsOf, gameEvent, type MessagesFile, noted, relayed } from './messages';
import { chatReplies, giftLine, readable } from './mining/chatLines';
import { guestReplies } from './mining/guestReplies';
import { realtimeReplies, stamped } from './mining/realtime';
import { relationReplies } from './mining/relationSheets';
import { sideEntries, sideEntryReplies } from './mining/sideEntries';
import { svgaReplies } from './mining/svgaFiles';
import { noTicketSheet, ticketChoice } from './mining/ticketSheet';
import { wish } from './mining/wish';
import type { HostRoom } from './room/HostRoom';
import { companionActions, companionSwitches, inRoom, joinRoom, roomReplies } from './room/roomReplies';
import { icon } from './sheets/menuSheet';
import { namePage } from './sheets/pageSheet';
import { wishing } from './wishing';

const events = eventsOf('qz_mining_');
const soundOn = events('start_bgm', 'start_sfx');
/**
 * Used both as the dialect's request to leave and as a notice that a tester can send.
 */
const exitGame = { type: 'GC_ExitGame', data: {} };

/**
 * Numbers go out as strings, and the epoch serves twice: room 12 in epoch 4 gives roomId "12",
 * roomEpoch "4" and attemptId "4".
 */
const control = (name: string, { id, epoch }: HostRoom) =>
  gameEvent(`qz_mining_${name}`, {
    info: { roomId: String(id), roomEpoch: String(epoch), attemptId: String(epoch) },
  });

export const dialect: MessagesFile['dialect'] = {
  roomId: ROOM_IDS.mining,
  // A function, unlike the fixed lists for minimising and restoring, because the room's id and
  // epoch must be read at the moment of entry.
  onEnter: (room) => [control('reenter_room', room)],
  onLeave: (room) => [control('leave_room', room)],
  onMinimise: [gameEvent('hide_game'), ...events('stop_bgm', 'stop_sfx')],
  onRestore: [gameEvent('show_game'), ...soundOn],
  leaveRequest: exitGame,
  chatUpsert: 'GC_ChatUpsert',
  keyboardInset: 'GC_KeyboardInset',
  // A message takes the place of the push, null is given where a sheet deals with it, and
  // undefined means that this game has no wording of its own for it.
  translate(push, room) {
    switch (push.msgType) {
      case 'QZ_MINING_REALTIME':
        return relayed(stamped(push));
      case 'CHAT_MESSAGES':
        // The readable chatMsg has to follow the spread, or the raw one would overwrite it.
        return relayed({ ...push, chatMsg: readable(recordOf(push, 'chatMsg'), room) });
      case 'SEND_GIFT_BROADCAST': {
        const sent = recordOf(push, 'gift_send');
        return { type: 'GC_ChatUpsert', data: giftLine(sent.msg_id, sent, room) };
      }
      case TICKETS_PUSH:
        // Names the asset and the room but no amount.
        return { type: 'GC_AssetsChange', data: { asset: 'entry_ticket', roomId: String(room.id) } };
      case NO_TICKETS_PUSH:
        // If a sheet is already shown, it stays and the push has no further effect, so repeated
        // pushes don't reopen the dialog.
        if (!room.sheets.shown) room.sheets.show(noTicketSheet(room));
        return null;
      default:
        return undefined;
    }
  },
  menuChoices: (room) => [
    ticketChoice(room),
    {
      label: '换个房间',
      picture: icon('hammer'),
      act() {
        // Switches between two rooms: from the mining room to the other one, and from anywhere
        // else to the mining room. The id is read when go runs, not when the menu is built.
        const go = () => room.enter(room.id === ROOM_IDS.mining ? ROOM_IDS.otherMining : ROOM_IDS.mining);
        // A seated player has to give up the seat first, so go is handed to unseat; without a seat
        // it runs at once.
        return room.me ? room.unseat(room.me, go) : go();
      },
    },
  ],
  cardChoices(room, member) {
    // The seat is read before unseat can change the member, so the wish still names the place that
    // the companion had.
    const { isCompanion, seat } = member;
    const takeOver = () => room.unseat(member, () => wish(room, 'seat', { seat }));
    return isCompanion && isPlayerSeat(seat) ? [{ label: '换我来', act: room.sheets.closing(takeOver) }] : [];
  },
  // Checking the seat first spares a request for those who only watch. Any answer but true counts
  // as not needed.
  isNeeded: async (room, { seat }) =>
    isPlayerSeat(seat) && (await room.ask('/stand-in/mining/playing')) === true,
};

/**
 * Later entries win over earlier ones with the same key, so the position of the spreads matters.
 * The host also merges this object over the shared replies, so a type listed here replaces the
 * shared answer.
 */
export const replies: MessagesFile['replies'] = {
  PL_MiningRoomSessionProtocolReady: inRoom((room) => room.enter()),
  qz_join_room: joinRoom('qz_join_room_back'),
  // Every entry silences the game until it is told otherwise.
  PL_MiningRoomReady: (data) => (data.success ? soundOn : undefined),
  PL_ExitGame: inRoom((room) => room.leave()),
  DaDuzaru_AndroidBackResult: inRoom(
    (room, data) => data.handled === false && room.me && room.unseat(room.me, () => room.leave()),
  ),
  PL_RetryChatMessage: inRoom((room, data) => room.chat.retry(textOf(data, 'localMsgId'))),
  PL_OpenInput: roomReplies.type,
  PL_OpenChat: roomReplies.type,
  PL_OpenMember: roomReplies.card,
  PL_OpenMemberList: roomReplies.members,
  PL_OpenGift: roomReplies.gifts,
  PL_OpenTopMenu: roomReplies.menu,
  PL_ToggleMic: roomReplies.mic,
  PL_ToggleSpeaker: roomReplies.speaker,
  PL_OpenWebView: namePage('网页'),
  PL_OpenFamilyInfo: namePage('家族资料'),
  PL_OpenFamilyHome: namePage('家族主页'),
  PL_OpenShare: namePage('分享'),
  PL_PreviewChatImage: namePage('查看图片'),
  PL_OpenNoTicketDialog: inRoom((room) => room.sheets.show(noTicketSheet(room))),
  qz_change_room_type: namePage('切换玩法'),
  ...chatReplies,
  ...guestReplies,
  ...realtimeReplies,
  ...relationReplies,
  ...sideEntryReplies,
  ...svgaReplies,
  // Who may ask whom to be their mentor goes by the seats.
  qz_mining_up_mic: (_, host) => sideEntries(host),
  ...noted('qz_mining_leave_mic', 'qz_mining_playing', 'qz_mining_ready'),
};

/**
 * Each call below only prepares an action when the module loads; the wish is sent when a tester
 * picks it.
 */
const mining = wishing('mining');

/**
 * Running out of tickets is done by adding -9,007,199,254,740,991, so the action needn't ask how
 * many there are.
 */
export const actions: MessagesFile['actions'] = {
  'My partner': {
    'is a stranger': mining('bond', { bond: 'stranger' }),
    'is a friend': mining('bond', { bond: 'friend' }),
    'is my CP': mining('bond', { bond: 'couple' }),
    'walks out': mining('partner_leaves'),
  },
  'The match': {
    'ends this stage': mining('end'),
    'is closed by the owner': mining('fault', { fault: 'HOST_CLOSED' }),
    'is refused its start': mining('fault', { fault: 'START_REJECTED' }),
    'breaks with the server': mining('fault', { fault: 'PLATFORM_FAULT' }),
  },
  'For me': {
    'the tickets run out': mining('tickets', { add: -Number.MAX_SAFE_INTEGER }),
    'the line drops for 10 s': mining('cut', { seconds: 10 }),
  },
  ...companionActions,
};

export const switches: MessagesFile['switches'] = {
  'My place': {
    'where I sit down': () => {},
    'seat 2': mining('seat', { seat: 2 }),
    'seat 3': mining('seat', { seat: 3 }),
    'watching two others': mining('seat'),
  },
  'Mining lasts': {
    '1 minute': mining('round', { seconds: 60 }),
    '5 minutes (real)': mining('round', { seconds: 300 }),
    '20 seconds': mining('round', { seconds: 20 }),
  },
  'My partner picks': {
    'my mine': mining('disagree', { on: false }),
    'the other mine': mining('disagree', { on: true }),
  },
  ...companionSwitches,
};

/**
 * A notice push from the server picks its message by these names, so they are more than button
 * labels. "Game hidden" sends hide_game alone, whereas minimising the room also stops music and
 * effects.
 */
export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Game shown': gameEvent('show_game'),
  'Game hidden': gameEvent('hide_game'),
  'Host closes the game': exitGame,
};
