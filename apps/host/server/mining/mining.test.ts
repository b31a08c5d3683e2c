import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { type Person, people } from '#apps/host/server/people';
import { HINT_PUSH } from '#apps/host/server/room/hintPush';
import { StandInServer } from '#apps/host/server/StandInServer';
import { base64ToBytes } from '#framework/core/helpers/base64';
import { type Fields, listOf, numberOf, recordOf, recordsOf, textOf } from '#framework/core/helpers/record';
import {
  decodeMiningEvent,
  decodeMiningSnapshot,
  decodeStackingEvent,
  decodeStackingSnapshot,
  encodeMiningFire,
  encodeStackingDrop,
  QZ_GAME_KIND_STACKING,
} from '#games/mining/core/MiningRealtimeCodec';
import { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
import { miningTierForScore } from '#games/mining/match/MiningChallengePolicy';
import { parseMiningSessionSettlement } from '#games/mining/match/parseMiningSessionSettlement';
import { Choice, Phase } from './Match';
import { Visitor } from './Visitor';

/**
 * Places 0, 3, 7 and 8 of the list. The last test also counts on places 2 and 4 being the partners
 * who come when called.
 */
const [first, , , owner, , , , stranger, onlooker] = people as Person[];

let server: StandInServer;
let me: Visitor;

/**
 * Moves the fake clock and runs the timers that fall due on the way, so Date.now() moves along.
 */
const pass = (seconds: number) => vi.advanceTimersByTime(1000 * seconds);
const wake = () => me.ask('POST /stand-in/room/companions', { awake: true });
/**
 * Joins neighbours that are equal but keeps later returns: 1, 1, 2, 1 becomes 1, 2, 1.
 */
const phasesOf = ({ states }: Visitor) =>
  states.map(({ phase }) => phase).filter((phase, i, all) => phase !== all[i - 1]);
const syncOf = (state: Fields) => recordOf(state, 'realtime_sync');
const snapshotOf = (state: Fields) => recordOf(syncOf(state), 'snapshot');
const mineIn = (state: Fields) =>
  decodeMiningSnapshot(base64ToBytes(textOf(snapshotOf(state), 'payload')))?.state;

/**
 * Looks at the last pushed state before each step of 0.1 seconds, so it returns at once if the
 * phase is there, and may overshoot the push by up to a step. It gives up after some 500 seconds
 * of fake time. The callback runs after each step and can play along.
 */
function until(phase: Phase, each = () => {}): void {
  for (let tenths = 0; me.states.at(-1)?.phase !== phase; tenths++) {
    if (tenths > 5000) throw new Error(`Never ${Phase[phase]}`);
    pass(0.1);
    each();
  }
}

/** Two persons on the players' seats, both ready. */
function pairUp(): Visitor {
  const partner = new Visitor(server, stranger!);
  me.wish('seat', { seat: 2 });
  partner.wish('seat', { seat: 3 });
  // The second ready mark is what opens the pick, so the order of seats and marks matters: without
  // a seat, a mark is refused.
  for (const player of [me, partner]) player.ready();
  return partner;
}

/**
 * Both make the same pick, since different ones would leave the match at the pick and until would
 * give up.
 */
function begin(choice: Choice, phase: Phase): Visitor {
  const partner = pairUp();
  for (const player of [me, partner]) player.pick(choice);
  until(phase);
  return partner;
}

/** The first member's mirrors, fed with frames alone. */
function mirrors(partnerId: string) {
  // The clock reads Date.now() at each call, so the mirrors follow the fake time.
  const options = { selfMemberId: me.id, clock: () => Date.now() };
  const players = [me.id, partnerId] as const;
  const tower = new StackRemoteSession({
    ...options,
    sessionId: 's',
    players: players.map((id) => ({ id, name: id })),
  });
  // Inputs of each game are numbered from 1, and a refusal by the game uses up its number too, so
  // the count goes up with every shot whatever the answer.
  let nextInput = 1;
  const fire = (map: number) => Boolean(me.input(encodeMiningFire(map), nextInput++));
  const mine = new MiningRemoteSession({ ...options, players, uplink: { fire } });
  me.onFrame = ({ event, snapshot }) => {
    // A frame can carry an event or a snapshot, and either one names the game whose mirror should
    // get it.
    if ((event ?? snapshot)?.gameKind === QZ_GAME_KIND_STACKING) {
      if (event) tower.apply(decodeStackingEvent(event));
      if (snapshot) tower.applySnapshot(decodeStackingSnapshot(snapshot.payload, snapshot));
    } else {
      if (event) mine.apply(decodeMiningEvent(event));
      if (snapshot) mine.applySnapshot(decodeMiningSnapshot(snapshot.payload, snapshot));
    }
  };
  return { tower, mine };
}

// Fake timers come first, so that the timers which the server starts from its making on are fake
// ones.
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockReturnValue();
  // Gets no replacement, so errors are still printed, while the spy counts them for the check
  // after each test.
  vi.spyOn(console, 'error');
  server = new StandInServer();
  me = new Visitor(server, first!);
});
afterEach(() => {
  // Has to come before the mocks are restored, which would take the spy away.
  expect(console.error).not.toHaveBeenCalled();
  server.close();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a lone player gets a partner for the higher mine and then the default one, and the books are right', () => {
  wake();
  me.wish('round', { seconds: 40 });
  me.ask('POST /v1/room_intimate/mic_apply', { mic_num: 2 });
  // Both rounds run on one server, so tickets, books and pushed phases add up over them.
  const earned = [Choice.HigherMine, Choice.DefaultMine].map((choice) => {
    me.ready();
    until(Phase.Picking);
    // Made during the pick, before the first game starts, so that the mirrors hear its frames from
    // the beginning. The partner is second in the list because the lone player sits on seat 2.
    const { tower, mine } = mirrors(textOf(listOf(me.state(), 'players')[1], 'member_id'));
    me.pick(choice);
    // The player never drops, so the server does it for them.
    until(Phase.Ended, () => void (mine.myHookIdle && mine.sample().mapRevision && mine.fire()));

    const ended = me.state();
    const score = tower.snapshot().result?.score;
    // The mirror has worked out the score from frames, so this compares two separate ways of
    // telling it.
    expect(recordOf(ended, 'stacking_result').score).toBe(score);
    expect(ended.mine_id).toBe(miningTierForScore(score ?? 0)?.mineId);
    const { phase, totals, backgroundUrl, ores } = mine.sample();
    expect([phase, backgroundUrl]).toEqual([
      'ended',
      `http://stand-in/pictures/host/mining/site_${ended.mine_id}.png`,
    ]);
    for (const { icon } of ores)
      expect(icon).toMatch(/^http:\/\/stand-in\/pictures\/host\/mining\/ore_\w+\.png$/);
    const settlement = parseMiningSessionSettlement(me.results.at(-1))!;
    expect(settlement).toMatchObject({ sessionId: ended.session_id, players: totals });
    for (const { coin, count, ores } of settlement.players) {
      // The ores of each player must add up to the coins: 30 and 20 would need a total of 50.
      expect(count).toBeGreaterThan(3);
      expect(ores.reduce((sum, ore) => sum + ore.coin, 0)).toBe(coin);
    }
    return { game_id: ended.session_id, mining_coin: totals[0]!.coin };
  });

  // The higher mine goes through 6 and 7, the stacking and its result; the default mine goes from
  // the countdown, 11, straight to mining, 8.
  expect(phasesOf(me)).toEqual([1, 2, 11, 6, 7, 8, 10, 1, 2, 11, 8, 10]);
  // A person starts with 5, and each of the two matches costs one.
  expect(me.tickets).toBe(3);
  // The books list the newest match first, hence the reversal.
  expect(me.wish('doubles').items).toMatchObject(earned.reverse());
});

test('a newcomer is told how to stack until the first drop', () => {
  const hints: unknown[] = [];
  wake();
  me.ask('POST /v1/room_intimate/mic_apply', { mic_num: 2 });
  me.ready();
  until(Phase.Picking);
  me.pick(Choice.HigherMine);
  // Listening starts after the pick, so hints from before then are not in the list.
  server.listen(first!.uid, ({ msgType, text }) => msgType === HINT_PUSH && hints.push(text));
  until(Phase.Stacking);
  pass(2);
  me.input(encodeStackingDrop(1), 1);
  pass(2);
  // The hints are worked out every second, yet two seconds of the same text give one push. The
  // empty one after the drop clears the screen.
  expect(hints).toEqual(['方块滑到底座上方时，点 放置', '']);
});

test('two companions play match after match for a spectator, and tell them as the clients need it', () => {
  wake();
  me.wish('round', { seconds: 10 });
  // Names no seat, which leaves both seats to companions and makes this person a spectator.
  me.wish('seat');
  // Runs through one whole match and into the mining of the next, so that each phase before it has
  // been seen twice.
  until(Phase.Ended);
  until(Phase.Mining);
  const { states, frames } = me;
  const inPhase = (...phases: Phase[]) => states.filter(({ phase }) => phases.includes(phase as Phase));
  // Counts the different values of one field, as with ids that should change from match to match
  // but not within one.
  const kindsOf = (name: string, some: Fields[]) => new Set(some.map((state) => state[name])).size;

  // The first push bears revision 2 and each later one is higher by one, so a client can notice a
  // gap.
  expect(states.map(({ revision }) => revision)).toEqual(states.map((_, i) => i + 2));
  for (const state of inPhase(Phase.Lobby)) expect(state).not.toHaveProperty('session_id');
  for (const state of inPhase(Phase.Picking))
    for (const name of ['current_instance_id', 'countdown_deadline_ms', 'selected_mode'])
      expect(state).not.toHaveProperty(name);
  expect(['session_id', 'selection_id'].map((name) => kindsOf(name, inPhase(Phase.Picking)))).toEqual([2, 2]);
  for (const state of inPhase(Phase.Countdown))
    expect(numberOf(state, 'countdown_deadline_ms') - numberOf(state, 'server_time_ms')).toBe(5000);

  const inPlay = inPhase(Phase.Stacking, Phase.StackResult, Phase.Mining);
  // Two matches with a stacking and a mining game each make four instances.
  expect(kindsOf('current_instance_id', inPlay)).toBe(4);
  for (const state of inPlay) {
    const { phase, current_instance_id: instance_id } = state;
    const game_kind = phase === Phase.Mining ? 2 : 1;
    // The snapshot inside a state has to name the same game as the state around it, or a client
    // could feed it to the wrong mirror.
    expect(state).toMatchObject({ game_kind, realtime_sync: { snapshot: { instance_id, game_kind } } });
    expect([numberOf(state, 'route_game_id') > 0, listOf(state, 'mine_tiers').length]).toEqual([true, 5]);
    // They stack well enough to leave the first mine behind.
    if (phase !== Phase.Stacking) expect(state.mine_id).toBeGreaterThan(2);
  }
  expect(new Set(frames.map(({ event, snapshot }) => (event ?? snapshot)?.streamId))).toEqual(
    new Set(['room:public']),
  );
});

test.each([
  [Choice.HigherMine, Phase.Stacking],
  [Choice.DefaultMine, Phase.Mining],
])(
  'snapshots come at once and every second, and one in a room state is newer than all before (mode %d)',
  (choice, phase) => {
    begin(choice, phase);
    // The time of the push that opened the phase, not of the step that noticed it, which can be up
    // to 0.1 seconds later.
    const startedAt = me.pushes.at(-1)!.at;
    pass(2.5);
    // Asked 2.5 seconds in, between two regular snapshots, so these two numbers must fall between
    // those of the third and the fourth.
    const asked = [me.state(), me.state()].map((state) => snapshotOf(state).snapshot_seq);
    pass(1);
    const pushed = me.frames.filter(({ snapshot }) => snapshot);
    expect(pushed.map(({ at }) => at - startedAt)).toEqual([0, 1000, 2000, 3000]);
    const numbers = pushed.map(({ snapshot }) => snapshot!.snapshotSeq);
    const inTurn = [
      snapshotOf(me.states.at(-1)!).snapshot_seq,
      ...numbers.slice(0, 3),
      ...asked,
      numbers[3],
    ].map(Number);
    // Without its duplicates and sorted, the list must still equal itself, which means that each
    // number is higher than the one before.
    expect(inTurn).toEqual([...new Set(inTurn)].sort((a, b) => a - b));
  },
);

test('joining, asking and repeating oneself push nothing', () => {
  const partner = pairUp();
  me.pick(Choice.HigherMine);
  const before = me.pushes.length;
  me.ask('POST /v1/room_intimate/join_room');
  me.ready();
  partner.ready();
  // The same pick again, while the partner has not picked: pick returns before it announces
  // anything.
  me.pick(Choice.HigherMine);
  pass(5);
  expect(me.pushes.slice(before)).toEqual([]);
  expect(new Visitor(server, onlooker!).pushes).toEqual([]);
});

// Goes from disagreement back to the lobby and into a second session, which has to know nothing of
// the first.
test('players who disagree stay at the pick; when one gives up, both are ready anew and the old pick is void', () => {
  const partner = pairUp();
  me.pick(Choice.HigherMine);
  const old = partner.pick(Choice.DefaultMine);
  expect(old).toMatchObject({ phase: Phase.Picking, players: [{ choice: 1 }, { choice: 2 }] });
  // One person takes their mark back, and both marks are gone.
  expect(me.ready(false)).toMatchObject({
    phase: Phase.Lobby,
    players: [{ ready: false }, { ready: false }],
  });
  me.ready();
  expect(partner.ready()).toMatchObject({ phase: Phase.Picking, players: [{ choice: 0 }, { choice: 0 }] });
  // The old state names the first session, so its ids no longer fit.
  expect(() => me.pick(Choice.DefaultMine, old)).toThrow('过期');
  expect(() => new Visitor(server, onlooker!).pick(Choice.DefaultMine)).toThrow('挖矿位');
  // The tickets are still whole during the pick. They are taken when the picks agree, which brings
  // the countdown, and then each player has 4.
  expect([me.tickets, partner.tickets]).toEqual([5, 5]);
  for (const player of [me, partner]) player.pick(Choice.DefaultMine);
  expect([me.state().phase, me.tickets, partner.tickets]).toEqual([Phase.Countdown, 4, 4]);
  expect(() => me.ready(false)).toThrow('已经开始');
});

describe('an input', () => {
  test('counts at the moment of its coming, not at the last tick', () => {
    begin(Choice.HigherMine, Phase.Stacking);
    // The first block is over the tower after 1308 ms. The tick before this drop was at 1250 ms, too early.
    vi.advanceTimersByTime(me.pushes.at(-1)!.at + 1295 - Date.now());
    me.input(encodeStackingDrop(1), 1);
    expect(decodeStackingEvent(me.frames.at(-1)!.event!)).toMatchObject({ blockPlaced: { kind: 'perfect' } });
  });

  test('that is refused uses up its number, unless the number or the game is wrong', () => {
    const partner = begin(Choice.HigherMine, Phase.Stacking);
    const drop = encodeStackingDrop(1);
    // The first drop is refused by the game itself, so the next number becomes 2. Numbers 1 and 5
    // are then both a gap, code 6, and a wrong instance gives code 5 before the number is looked
    // at. None of these three moves the count on.
    expect([
      partner.input(drop, 1),
      partner.input(drop, 1),
      partner.input(drop, 5),
      partner.input(drop, 2, { instanceId: 'old' }),
      // Far from the tower: a miss, which is no refusal.
      me.input(drop, 1),
    ]).toMatchObject([
      { status: 2, code: 0, expectedNextSeq: 2 },
      { status: 2, code: 6, expectedNextSeq: 2 },
      { status: 2, code: 6, expectedNextSeq: 2 },
      { status: 2, code: 5, expectedNextSeq: 2, instanceId: 'old' },
      { status: 1, code: 0, expectedNextSeq: 2 },
    ]);
    expect(syncOf(partner.state()).expected_next_seq).toBe(2);
    until(Phase.Mining);
    expect(new Visitor(server, onlooker!).state()).toMatchObject({ mine_id: 1 });
    // Mining is a new game with its own count, so the next number is 1 again, although this player
    // has used 1 for the drop.
    expect(syncOf(me.states.at(-1)!).expected_next_seq).toBe(1);
    expect(me.input(encodeMiningFire(1), 1)?.status).toBe(1);
  });
});

test('a missed block ends the game at once, and has time to fall before the result comes', () => {
  begin(Choice.HigherMine, Phase.Stacking);
  const droppedAt = Date.now();
  me.input(encodeStackingDrop(1), 1);
  // Snapshots are left out, and each event keeps the time of its frame, to show that the end came
  // at the moment of the drop.
  const ends = me.frames.flatMap(({ event, at }) => (event ? [{ ...decodeStackingEvent(event), at }] : []));
  expect(ends.at(-1)).toMatchObject({ stackingEnded: { result: { endReason: 'miss' } }, at: droppedAt });
  until(Phase.StackResult);
  // The block has 850 ms to fall between the end of the game and the state with the result.
  expect(me.pushes.at(-1)!.at - droppedAt).toBe(850);
});

test('the result comes two seconds after the end and before the state, which a cut line can still fetch', () => {
  const partner = begin(Choice.DefaultMine, Phase.Mining);
  // A lossy cut of ten seconds, long enough to swallow everything pushed at the end, two seconds
  // from now.
  partner.wish('cut', { seconds: 10, lossy: true });
  const heard = [partner.frames.length, partner.states.length];
  me.wish('end');
  const endedAt = Date.now();
  // Too late to spoil it.
  me.ask('POST /v1/room_intimate/mic_off');
  until(Phase.Ended);
  // Result, room state and doubled coins come at the same moment, so their order in the list is
  // what counts here.
  expect(me.pushes.slice(-3).map(({ msgType, at }) => [msgType, at - endedAt])).toEqual([
    ['QZ_MINING_SESSION_RESULT', 2000],
    ['QZ_MINING_ROOM_STATE', 2000],
    ['QZ_MINING_DOUBLE', 2000],
  ]);
  // The first player left their seat within the two seconds, and the match still ends as a normal
  // one.
  expect(me.results).toMatchObject([{ terminal_reason: 'NORMAL' }]);
  expect(() => partner.state()).toThrow('网络');
  // Well after the cut is over, nothing lost has been sent again. The partner learns of the end by
  // asking.
  pass(60);
  expect([partner.frames.length, partner.states.length]).toEqual(heard);
  expect([partner.state().phase, mineIn(partner.state())?.phase]).toEqual([Phase.Ended, 'ended']);
  // Being ready after the end opens the lobby, where the partner sits alone because the other has
  // gone.
  expect(partner.ready()).toMatchObject({ phase: Phase.Lobby, players: [{ seat_no: 3, ready: true }] });
});

const quit = (who: Visitor) => who.ask('POST /stand-in/room/quit');

// The last column is the number of tickets the partner has afterwards: 4 if they left and so lose
// the one they paid, 5 if the owner or a fault ended the match. The first player, who is left
// behind each time, gets back to 5.
test.each<[string, Phase, (partner: Visitor) => unknown, number]>([
  ['PLAYER_EXIT', Phase.Countdown, quit, 4],
  ['PLAYER_EXIT', Phase.Stacking, (partner) => partner.ask('POST /v1/room_intimate/mic_off'), 4],
  [
    'PLAYER_EXIT',
    Phase.StackResult,
    (partner) => partner.ask('POST /v1/room_intimate/mic_jump', { mic_num: 4 }),
    4,
  ],
  ['PLAYER_EXIT', Phase.Mining, quit, 4],
  ['HOST_CLOSED', Phase.Mining, () => quit(new Visitor(server, owner!)), 5],
  ['PLATFORM_FAULT', Phase.Stacking, () => me.wish('fault', { fault: 'PLATFORM_FAULT' }), 5],
])(
  '%s in phase %d ends the match, and whoever was left behind has their ticket back',
  (ending, phase, act, partnersTickets) => {
    const partner = begin(Choice.HigherMine, phase);
    const { session_id } = me.state();
    act(partner);
    // The result has to come before the lobby state, and it must name the session that was broken
    // off.
    expect(me.pushes.flatMap(({ qz_mining }) => qz_mining ?? []).slice(-2)).toMatchObject([
      { terminal_reason: ending, session_id },
      { phase: Phase.Lobby },
    ]);
    const heard = [me.frames.length, me.pushes.length];
    // Longer than what was left of the match could take, so a timer that went on running would
    // show up as a push or a frame.
    pass(400);
    expect([me.frames.length, me.pushes.length]).toEqual(heard);
    expect([me.tickets, partner.tickets, me.wish('doubles').items]).toEqual([5, partnersTickets, []]);
    expect(recordsOf(me.state(), 'players').filter(({ ready }) => ready)).toEqual([]);
  },
);

test('nobody gets ready without a ticket, and one that goes missing during the pick costs the other nothing', () => {
  const partner = pairUp();
  // Taking 99 from 5 leaves 0 and not a negative number, as the check below shows.
  partner.wish('tickets', { add: -99 });
  // Both were ready with a ticket, so it is the second check, when the picks agree, that stops
  // this match.
  for (const player of [me, partner]) player.pick(Choice.DefaultMine);
  expect(me.results).toMatchObject([{ terminal_reason: 'START_REJECTED' }]);
  expect([me.state().phase, me.tickets, partner.tickets]).toEqual([Phase.Lobby, 5, 0]);
  expect(() => partner.ready()).toThrow('入场券不足');
});

// The columns are the relation's number in the answer and the share of the coins that is doubled.
// A stranger and a playmate get nothing extra, a friend and a couple the same again.
test.each([
  ['stranger', 0, 0],
  ['playmate', 0, 0],
  ['friend', 2, 1],
  ['couple', 1, 1],
])('the relation query and the doubled coins agree for a %s', (bond, intimacy_relation, share) => {
  const partner = begin(Choice.DefaultMine, Phase.Mining);
  me.wish('bond', { bond });
  // Ten shots, two seconds apart, give a hook time to come back and make it certain that there are
  // coins to double.
  for (let shot = 1; shot <= 10; shot++) {
    me.input(encodeMiningFire(1), shot);
    pass(2);
  }
  me.wish('end');
  until(Phase.Ended);
  const relation = me.ask('GET /members/v1/members/relation_all', {
    one_id: partner.person.uid,
    other_id: me.person.uid,
  });
  expect(relation).toMatchObject({ relation_ship: { intimacy_ship: { intimacy_relation } } });
  const [mine] = recordsOf(me.results[0], 'players');
  expect(mine?.base_coin).toBeGreaterThan(0);
  // With a share of 1, a base of 40 gives 40 more; with 0, it gives none.
  expect(mine?.double_coin).toBe(share * numberOf(mine, 'base_coin'));
  // A doubling stays open just where it was not paid, so a share of 0 leaves one item and a share
  // of 1 leaves none.
  expect(me.wish('doubles').items).toHaveLength(1 - share);
  partner.wish('bond', { bond: 'friend' });
  // Becoming friends afterwards closes what was open, so the list is empty in all four cases.
  expect([me.pushes.at(-1)?.msgType, me.wish('doubles').items]).toEqual(['ROOM_RELATION_BIND', []]);
});

test('a companion can be told to disagree, and gives its seat to a second person only between matches', () => {
  const seats = () => recordsOf(me.state(), 'players').map((player) => player.seat_no);
  wake();
  me.wish('disagree', { on: true });
  me.wish('seat', { seat: 3 });
  me.ready();
  until(Phase.Picking);
  me.pick(Choice.DefaultMine);
  const second = new Visitor(server, stranger!);
  pass(5);
  // The companion on seat 2 has picked 1 against the 2 of the player, and keeps its seat during
  // the pick although a second person is in the room.
  expect(me.state()).toMatchObject({ phase: Phase.Picking, players: [{ choice: 1 }, { choice: 2 }] });
  me.ready(false);
  pass(15);
  // Back in the lobby, the companion makes room for the second person, and seat 2 is empty.
  expect(seats()).toEqual([3]);
  // The second only wants to watch.
  pass(30);
  // Nobody took the seat, so after a further 30 seconds a companion has it again.
  expect(seats()).toEqual([2, 3]);
  // Between matches, a person can take the seat over from the companion at once.
  second.wish('seat', { seat: 2 });
  expect(recordsOf(me.state(), 'players')[0]?.id).toBe(second.person.uid);
});

test('the seat that a person has left stays free for a while', () => {
  wake();
  const partner = new Visitor(server, stranger!);
  me.wish('seat', { seat: 2 });
  partner.wish('seat', { seat: 3 });
  partner.ask('POST /v1/room_intimate/mic_off');
  const seats = () => recordsOf(me.state(), 'players').map((player) => player.seat_no);
  // After 19 seconds the seat is still free, and after 22 a companion sits there, which puts the
  // end of the wait between the two.
  pass(19);
  expect(seats()).toEqual([2]);
  pass(3);
  expect(seats()).toEqual([2, 3]);
});

test('only the owner calls for players: a search brings a woman to seat 3, a summons somebody to the other', () => {
  const boss = new Visitor(server, owner!);
  expect([me, boss].map((who) => who.wish('search_state').allowed)).toEqual([false, true]);
  expect(() => me.wish('summon', { mic_num: 2 })).toThrow('房主');
  expect(boss.wish('search', { mic_num: 3 })).toMatchObject({ male_seconds: 0, female_seconds: 60 });
  pass(3);
  const { summon_id, state } = boss.wish('summon', { mic_num: 2 });
  pass(3);
  // Seat 2 is listed first, although the woman on seat 3 came first, three seconds earlier.
  expect(recordsOf(me.state(), 'players').map(({ id }) => id)).toEqual([people[2]!.uid, people[4]!.uid]);
  // The answer to the caller says 'inviting' while the push that comes with the partner says
  // 'cooldown'. Both bear the same summons id.
  expect([state, boss.pushes.at(-1)]).toMatchObject([
    'inviting',
    { msgType: 'GAME_SUMMON_STATE', summon_id, state: 'cooldown' },
  ]);
  // Three of the 33 seconds have passed, so a second summons is refused.
  expect(() => boss.wish('summon', { mic_num: 2 })).toThrow('冷却');
});
