import { giftSheet } from '#apps/host/bridge/sheets/giftSheet';
import { openCard } from '#apps/host/bridge/sheets/memberSheets';
import { icon, menuSheet } from '#apps/host/bridge/sheets/menuSheet';
import type { Choice } from '#apps/host/bridge/sheets/Sheets';
import { typingSheet } from '#apps/host/bridge/sheets/typingSheet';
import type { HostRoom } from './HostRoom';
import type { RoomMember } from './readRoom';

export interface SeatBar {
  seats: (Choice & { sitter?: RoomMember })[];
  buttons: Choice[];
}

/** The host's own seats and buttons over a game that draws none; nothing while they are not to be seen. */
export function seatBar(room: HostRoom): SeatBar | undefined {
  const { me, sheets, dialect } = room;
  if (!me || !dialect.seatNames || room.areControlsHidden) return undefined;
  const seats = dialect.seatNames.map((label, i) => {
    const sitter = room.members.find(({ seat }) => seat === i + 1);
    const take = () =>
      room.unseat(me, () =>
        room.call(`/v1/room_intimate/${me.seat ? 'mic_jump' : 'mic_apply'}`, { mic_num: i + 1 }),
      );
    // One's own card has the way off the seat, so that a stray tap ends no match.
    const act = sitter ? () => openCard(room, sitter.uid) : take;
    return { label, picture: sitter?.avatar, note: sitter?.name, sitter, act };
  });
  const buttons = [
    { label: '说点什么…', act: () => sheets.show(typingSheet(room)) },
    { label: '礼物', picture: icon('gift'), act: () => sheets.show(giftSheet(room)) },
    { label: '更多', act: () => sheets.show(menuSheet(room)) },
  ];
  return { seats, buttons };
}
