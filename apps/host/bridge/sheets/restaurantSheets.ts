/*
 * Lets a cook stock up by buying wares or by fishing, and opens red packets. Each action asks the
 * server first and then tells the outcome, in a toast or on a sheet.
 */
import { gameEvent, type Reply } from '#apps/host/bridge/messages';
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import { tableFishes, wares } from '#apps/host/server/restaurant/catalogue';
import { textOf } from '#framework/core/helpers/record';
import type { Sheet } from './Sheets';

/** The app's pages on which a cook stocks up. */

export function shopSheet(room: HostRoom): Sheet {
  const choices = wares.map(({ id, name, icon, pack, cost }) => ({
    label: name,
    picture: icon,
    note: `${pack} 个 ${cost} 币`,
    // The shop stays open after a purchase, so a ware can be bought several times in a row. The
    // toast waits for a truthy answer.
    async act() {
      if (await room.call('/member-asset/v1/goods_exchange', { gid: id }))
        room.sheets.toast(`${name} +${pack}`);
    },
  }));
  return { title: '家族商店', groups: [{ look: 'tiles', heading: '点一下就用家族币买下', choices }] };
}

export function fishingSheet(room: HostRoom): Sheet {
  // The button and all the fishes share this haul, so the fish that is tapped makes no difference
  // to the request.
  const haul = room.sheets.closing(async () => {
    if (await room.call('/stand-in/restaurant/fish')) room.sheets.toast('满满一网，已放进鱼篓');
    // The game is told after the server has answered, whether or not there was a catch.
    room.tell(gameEvent('qz_restaurant_room_displayed'));
  });
  return {
    title: '去钓鱼',
    text: 'App 里的鱼是在鱼塘钓的，试玩里撒一网就有。',
    groups: [
      {
        look: 'tiles',
        choices: tableFishes.map(({ name, icon }) => ({ label: name, picture: icon, act: haul })),
      },
      { look: 'buttons', choices: [{ label: '撒一网', act: haul }] },
    ],
  };
}

export const openRedPacket: Reply = async (_, host) => {
  const { error, data } = await host.ask('/stand-in/restaurant/red_packet', { room_id: host.room.id });
  host.sheets.show({
    title: '家族红包',
    text: error || textOf(data, 'text'),
    groups: [{ look: 'buttons', choices: [{ label: '知道了', act: () => host.sheets.close() }] }],
  });
  return undefined;
};
