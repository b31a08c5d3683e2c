import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { type Fields, recordOf, textOf } from '#framework/core/helpers/record';
import { gameEvent, type MessagesFile, type Reply, takeNote } from './messages';
import { companionActions, companionSwitches, inRoom, joinRoom, roomReplies } from './room/roomReplies';
import { icon } from './sheets/menuSheet';
import { namePage } from './sheets/pageSheet';

const events = (...names: string[]) => names.map((name) => gameEvent(`qz_restaurant_${name}`));
const soundOn = events('start_bgm', 'start_sfx');
const displayed = [...events('room_displayed'), ...soundOn];
const history = (data: Fields) => ({ type: 'qz_restaurant_chat_history', data });

export const dialect: MessagesFile['dialect'] = {
  roomId: ROOM_IDS.restaurant,
  onEnter: () => [...events('reenter_room'), ...displayed],
  onLeave: () => events('leave_room'),
  onMinimise: events('stop_bgm', 'stop_sfx'),
  onRestore: soundOn,
  chatUpsert: 'qz_restaurant_chat_upsert',
  keyboardInset: 'qz_restaurant_keyboard_inset',
  menuChoices(room) {
    const other = room.id === ROOM_IDS.restaurant ? ROOM_IDS.rivalRestaurant : ROOM_IDS.restaurant;
    const label = other === room.me?.familyId ? '回我的家族' : '去隔壁串门';
    return [{ label, picture: icon('basket'), act: () => room.enter(other) }];
  },
};

const own: Record<string, Reply> = {
  join_room: joinRoom('qz_restaurant_join_room_back'),
  // A join empties the game's chat, so the first page waits for its report that the join went well.
  sls: async (data, { room }) => {
    const hasJoined = data.key === 'join_room' && textOf(recordOf(data, 'value'), 'ok') === '1';
    return hasJoined ? history(await room.chat.history()) : undefined;
  },
  load_older_chat: async (data, { room }) => history(await room.chat.history(textOf(data, 'beforeId'))),
  open_input: roomReplies.type,
  open_chat: roomReplies.type,
  open_member: roomReplies.card,
  open_member_list: roomReplies.members,
  open_gift: roomReplies.gifts,
  open_top_menu: roomReplies.menu,
  toggle_mic: roomReplies.mic,
  toggle_speaker: roomReplies.speaker,
  go_my_family: inRoom((room) => room.enter(room.me?.familyId)),
  open_webview: namePage('网页'),
  open_hub: namePage('餐厅中心'),
  open_family_info: namePage('家族资料'),
  open_family_home: namePage('家族主页'),
  open_share: namePage('分享'),
  open_red_packet: namePage('红包'),
  up_mic: takeNote,
  leave_mic: takeNote,
  cooking_panel: takeNote,
  dataStatics: takeNote,
};

export const replies: MessagesFile['replies'] = {
  PL_Launch: () => displayed,
  ...Object.fromEntries(Object.entries(own).map(([name, reply]) => [`qz_restaurant_${name}`, reply])),
};

export const actions = companionActions;
export const switches = companionSwitches;

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Room shown': gameEvent('qz_restaurant_room_displayed'),
  'Room left': gameEvent('qz_restaurant_leave_room'),
  'Room entered again': gameEvent('qz_restaurant_reenter_room'),
};
