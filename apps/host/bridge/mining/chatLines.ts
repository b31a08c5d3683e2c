/*
 * Turns the server's chat lines into the form that this game reads, and answers its chat requests.
 * `readable` takes one line at a time and hands gift cards on to `giftLine`; a history page goes
 * through it line by line. The owner's lines get a frame number and a `nativeId`, from which the
 * member's card can be opened later.
 */
import type { Reply } from '#apps/host/bridge/messages';
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import { inRoom } from '#apps/host/bridge/room/roomReplies';
import { openCard } from '#apps/host/bridge/sheets/memberSheets';
import { namePage } from '#apps/host/bridge/sheets/pageSheet';
import { Role } from '#apps/host/server/room/families';
import { asRecord, type Fields, listOf, numberOf, recordOf, textOf } from '#framework/core/helpers/record';
import { BUBBLE_TEXT_COLOUR, drawBubble } from './drawBubble';

const OWNERS_FRAME = 1;

/** This game reads neither gift broadcasts nor gift cards: its host makes chat lines of them. */
export const giftLine = (id: unknown, gift_send: Fields, room: HostRoom) => ({
  id,
  roomId: String(room.id),
  meta_type: 'send_gift',
  gift_send,
  selfUid: room.me?.uid,
});

/** A line of the server as this game reads it. The owner's texts come in a bubble that the host draws. */
export function readable(line: Fields, room: HostRoom): Fields {
  const member = recordOf(line, 'member');
  if (line.meta_type === 'text' && member.family_role === Role.Owner)
    return { ...line, chatFrameId: OWNERS_FRAME, nativeId: `${textOf(member, 'uid')}/${textOf(line, 'id')}` };
  if (line.meta_type !== 'gift_card') return line;
  const { gift_name: name, unit_price: price, icon_url, targets } = recordOf(line.extra, 'gift_card');
  return giftLine(line.id, { member, gift: { name, price, icon_url }, targets }, room);
}

export const chatReplies: Record<string, Reply> = {
  PL_SubscribeRoomChat: async (_, { room }) => {
    // Without the player in the room there is no reply at all, rather than an empty history.
    if (!room.me) return undefined;
    const page = await room.chat.history();
    const msgs = listOf(page, 'msgs').map((line) => readable(asRecord(line), room));
    return { type: 'GC_ChatHistory', data: { roomId: page.roomId, msgs } };
  },
  PL_RoomChatBubble: (data) => {
    const image = drawBubble(numberOf(data, 'width'), numberOf(data, 'height'));
    return image ? { type: 'GC_ChatBubble', data: { ...data, image, color: BUBBLE_TEXT_COLOUR } } : undefined;
  },
  PL_OpenChatMember: inRoom((room, data) => openCard(room, textOf(data, 'nativeId').replace(/\/.*/, ''))),
  PL_RoomChatAction: namePage('App 页面'),
};
