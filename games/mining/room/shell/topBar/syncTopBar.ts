/*
 * Copies the room's state from the models into the top bar, one way. The member list is first
 * reduced to those who count as online, and both the number and the avatars come from that reduced
 * list.
 */
import { firstOf, numberOf, recordsOf, textOf } from '#framework/core/helpers/record';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import { dataCenter } from '#games/mining/models';
import { MicState } from '#games/mining/room/mic/MicModel';
import type { RoomTopBarView } from './RoomTopBarView';

/** In rooms of any other mode only the audience counts as online. */
const MODES_COUNTING_SEATS = [0, 20, 24];

/** Shows the room's title, its id and who is online. */
export function syncTopBar(topBar: RoomTopBarView): void {
  const { roomSnapshot: room, roomId, canChangeRoomType } = dataCenter().mining;
  const id = textOf(room, 'pretty_id', 'id') || (roomId > 0 ? String(roomId) : '');
  topBar.setFamilyInfo(textOf(room, 'title_theme', 'title', 'name'), id);
  topBar.setChangeRoomVisible(canChangeRoomType);

  // In the listed modes nobody is left out for sitting on a seat, so the seats are taken as empty.
  const seats = MODES_COUNTING_SEATS.includes(numberOf(room, 'mode')) ? [] : dataCenter().mic.seats;
  const seated = seats.filter(({ state }) => state === MicState.Occupied).map(({ memberId }) => memberId);
  const online = recordsOf(room, 'member_list').filter((member) => {
    const memberId = textOf(member, 'member_id', 'id', 'uid');
    return memberId && !member.is_hidden && !seated.includes(memberId);
  });
  // An empty list gives way to the number that the room itself reports. Otherwise five members,
  // one hidden and two others seated outside the listed modes, count as two.
  topBar.setOnline(
    online.length || firstOf(room, 'online_num', 'online_count', 'member_count'),
    online.map((member) => sanitizeImageUrl(textOf(member, 'avatar_url', 'avatar'))),
  );
}
