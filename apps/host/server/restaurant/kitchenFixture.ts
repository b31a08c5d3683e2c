import { afterEach, beforeEach, vi } from 'vitest';
import { type Person, people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { StandInServer } from '#apps/host/server/StandInServer';
import { asRecord, type Fields, recordOf, recordsOf, textOf } from '#framework/core/helpers/record';
import { mapFinishPopupToSettleData } from '#games/restaurant/orders/FinishPopupMapper';
import { mapFishBagList } from '#games/restaurant/orders/fish/FishItem';
import { mapOrderBagList } from '#games/restaurant/orders/OrderBagMapper';
import type { Wish } from './wishes';

/** For the tests of this folder: a fresh server for each, and members who use it over HTTP as the game does. */

export const [leader, deputy, partner, , niece] = people as [Person, Person, Person, Person, Person];
export const rival = people.at(-1)!;

/**
 * Set before each test, so `enter` works inside a test or a later hook, not while a test file is
 * being loaded.
 */
let server: StandInServer;

/**
 * The fake clock comes before the server, so that the timers the server sets are already fake and
 * obey `pass`. Afterwards the server is closed while that clock is still in place.
 */
export function freshServerEachTest(options: ConstructorParameters<typeof StandInServer>[0] = {}): void {
  beforeEach(() => {
    vi.useFakeTimers();
    server = new StandInServer(options);
  });
  afterEach(() => {
    server.close();
    vi.useRealTimers();
  });
}

/**
 * Takes seconds and runs the timers that fall due on the way.
 */
export const pass = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000);

export type Client = ReturnType<typeof enter>;

/** A member with an open window, in a restaurant's room. */
export function enter(person: Person, roomId = ROOM_IDS.restaurant) {
  const pushes: Fields[] = [];
  // Listening starts before the join below, so pushes caused by the member's own arrival are
  // collected too.
  server.listen(person.uid, (push) => pushes.push(push), 'restaurant');
  const headers = {
    Authorization: server.signIn(person),
    MEMBERID: person.uid,
    'Content-Type': 'application/json',
  };
  // A name with a leading slash is a whole path; others belong to the restaurant, so `orders`
  // becomes `/live/v1/qz_restaurant/orders`.
  const whole = (name: string) => (name.startsWith('/') ? name : `/live/v1/qz_restaurant/${name}`);
  // Gives the raw answer, with its code and error, for tests that expect a refusal. `post` throws
  // in that case.
  const send = (name: string, body: Fields = {}) =>
    server.handle('POST', whole(name), headers, JSON.stringify(body)).json;
  const dataOf = ({ code, error, data }: Fields) => {
    if (code !== 0) throw new Error(String(error));
    return asRecord(data);
  };
  const post = (name: string, body?: Fields) => dataOf(send(name, body));
  // The current room goes along as `family_id` unless the query names another.
  const get = (name: string, query: Record<string, unknown> = {}) => {
    const pairs = Object.entries({ family_id: roomId, ...query }).map(([key, value]) => [key, String(value)]);
    return dataOf(server.handle('GET', `${whole(name)}?${new URLSearchParams(pairs)}`, headers).json);
  };
  const inRoom = (path: string, body?: Fields) => post(path, { room_id: roomId, ...body });
  // Leaves the pushes where they are, so it can be asked again. `news` empties the same array,
  // after which neither this nor `settlement` finds the earlier events.
  const heard = (event: string) =>
    pushes
      .map((push) => recordOf(push, 'qz_restaurant'))
      .flatMap((body) => (body.event === event ? [recordOf(body, 'payload')] : []));
  // Changes the `roomId` that the other calls close over, so from here on they address the new
  // room.
  const join = (id: number) => {
    roomId = id;
    return inRoom('/v1/room_intimate/join_room');
  };
  join(roomId);

  return {
    ...{ pushes, send, post, get, heard, join },
    mic: (call: 'apply' | 'jump' | 'off', body?: Fields) => inRoom(`/v1/room_intimate/mic_${call}`, body),
    room: (name: string, body?: Fields) => inRoom(`/stand-in/room/${name}`, body),
    wish: (name: Wish, body?: Fields) => inRoom(`/stand-in/restaurant/${name}`, body),
    panel: () => get('cooking/panel'),
    /** A call about the own order. */
    onOrder: (name: string, body?: Fields) =>
      post(name, { order_id: get('cooking/panel').order_id, ...body }),
    center: (part: 'me' | 'family' | 'my_order') => recordOf(get('center/home'), part),
    board: (tab: 'all' | 'expired' = 'all') =>
      mapOrderBagList(recordsOf(get('orders', { tab: tab === 'all' ? 'valid' : 'invalid' }), 'list'), {
        listTab: tab,
        selfMemberId: String(person.member_id),
      }),
    bag: (query?: Fields) => mapFishBagList(recordsOf(get('fish_bag', query), 'list')),
    // Joins the current room again, because the answer to a join carries the seats as they are
    // now. Undefined means that the member has none.
    seat: () => recordsOf(join(roomId), 'mic_areas').find(({ uid }) => uid === person.uid)?.mic_num,
    settlement: () => mapFinishPopupToSettleData(recordOf(heard('order_finished').at(-1), 'finish_popup')),
    /** The restaurant's events and the room's pushes since the last look, by name. */
    news: () => pushes.splice(0).map((push) => textOf(push.qz_restaurant, 'event') || push.msgType),
  };
}
