/*
 * Lets the player ask another member for a bond, and shows which matches can still be doubled. The
 * mic button, the settlement's jump and a face on the doubles sheet lead to the same relation
 * sheet, whose buttons send the `bond` wish. The doubles come from the server through
 * `askForDoubles`, once as data for the game's entry and once as a sheet that the host shows.
 */
import type { HostFacts, Reply } from '#apps/host/bridge/messages';
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import { inRoom } from '#apps/host/bridge/room/roomReplies';
import type { Sheet } from '#apps/host/bridge/sheets/Sheets';
import { findPerson } from '#apps/host/server/people';
import { type Fields, numberOf, recordOf, recordsOf, textOf } from '#framework/core/helpers/record';
import { wish } from './wish';

const OFFERS = { 加玩伴: 'playmate', 成为密友: 'friend', 成为CP: 'couple' };

/** Asks a member for a relation. The member need not be in the room any more. */
function openRelationSheet(room: HostRoom, uid: string): void {
  const { sheets } = room;
  const other = findPerson(uid);
  if (!other) {
    sheets.toast('找不到这个人');
    return;
  }
  const choices = Object.entries(OFFERS).map(([label, bond]) => ({
    label,
    act: sheets.closing(async () => {
      // On a refusal `wish` has already told the player why, so nothing is added here.
      if (await wish(room, 'bond', { target_id: uid, bond })) sheets.toast(`${other.nickname}同意了`);
    }),
  }));
  sheets.show({
    title: other.nickname,
    face: other.avatar,
    text: '和密友或 CP 一起挖矿，矿分翻倍。',
    groups: [{ look: 'buttons', choices }],
  });
}

/** The player's matches that can still be doubled. */
async function askForDoubles(host: HostFacts): Promise<{ error: boolean; items: Fields[] }> {
  const { code, data } = await host.ask('/stand-in/mining/doubles', { room_id: host.room.id });
  return { error: code !== 0, items: recordsOf(data, 'items') };
}

function doublesSheet(room: HostRoom, items: Fields[]): Sheet {
  const choices = items.map((item) => {
    const peer = recordOf(item, 'peer');
    return {
      label: textOf(peer, 'nickname'),
      picture: textOf(peer, 'avatar'),
      note: `+${numberOf(item, 'mining_coin')} 矿分`,
      act: () => openRelationSheet(room, textOf(peer, 'id')),
    };
  });
  return {
    title: '矿分翻倍',
    text: '和搭档成为密友，这几局的矿分再发一次。',
    groups: [{ look: 'faces', choices }],
  };
}

export const relationReplies: Record<string, Reply> = {
  PL_OpenMicRelation: inRoom((room, data) => openRelationSheet(room, textOf(data, 'uid'))),
  // The settlement's double offer is this game's only jump.
  'DaDuzaru_Business_Event/qz_garden_jump_route': inRoom((room, data) => {
    // A route ending in `?member_id=7&bind_type=2` gives 7. The `bind_type` is not read: the sheet
    // offers all three bonds whatever it says.
    const query = new URLSearchParams(textOf(data, 'jump_route').split('?')[1]);
    openRelationSheet(room, query.get('member_id') ?? '');
  }),
  PL_RoomDoubleEntry: async ({ roomId, kind }, host) => ({
    type: 'GC_RoomDoubleEntry',
    data: { roomId, kind, ...(await askForDoubles(host)) },
  }),
  PL_OpenRoomDoubleEntry: async (_, host) => {
    const { error, items } = await askForDoubles(host);
    // An error is told apart from an empty list, which still opens the sheet, without faces.
    if (error) host.sheets.toast('网络不给力');
    else host.sheets.show(doublesSheet(host.room, items));
    return undefined;
  },
};
