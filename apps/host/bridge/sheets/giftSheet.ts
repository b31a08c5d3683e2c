/*
 * Builds the sheet for sending a gift: the faces choose who gets it, and a tap on a tile closes
 * the sheet and sends that gift to the chosen member.
 */
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import { gifts } from '#apps/host/server/room/chatThings';
import type { Sheet } from './Sheets';

export function giftSheet(room: HostRoom, target = room.others[0]): Sheet {
  const { sheets } = room;
  return {
    title: '送礼物',
    groups: [
      {
        look: 'faces',
        heading: '送给谁',
        choices: room.others.map((member) => ({
          label: member.name,
          picture: member.avatar,
          isChosen: member.uid === target?.uid,
          // The choice is kept only in the sheet's argument, so a tap builds a new sheet around
          // that member.
          act: () => sheets.show(giftSheet(room, member)),
        })),
      },
      {
        look: 'tiles',
        heading: '点一下就送出',
        choices: gifts.map(({ id, name, price, icon_url }) => ({
          label: name,
          picture: icon_url,
          note: `${price} 银币`,
          act: sheets.closing(() =>
            room.call('/stand-in/room/gift', { gift_id: id, target_id: target?.uid }),
          ),
        })),
      },
    ],
  };
}
