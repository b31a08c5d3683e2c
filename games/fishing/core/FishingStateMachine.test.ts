import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import type { Fields } from '#framework/core/helpers/record';
import { FISHING_GESTURE_EVENT, FISHING_HIT_EVENT, FishingModel } from './FishingModel';
import { FishingPhase, isMatchPlaying } from './FishingPhase';
import { FishingStateMachine } from './FishingStateMachine';
import type { FishingImEnvelope } from './net/FishingImEnvelope';

const NOW = 1_700_000_000_000;

let model: FishingModel;
let machine: FishingStateMachine;
/** What the machine hands on to the merge of single events. */
let events: FishingImEnvelope[];
let floats: string[];

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  Object.assign(ApiConfig, { memberId: '7', nickname: 'Ann', avatar: 'a.png' });
  model = new FishingModel();
  events = [];
  floats = [];
  machine = new FishingStateMachine(model);
  vi.spyOn(machine, 'applyImEvent').mockImplementation((envelope) => events.push(envelope) > 0);
  model.on(FISHING_HIT_EVENT, ({ source }) => floats.push(source));
});
afterEach(() => vi.useRealTimers());

const room = (phase: string, round: Fields = {}, fields: Fields = {}): Fields => ({
  phase,
  reeler_id: 7,
  caster_id: 8,
  reeler: { member_id: 7, nickname: 'Ann', rod_texture: 'ann-rod' },
  caster: { member_id: 8, nickname: 'Bo', rod_texture: 'bo-rod' },
  game: { game_id: 'g1', end_deadline_ms: NOW + 90_200 },
  round,
  ...fields,
});

test('a match as its room states tell it', () => {
  const gestures: unknown[] = [];
  model.on(FISHING_GESTURE_EVENT, (gesture: unknown) => gestures.push(gesture));
  const fish = { id: 12, name: 'Carp', rarity: 'rare', rare_level: 's', coin: 120, swim_icon: 'carp.png' };
  const states: [string, Fields, FishingPhase, Fields][] = [
    ['READY_WAIT', {}, FishingPhase.Ready, { selfSeat: 2, canOperateReel: true, canOperateCast: false }],
    ['countdown', {}, FishingPhase.Countdown, { gameRemainSec: 91 }],
    ['cast', { round_no: 1 }, FishingPhase.Cast, { roundNo: 1, castAnimating: false }],
    ['cast', { round_no: 1, cast_animating: true }, FishingPhase.Cast, { castAnimating: true }],
    ['cast', { round_no: 1, cast_animating: true }, FishingPhase.Cast, { castAnimating: true }],
    ['wait_hook', { cast: { grade: 'great', bonus_bp: 500 } }, FishingPhase.WaitBite, { castRating: 'good' }],
    [
      'reel',
      { fish, hp: { max: 8000, left: 9000 } },
      FishingPhase.Reel,
      { fishId: '12', hp: 8000, rare: true },
    ],
    [
      'reel',
      { fish, hp: { left: 300 }, reel_pressing: true, hit_seq: 2 },
      FishingPhase.Reel,
      { hp: 300, hitSeq: 2 },
    ],
    ['reel', { fish, hp: { left: -5 }, reel_pressing: true }, FishingPhase.Reel, { hp: 0, hpMax: 8000 }],
    [
      'fish_result',
      { fish, last_result: 'catch' },
      FishingPhase.FishResult,
      { lastResult: 'catch', rareLevel: 'S' },
    ],
    ['ended', {}, FishingPhase.Settle, { fishId: '', hp: 0 }],
    ['abort', {}, FishingPhase.Idle, {}],
  ];
  for (const [phase, round, expected, fields] of states) {
    machine.applySnapshot(room(phase, round));
    expect(model.phase).toBe(expected);
    expect(model).toMatchObject(fields);
  }
  expect(states.map(([, , phase]) => isMatchPlaying(phase)).filter(Boolean)).toHaveLength(8);
  expect(gestures).toEqual([
    { kind: 'cast_start', local: false },
    { kind: 'reel_press', local: false },
  ]);
});

test('what a room state leaves out is reset, except what it never carries', () => {
  machine.applySnapshot(
    room(
      'cast',
      {},
      {
        ver: 40,
        current_fish_coin: 66,
        theme: { intimacy_level: 12, bg_name: 'lake', assets: { pond_bg: 'p' } },
        audio: { bgm_volume: 0.5, sfx_volume: -1 },
        gauge: { cast: { id: 1, url: 'u' }, cast_cursor_speed: 2, reel_press_min_ms: 700 },
      },
    ),
  );
  expect(model).toMatchObject({ intimacyLevel: 8, bgmVolume: 0.5, sfxVolume: 1, reelPressMinMs: 700 });
  expect(model.castGauge).toEqual({ id: '1', url: 'u' });

  model.updateFromServer({ statusText: 'status', hp: 12 });
  machine.applySnapshot({ phase: 'idle' });
  expect(model).toMatchObject({
    ver: 0,
    selfSeat: 0,
    gameRemainSec: 600,
    intimacyLevel: 0,
    themeBgName: '',
    reelPressMinMs: 500,
    castGauge: { id: '', url: '' },
    currentFishCoin: 66,
    bgmVolume: 0.5,
    castCursorSpeed: 2,
    statusText: 'status',
    hp: 12,
  });
});

test.each([
  ['7', { reeler_id: 7, caster_id: 7 }, 2],
  ['8', {}, 3],
  ['9', {}, 0],
  ['', { reeler_id: 0, caster_id: '' }, 0],
])('member "%s" in %o sits on seat %d', (memberId, fields, seat) => {
  Object.assign(ApiConfig, { memberId });
  machine.applySnapshot(room('cast', {}, fields));
  expect(model.selfSeat).toBe(seat);
});

test('players see their own rod, spectators the rod of whoever acts', () => {
  const rodOf = (fields: Fields, phase: string) => {
    machine.applySnapshot(room(phase, { rod_texture: 'round-rod' }, fields));
    return model.rodTexture;
  };
  expect(rodOf({}, 'cast')).toBe('ann-rod');
  expect(rodOf({ reeler: {} }, 'cast')).toBe('round-rod');
  expect(rodOf({ reeler_id: 1 }, 'cast')).toBe('bo-rod');
  expect(rodOf({ reeler_id: 1 }, 'reel')).toBe('ann-rod');
  machine.applyPhase(FishingPhase.Cast);
  expect(model.rodTexture).toBe('bo-rod');
  machine.applyPhase(FishingPhase.FishResult);
  expect(model.rodTexture).toBe('ann-rod');
});

test('an invitation counts down from its arrival', () => {
  const invite = (publicAtMs: unknown) => ({
    triggered_ms: 1000,
    invite_wait: { target: { nickname: 'Cy' }, public_at_ms: publicAtMs },
  });
  machine.applySnapshot(room('idle', {}, invite(31_000)));
  expect(model.inviteWait).toEqual({ nickname: 'Cy', remainingMs: 30_000, receivedAt: performance.now() });
  machine.applySnapshot(room('idle', {}, invite('32000')));
  expect(model.inviteWait?.remainingMs).toBe(30_000);
  machine.applySnapshot(room('idle', {}, invite(999_000)));
  expect(model.inviteWait?.remainingMs).toBe(60_000);
  machine.applySnapshot(room('idle', {}, { invite_wait: null }));
  expect(model.inviteWait).toBeNull();
});

test('whoever hears of a gesture already sees the state that brought it', () => {
  const seen: FishingPhase[] = [];
  model.on(FISHING_GESTURE_EVENT, () => seen.push(model.phase));
  machine.applySnapshot(room('reel', { reel_pressing: true }));
  expect(seen).toEqual([FishingPhase.Reel]);
});

test('a phase can be set for a while without the server', () => {
  machine.applyPhase(FishingPhase.Ready, { phaseDurationSec: 5, statusText: '等待对局快照' });
  expect(model).toMatchObject({
    phase: FishingPhase.Ready,
    phaseEndAt: NOW + 5000,
    statusText: '等待对局快照',
  });
});

test('an answer with the whole room is merged without its version', () => {
  machine.applySnapshot(room('cast', {}, { ver: 40 }));
  expect(machine.applyCastWriteback(room('wait_hook', {}, { ver: 90 }))).toBe(true);
  expect(model).toMatchObject({ phase: FishingPhase.WaitBite, ver: 40 });
  expect(machine.applyReelWriteback(room('fish_result', {}, { ver: 91 }))).toBe(true);
  expect(model).toMatchObject({ phase: FishingPhase.FishResult, ver: 40 });
  expect([machine.applyCastWriteback(null), machine.applyReelWriteback(null)]).toEqual([false, false]);
});

test('answers become events of the server', () => {
  model.updateFromServer({ phase: FishingPhase.Cast });
  machine.applyCastWriteback({ cast_grade: 'great', ver: 41, room_id: 3, next_rare: 1 });
  model.updateFromServer({ phase: FishingPhase.Reel });
  machine.applyReelWriteback({ hitSeq: 4, ver: 42, game_id: 'g1', phase_deadline_ms: 9, next_rare: true });
  machine.applyReelWriteback({ event: 'REEL', result: 'escape' });
  expect(events).toMatchObject([
    { event: 'wait_hook', next_rare: false, payload: { cast_grade: 'great' } },
    { event: 'reel', ver: 42, game_id: 'g1', phase_deadline_ms: 9, next_rare: true, payload: { hit_seq: 4 } },
    { event: 'fish_result', payload: { result: 'escape' } },
  ]);
  expect(events[0]).not.toHaveProperty('ver');
});

test('the answer to a hit that a push has told already is dropped', () => {
  model.updateFromServer({ phase: FishingPhase.Reel, hitSeq: 3 });
  expect(machine.applyReelWriteback({ hit_seq: 3 })).toBe(false);
  expect(machine.applyReelWriteback({ hit_seq: 4 })).toBe(true);
  expect(machine.applyReelWriteback({ hit_seq: 3, ver: 50 })).toBe(true);
  expect(events).toHaveLength(2);
  expect(floats).toEqual([]);
});

test.each<[FishingPhase, 'cast' | 'reel', Fields, boolean]>([
  [FishingPhase.WaitBite, 'cast', {}, false],
  [FishingPhase.Reel, 'cast', {}, true],
  [FishingPhase.FishResult, 'cast', {}, true],
  [FishingPhase.Settle, 'cast', {}, true],
  [FishingPhase.Ready, 'cast', {}, true],
  [FishingPhase.Cast, 'cast', {}, false],
  [FishingPhase.Settle, 'reel', { hit_seq: 1 }, true],
  [FishingPhase.FishResult, 'reel', { event: 'ended' }, false],
  [FishingPhase.FishResult, 'reel', { phase: 'FISH_RESULT' }, false],
  [FishingPhase.Cast, 'reel', { hit_seq: 1, ver: '0' }, true],
  [FishingPhase.FishResult, 'reel', { hit_seq: 1 }, true],
  [FishingPhase.FishResult, 'reel', { result: 'catch' }, false],
  [FishingPhase.Cast, 'reel', { result: 'catch' }, true],
  [FishingPhase.Cast, 'reel', { result: 'catch', ver: 50 }, false],
])('in %s an answer to a %s with %o comes too late to change the phase: %s', (phase, action, reply, late) => {
  model.updateFromServer({ phase });
  const merged =
    action === 'cast'
      ? machine.applyCastWriteback(reply)
      : machine.applyReelWriteback({ hit_seq: 1, damage: 9, ...reply });
  expect(merged).toBe(!late);
  expect(events).toHaveLength(late ? 0 : 1);
  expect(floats).toEqual(late ? [action] : []);
});
