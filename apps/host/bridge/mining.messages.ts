import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { asRecord, type Fields, listOf, recordOf, textOf } from '#framework/core/helpers/record';
import { gameEvent, type MessagesFile, noted } from './messages';
import type { HostRoom } from './room/HostRoom';
import { companionActions, companionSwitches, inRoom, joinRoom, roomReplies } from './room/roomReplies';
import { namePage } from './sheets/pageSheet';

const events = (...names: string[]) => names.map((name) => gameEvent(`qz_mining_${name}`));
const soundOn = events('start_bgm', 'start_sfx');
const exitGame = { type: 'GC_ExitGame', data: {} };

const control = (name: string, { id, epoch }: HostRoom) =>
  gameEvent(`qz_mining_${name}`, {
    info: { roomId: String(id), roomEpoch: String(epoch), attemptId: String(epoch) },
  });

/** This game reads neither gift broadcasts nor gift cards: its host makes chat lines of them. */
const giftLine = (id: unknown, gift_send: Fields, room: HostRoom) => ({
  id,
  roomId: String(room.id),
  meta_type: 'send_gift',
  gift_send,
  selfUid: room.me?.uid,
});

function readable(line: Fields, room: HostRoom): Fields {
  if (line.meta_type !== 'gift_card') return line;
  const { gift_name: name, unit_price: price, icon_url, targets } = recordOf(line.extra, 'gift_card');
  return giftLine(line.id, { member: line.member, gift: { name, price, icon_url }, targets }, room);
}

export const dialect: MessagesFile['dialect'] = {
  roomId: ROOM_IDS.mining,
  onEnter: (room) => [control('reenter_room', room)],
  onLeave: (room) => [control('leave_room', room)],
  onMinimise: [gameEvent('hide_game'), ...events('stop_bgm', 'stop_sfx')],
  onRestore: [gameEvent('show_game'), ...soundOn],
  leaveRequest: exitGame,
  chatUpsert: 'GC_ChatUpsert',
  keyboardInset: 'GC_KeyboardInset',
  translate(push, room) {
    if (push.msgType !== 'SEND_GIFT_BROADCAST') return undefined;
    const sent = recordOf(push, 'gift_send');
    return { type: 'GC_ChatUpsert', data: giftLine(sent.msg_id, sent, room) };
  },
};

export const replies: MessagesFile['replies'] = {
  PL_MiningRoomSessionProtocolReady: inRoom((room) => room.enter()),
  qz_join_room: joinRoom('qz_join_room_back'),
  // Every entry silences the game until it is told otherwise.
  PL_MiningRoomReady: (data) => (data.success ? soundOn : undefined),
  PL_ExitGame: inRoom((room) => room.leave()),
  DaDuzaru_AndroidBackResult: inRoom((room, data) => data.handled === false && room.me && room.leave()),
  PL_SubscribeRoomChat: async (_, { room }) => {
    if (!room.me) return undefined;
    const page = await room.chat.history();
    const msgs = listOf(page, 'msgs').map((line) => readable(asRecord(line), room));
    return { type: 'GC_ChatHistory', data: { roomId: page.roomId, msgs } };
  },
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
  PL_OpenNoTicketDialog: namePage('入场券'),
  qz_change_room_type: namePage('切换玩法'),
  ...noted('qz_mining_up_mic', 'qz_mining_leave_mic', 'qz_mining_playing', 'qz_mining_ready'),
};

export const actions = companionActions;
export const switches = companionSwitches;

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Game shown': gameEvent('show_game'),
  'Game hidden': gameEvent('hide_game'),
  'Host closes the game': exitGame,
};
