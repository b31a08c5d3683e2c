/*
 * Runs a mirrored round as player 7 sees it, on a clock that the tests move by hand. Server
 * messages go in as decoded records, and what comes out is read from the sampled view, the queue
 * of effects and the list of shots sent up. Most tests begin with startedSession, which has
 * already applied a first snapshot, so what they apply next meets a running round. Time is in
 * milliseconds on the clock and in nanoseconds in the messages.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import {
  HookFired,
  HookReturned,
  MapRefreshed,
  MiningEndResult,
  MiningHarvest,
  MiningHook,
  MiningOre,
  MiningState,
} from './MiningMessages';
import type { MiningSnapshotRecord } from './MiningRealtimeCodec';
import { isEmptyMiningState, MiningRemoteSession } from './MiningRemoteSession';

/**
 * The order gives the slots: player 7 has slot 0 and player 8 slot 1.
 */
const players = ['7', '8'] as const;

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

const idsOf = (ores: MiningOre[]) => ores.map((ore) => ore.oreId).sort();

const SECOND = 1e9;
/**
 * A hook at rest at its player's anchor, x 750 for player 8 and 250 for everyone else. Given
 * fields come last, so a test can move the hook without moving its anchor.
 */
const hook = (fields: Partial<MiningHook>): MiningHook => {
  const anchor = { x: fields.memberId === '8' ? 750 : 250, y: 0 };
  return { ...MiningHook.read(undefined), anchor, position: anchor, ...fields };
};
/**
 * Belongs to map 1, the one that the snapshots made below are of.
 */
const ore = (oreId: string, fields: Partial<MiningOre> = {}): MiningOre => ({
  ...MiningOre.read(undefined),
  oreId,
  sceneEpoch: 1,
  ...fields,
});
const bothSwing = [hook({ memberId: '7' }), hook({ memberId: '8' })];
const harvest = (captureId: string, fields = {}) => ({
  ...MiningHarvest.read(undefined),
  captureId,
  memberId: '8',
  coin: 30,
  ...fields,
});

/** A session of player 7 in a round that has begun, with its clock and the shots that went up. */
function startedSession(state: Partial<MiningState> = {}) {
  // An object rather than a number, so that the session's clock sees later changes to nowMs.
  const time = { nowMs: 0 };
  const shots: number[] = [];
  // The uplink accepts every shot: push returns the new length, which is above 0.
  const session = new MiningRemoteSession({
    sessionId: 'session',
    players,
    selfMemberId: '7',
    clock: () => time.nowMs,
    uplink: { fire: (revision) => shots.push(revision) > 0 },
  });
  let snapshotSeq = 10;
  // Every call counts the number up, beginning at 11, so a snapshot is newer than the one made
  // before it unless the header says otherwise. It has no ores unless they are given.
  const snapshot = (fields: Partial<MiningState>, header: Partial<MiningSnapshotRecord> = {}) => ({
    snapshotSeq: ++snapshotSeq,
    lastEventSeq: 0,
    ...header,
    state: { ...MiningState.read(undefined), sceneEpoch: 1, hooks: bothSwing, ...fields },
  });
  session.applySnapshot(snapshot({ availableOres: [ore('a'), ore('b')], ...state }));
  return { session, time, shots, snapshot };
}

/**
 * Sampling is not a mere look: it is also what takes back a shot that has waited too long.
 */
const myHook = (session: MiningRemoteSession) => session.sample().hooks[0]!;

test('shows the own shot at once, and takes it back when the server does not confirm it', () => {
  const { session, time, shots, snapshot } = startedSession();
  time.nowMs = 3000;
  expect(session.fire()).toBe(true);
  // The 1 is the revision of the map that was aimed at. The second shot is refused because the
  // hook is already out.
  expect([shots, session.myHookIdle, session.fire()]).toEqual([[1], false, false]);
  time.nowMs = 3500;
  // The swing takes 12000 ms, so after 3000 ms the hook hangs straight down. Half a second at a
  // speed of 1200 then gives a rope of 600.
  expect(myHook(session)).toMatchObject({ state: 'extend', length: 600, position: { x: 250, y: 600 } });

  // A snapshot from before the server saw the shot doesn't undo it.
  session.applySnapshot(snapshot({ elapsedNs: 3.4 * SECOND }));
  // A shot may wait 2000 ms, the limit included: fired at 3000, it still shows at 5000 and is gone
  // at 5001.
  time.nowMs = 5000;
  expect(myHook(session).state).toBe('extend');
  time.nowMs = 5001;
  expect(session.sample()).toMatchObject({ myHookIdle: true, hooks: [{ state: 'swing' }, {}] });
});

// In the last row the swing starts a second later than the known one. That is no whole number of
// swing periods, so it is a new swing and the hook must have been home in between.
test.each([
  ['does not say which events it contains', undefined, 0, 'extend'],
  ['contains the shot', 1, 0, 'swing'],
  ['has begun another swing', undefined, SECOND, 'swing'],
])(
  'a hook in flight, and a snapshot that has it swinging and %s',
  (_, lastEventSeq, swingStartedNs, state) => {
    const { session, snapshot } = startedSession();
    const flying = hook({ memberId: '7', state: 'extend' });
    session.applyHookFired({ ...HookFired.read(undefined), eventSeq: 1, memberId: '7', hook: flying });
    // An undefined lastEventSeq replaces the default 0 here, as the header is spread over it.
    session.applySnapshot(snapshot({ hooks: [hook({ memberId: '7', swingStartedNs })] }, { lastEventSeq }));
    expect(myHook(session).state).toBe(state);
  },
);

test('a hook that comes back without naming its ore pulls the one that its player carries', () => {
  // The hook names neither an ore nor a speed. Both follow from the ore that player 7 carries,
  // whose weight of 4 slows the way back to about 337.8.
  const pulling = hook({ memberId: '7', state: 'retract', position: { x: 250, y: 900 } });
  const { session } = startedSession({
    hooks: [pulling],
    carriedOres: [ore('heavy', { ownerMemberId: '7', weight: 4 })],
  });
  expect(myHook(session)).toMatchObject({ targetOreId: 'heavy', speed: expect.closeTo(337.8, 1) });
});

// Without a hook, the shot is rebuilt from the event: 2.5 seconds at speed 100 make 250. A hook
// that names nobody is not taken over, so the predicted shot stays. It gets the event's speed in
// the second row, but keeps its own 1200 in the third, where the hook has a speed.
test.each([
  ['no hook', undefined, { speed: 100, length: 250 }],
  ['a hook that names nobody', hook({ state: 'extend' }), { speed: 100 }],
  ['a hook that names nobody but has a speed', hook({ state: 'extend', speed: 300 }), { speed: 1200 }],
])('a shot that is confirmed with %s can not be taken back any more', (_, confirmed, shown) => {
  const { session, time } = startedSession();
  session.fire();
  // As long as the server hasn't confirmed it, a shot can still be taken back.
  session.cancelPredictedFire();
  expect(myHook(session).state).toBe('swing');

  session.fire();
  const fired = { ...HookFired.read(undefined), eventSeq: 1, memberId: '7', anchor: { x: 250, y: 0 } };
  const shot = { direction: { x: 0, y: 1 }, speed: 100, effectiveElapsedNs: 0, hook: confirmed };
  session.applyHookFired({ ...fired, ...shot });
  session.cancelPredictedFire();
  // Past the 2000 ms that an unconfirmed shot may last, so a hook still on its way out shows that
  // the prediction has ended.
  time.nowMs = 2500;
  expect(myHook(session)).toMatchObject({ state: 'extend', ...shown });
});

test.each<[string, (session: MiningRemoteSession) => void]>([
  [
    'after the end',
    (session) => session.applyEnded({ eventSeq: 1, result: MiningEndResult.read(undefined) }),
  ],
  ['while the page recovers', (session) => session.beginPageRecovery()],
  ['when disposed', (session) => session.dispose()],
  ['while the hook is out', (session) => session.fire()],
])('does not shoot %s', (_, change) => {
  const { session, shots } = startedSession();
  change(session);
  // Empties the very array that the uplink writes to; otherwise the first shot of the last row
  // would count.
  shots.length = 0;
  expect([session.fire(), shots]).toEqual([false, []]);
});

test('neither a spectator nor someone without a way up can shoot', () => {
  const { snapshot } = startedSession();
  const uplink = { fire: () => true };
  // In turn: a spectator, someone who isn't among the players, a player without an uplink, and one
  // whose uplink refuses. The refused shot isn't shown either, so the hook goes on swinging.
  for (const options of [
    { selfMemberId: '7', spectator: true, uplink },
    { selfMemberId: '9', uplink },
    { selfMemberId: '7' },
    { selfMemberId: '7', uplink: { fire: () => false } },
  ]) {
    const session = new MiningRemoteSession({ players, ...options });
    session.applySnapshot(snapshot({}));
    expect([session.fire(), session.sample().hooks[0]?.state]).toEqual([false, 'swing']);
  }
});

// Each row changes something about a snapshot numbered 21 that follows number 20, with last event
// 5 and a time of 9 seconds. Restoring the page lets the same number in again, but not a snapshot
// that lacks an event or is from an earlier time.
test.each([
  ['an older snapshot', { snapshotSeq: 19 }, {}, false, false],
  ['the same one', { snapshotSeq: 20 }, {}, false, false],
  ['the same one to restore the page', { snapshotSeq: 20 }, {}, true, true],
  ['one without the last event', { lastEventSeq: 4 }, {}, true, false],
  ['one from an earlier time', {}, { elapsedNs: 8 * SECOND }, true, false],
  ['a new one', {}, {}, false, true],
  ['one without numbers', { snapshotSeq: undefined, lastEventSeq: undefined }, {}, false, true],
])('takes %s or not', (_, header, state, restorePage, taken) => {
  const { session, snapshot } = startedSession();
  session.applySnapshot(snapshot({ elapsedNs: 9 * SECOND }, { snapshotSeq: 20, lastEventSeq: 5 }));
  const next = snapshot({ elapsedNs: 9 * SECOND, ...state }, { snapshotSeq: 21, lastEventSeq: 5, ...header });
  expect(session.applySnapshot(next, undefined, restorePage)).toBe(taken);
});

test('the time only moves forward, except when the page is restored', () => {
  const { session, time, snapshot } = startedSession({ elapsedNs: 20 * SECOND });
  const elapsedAfter = (elapsedNs: number, restorePage = false) => {
    session.applySnapshot(snapshot({ elapsedNs }), undefined, restorePage);
    return session.sample().elapsedMs;
  };
  time.nowMs = 5000;
  // The clock has already reached 25 seconds, so a snapshot of 21 doesn't turn it back, while one
  // of 26 moves it on.
  expect(elapsedAfter(21 * SECOND)).toBe(25_000);
  expect(elapsedAfter(26 * SECOND)).toBe(26_000);
  expect(elapsedAfter(0)).toBe(26_000);
  // The new clock reads a million more, yet the round doesn't jump: a second later it is at 27
  // seconds.
  session.setClock(() => 1_000_000 + time.nowMs);
  time.nowMs = 6000;
  expect(session.sample().elapsedMs).toBe(27_000);
  // Restoring is the exception, and goes back from 27 to 26.5 seconds.
  expect(elapsedAfter(26.5 * SECOND, true)).toBe(26_500);
});

test('a snapshot without ores does not empty the map of a running round', () => {
  const { session, snapshot } = startedSession();
  // The list of ores is empty here. While the round runs that counts as not told, and only the
  // ended phase clears the map.
  session.applySnapshot(snapshot({}));
  expect(session.peek().ores).toBe(2);
  session.applySnapshot(snapshot({ phase: 'ended' }));
  expect(session.peek()).toMatchObject({ ores: 0, phase: 'ended' });
  // The end is final: a later snapshot that says playing doesn't reopen the round.
  session.applySnapshot(snapshot({ phase: 'playing' }));
  expect(session.phase).toBe('ended');
});

test('rules and background hold for the whole round', () => {
  // The first snapshot gives no motion rule, so the default one holds, and the second snapshot
  // can't replace it any more.
  const { session, snapshot } = startedSession({ backgroundUrl: 'first' });
  session.applySnapshot(
    snapshot({ backgroundUrl: 'second', motionRule: { swingPeriodMs: 900, extendSpeed: 9 } }),
  );
  expect(session.sample()).toMatchObject({
    backgroundUrl: 'first',
    motionRule: { swingPeriodMs: 12000, extendSpeed: 1200 },
  });
});

test('a hook ends at the wall, turns back when the server said so, and waits at its anchor', () => {
  // From x 250 to the left, the wall at 0 stops the rope at 250, although a full second at speed
  // 1000 would make 1000. After that second the hook turns back and loses 100 in 200 ms. At 1600
  // ms it is home, but still in retract, as no message has said that it swings.
  const sideways = hook({
    memberId: '7',
    state: 'extend',
    direction: { x: -1, y: 0 },
    speed: 1000,
    segmentEndsNs: SECOND,
  });
  const { session, time } = startedSession({ hooks: [sideways] });
  const lengths = [100, 1000, 1200, 1600].map((nowMs) => {
    time.nowMs = nowMs;
    const { state, length } = myHook(session);
    return [state, Math.round(length)];
  });
  expect(lengths).toEqual([
    ['extend', 100],
    ['extend', 250],
    ['retract', 150],
    ['retract', 0],
  ]);
});

test('a harvest counts once and is announced once, however it comes', () => {
  // What the first snapshot lists is old news and isn't announced.
  const { session, snapshot } = startedSession({ harvests: [harvest('old')] });
  const returned = { ...HookReturned.read(undefined), memberId: '8', success: true, harvest: harvest('new') };
  session.applyHookReturned({ ...returned, eventSeq: 1 });
  // The number is new but the harvest is the same, so it is the captureId that keeps it from
  // counting twice.
  session.applyHookReturned({ ...returned, eventSeq: 2 });
  const harvests = [
    harvest('old'),
    harvest('new'),
    harvest('missed'),
    harvest('of a stranger', { memberId: '9' }),
  ];
  session.applySnapshot(snapshot({ harvests }, { lastEventSeq: 2 }));
  session.applyEnded({ eventSeq: 3, result: { ...MiningEndResult.read(undefined), harvests } });

  // Of the later lists, only the missed harvest is news: the others are known or belong to nobody
  // in the round.
  const announced = session.takeFx().map((fx) => (fx.type === 'returned' ? fx.harvest?.captureId : fx.type));
  expect(announced).toEqual(['new', 'missed', 'ended']);
  // Three of the listed harvests are player 8's, yet the total holds one: being listed in a
  // snapshot doesn't add to it.
  expect(session.sample().totals[1]).toMatchObject({ coin: 30, count: 1 });
  // Taking the effects empties the queue, so a view gets each of them once.
  expect(session.takeFx()).toEqual([]);
});

test('what happened while the page was away is not played back', () => {
  const { session, snapshot } = startedSession();
  session.fire();
  session.applyHookReturned({ ...HookReturned.read(undefined), eventSeq: 1, memberId: '8' });
  session.beginPageRecovery();
  // Going away drops the effects that still wait, and below, the unconfirmed shot is gone as well.
  expect([session.takeFx(), session.recoveringPage, session.controllable]).toEqual([[], true, false]);
  expect(myHook(session).state).toBe('swing');

  // The harvest is new to the session but is not announced, because this snapshot restores the
  // page.
  session.applySnapshot(snapshot({ harvests: [harvest('away')] }, { lastEventSeq: 1 }), undefined, true);
  expect([session.takeFx(), session.recoveringPage, session.controllable]).toEqual([[], false, true]);
  expect(session.presentationRevision).toBe(1);
});

test('a new map takes the place of the old one, but only once', () => {
  const { session } = startedSession({
    availableOres: [ore('a'), ore('b'), ore('ageless', { sceneEpoch: 0 })],
  });
  const refreshed = {
    ...MapRefreshed.read(undefined),
    mapRevision: 2,
    addedOres: [ore('c', { sceneEpoch: 2 })],
  };
  // Names just one ore, but b goes too because it is from map 1, which makes two removed. The ore
  // with sceneEpoch 0 is tied to no map and stays.
  session.applyMapRefreshed({ ...refreshed, eventSeq: 1, removedOreIds: ['a'] });
  // A new event number, but map 2 is already there, so d is not added.
  session.applyMapRefreshed({ ...refreshed, eventSeq: 2, addedOres: [ore('d')] });
  expect(idsOf(session.sample().ores)).toEqual(['ageless', 'c']);
  expect(session.takeFx()).toEqual([{ type: 'refreshed', atMs: 0, added: 1, removed: 2, mapRevision: 2 }]);
  // The settlement still knows the ores that the refresh took away.
  expect(idsOf(session.settlement().ores)).toEqual(['a', 'ageless', 'b', 'c']);
});

test('strangers have no slot; without a member id the place decides', () => {
  const total = { memberId: '0', coin: 5, silver: 0, count: 1 };
  // Neither id is a player's. In a snapshot the anchor doesn't help such a hook, and a total for 0
  // goes to nobody.
  const { session } = startedSession({
    hooks: [hook({ memberId: '0' }), hook({ memberId: '' })],
    personalTotals: [total],
  });
  expect(session.sample().hooks).toEqual([]);
  // An event without a member id is placed by its anchor instead: x 500 falls to slot 1.
  session.applyHookFired({
    ...HookFired.read(undefined),
    eventSeq: 1,
    memberId: '',
    anchor: { x: 500, y: 0 },
  });
  expect(session.sample().hooks.map((view) => view.slot)).toEqual([1]);
  expect(session.sample().totals[0]).toMatchObject({ memberId: '7', coin: 0 });
});

test('a swing that has not begun yet counts from the start of the round', () => {
  // The start lies 5 seconds ahead, so it is taken as 0. At time 0 the hook of slot 0 is at the
  // outer end of its swing, -70 degrees.
  const { session } = startedSession({ hooks: [hook({ memberId: '7', swingStartedNs: 5 * SECOND })] });
  expect(myHook(session).angle).toBeCloseTo((-70 * Math.PI) / 180, 9);
});

test('a listener that fails does not keep the others from hearing', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { session, snapshot } = startedSession();
  const heard: number[] = [];
  // The listener removes itself and then fails, which is why just one error is logged for two
  // snapshots. It can use stop because subscribe doesn't call it at once.
  const stop = session.subscribe(() => {
    stop();
    throw new Error('broken view');
  });
  session.subscribe((view) => heard.push(view.mapRevision));
  session.applySnapshot(snapshot({}));
  session.applySnapshot(snapshot({ sceneEpoch: 4 }));
  session.dispose();
  // After dispose nobody hears of this snapshot, so the list ends with map 4.
  session.applySnapshot(snapshot({}));
  expect([heard, error.mock.calls.length]).toEqual([[1, 4], 1]);
});

test('a stream of bad messages does not flood the log', () => {
  const { session } = startedSession();
  // Forgets the warnings from before, so that the count below is that of the loop alone.
  vi.mocked(console.warn).mockClear();
  for (let i = 0; i < 50; i++) session.applyHookReturned({ ...HookReturned.read(undefined), eventSeq: 0 });
  // Of 50 stale events 12 are logged, and the rest are dropped silently.
  expect(vi.mocked(console.warn).mock.calls).toEqual(
    Array(12).fill(['[MiningRemote] skip event: seq_stale {"seq":0,"last":"0"}']),
  );
});

test('tells an empty state', () => {
  // A state made of defaults alone counts as empty, just like none; a single nanosecond of elapsed
  // time makes it a real one.
  const empty = MiningState.read(undefined);
  expect([undefined, empty, { ...empty, elapsedNs: 1 }].map(isEmptyMiningState)).toEqual([true, true, false]);
});
