/*
 * Answers a join request with a room record built afresh from the list of people, storing nothing;
 * only the leader depends on the caller, who is named as such.
 */
import { people } from './people';
import type { RoutesFile } from './routes';

const ROOM_ID = 1187;
/**
 * Stands in both the room and each member's `family`, which keeps the two in step with
 * `belong_family: true`.
 */
const FAMILY_ID = 88;

/** The voice room that the room games are played in. Everybody is there. */
export const routes: RoutesFile['routes'] = {
  'POST /v1/room_intimate/join_room': ({ person }) => ({
    id: ROOM_ID,
    room_id: ROOM_ID,
    title_theme: '小满和朋友们',
    pretty_id: '666888',
    family_id: FAMILY_ID,
    mode: 31,
    online_num: people.length,
    member_list: people.map(({ uid, member_id, nickname, avatar, sex }) => ({
      id: uid,
      uid,
      member_id,
      nickname,
      avatar_url: avatar,
      sex,
      family: { id: FAMILY_ID },
      belong_family: true,
      is_hidden: false,
    })),
    ext: { family_grade: { grade: 3 }, leader: { id: person.uid, member_id: person.member_id } },
  }),
};
