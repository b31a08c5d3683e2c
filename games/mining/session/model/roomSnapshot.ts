import { type Fields, firstOf, isRecord, recordOf, withoutGaps } from '#framework/core/helpers/record';

const TOP_FIELDS = ['title', 'title_theme', 'id', 'pretty_id', 'online_num', 'online_count', 'member_count'];

/** A copy of the room's record that shares no member and no seat with it. */
export function copyOfRoom(room: Fields): Fields {
  const copies = (list: unknown) =>
    Array.isArray(list) ? list.map((entry) => (isRecord(entry) ? { ...entry } : entry)) : list;
  return withoutGaps({ ...room, member_list: copies(room.member_list), mic_areas: copies(room.mic_areas) });
}

/** The room's record with what the host says of its top bar. */
export function withTopPatch(room: Fields | null, patch: Fields): Fields {
  const given = withoutGaps(Object.fromEntries(TOP_FIELDS.map((name) => [name, firstOf(patch, name)])));
  const patched = { ...room, ...given };
  if ('leader' in patch || 'owner' in patch) {
    const leader = firstOf(patch, 'leader', 'owner') ?? null;
    Object.assign(patched, { leader, owner: leader, ext: { ...recordOf(room, 'ext'), leader } });
  }
  if (Array.isArray(patch.member_list)) patched.member_list = patch.member_list;
  return patched;
}

/** The member who leads the room. An `ext` that names nobody means that the leader has left. */
export function leaderOf(room: Fields | null): unknown {
  const ext = recordOf(room, 'ext');
  return 'leader' in ext ? ext.leader : firstOf(room, 'leader', 'owner');
}
