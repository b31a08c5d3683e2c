import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { miningJoin, restaurantJoin } from './joinFixture';
import { MockJoinRoom } from './MockJoinRoom';

let logged: () => string;
beforeEach(() => {
  // Request ids contain the time, so the fixed clock is what makes jr_1000_1 predictable.
  vi.useFakeTimers({ now: 1000 });
  logged = captureConsole();
  GFM.reset();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const room = { room_id: 7 };
/**
 * Missing ids of the player become empty texts, while a missing family id leaves no value.
 */
const bare = { room, self_uid: '', self_member_id: '' };

describe('through the host', () => {
  // Data may be JSON text; a blank family id and relations that are no record are dropped. The
  // code '0' is a text, so the strict reader makes it 2. In the last row the id belongs to another
  // request, so the answer is passed over and the time runs out.
  test.each<[unknown, object]>([
    [
      { code: 0, data: JSON.stringify({ room, self_family_id: ' ', relations: 3 }) },
      { code: 0, data: bare },
    ],
    [
      { code: 0, data: { room, selfFamilyId: 12 } },
      { data: expect.objectContaining({ self_family_id: 12 }) },
    ],
    [
      { code: 0, data: '{broken' },
      { code: 0, data: null },
    ],
    [
      { code: 1, data: { room: {} } },
      { code: 1, data: null },
    ],
    [
      { code: '0', msg: 'odd', degraded: 1 },
      { code: 2, msg: 'odd', degraded: true },
    ],
    ['{broken', { code: 2, msg: 'invalid join_room_back payload' }],
    [5, { code: 2, msg: 'empty join_room_back' }],
    ['null', { code: 2, msg: 'empty join_room_back' }],
    [
      { code: 0, requestId: 'other' },
      { code: 2, msg: 'join_room bridge timeout after 8000ms', requestId: 'jr_1000_1' },
    ],
  ])('the restaurant reads %j', async (answer, expected) => {
    installHost();
    // Not awaited yet: the request must be waiting when the host speaks, and only the clock moved
    // below can end the row that times out.
    const result = restaurantJoin.fetch();
    hostSays('qz_restaurant_join_room_back', answer);
    await vi.advanceTimersByTimeAsync(8000);
    expect(await result).toEqual(expect.objectContaining(expected));
  });

  test('the mine takes only the answer with its id, keeps what is added for it, and waits longer', async () => {
    const sent = installHost();
    const results = Promise.all([miningJoin.fetch(), miningJoin.fetch({ fetchServer: true })]);
    expect(sent[1]).toEqual({
      type: 'qz_join_room',
      data: { fetchServer: true },
      requestId: 'mining_join_1000_2',
    });
    // Neither answer has an id, and the mine doesn't accept unmarked ones. Had they counted, the
    // first result would be code 1 or 2 instead of 3.
    hostSays('qz_join_room_back', { code: 1 });
    hostSays('qz_join_room_back', '{broken');
    // One millisecond short of the mine's limit, and well past the restaurant's 8000, both
    // requests still wait.
    await vi.advanceTimersByTimeAsync(11_999);
    const data = { room, self_family_id: 42, qz_mining_state: { phase: 1 } };
    // Settles the second request alone. It brings no code, which the mine reads as 0, and its
    // family id 42 becomes the text '42'.
    hostSays('qz_join_room_back', { request_id: 'mining_join_1000_2', data });
    await vi.advanceTimersByTimeAsync(1);
    expect(await results).toMatchObject([
      { code: 3, msg: 'join_room timeout', degraded: true, data: null },
      { code: 0, data: { ...data, self_family_id: '42' } },
    ]);
  });
});

describe("by the developer's way", () => {
  /** Serves a properties file, refuses the login, and answers the join as told. Gives the bodies of the joins. */
  function serve(file: string | null, join: () => Promise<Response>): unknown[] {
    const joins: unknown[] = [];
    GFM.reset({
      fetch: async (address, init) => {
        if (file && address.endsWith('.txt')) return new Response(file);
        // The login ends here as well, so the joins below go out without a new token.
        if (!address.endsWith('/join_room')) return new Response('', { status: 404 });
        joins.push(JSON.parse(String(init?.body)));
        return join();
      },
    });
    return joins;
  }

  test('without a properties file nothing is sent', async () => {
    // No host is installed in this group, so shouldUse sends the fetch by HTTP.
    const joins = serve(null, async () => Response.json({}));
    expect(await restaurantJoin.fetch()).toMatchObject({
      code: 2,
      msg: 'local.properties not loaded',
      fromServer: false,
    });
    expect(joins).toEqual([]);
  });

  test.each([
    [
      { code: 'ok', data: room },
      { code: 0, msg: 'ok', data: bare },
    ],
    [
      { code: 5001, msg: 'full', data: room },
      { code: 5001, msg: 'full', data: null },
    ],
    [
      { code: 'x', access_token: 'secret-secret-secret' },
      { code: 2, msg: 'mock join_room failed', data: null },
    ],
  ])('after a failed login it still joins, and reads %j', async (answer, expected) => {
    // The file names only the room; the other fields of the expected body are the settings'
    // defaults.
    const joins = serve('qz.room_id=7', async () => Response.json(answer));
    expect(await restaurantJoin.fetch()).toEqual({ ...expected, fromServer: true, degraded: false });
    expect(joins).toEqual([
      { come_from: 'msg_page', ensure_join: false, n_type: 1, room_id: 7, room_type: 30001 },
    ]);
    expect(logged()).not.toContain('secret-secret-secret');
  });

  // The player is uid 'me' with member id '5'. The fourth row matches by member id, although that
  // is a number there; the last matches by neither.
  test.each([
    [{ uid: 'me', family: { id: 42 }, belong_family: { id: 88 } }, 42],
    [{ id: 'me', family: { id: 0 }, belong_family: { id: 88 } }, undefined],
    [{ id: 'me', belong_family: true, belongFamily: { familyId: '9' } }, '9'],
    [{ memberId: 5, family_id: 3 }, 3],
    [{ id: 'you', family_id: 3 }, undefined],
  ])('the own family of %j is %j', (member, id) => {
    // The null entry shows that the search passes over members that are no record.
    expect(MockJoinRoom.resolveSelfFamilyId({ member_list: [null, member] }, 'me', '5')).toBe(id);
  });
});
