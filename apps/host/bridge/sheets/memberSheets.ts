/*
 * Shows who is in the room and what one can do about each of them. A tap in the list goes through
 * `openCard`, which finds the member and shows a card; its buttons depend on whether that is
 * oneself, on the member's seat and on one's own role, and the room's dialect may add more.
 */
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import type { RoomMember } from '#apps/host/bridge/room/readRoom';
import { isAdmin, Role } from '#apps/host/server/room/families';
import { giftSheet } from './giftSheet';
import type { Choice, Sheet } from './Sheets';
import { typingSheet } from './typingSheet';

const RANKS: Record<number, string> = { [Role.Owner]: '房主', [Role.Deputy]: '管理员' };

const placeOf = ({ seat, isMuted }: RoomMember) =>
  seat ? `${seat} 号麦${isMuted ? '（闭麦）' : ''}` : '在听';

function memberCard(room: HostRoom, member: RoomMember): Sheet {
  const { sheets, me } = room;
  const isMe = member.uid === me?.uid;
  const choices: Choice[] = [];
  // The card closes before `act` runs; the other way round, a typing or gift sheet that `act`
  // shows would be closed at once.
  const offer = (label: string, act: () => unknown) => choices.push({ label, act: sheets.closing(act) });
  const unseat = () =>
    room.unseat(member, () => room.call('/v1/room_intimate/mic_off', { target_id: member.uid }));

  if (isMe && member.seat) {
    offer(member.isMuted ? '开麦' : '闭麦', () => room.toggleMic());
    offer('下麦', unseat);
  }
  if (!isMe) {
    offer('@TA', () => sheets.show(typingSheet(room, { atName: member.name })));
    offer('送礼物', () => sheets.show(giftSheet(room, member)));
    // Until `me` is known, one's own role counts as Guest.
    if (member.seat && isAdmin(me?.role ?? Role.Guest)) offer('抱下麦', unseat);
  }
  return {
    title: member.name,
    face: member.avatar,
    text: `${[member.family, RANKS[member.role], placeOf(member)].filter(Boolean).join(' · ')}\nID ${member.id}`,
    groups: [{ look: 'buttons', choices: [...choices, ...(room.dialect.cardChoices?.(room, member) ?? [])] }],
  };
}

export function memberList(room: HostRoom): Sheet {
  const choices = room.members.map((member) => ({
    label: member.name,
    picture: member.avatar,
    note: placeOf(member),
    // Only the uid is passed on, so the member is looked up at the tap, and one who is no longer
    // in `room.members` gets the toast.
    act: () => openCard(room, member.uid),
  }));
  return { title: `在线 ${choices.length} 人`, groups: [{ look: 'faces', choices }] };
}

/** Shows the card of a member, who may be named by either id. */
export function openCard(room: HostRoom, id: string): void {
  const member = room.members.find((member) => member.uid === id || member.id === id);
  if (member) room.sheets.show(memberCard(room, member));
  else room.sheets.toast('对方不在房间里');
}
