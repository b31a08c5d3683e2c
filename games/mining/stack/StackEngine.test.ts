/*
 * Checks the rules of the stacking game through the engine's public calls: scoring, misses, speed,
 * turns, endings and saved states. Time exists only as the numbers passed in, so each test decides
 * to the millisecond what has happened. Most of them play through the drop helper, which reads the
 * current motion from a snapshot and works out when to let go.
 */
import { expect, test } from 'vitest';
import { StackEngine } from './StackEngine';
import type { StackConfig, StackPlaceAnswer, StackState } from './StackTypes';

const PLAYERS = [
  { id: 'a', name: 'Ada' },
  { id: 'b', name: 'Ben' },
];

const start = (overrides?: Partial<StackConfig>) => new StackEngine('game', PLAYERS, 0, overrides);

/** Drops the active player's block with the given distance to the block below, on its next way out. */
function drop(engine: StackEngine, offset = 0): StackPlaceAnswer {
  // After a drop the engine rests until resumeAtMs; without this step there would be no moving
  // block to aim with.
  engine.advance(engine.snapshot().resumeAtMs);
  const { motion, turnId, activePlayerIndex, observedAtMs } = engine.snapshot();
  if (!motion) return 'not_moving';
  const { speed, startedAtMs, distance } = motion;
  // The block starts a full distance before the centre and goes as far beyond it and back, which
  // makes four distances a round. At speed 2 and distance 3 a round takes 6000 ms, and an offset
  // of 0.5 is reached after 1750 ms.
  const round = (4 * distance * 1000) / speed;
  let atMs = startedAtMs + ((distance + offset) * 1000) / speed;
  // The block may have passed the spot before the time the engine has already seen. Adding whole
  // rounds keeps both its place and its direction.
  while (atMs < observedAtMs) atMs += round;
  return engine.place({ sessionId: 'game', turnId, playerId: PLAYERS[activePlayerIndex]!.id, atMs });
}

// Each case builds inside a function, so that the error is thrown within expect and not while the
// table is made. The maxSpeed of 2 lies below the speed of 2.6 that a game starts with.
test.each<[string, () => unknown]>([
  ['Stack requires a session id and finite clock', () => new StackEngine('', PLAYERS, 0)],
  ['Stack requires a session id and finite clock', () => new StackEngine('game', PLAYERS, Number.NaN)],
  ['Stack requires exactly two distinct players', () => new StackEngine('game', PLAYERS.slice(1), 0)],
  [
    'Stack requires exactly two distinct players',
    () => new StackEngine('game', [PLAYERS[0]!, { id: 'a', name: 'Other' }], 0),
  ],
  ['Invalid Stack config: speedStep', () => start({ speedStep: -1 })],
  ['Stack config must be positive: travelDistance', () => start({ travelDistance: 0 })],
  ['Invalid Stack difficulty configuration', () => start({ maxSpeed: 2 })],
  ['Invalid Stack difficulty configuration', () => start({ maxLayers: 1.5 })],
])('%s', (message, build) => {
  expect(build).toThrow(message);
});

test('perfect drops build a combo, a partial one breaks it', () => {
  const engine = start();
  // An offset of 0.05 to either side still counts as perfect. The three perfect drops earn 2, 3
  // and 4, which is the comboScore of 9; the partial one adds 1 and sets the combo back to 0.
  const deltas = [0, 0.05, -0.05, 0.5].map((offset) => {
    expect(drop(engine, offset)).toBe('accepted');
    return engine.snapshot().placement?.scoreDelta;
  });
  expect(deltas).toEqual([2, 3, 4, 1]);
  expect(engine.snapshot()).toMatchObject({
    score: 10,
    combo: 0,
    maxCombo: 3,
    comboScore: 9,
    perfectCount: 3,
  });
  // The block at the bottom was there from the start and belongs to nobody.
  expect(engine.snapshot().blocks.map(({ playerId }) => playerId)).toEqual(['', 'a', 'b', 'a', 'b']);
});

test('a missed block falls whole and ends the game after its pause', () => {
  const engine = start();
  // At time 0 the block is still at the far end of its path, so the drop is valid but hits
  // nothing.
  expect(engine.place({ sessionId: 'game', turnId: 1, playerId: 'a', atMs: 0 })).toBe('accepted');
  const { placement } = engine.snapshot();
  expect(placement).toMatchObject({ kind: 'miss', kept: null, scoreDelta: 0 });
  expect(placement?.offcut).toEqual(placement?.block);
  // The game ends 850 ms after the miss, and advance returns true only once something has changed.
  expect(engine.advance(849)).toBe(false);
  expect(engine.advance(850)).toBe(true);
  expect(engine.snapshot()).toMatchObject({
    phase: 'ended',
    motion: null,
    result: { reason: 'miss', layers: 0 },
  });
});

test('the axes alternate and the speed grows every five layers up to its ceiling', () => {
  const engine = start();
  const motions = Array.from({ length: 77 }, () => {
    drop(engine);
    engine.advance(engine.snapshot().resumeAtMs);
    return engine.snapshot().motion;
  });
  expect(motions.slice(0, 3).map((motion) => motion?.axis)).toEqual(['z', 'x', 'z']);
  // The first motion collected is that of turn 2, hence the shift by two. The speed rises by 0.22
  // for every five layers: block 75 has 14 rises, 2.6 + 3.08 = 5.68, and block 76 would reach 5.9
  // but is held at 5.8.
  const speedOf = (moving: number) => motions[moving - 2]?.speed;
  expect(speedOf(5)).toBe(2.6);
  expect(speedOf(6)).toBeCloseTo(2.82);
  expect(speedOf(75)).toBeCloseTo(5.68);
  expect(speedOf(76)).toBe(5.8);
});

test('the next block has been sliding since the last drop', () => {
  const engine = start();
  drop(engine);
  const atMs = engine.snapshot().placement!.atMs;
  // One millisecond before the pause of 380 is over.
  engine.advance(atMs + 379);
  expect(engine.snapshot().phase).toBe('settling');
  // Even when the clock is moved on late, the new motion starts at the time of the drop, so its
  // position doesn't depend on how often advance is called.
  engine.advance(atMs + 5000);
  expect(engine.snapshot()).toMatchObject({ turnId: 2, activePlayerIndex: 1, motion: { startedAtMs: atMs } });
});

test('drops out of turn are refused, though their time counts', () => {
  const engine = start();
  const place = (fields: object) =>
    engine.place({ sessionId: 'game', turnId: 1, playerId: 'a', atMs: 0, ...fields });
  expect(place({ sessionId: 'other' })).toBe('wrong_session');
  expect(place({ atMs: Number.NaN })).toBe('invalid_time');
  expect(place({ playerId: 'b' })).toBe('wrong_player');
  drop(engine);
  const { resumeAtMs, observedAtMs } = engine.snapshot();
  // Time may not run backwards, but the same moment may be given again, as the next call does.
  expect(place({ atMs: observedAtMs - 1 })).toBe('invalid_time');
  expect(place({ atMs: observedAtMs })).toBe('not_moving');
  // The time is taken in first and opens turn 2, so the request for turn 1 is now too late.
  expect(place({ atMs: resumeAtMs })).toBe('wrong_turn');
  expect(engine.snapshot()).toMatchObject({ phase: 'moving', turnId: 2 });
});

test('a game ends once, and an end that was already due keeps its reason', () => {
  const reasonOf = (play: (engine: StackEngine) => void) => {
    const engine = start({ maxLayers: 2 });
    play(engine);
    // By this time the pause after a last drop is long over, so a miss or a full stack that was
    // waiting must win over the time limit.
    engine.timeUp(60_000);
    const ended = engine.snapshot();
    engine.cancel();
    engine.timeUp(70_000);
    // Neither a cancel nor a second time limit may change a game that has ended.
    expect(engine.snapshot()).toEqual(ended);
    return ended.result?.reason;
  };
  expect(reasonOf((engine) => drop(engine))).toBe('time_limit');
  expect(reasonOf((engine) => drop(engine, -3))).toBe('miss');
  expect(reasonOf((engine) => [drop(engine), drop(engine)])).toBe('completed');
  expect(reasonOf((engine) => engine.cancel())).toBe('cancelled');
});

test('a snapshot is independent, and a game goes on from it after a trip through JSON', () => {
  const engine = start();
  drop(engine, 0.3);
  const saved = JSON.stringify(engine.snapshot());
  // Taking a block from one snapshot must leave the engine's own stack alone.
  engine.snapshot().blocks.pop();
  expect(JSON.stringify(engine.snapshot())).toBe(saved);

  const restored = StackEngine.restore(JSON.parse(saved));
  expect(restored.snapshot()).toEqual(engine.snapshot());
  // Equal snapshots could still hide lost state, so both engines play on and are compared again.
  drop(engine);
  drop(restored);
  expect(restored.snapshot()).toEqual(engine.snapshot());
});

// Each case damages one thing in a sound snapshot of a new game, which is in the phase 'moving'
// and so has a motion to spoil. The null height matters because JSON writes NaN as null.
test.each<[string, (state: StackState) => unknown]>([
  ['Unsupported Stack snapshot', (state) => Object.assign(state, { schemaVersion: 2 })],
  ['Stack requires exactly two distinct players', (state) => state.players.pop()],
  ['Invalid Stack snapshot', (state) => state.blocks.pop()],
  ['Invalid Stack snapshot', (state) => Object.assign(state.blocks[0]!, { width: 0 })],
  ['Invalid Stack snapshot', (state) => Object.assign(state, { phase: 'settling' })],
  ['Invalid Stack snapshot', (state) => Object.assign(state, { score: '3' })],
  ['Invalid Stack motion', (state) => Object.assign(state.motion!, { speed: 0 })],
  ['Invalid Stack motion', (state) => Object.assign(state.motion!.block, { height: null })],
])('%s', (message, damage) => {
  const state = start().snapshot();
  damage(state);
  expect(() => StackEngine.restore(state)).toThrow(message);
});
