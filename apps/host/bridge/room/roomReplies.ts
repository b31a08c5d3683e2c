import type { MessagesFile, Reply } from '#apps/host/bridge/messages';
import { giftSheet } from '#apps/host/bridge/sheets/giftSheet';
import { memberList, openCard } from '#apps/host/bridge/sheets/memberSheets';
import { menuSheet } from '#apps/host/bridge/sheets/menuSheet';
import { typingSheet } from '#apps/host/bridge/sheets/typingSheet';
import type { Deed } from '#apps/host/server/room/companions';
import { type Fields, textOf } from '#framework/core/helpers/record';
import type { HostRoom } from './HostRoom';

/** A reply that does something in the room and has no answer of its own. */
export const inRoom =
  (act: (room: HostRoom, data: Fields) => unknown): Reply =>
  async (data, { room }) => {
    await act(room, data);
    return undefined;
  };

/** The host joins the room for the game, and answers with a message of this type. */
export const joinRoom =
  (type: string): Reply =>
  async (_, { room }) => ({ type, data: await room.join() });

/** What the room games ask of their host, each under a name of its own. */
export const roomReplies = {
  type: inRoom((room, wish) => room.sheets.show(typingSheet(room, wish))),
  card: inRoom((room, data) => openCard(room, textOf(data, 'memberId'))),
  members: inRoom((room) => room.sheets.show(memberList(room))),
  gifts: inRoom((room) => room.sheets.show(giftSheet(room))),
  menu: inRoom((room) => room.sheets.show(menuSheet(room))),
  mic: inRoom((room) => room.toggleMic()),
  speaker: inRoom((room) => room.toggleSpeaker()),
};

const deeds: Record<string, Deed> = {
  'comes in': 'come',
  'sits down': 'sit',
  speaks: 'speak',
  chats: 'chat',
  'writes to me': 'mention',
  'sends a picture': 'picture',
  'gives me a gift': 'gift',
  'mutes me': 'mute',
  'takes me off the mic': 'unseat',
};

export const companionActions: MessagesFile['actions'] = {
  'Somebody here': Object.fromEntries(
    Object.entries(deeds).map(([name, deed]) => [
      name,
      ({ room }) => room.call('/stand-in/room/deed', { deed }),
    ]),
  ),
};

export const companionSwitches: MessagesFile['switches'] = {
  'The others': {
    'do as they like': ({ room }) => room.call('/stand-in/room/companions', { awake: true }),
    rest: ({ room }) => room.call('/stand-in/room/companions', { awake: false }),
  },
};
