/*
 * Holds the restaurant game's side of the host: how its requests are answered, what room events
 * and server pushes become, and which buttons the kitchen can be tried out with. Requests come in
 * through `replies`, and pushes through `dialect.translate`. The prefix `qz_restaurant_` is put on
 * by `events`, by `message` and, for the keys of `own`, by `replies`, so names are written short
 * in between. Actions and switches send wishes to the server, while notices are messages ready to
 * send.
 */
import { findPerson, people } from '#apps/host/server/people';
import { ENDINGS, plates, tableFishes } from '#apps/host/server/restaurant/catalogue';
import { INVITATION_PUSH, RED_PACKET_PUSH } from '#apps/host/server/restaurant/hostPushes';
import type { Wish } from '#apps/host/server/restaurant/wishes';
import { familyOf } from '#apps/host/server/room/families';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { type Fields, recordOf, textOf } from '#framework/core/helpers/record';
import { eventsOf, gameEvent, type MessagesFile, type Reply, type Switch, takeNote } from './messages';
import { companionActions, companionSwitches, inRoom, joinRoom, roomReplies } from './room/roomReplies';
import { icon } from './sheets/menuSheet';
import { namePage } from './sheets/pageSheet';
import { fishingSheet, openRedPacket, shopSheet } from './sheets/restaurantSheets';
import { wishing } from './wishing';

const events = eventsOf('qz_restaurant_');
const soundOn = events('start_bgm', 'start_sfx');
/**
 * Showing the room starts its sound as well; after minimising, which stops both, `soundOn` alone
 * is enough.
 */
const displayed = [...events('room_displayed'), ...soundOn];
const message = (name: string, data: Fields) => ({ type: `qz_restaurant_${name}`, data });
const history = (data: Fields) => message('chat_history', data);
const hubAction = (action: string, more?: Fields) => message('hub_action', { action, ...more });
const invitation = message('invite_arrive', {});

export const dialect: MessagesFile['dialect'] = {
  // An unknown uid falls back on the first person's family, so a room is still found.
  roomId: (uid) => familyOf(findPerson(uid) ?? people[0]!).id,
  onEnter: () => [...events('reenter_room'), ...displayed],
  onLeave: () => events('leave_room'),
  onMinimise: events('stop_bgm', 'stop_sfx'),
  onRestore: soundOn,
  chatUpsert: 'qz_restaurant_chat_upsert',
  keyboardInset: 'qz_restaurant_keyboard_inset',
  menuChoices(room) {
    const other = room.id === ROOM_IDS.restaurant ? ROOM_IDS.rivalRestaurant : ROOM_IDS.restaurant;
    // Goes by the player's family, not by the current room alone: a player whose family owns the
    // other room is called home, and anyone else is invited to visit.
    const label = other === room.me?.familyId ? '回我的家族' : '去隔壁串门';
    return [
      { label, picture: icon('basket'), act: () => room.enter(other) },
      { label: '去钓鱼', picture: tableFishes[0]!.icon, act: () => room.sheets.show(fishingSheet(room)) },
      { label: '家族商店', picture: plates[2]!.icon, act: () => room.sheets.show(shopSheet(room)) },
    ];
  },
  cardChoices(room, { id, name, familyId, seat }) {
    // A player of family 1187 in room 1190 can put a bug on a seated member of 1190, but not on a
    // fellow visitor from 1187.
    const isRivalAtHome = familyId === room.id && familyId !== room.me?.familyId;
    const order = message('put_bug', { targetMemberId: id, targetFamilyId: familyId, nickname: name });
    return isRivalAtHome && seat ? [{ label: '放虫', act: room.sheets.closing(() => room.tell(order)) }] : [];
  },
  translate(push) {
    if (push.msgType === RED_PACKET_PUSH) return message('red_packet_sync', recordOf(push, 'sync'));
    if (push.msgType !== INVITATION_PUSH) return undefined;
    const targetMemberId = textOf(push, 'member_id');
    // A rescue leads to the cooking station and names the member; a plain invitation carries no
    // data.
    return push.isRescue ? hubAction('cook_station_if_cooking', { targetMemberId }) : invitation;
  },
};

const own: Record<string, Reply> = {
  join_room: joinRoom('qz_restaurant_join_room_back'),
  // A join empties the game's chat, so the first page waits for its report that the join went well.
  sls: async (data, { room }) => {
    // Reports under another key, or of a join that failed, get no reply.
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
  open_red_packet: openRedPacket,
  up_mic: takeNote,
  leave_mic: takeNote,
  cooking_panel: takeNote,
  dataStatics: takeNote,
};

export const replies: MessagesFile['replies'] = {
  PL_Launch: () => displayed,
  PL_Navigate(data, host) {
    const route = textOf(data, 'jump_route');
    // The shop goes by the start of the route and fishing by a part anywhere in it, so
    // `/varno/fishing/recommend` matches. If neither does, `sheet` is false and a plain page
    // opens.
    const sheet = route.startsWith('/family/shop') ? shopSheet : route.includes('/fishing/') && fishingSheet;
    if (!sheet) return namePage('App 页面')(data, host);
    host.sheets.show(sheet(host.room));
    return undefined;
  },
  ...Object.fromEntries(Object.entries(own).map(([name, reply]) => [`qz_restaurant_${name}`, reply])),
};

const wish = wishing<Wish>('restaurant');

/**
 * Makes a button of each value: `choice('stoves', 'count', [8, 10])` gives `8` and `10`, which
 * send `{ count: 8 }` and `{ count: 10 }`. JavaScript lists whole-number keys in rising order,
 * whatever their order in the array.
 */
const choice = (name: Wish, field: string, values: readonly (string | number)[]): Switch =>
  Object.fromEntries(values.map((value) => [value, wish(name, { [field]: value })]));

/**
 * Wishes that carry it are for a relative's pot; the same ones without it are for the player's
 * own.
 */
const who = 'relative';

/**
 * The kitchen test presses these from top to bottom, each in the state that the earlier ones left,
 * so a new button or another order may need an entry in its `needs`.
 */
export const actions: MessagesFile['actions'] = {
  'My pot': {
    'wants a flip': wish('event', { kind: 'flip' }),
    'wants oil': wish('event', { kind: 'oil' }),
    'burns too hot': wish('event', { kind: 'fire_down' }),
    'needs a rescue': wish('event', { kind: 'rescue' }),
    'gets a bug': wish('bug'),
    'runs out of fish': wish('run_out'),
    'is done': wish('finish'),
  },
  "A relative's pot": {
    'starts cooking': wish('cook', { who }),
    'needs a rescue': wish('event', { who, kind: 'rescue' }),
    'gets a bug': wish('bug', { who }),
    'is done': wish('finish', { who }),
  },
  'A relative': {
    'helps in the rescue': wish('help'),
    'catches the bug': wish('catch'),
    'takes my order over': wish('take_over'),
    'invites me to the mic': wish('invite'),
    'invites me to a rescue': wish('invite', { rescue: true }),
  },
  'My family': {
    'gets a bad review': wish('review'),
    'is in a crisis': wish('crisis'),
    'runs out of everything': wish('stock', { count: 0 }),
    'welcomes me next time': wish('welcome'),
  },
  'For me': { 'the line drops for 10 s': wish('cut', { seconds: 10 }) },
  ...companionActions,
};

export const switches: MessagesFile['switches'] = {
  'My orders end': choice('ending', 'ending', ['any', ...ENDINGS]),
  Events: { 'come by themselves': wish('events', { on: true }), 'only when asked': wish('events') },
  Stoves: choice('stoves', 'count', [8, 10, 13, 16]),
  ...companionSwitches,
};

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Room shown': gameEvent('qz_restaurant_room_displayed'),
  'Room left': gameEvent('qz_restaurant_leave_room'),
  'Room entered again': gameEvent('qz_restaurant_reenter_room'),
  'Open the station': hubAction('cook'),
  'Open the orders': hubAction('order'),
  'Open the fish bag': hubAction('fish'),
};
