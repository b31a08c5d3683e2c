import { people } from './server/people';
import { ROOM_IDS } from './server/room/roomIds';

/** The settings that a game reads when it is opened without a host: they sign the first member in. */
export function developerFile(baseUrl: string, game = ''): string {
  const { uid, member_id, nickname, avatar, sex, code } = people[0]!;
  const settings = {
    base_url: baseUrl,
    member_id,
    uid,
    nickname,
    avatar: baseUrl + avatar,
    sex,
    codetag: 'varno-3.0.703',
    channel: 'stand-in',
    room_id: new Map(Object.entries(ROOM_IDS)).get(game) ?? ROOM_IDS.restaurant,
    'refresh.id': uid,
    'refresh.code': code,
  };
  return Object.entries(settings)
    .map(([name, value]) => `qz.${name}=${value}\n`)
    .join('');
}
