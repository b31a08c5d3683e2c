/*
 * Builds the sheet that grants free tickets, shown under one title when tickets run out and under
 * another from the menu. Taking them sends a `tickets` wish, and the toast follows if it is
 * granted.
 */
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import type { Choice, Sheet } from '#apps/host/bridge/sheets/Sheets';
import { TICKET_PICTURE } from '#apps/host/server/mining/catalogue';
import { wish } from './wish';

/**
 * Used in the request and in both texts, so that what is promised matches what is asked for.
 */
const GRANT = 3;

function ticketSheet(room: HostRoom, title: string): Sheet {
  const { sheets } = room;
  const take = async () => {
    if (await wish(room, 'tickets', { add: GRANT })) sheets.toast(`已领取 ${GRANT} 张入场券`);
  };
  const choices = [
    { label: '免费领取', act: sheets.closing(take) },
    { label: '下次再说', act: () => sheets.close() },
  ];
  return {
    title,
    face: TICKET_PICTURE,
    text: `每局需要 1 张入场券，现在可以免费领 ${GRANT} 张。`,
    groups: [{ look: 'buttons', choices }],
  };
}

export const noTicketSheet = (room: HostRoom): Sheet => ticketSheet(room, '入场券不足');

/** For the menu. */
export const ticketChoice = (room: HostRoom): Choice => ({
  label: '领入场券',
  picture: TICKET_PICTURE,
  act: () => room.sheets.show(ticketSheet(room, '入场券')),
});
