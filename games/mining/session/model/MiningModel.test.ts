/*
 * Checks how the mining model turns loose join answers, top bar patches and room states into clean
 * fields, and when it tells its listeners. Before each test a new room is started, its model is
 * taken, and the names of both model events are gathered in one list. Tests then feed the model
 * records, often damaged or partial ones, and compare its fields or that list. Several rely on
 * order, since a later record is judged against what an earlier one left behind.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Fields } from '#framework/core/helpers/record';
import { type RoomFixture, snapshotOf, startRoom } from '#games/mining/session/sessionFixture';
import { MINING_EVENT, MINING_TICKET_EVENT, MiningModel } from './MiningModel';

let room: RoomFixture;
let model: MiningModel;
let events: string[];
beforeEach(() => {
  room = startRoom();
  model = room.mining;
  events = [];
  for (const name of [MINING_EVENT, MINING_TICKET_EVENT] as const) model.on(name, () => events.push(name));
});

// The empty member entry is passed over, "u7" becomes "7", and an avatar_url of "-" counts as
// none, so `avatar` is used. Figures are cut to whole numbers from 0 up: "90.5" gives 90 and -4
// gives 0.
test('a join gives the room, its figures and the own looks, and the record stays the host’s own', () => {
  const me = { id: 'u7', nickname: ' 小满 ', avatar_url: '-', avatar: 'me.png' };
  model.applyJoinRoomSnapshot(snapshotOf({ member_list: [null, me], left_time: '90.5', my_coin: -4 }));
  // Changed after the join, to show that the model's snapshot doesn't share this object.
  me.nickname = 'changed';
  expect(model).toMatchObject({ roomId: 12, userId: '7', nickname: '小满', avatar: 'me.png' });
  expect(model).toMatchObject({ remainingSeconds: 90, myCoins: 0 });
  expect(JSON.stringify(model.roomSnapshot)).not.toContain('changed');
  model.tickRemaining(100);
  expect(model.remainingSeconds).toBe(0);
});

// The pretty id stands in only while no room id is known: 88 without a join, but 12 after one.
test.each<[string, Fields | null, number]>([
  ['no room', null, 88],
  ['a room with an id', { id: 12 }, 12],
  ['a room that was joined by its room_id', { id: undefined, room_id: 12 }, 12],
])('the pretty id in a top bar patch, with %s', (_, joined, roomId) => {
  if (joined) model.applyJoinRoomSnapshot(snapshotOf(joined));
  model.applyRoomTopPatch({ pretty_id: 88, title: null });
  expect(model.roomId).toBe(roomId);
});

test('the member may change the kind of room only while they lead it', () => {
  model.applyJoinRoomSnapshot(snapshotOf({ owner: { id: 'u7' }, ext: { leader: null } }));
  // The patches build on each other. A patch that names neither owner nor leader keeps the last
  // answer, so the title alone leaves it true, while an explicit null leader takes the right away.
  const answers = [
    {},
    { owner: { id: 'u7' } },
    { title: 'x' },
    { leader: { id: 'u8' } },
    { leader: null },
  ].map((patch) => {
    model.applyRoomTopPatch(patch);
    return model.canChangeRoomType;
  });
  expect(answers).toEqual([false, true, true, false, false]);
});

// A phase of 0 counts as given. "playing" needs the game kind to become 8, and an unknown name
// keeps the earlier 2, even "constructor", which every plain object inherits.
test.each<[Fields, number]>([
  [{ phase: 'MINING_PHASE_STACKING' }, 6],
  [{ phase_name: 'mining_mining' }, 8],
  [{ phase: '7' }, 7],
  [{ phase: 0 }, 0],
  [{ phase: 'playing', game_kind: 'mining' }, 8],
  [{ phase: 'playing' }, 2],
  [{ phase: 'constructor', game_kind: 1 }, 2],
  [{ game_kind: 1 }, 2],
])('after phase 2, the state %j leaves the server’s phase at %i', (state, phase) => {
  model.applyStackRoomState({ phase: 2 });
  model.applyStackRoomState(state);
  expect(model.roomGamePhase).toBe(phase);
});

test('damaged tiers are dropped, and another session starts without the last one’s mine', () => {
  // Dropped are the second 5, the empty name, the fractional score and the id 0. A score of 0 is
  // valid, so a, b and e remain, in that order.
  const tiers = [
    [5, 'e', 9],
    [5, 'again', 1],
    [2, 'b', 9],
    [3, '', 1],
    [4, 'd', 1.5],
    [0, 'z', 1],
    [1, 'a', 0],
  ];
  const mine_tiers = tiers.map(([mine_id, mine_name, min_score]) => ({ mine_id, mine_name, min_score }));
  model.applyStackRoomState({
    session_id: 'A',
    mine_id: 2,
    mine_tiers,
    stacking_result: { score: 30, layers: -1 },
  });
  // The same session without further fields keeps its mine, tiers and result.
  model.applyStackRoomState({ session_id: 'A' });
  expect(model.mineTiers.map(({ name }) => name)).toEqual(['a', 'b', 'e']);
  expect(model).toMatchObject({ mineId: 2, stackingResult: { score: 30, layers: 0 } });
  model.applyStackRoomState({ session_id: 'B' });
  expect(model).toMatchObject({ mineId: 0, mineTiers: [], stackingResult: null });
});

test('a repeated state never lengthens the result’s countdown, and a new deadline starts it afresh', async () => {
  const left = (stacking_result_deadline_ms: number, server_time_ms: number) => {
    model.applyStackRoomState({ stacking_result_deadline_ms, server_time_ms });
    return Math.round(model.stackingResultRemainingMs / 100) / 10;
  };
  expect(left(6000, 1000)).toBe(5);
  await room.game.play(2);
  // After two seconds 3 of the 5 are left, so the 4.5 computed from 6000 - 1500 is refused, while
  // 2 is shorter and taken. The deadline 9000 is new and gives 5; one already past gives 0.
  expect([left(6000, 1500), left(6000, 4000), left(9000, 4000), left(100, 4000)]).toEqual([3, 2, 5, 0]);
});

test.each<[string, () => void, string[]]>([
  ['a seat that is no longer named', () => model.setReadyByMic({ 3: true }), [MINING_EVENT]],
  ['the same flags', () => model.setReadyByMic({ 2: true, 3: true, 4: false, 0: true }), []],
  ['a pick for no seat', () => model.setMicChoice(0, 1), []],
  ['no pick for a seat without one', () => model.setMicChoice(2, 0), []],
  ['a ticket count', () => model.setSelfTicketCount(3), [MINING_TICKET_EVENT]],
  ['an impossible ticket count', () => model.setSelfTicketCount(-3), []],
  ['a fraction of a coin', () => model.setCurrentRoundCoins(1.5), []],
  ['clearing an empty selection', () => model.clearSelection(), []],
  ['two resets of the preparation', () => [1, 2].map(() => model.resetPreparation()), [MINING_EVENT]],
])('listeners hear only of changes: %s', (_, change, heard) => {
  model.setReadyByMic({ 2: true, 3: true });
  // Forgets what the setup itself set off.
  events.length = 0;
  change();
  expect(events).toEqual(heard);
});

test('only the newest settlements and finished sessions are kept', () => {
  const settle = (sessionId: string, revision: number, decisionId = '') =>
    model.setSessionSettlement({ sessionId, revision, decisionId, players: [], doubleCoins: {} });
  settle('0', 2);
  settle('0', 2);
  // A lower revision is ignored, so the decision stays empty.
  settle('0', 1, 'older');
  expect([events.length, model.getSessionSettlement('0')?.decisionId]).toEqual([1, '']);
  // Seventeen settlements and then 33 finished sessions each push out just the oldest, which puts
  // the limits at 16 and 32.
  for (let i = 1; i <= 16; i++) settle(String(i), 1);
  for (let i = 0; i <= 32; i++) model.markSessionFinished(String(i));
  expect(['0', '1'].map((id) => Boolean(model.getSessionSettlement(id)))).toEqual([false, true]);
  expect(['0', '1'].map((id) => model.isSessionFinished(id))).toEqual([false, true]);
});

test('a new room keeps only who the member is, and the listeners', () => {
  const user = { userId: '7', nickname: '小满', avatar: 'me.png' };
  model.updateFromServer({ user });
  model.applyJoinRoomSnapshot(snapshotOf());
  model.applyRoomAudio({ bgm_volume: 2.5 });
  model.markSessionFinished('A');
  model.pushSessionAbort('A', 'PLAYER_EXIT', 'gone');
  events.length = 0;
  model.resetRoomSession();
  // Compared field by field with a new model, so a field the reset forgets shows up here.
  expect({ ...model }).toEqual({ ...new MiningModel(), ...user });
  expect(events).toEqual([MINING_EVENT, MINING_TICKET_EVENT]);
});
