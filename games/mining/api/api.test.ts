/*
 * Checks the mining APIs and the relation readers against a scripted room. The answers set in
 * `room.answers` play the server, and the tests then compare results, toasts and the requests
 * recorded in `room.asked`. Time moves only where a test calls `room.game.play` or sets the system
 * time, so the order of those calls decides which requests are still under way when the next one
 * is made. The groups go from plain requests and refusals to sharing, tickets and relations.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { hostSays } from '#framework/bridge/hostFixture';
import { ok, slowly } from '#framework/core/gameFixture';
import { asRecord, type Fields } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { type RoomFixture, startRoom } from '#games/mining/session/sessionFixture';
import { MiningMicApi } from './MiningMicApi';
import { MiningModeApi } from './MiningModeApi';
import { MiningReadyApi } from './MiningReadyApi';
import { MiningRelationApi } from './MiningRelationApi';
import { MiningRoomStateApi } from './MiningRoomStateApi';
import { MiningTicketApi } from './MiningTicketApi';
import { micRelationActionOf } from './relations';

let room: RoomFixture;
beforeEach(() => {
  room = startRoom();
});

// Each text is only a fragment to be found in the address and body, because ids such as "12-A-2-…"
// end in parts that differ from run to run. The rows also show that a room's id given as text is
// sent as a number, and that `micCookType` overrides the value otherwise sent for seat 3.
test.each<[() => Promise<unknown>, string]>([
  [
    () => MiningMicApi.apply({ roomId: '12', micNum: 2 }),
    'mic_apply room_id=12&type=1&mic_cook_type=0&mic_num=2',
  ],
  [
    () => MiningMicApi.apply({ roomId: 12, micNum: 3 }),
    'mic_apply room_id=12&type=1&mic_cook_type=1&mic_num=3',
  ],
  [() => MiningMicApi.apply({ roomId: 12, micNum: 3, micCookType: 0 }), 'mic_cook_type=0&mic_num=3'],
  [() => MiningMicApi.jump({ roomId: 12, micNum: 4 }), 'mic_jump room_id=12&mic_num=4'],
  [() => MiningMicApi.leave({ roomId: 12 }), 'mic_off room_id=12'],
  [() => MiningReadyApi.ready(false, '12'), 'ready {"room_id":12,"ready":false,"request_id":"12-'],
  [
    () => MiningModeApi.choose(12, 'A', undefined, 2),
    'mode {"room_id":12,"session_id":"A","choice":2,"request_id":"12-A-2-',
  ],
])('%s sends its request', async (request, expected) => {
  const fetch = vi.spyOn(program, 'fetch').mockResolvedValue(Response.json(ok(1)));
  expect(await request()).toEqual(ok(1));
  expect(fetch.mock.calls.map(([address, init]) => `${address} ${init?.body}`).join()).toContain(expected);
});

// A refusal has the shape of an answer with code -1, so callers need no separate error path. The
// empty list proves that nothing reached the server.
test.each<[string, () => Promise<unknown>]>([
  ['房间无效', () => MiningMicApi.apply({ roomId: '-3', micNum: 2 })],
  ['房间无效', () => MiningReadyApi.ready(true, 0)],
  ['房间无效', () => MiningRoomStateApi.fetch('x')],
  ['麦位无效', () => MiningMicApi.jump({ roomId: 12, micNum: 0 })],
  ['房间或对局未就绪', () => MiningModeApi.choose(12, '', 's', 1)],
  ['选择无效', () => MiningModeApi.choose(12, 'A', 's', 0)],
])('"%s" is answered without a request', async (error, request) => {
  expect([await request(), room.asked]).toEqual([{ code: -1, error }, []]);
});

// Both calls start before either is awaited, so a time stamp alone could be the same in both ids.
// Only the refused choice leaves a toast.
test('requests of one millisecond have different ids, and a refusal is shown', async () => {
  room.answers.mode = [ok({}), { code: 7, error: '太晚了' }];
  const results = await Promise.all([1, 2].map(() => MiningModeApi.chooseAndToast(12, 'A', 's', 1)));
  expect([results, room.toasts]).toEqual([[true, false], ['太晚了']]);
  expect(new Set(room.asked.map(({ sent }) => asRecord(sent).request_id)).size).toBe(2);
});

// Silence and a `room_id` of 0 both give -1 and are not remembered, so the next call asks again.
// Once '12' has come, it is kept: the fourth call sends nothing, which makes 3 requests for 4
// calls, and the later 13 changes nothing.
test('the host is asked for the room until it names one', async () => {
  const ids = [];
  for (const answer of [undefined, { room_id: 0 }, { roomId: '12' }, { room_id: 13 }]) {
    const id = MiningMicApi.resolveRoomId();
    if (answer) hostSays('GC_GetRoomInfoBack', answer);
    await room.game.play(2.6);
    ids.push(await id);
  }
  expect([ids, room.sent('PL_GetRoomInfo').length]).toEqual([[-1, -1, 12, 12], 3]);
});

// 9 and '9' become the same key, so the first two calls share one request. `invalidate` replaces
// the table of flights without cancelling anything: the first two still get 'old', while the third
// call starts a request that the fourth joins.
test('callers share a room state that is under way, but none from before an invalidation', async () => {
  room.answers.room_state = [slowly(ok('old')), slowly(ok('new'))];
  const answers = [MiningRoomStateApi.fetch(9), MiningRoomStateApi.fetch('9')];
  await room.game.play(0.2);
  MiningRoomStateApi.invalidate();
  answers.push(MiningRoomStateApi.fetch(9));
  await room.game.play(0.2);
  answers.push(MiningRoomStateApi.fetch(9));
  await room.game.play(1);
  expect((await Promise.all(answers)).map(({ data }) => data)).toEqual(['old', 'old', 'new', 'new']);
});

describe('tickets', () => {
  // Undefined stands for a null balance. A record with no count is 0 if it is empty or has a known
  // expiry field, but { other: 1 } is refused. A `ticket` of null isn't passed over in favour of
  // the `count` beside it, and the first count name present decides, even if its value is null.
  // '1e3' fails because text may hold digits only.
  test.each<[unknown, number | undefined]>([
    [{ ticket: { available: 3 } }, 3],
    [{ balance: '7' }, 7],
    [{ ticket: {} }, 0],
    [{ remind_expire: true }, 0],
    [{ ticket: null, count: 5 }, undefined],
    [{ other: 1 }, undefined],
    [{ available: -1 }, undefined],
    [{ available: 1.5 }, undefined],
    [{ available: '1e3' }, undefined],
    [{ available: null, count: 5 }, undefined],
    [[], undefined],
  ])('%j are %s', (data, available) => {
    expect(MiningTicketApi.parse(data)?.available).toBe(available);
  });

  // The two fetches share the first answer, 0. The refresh waits for it and then asks anew, which
  // works because `inFlight` is cleared before its followers run. The last answer would parse as 0
  // by its empty data, so the null comes from its code.
  test('a grant is read after the request that is under way', async () => {
    room.answers.balance = [slowly(ok({ available: 0 })), ok({ available: 3 }), { code: 1, data: {} }];
    const balances = [MiningTicketApi.fetch(), MiningTicketApi.fetch(), MiningTicketApi.refreshAfterGrant()];
    await room.game.play(1);
    expect((await Promise.all(balances)).map((balance) => balance?.available)).toEqual([0, 0, 3]);
    expect(await MiningTicketApi.fetch()).toBeNull();
  });
});

describe('relations', () => {
  const pair = { roomId: 12, oneId: 'x', otherId: 'y' };
  const ship = (intimacy_ship: Fields, normal_ship = 3) =>
    ok({ relation_ship: { normal_ship, intimacy_ship } });
  const none = { type: 'none', level: 0 };

  // In the first row '3.7' is cut to level 3; a missing level counts as 1. A couple stays unfrozen
  // even with `freeze_status` 1. Kind 5 and a `normal_ship` of 1 give no relation, and the
  // reserve, which does hold a friendship, isn't consulted for them. Only the failed answer turns
  // to it, where the second entry matches since the order of `uids` doesn't matter.
  test.each<[object, Fields]>([
    [
      ship({ intimacy_relation: 2, intimacy_level: '3.7', freeze_status: 1 }),
      { type: 'friend', level: 3, frozen: true },
    ],
    [ship({ intimacy_relation: 1, freeze_status: 1 }), { type: 'cp', level: 1, frozen: false }],
    [ship({ intimacy_relation: 1 }, 1), none],
    [ship({ intimacy_relation: 5 }), none],
    [{ code: 500 }, { type: 'friend', level: 1, kind: 4 }],
  ])('the answer %j, with the seats’ service in reserve', async (answer, relation) => {
    room.answers.relation_all = answer;
    room.answers.relation_onmic = ok([
      { uids: ['x', 'z'], intimacy_relation: 1 },
      { uids: ['y', 'x'], intimacy_relation: 4 },
    ]);
    expect(await MiningRelationApi.resolvePair(pair)).toMatchObject(relation);
  });

  // For 20 seconds the steps are: asked at 0, still cached at 19 with the ids swapped, asked again
  // at 20. So reading doesn't prolong an entry, and it has expired once its full time is reached.
  // A member paired with themselves, even with spaces around the id, is never asked about, and
  // `force` skips a fresh entry.
  test.each([
    [0, 20],
    [1, 300],
  ])('relation %i is cached for %i seconds, for either order', async (intimacy_relation, seconds) => {
    room.answers.relation_all = ship({ intimacy_relation });
    const askedAfter = async (wait: number, change = {}) => {
      vi.setSystemTime(Date.now() + wait * 1000);
      await MiningRelationApi.resolvePair({ ...pair, ...change });
      return room.timesAsked('relation_all');
    };
    expect(await askedAfter(0, { otherId: ' x ' })).toBe(0);
    expect(await askedAfter(0)).toBe(1);
    expect(await askedAfter(seconds - 1, { oneId: 'y', otherId: 'x' })).toBe(1);
    expect(await askedAfter(1)).toBe(2);
    expect(await askedAfter(0, { force: true })).toBe(3);
  });

  // The slow answer arrives after the reset and says 'cp'. Had it been stored, the second call
  // would return it instead of asking and getting 'friend'.
  test('an answer from before a reset isn’t cached', async () => {
    room.answers.relation_all = [slowly(ship({ intimacy_relation: 1 })), ship({ intimacy_relation: 2 })];
    void MiningRelationApi.resolvePair(pair);
    MiningRelationApi.reset();
    await room.game.play(1);
    expect((await MiningRelationApi.resolvePair(pair)).type).toBe('friend');
  });

  // The expected text joins the action's text, `enabled` and `kind` in the order in which they are
  // built. State 100 counts only before the two are playmates, and 101 to 104 only afterwards.
  test.each<[Fields | null, string | null]>([
    [{}, '加玩伴 true playmate'],
    [{ state: 100 }, '已申请 false playmate'],
    [{ normal_ship: 3 }, '组密友 true intimacy'],
    [{ normal_ship: 3, state: 103 }, '铁铁申请中 false intimacy'],
    [{ normal_ship: 3, intimacy_ship: { intimacy_relation: 1 } }, null],
    [null, null],
  ])('the button for %j', (data, expected) => {
    const action = micRelationActionOf(data);
    expect(action && Object.values(action).join(' ')).toBe(expected);
  });
});
