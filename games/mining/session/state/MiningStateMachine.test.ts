/*
 * Drives the state machine with room states, events and session results, and reads the outcome
 * from the mining model. Before each test a room is joined with member 7, the user, on seat 2 and
 * member 8 on seat 3. Most tables play a few steps in order and compare a short text or list with
 * what the model then holds. They cover how stage and phase follow from a state, which states are
 * dropped as stale, how readiness and picks are merged, and how events and results take effect
 * once.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { Fields } from '#framework/core/helpers/record';
import { area, type RoomFixture, snapshotOf, startRoom } from '#games/mining/session/sessionFixture';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { MiningStateMachine } from './MiningStateMachine';

let model: RoomFixture['mining'];
let sm: MiningStateMachine;
// The model must hold the snapshot before the state machine is told of it, because
// onSnapshotApplied reads the seats from the model.
beforeEach(() => {
  model = startRoom().mining;
  sm = new MiningStateMachine();
  model.applyJoinRoomSnapshot(snapshotOf({ mic_areas: [area(2, 7), area(3, 8)] }));
  sm.onSnapshotApplied();
});

/** A room state, or an event's name with its payload. */
type Step = Fields | [event: string, payload: Fields];
/**
 * An array is spread into an event's name and payload; anything else is taken as a room state.
 * Events played this way have no envelope.
 */
function play(steps: Step[]): void {
  for (const step of steps) {
    if (Array.isArray(step)) sm.applyMiningEvent(...step);
    else sm.applyRoomState(step);
  }
}

const A = { session_id: 'A' };
const picking = { ...A, phase: 2, selection_id: 's1' };
/**
 * The deadline lies 5000 ms after the server's own time, so it means five seconds left, whatever
 * this device's clock says.
 */
const counting = { ...A, phase: 11, selected_mode: 1, countdown_deadline_ms: 6000, server_time_ms: 1000 };
/**
 * Revision 9 is the mark against which the staleness tests below measure later states.
 */
const mining = { ...A, phase: 8, current_instance_id: 'i2', game_kind: 2, revision: 9 };
const bothReady = { ready2: 1, ready3: true };

// The expected text is selectionStage, then phase. Rows with two steps show what a later state
// can't undo: picking after the countdown leaves "countdown countdown". The form of a phase
// matters too: MINING_PHASE_CLOSED by name ends a running game, while the number 4 leaves it
// "playing".
test.each<[string, Step[], string]>([
  ['phase 0', [{ phase: 0 }], 'idle ready_wait'],
  ['picking', [picking], 'selecting selecting'],
  ['phase 2 without a selection', [{ phase: 2 }], 'idle idle'],
  ['both ready in an unknown phase', [{ phase: 3, ...bothReady }], 'selecting selecting'],
  ['both ready while waiting', [{ phase: 1, ...bothReady }], 'idle ready_wait'],
  ['the countdown', [picking, counting], 'countdown countdown'],
  ['a deadline and a mode', [{ ...counting, phase: undefined }], 'countdown countdown'],
  ['a start', [{ phase: 'starting' }], 'countdown countdown'],
  ['tickets being charged', [picking, { phase: 5, current_instance_id: 'i' }], 'selecting selecting'],
  ['picking after the countdown', [counting, picking], 'countdown countdown'],
  ['stacking without an instance', [counting, { phase: 6 }], 'countdown countdown'],
  ['a running game', [counting, mining], 'playing countdown'],
  ['"playing" with an instance', [{ phase: 'playing', instance_id: 'i' }], 'playing idle'],
  ['the end', [mining, { phase: 10, current_instance_id: 'i2' }], 'idle ready_wait'],
  ['"closed" by name', [mining, { phase: 'MINING_PHASE_CLOSED' }], 'idle ready_wait'],
  ['"closed" by number', [mining, { phase: 4 }], 'playing idle'],
  ['a failed start', [counting, ['start_failed', counting]], 'idle ready_wait'],
  ['a game’s start', [counting, ['game_started', { ...A, game_kind: 'STACKING' }]], 'playing digging'],
  [
    'a phase event',
    [
      ['phase_sync', { phase: 'layer_result' }],
      ['phase', { phase: 'toString' }],
    ],
    'idle layer_result',
  ],
])('stage and phase after %s', (_, steps, expected) => {
  play(steps);
  expect(`${model.selectionStage} ${model.phase}`).toBe(expected);
});

// An equal revision is good enough within the same session, but the end of another session needs a
// higher one: 9 is dropped and 10 is taken. Stacking that comes after mining is late for session
// A, yet valid for the next session B.
test.each<[string, Fields, boolean]>([
  ['the same revision', { revision: 9 }, true],
  ['no revision', {}, true],
  ['an older revision', { revision: 7 }, false],
  ['another room', { room_id: 11, revision: 10 }, false],
  ['a finished session', { session_id: 'done', revision: 10 }, false],
  ['late stacking', { ...A, phase: 'transition' }, false],
  ['late stacking by its kind', { phase: 'playing', game_kind: 1 }, false],
  ['stacking that has ended', { ...A, phase: 7, session_status: 'ended' }, true],
  ['the next session’s stacking', { session_id: 'B', phase: 6 }, true],
  ['another session’s old end', { session_id: 'B', phase: 10, revision: 9 }, false],
  ['another session’s new end', { session_id: 'B', phase: 10, revision: 10 }, true],
])('while mining, a state with %s', (_, state, isApplied) => {
  model.markSessionFinished('done');
  // The volume serves as a probe. It is 1 until a state is applied, so 2 proves that the second
  // state got through as a whole.
  play([mining, { ...state, audio: { bgm_volume: 2 } }]);
  expect(model.bgmVolume).toBe(isApplied ? 2 : 1);
});

// The last row has an empty carrier, so there the state has to come from the envelope.
test.each<[Fields, Fields?]>([
  [{ qz_mining: picking }],
  [{ data: { room_state: picking } }],
  [{ state: picking }],
  [{ payload: picking }],
  [{}, { qz_mining: picking }],
])('the state is found in %j', (carrier, envelope) => {
  sm.applyRoomState(carrier, envelope);
  expect(model.selectionId).toBe('s1');
});

// The mining state leaves revision 9 behind. Session B's version 3 is below it and is dropped even
// after a new snapshot; once the room's session is reset there is nothing to compare with, and the
// same state is taken.
test('the revision outlasts a new join, but not the room', () => {
  play([mining]);
  sm.onSnapshotApplied();
  sm.applyRoomState({ session_id: 'B' }, { ver: 3 });
  expect(model.sessionId).toBe('A');
  sm.resetRoomSession();
  sm.applyRoomState({ session_id: 'B' }, { ver: 3 });
  expect(model.sessionId).toBe('B');
});

test('both syncs learn the game from a state', () => {
  play([{ ...mining, route_game_id: 5 }]);
  // The state's kind fits one game, but both syncs must hold the same session and instance.
  for (const sync of [MiningGameSync, MiningStackSync])
    expect(sync.instance.identity).toMatchObject({ sessionId: 'A', instanceId: 'i2' });
});

// The deadline of 6000 at server time 1000 is moved to now plus 5000. The second state has no
// deadline, which sets it to 0, while its unreadable mode leaves the known mode 1 in place.
test('the countdown ends by this device’s clock, and goes with a state that has none', () => {
  play([counting]);
  expect(model.countdownDeadlineMs - Date.now()).toBe(5000);
  play([{ phase: 6, selected_mode: 'x' }]);
  expect(model).toMatchObject({ countdownDeadlineMs: 0, selectedMode: 1 });
});

// Both seats start out ready, and "self" stands for the user on seat 2. A state without a player
// list changes nothing, but an empty list clears both. Where sources disagree, ready_by_seat
// outranks a player's own flag, a ready2 field outranks ready_by_seat, and self_ready outranks
// ready2.
test.each<[Fields, string]>([
  [{}, '2 3 self'],
  [{ players: [] }, ''],
  [
    {
      players: [
        { member_id: 8, is_ready: '1' },
        { id: 'u7', ready: false },
      ],
    },
    '3',
  ],
  [{ players: [{ seat_no: 2, ready: 0 }], ready_by_seat: { 2: 1, x: 1 } }, '2 self'],
  [{ ready_by_seat: { 2: 1, 3: 1 }, data: { ready2: 0 } }, '3'],
  [{ ready2: 1, ready3: 1, self_ready: 0 }, '3'],
])('after both were ready, %j leaves ready: "%s"', (state, expected) => {
  play([bothReady, state]);
  const seats = [2, 3].filter((seat) => model.readyByMic[seat]);
  expect([...seats, ...(model.selfReady ? ['self'] : [])].join(' ')).toBe(expected);
});

// The same selection keeps the pick of a player who is listed without one, whereas a new selection
// id starts from nothing. An unreadable choice3 leaves the earlier 2, but an unreadable entry in
// choice_by_seat clears the seat. Phase 9 drops both picks even though it brings one.
test.each<[Fields, number[]]>([
  [{ selection_id: 's1', players: [{ seat_no: 2 }] }, [1, 2]],
  [{ selection_id: 's2', players: [{ seat_no: 3, mode: 1 }] }, [0, 1]],
  [{ choice2: 9, choice3: 'x' }, [2, 2]],
  [{ choice_by_seat: { 3: 'x' } }, [1, 0]],
  [{ phase: 9, choice2: 2 }, [0, 0]],
])('after the picks 1 and 2, %j leaves %j', (state, picks) => {
  play([{ ...picking, choice2: 1, choice3: 2 }, state]);
  expect([2, 3].map((seat) => model.choiceByMic[seat] ?? 0)).toEqual(picks);
});

describe('events', () => {
  test('each version counts once, in rising order, until the room is joined anew', () => {
    const dig = (ver: number) => {
      sm.applyMiningEvent('dig', {}, { ver });
      return model.depth;
    };
    // A bare dig goes one layer deeper. Version 4 counts, its repeat and the older 3 don't, 0
    // means no version and passes, and 5 counts again: 1, 1, 1, 2, 3.
    expect([4, 4, 3, 0, 5].map(dig)).toEqual([1, 1, 1, 2, 3]);
    // A resumed room still remembers version 5, so version 1 is dropped; after a new join it
    // counts.
    sm.onSnapshotApplied(false);
    expect(dig(1)).toBe(3);
    sm.onSnapshotApplied(true);
    expect(dig(1)).toBe(4);
    // The payload has no total depth, so the result takes the 4 layers dug so far.
    play([['settle', { round_no: 2 }]]);
    expect(model).toMatchObject({ phase: 'ended', lastSettle: { roundNo: 2, totalDepth: 4 } });
  });

  // The mining start sets phase 8 and mode 2, and the stacking start of the same session must
  // change neither.
  test('a start tells the mode by its game, and stacking that starts late is ignored', () => {
    play([
      ['game_started', { ...A, game_kind: 'MINING' }],
      ['game_started', { ...A, game_kind: 'STACKING' }],
    ]);
    expect(model).toMatchObject({ roomGamePhase: 8, selectedMode: 2 });
  });
});

describe('a session’s result', () => {
  beforeEach(() => play([counting]));
  const end = (terminal_reason: string, more: Fields = {}) =>
    sm.applySessionResult({ ...A, terminal_reason, ...more });

  // Without a player in it, a normal result leaves no settlement and no reason behind. With one,
  // both are kept, but there is no abort to take.
  test('a normal one is kept if it names a player', () => {
    end('NORMAL');
    expect([model.getSessionSettlement('A'), model.lastTerminalReason]).toEqual([undefined, '']);
    end('NORMAL', { players: [{ member_id: 7, double_coin: 30 }] });
    expect(model.getSessionSettlement('A')?.doubleCoins).toEqual({ 7: 30 });
    expect([model.lastTerminalReason, model.takeSessionAbort()]).toEqual(['NORMAL', null]);
  });

  test.each([
    ['PLAYER_EXIT', '玩家离开'],
    ['HOST_CLOSED', '房主已离开'],
    ['PLATFORM_FAULT', '游戏异常结束'],
  ])('%s aborts once for each decision, until the session is finished', (reason, notice) => {
    const aborts = (decision_id: string) => {
      end(reason, { decision_id });
      return model.takeSessionAbort();
    };
    expect(aborts('d1')).toEqual({ sessionId: 'A', reason, notice: expect.stringContaining(notice) });
    // The same decision told again gives no second abort, while a new decision id does.
    expect([aborts('d1'), aborts('d2')].map(Boolean)).toEqual([false, true]);
    model.markSessionFinished('A');
    expect(aborts('d3')).toBeNull();
  });

  // Session B's refusal must leave the countdown of session A running and show no notice.
  test('a refused start ends the countdown only in its own session', () => {
    end('START_REJECTED', { session_id: 'B' });
    expect([model.phase, model.takeNotice()]).toEqual(['countdown', '']);
    end('START_REJECTED');
    expect([model.phase, model.takeNotice()]).toEqual(['ready_wait', expect.stringContaining('开局失败')]);
  });
});
