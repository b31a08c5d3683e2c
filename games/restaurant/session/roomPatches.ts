/** What the room's pushes do to its record. Each function gives the changed fields, and leaves the record as it is. */
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  listOf,
  recordOf,
  recordsOf,
  toId,
  toText,
  withoutGaps,
} from '#framework/core/helpers/record';
import { memberIds } from '#games/restaurant/core/memberIds';
import { roomIdOf } from '#games/restaurant/core/roomIdOf';
import { isMemberInMic } from '#games/restaurant/mic/MicState';

/** Completes a member record with what only this client knows. */
type Paint = (member: Fields) => Fields;

/** What a change of the mic may say about a member; the rest of the stored record stays. */
const MIC_FIELDS = [
  'mic_state',
  'nickname',
  'avatar',
  'avatar_url',
  'carry_award',
  'is_mic_ready',
  'brand',
  'user_buff',
  'mic_num',
  'intimacy_relation',
  'is_friend',
  'is_playmate',
  'follow_type',
];

/** Whether a push was sent to this room. One that names none (or 0) was. */
export function belongsToRoom(push: Fields, room: Fields): boolean {
  return isThisRoomOrNone(push.belong_room_id, room);
}

/** Whether a push was sent to this room and also tells of it. */
export function isSameRoom(push: Fields, room: Fields): boolean {
  return belongsToRoom(push, room) && isThisRoomOrNone(roomIdOf(push.room), room);
}

function isThisRoomOrNone(id: unknown, room: Fields): boolean {
  const own = roomIdOf(room);
  return !own || !toId(id) || toId(id) === own;
}

/** The seats, if the push brings any: an empty list means "not told", never "no seats". */
export function micAreasPatch(push: Fields): Fields {
  const areas = listOf(push.room, 'mic_areas');
  return areas.length > 0 ? { mic_areas: areas } : {};
}

export function micMemberPatch(room: Fields, pushed: unknown, paint: Paint): Fields {
  if (!isRecord(pushed)) return {};
  const { members, stored } = lookUp(room, pushed);
  if (!stored) return { member_list: [...members, paint(pushed)] };
  const news = presentFields(pushed, MIC_FIELDS);
  // The host's own mark, which a join may bring, is of before this change.
  if (news.mic_state !== undefined) news.isInMic = pushed.isInMic;
  const merged = paint({ ...stored, ...news });
  const hasLeftMic = isMemberInMic(stored.mic_state) && !isMemberInMic(merged.mic_state);
  if (hasLeftMic) return { member_list: [...members.filter((member) => member !== stored), merged] };
  return { member_list: members.map((member) => (member === stored ? merged : member)) };
}

export function enterPatch(room: Fields, pushed: Fields, paint: Paint): Fields {
  const { members, stored } = lookUp(room, pushed);
  if (!stored) return { member_list: [...members, paint(pushed)] };
  // The record of a member who was still connecting is only a sketch.
  if (!stored.isCalling && !stored.is_calling) return {};
  return { member_list: members.map((member) => (member === stored ? paint(pushed) : member)) };
}

/** Null for a member who isn't in the room. */
export function quitPatch(room: Fields, pushed: Fields): Fields | null {
  const { members, stored } = lookUp(room, pushed);
  return stored ? { member_list: members.filter((member) => member !== stored) } : null;
}

export function roomInfoPatch(room: Fields, push: Fields): Fields {
  const pushed = asRecord(push.room);
  return {
    ...titlePatch(room, pushed, presentFields(pushed.ext, ['family_grade', 'leader', 'game_card'])),
    ...presentFields(pushed, ['lock_state']),
    ...micAreasPatch(push),
  };
}

/** The host's view of the room's title bar. */
export function roomTopPatch(room: Fields, sync: Fields): Fields {
  const patch = titlePatch(room, sync, presentFields(sync, ['family_grade', 'leader']));
  return toId(sync.id) ? { ...patch, id: sync.id } : patch;
}

export const isEmptyPatch = (patch: Fields): boolean => Object.keys(patch).length === 0;

function titlePatch(room: Fields, { title_theme, pretty_id }: Fields, ext: Fields): Fields {
  return withoutGaps({
    title_theme: toText(title_theme) ? title_theme : undefined,
    pretty_id: toText(pretty_id) ? pretty_id : undefined,
    ext: isEmptyPatch(ext) ? undefined : { ...recordOf(room, 'ext'), ...ext },
  });
}

function presentFields(record: unknown, names: string[]): Fields {
  return withoutGaps(Object.fromEntries(names.map((name) => [name, firstOf(record, name)])));
}

function lookUp(room: Fields, pushed: Fields): { members: Fields[]; stored?: Fields } {
  const ids = memberIds(pushed);
  const members = recordsOf(room, 'member_list');
  return { members, stored: members.find((member) => memberIds(member).some((id) => ids.includes(id))) };
}
