/*
 * Plays the fishing game through the server's routes on a fake clock and checks both the pushes
 * and the polled state. Before each test a new server starts and the first member joins and
 * listens; begin then seats two people and brings them to the first cast, and land reels a fish
 * in. Time moves only when a test advances it, mostly through until, so a loop of requests takes
 * no game time at all.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Person, people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { StandInServer } from '#apps/host/server/StandInServer';
import { asRecord, type Fields, listOf, numberOf, recordOf, textOf } from '#framework/core/helpers/record';

const [me, friend] = people as [Person, Person];

let server: StandInServer;
/** The game's pushes to the first member. */
let pushes: Fields[];

/**
 * Sends the game id of the latest push, as a client would. The body is spread last, so a test can
 * put in a wrong id.
 */
function ask(person: Person, route: string, body: Fields = {}): Fields {
  const game_id = pushes.at(-1)?.game_id;
  return asRecord(server.ask(person, route, { room_id: ROOM_IDS.fishing, game_id, ...body }));
}
const act = (person: Person, name: string, body?: Fields) =>
  ask(person, `POST /live/v1/qz_fishing/${name}`, body);
const wish = (name: string, body?: Fields, person = me) =>
  ask(person, `POST /stand-in/fishing/${name}`, body);
const join = (person: Person) => ask(person, 'POST /v1/room_intimate/join_room');
/**
 * Companions sleep until this is called, so tests without it have only the people they seat.
 */
const wake = () => ask(me, 'POST /stand-in/room/companions', { awake: true });
const state = () => ask(me, 'GET /live/v1/qz_fishing/room_state');
const payloadsOf = (event: string) =>
  pushes.filter((push) => push.event === event).map((push) => recordOf(push, 'payload'));

/**
 * Steps the clock by tenths of a second and gives up after about 250 seconds. If the phase is
 * already there, no time passes, so waiting for the next round needs another phase in between.
 */
function until(phase: string): void {
  for (let tenths = 0; state().phase !== phase; tenths++) {
    if (tenths > 2500) throw new Error(`Never "${phase}"`);
    vi.advanceTimersByTime(100);
  }
}

/** The first member reels and the friend casts. */
function begin(): void {
  // Both must sit before they get ready, since setReady refuses anyone without a player's seat.
  // The second "ready" starts the countdown.
  join(friend);
  wish('role', { role: 'reeler' });
  wish('role', { role: 'caster' }, friend);
  for (const person of [me, friend]) act(person, 'ready', { ready: true });
  until('cast');
}

function land(): void {
  until('reel');
  // 5000 is the middle of a bar that runs to 10,000, so each pull hits well. The clock stands
  // still here, and the fish cannot escape by time.
  while (!act(me, 'reel', { bar_pos_bp: 5000 }).finished);
  until('fish_result');
}

// The server's default seed makes its random numbers the same in each run. Listening comes before
// joining, so that no push is missed and the versions can be counted from the first.
beforeEach(() => {
  vi.useFakeTimers();
  server = new StandInServer();
  pushes = [];
  server.listen(me.uid, (push) => push.msgType === 'QZ_FISHING' && pushes.push(recordOf(push, 'data')));
  join(me);
});
afterEach(() => {
  server.close();
  vi.useRealTimers();
});

test('two companions play a whole game for a spectator, and tell it as the clients need it', () => {
  wake();
  until('ended');
  // A match starts at version 1 and each push adds one, so the first push carries 2 and a gap
  // would show as a lost push.
  expect(pushes.map(({ ver }) => ver)).toEqual(pushes.map((_, i) => i + 2));
  expect(state().ver).toBe(pushes.at(-1)?.ver);
  // Turns each push into one word, so that a regular expression can check the order of the whole
  // game. A "reel" push without a gesture is the bite while nothing has been hit, "last" when no
  // strength is left, and otherwise a hit.
  const story = pushes.map(({ event, payload }) => {
    const { gesture, result, hit_seq, hp_left, hp_max } = asRecord(payload);
    if (event !== 'reel' || gesture) return gesture ?? result ?? event;
    return hit_seq === 0 && hp_left === hp_max ? 'bite' : hp_left === 0 ? 'last' : 'hit';
  });
  // A round ends either with the last pull and a catch or with an escape. The loose part before
  // "ended" allows for a round that the end of the game cuts short.
  const round = 'cast start wait_hook bite (press hit )*(press last catch|escape) ';
  expect(story.join(' ')).toMatch(new RegExp(`^(ready_wait )+countdown (${round}){5,}[a-z_ ]*ended$`));
  expect(pushes.filter((push) => push.event === 'cast' && !push.end_deadline_ms)).toEqual([]);

  const catches = payloadsOf('fish_result').filter(({ result }) => result === 'catch');
  const coins = catches.reduce((sum, fish) => sum + numberOf(fish, 'coin'), 0);
  const [ended] = payloadsOf('ended');
  expect(catches.map((fish) => fish.rare_level).slice(0, 5)).toEqual(['', '', '', '', 'S']);
  expect([ended?.fish_coin_reeler, state().current_fish_coin]).toEqual([coins, coins]);
  expect(listOf(ended, 'fishes').map((fish) => textOf(fish, 'fish_name'))).toEqual(
    catches.map((fish) => fish.fish_name),
  );
});

// Both values are below the slip chance of 0.1, and the mock returns them for the aim as well.
// With 0.01 the cast lands at 10,000 * (0.5 + 0.34 * (0.02 - 1)) = 1668, far from the middle but
// still on the bar.
test.each([0.01, 0.09])('a companion that slips (%f) still hits the bar with a cast', (chance) => {
  vi.spyOn(server, 'random').mockReturnValue(chance);
  wake();
  until('wait_hook');
  expect(payloadsOf('wait_hook')).toMatchObject([{ cast_grade: 'normal' }]);
});

test('a companion takes the other seat and gets ready only after the player; a second person takes it over', () => {
  wish('role', { role: 'caster' });
  wake();
  vi.advanceTimersByTime(30_000);
  // Half a minute is far beyond the companion's patience, so only the player's missing "ready" can
  // be holding it back.
  expect(state()).toMatchObject({ phase: 'ready_wait', caster_id: me.member_id, reeler_ready: false });
  expect(state().reeler_id).not.toBe(0);
  act(me, 'ready', { ready: true });
  until('countdown');
  expect(act(me, 'ready', { ready: false })).toMatchObject({ phase: 'ready_wait', caster_ready: false });
  join(friend);
  vi.advanceTimersByTime(30_000);
  expect(state()).toMatchObject({ phase: 'ready_wait', reeler_id: friend.member_id, reeler_ready: false });
});

// After begin the first member reels and the friend casts, so each request breaks just the rule
// named beside it.
test.each<[string, () => unknown]>([
  ['当前不是抛竿者', () => act(me, 'cast', { bar_pos_bp: 5000 })],
  ['现在不能这样做', () => act(me, 'reel', { bar_pos_bp: 5000 })],
  ['落点无效', () => act(friend, 'cast', { bar_pos_bp: 10_001 })],
  ['这一局已经结束了', () => act(friend, 'cast', { bar_pos_bp: 5000, game_id: 'old' })],
  ['对局已经开始', () => act(me, 'ready', { ready: false })],
  ['这个麦位已经有人了', () => wish('role', { role: 'caster' })],
])('refuses with %s', (refusal, request) => {
  begin();
  const { ver } = state();
  expect(request).toThrow(refusal);
  // An unchanged version shows that the refused request pushed nothing.
  expect(state().ver).toBe(ver);
});

test.each([
  ['normal', 0],
  ['A', 88],
  ['S', 388],
  ['SS', 888],
  ['SSS', 1888],
])('a switch brings a fish of level %s', (level, silver) => {
  begin();
  wish('level', { level });
  land();
  expect(payloadsOf('fish_result')).toMatchObject([{ result: 'catch', silver }]);
  expect(recordOf(state().round, 'fish')).toMatchObject({ silver, rarity: silver ? 'rare' : 'normal' });
});

test('a catch hangs from the line for six seconds, and the next cast waits for it', () => {
  begin();
  until('reel');
  while (!act(me, 'reel', { bar_pos_bp: 5000 }).finished);
  const landedAt = Date.now();
  until('cast');
  expect(Date.now() - landedAt).toBeGreaterThan(6000);
});

// Nobody casts or reels here: the phases run on by themselves, and the first fish gets away when
// its time is up. The second goes at once and still counts as one second.
test('a fish escapes in time, or at once by the switch', () => {
  begin();
  until('fish_result');
  until('reel');
  wish('escape');
  expect(payloadsOf('fish_result')).toMatchObject([
    { result: 'escape', reel_duration_sec: 55 },
    { result: 'escape', reel_duration_sec: 1 },
  ]);
});

test('a promised rare fish is in every push until it bites', () => {
  begin();
  pushes = [];
  wish('promise');
  // The promise ends the running game, so both have to get ready again. That is why the first push
  // after the reset is "ended".
  begin();
  land();
  const bite = pushes.findIndex(({ event }) => event === 'reel');
  expect(pushes[0]?.event).toBe('ended');
  // The first "reel" push is the bite itself, and from there on the promise is used up.
  expect(pushes.map((push) => push.next_rare)).toEqual(pushes.map((_, i) => i < bite));
  expect(payloadsOf('fish_result')).toMatchObject([{ rarity: 'rare' }]);
});

test('a player who leaves the seat breaks the game off, with what was caught and who had played', () => {
  const hints: unknown[] = [];
  server.listen(me.uid, ({ msgType, text }) => msgType === 'STAND_IN_HINT' && hints.push(text));
  begin();
  land();
  ask(friend, 'POST /v1/room_intimate/mic_off');
  const [ended] = payloadsOf('ended');
  expect(ended).toMatchObject({ reason: 'peer_abort', fishes: [{ round_no: 1 }], relation_type: 'friend' });
  // The two are friends, and half of what is paid is their bonus.
  expect(ended?.fish_coin_caster).toBe(2 * numberOf(listOf(ended, 'fishes')[0], 'coin'));
  // The caster's name stays for the settlement although the seat is already empty.
  expect([pushes.at(-1), state()]).toMatchObject(
    Array(2).fill({ caster: { nickname: '阿柚' }, caster_id: 0 }),
  );
  expect(hints).toEqual(['阿柚离开，本局提前结束']);
  vi.advanceTimersByTime(300_000);
  expect(state()).toMatchObject({ phase: 'ready_wait', caster_id: 0, reeler_ready: false });
});

// The clock does not move between the last pull and the leaving, so the result has not been shown
// yet.
test('a fish that was reeled in counts, even if the game breaks off before it is shown', () => {
  begin();
  until('reel');
  while (!act(me, 'reel', { bar_pos_bp: 5000 }).finished);
  ask(friend, 'POST /v1/room_intimate/mic_off');
  expect(payloadsOf('ended')).toMatchObject([{ fishes: [{ round_no: 1 }] }]);
});

test('an invitation keeps the seat free until it has gone public', () => {
  wish('role', { role: 'caster' });
  wish('invite');
  wake();
  // The seat goes public after 15 seconds and companions hold back for another 4. At 15 seconds it
  // is therefore still free, and at 21 it is taken.
  vi.advanceTimersByTime(15_000);
  expect(state()).toMatchObject({ reeler_id: 0, invite_wait: { target: { nickname: friend.nickname } } });
  vi.advanceTimersByTime(6000);
  expect(pushes.at(-1)).toMatchObject({ invite_wait: null, reeler: { nickname: expect.any(String) } });
});

test('the second rod hits harder, and the second theme is told at once', () => {
  begin();
  wish('rod', { rod: 'star' });
  wish('theme', { theme: 'dusk' });
  expect(pushes.at(-1)).toMatchObject({ theme: { intimacy_level: 5 } });
  until('reel');
  const { damage, hp_max } = act(me, 'reel', { bar_pos_bp: 5000 });
  expect(damage).toBe(0.325 * Number(hp_max));
});
