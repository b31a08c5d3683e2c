import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import type { Fields } from '#framework/core/helpers/record';
import {
  FISHING_EVENT,
  FISHING_GESTURE_EVENT,
  FISHING_HIT_EVENT,
  FISHING_PULL_TIP_EVENT,
  FishingModel,
} from './FishingModel';
import { FishingPhase } from './FishingPhase';
import type { FishingEndedInfo, FishingFloatHit } from './FishingTypes';

let model: FishingModel;

beforeEach(() => {
  Object.assign(ApiConfig, { memberId: '7' });
  model = new FishingModel();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each<[Fields, Fields]>([
  [
    { rodBonus: 0.2, rodBonusBp: 300 },
    { rodBonus: 0.03, rodBonusBp: 300 },
  ],
  [{ rodBonus: 0.2 }, { rodBonus: 0.2, rodBonusBp: 500 }],
  [{ hp: 0 }, { hp: 0, hpMax: 5000 }],
  [{ hpMax: 0 }, { hpMax: 5000 }],
  [{ hpMax: 'x' }, { hpMax: 5000 }],
  [{ hp_left: 100, hp: 40 }, { hp: 40 }],
  [{ hp: { max: 8000, left: 700 } }, { hp: 700, hpMax: 8000 }],
  [
    { hp: { max: 8000, left: 700 }, hpMax: 9000 },
    { hp: 700, hpMax: 9000 },
  ],
  [
    { castCursorSpeed: 2, reel_cursor_speed: -1 },
    { castCursorSpeed: 2, reelCursorSpeed: 1 },
  ],
  [
    { reelPressMinMs: 350.7, reelResumeDelayMs: 'x' },
    { reelPressMinMs: 350, reelResumeDelayMs: 200 },
  ],
  [
    { bgmVolume: 0, sfxVolume: 'x', tipVolume: -1 },
    { bgmVolume: 0, sfxVolume: 1, tipVolume: 1 },
  ],
  [{ intimacyLevel: 12 }, { intimacyLevel: 8 }],
  [{ intimacyLevel: -3 }, { intimacyLevel: 0 }],
  [{ fishCoin: 7 }, { roundFishCoin: 7, fishCoin: 7 }],
  [{ fishCoin: 7, roundFishCoin: 3 }, { roundFishCoin: 3 }],
  [
    { category: 2.9, bg_name: ' lake ', rareLevel: ' ss ' },
    { fishCategory: 2, themeBgName: 'lake', rareLevel: 'SS' },
  ],
  [
    { reelerId: '0', casterId: 9 },
    { reelerId: '', casterId: '9', bothSeatsFilled: false },
  ],
  [{ host_id: 7 }, { isHost: true }],
  [{ host_id: 8 }, { isHost: false }],
  [{ nextRare: 1 }, { nextRare: false }],
  [{ hp: { max: 8000, left: 700 }, hpMax: 0 }, { hpMax: 8000 }],
  [
    { hp_left: 100, self_fish_coin: '9', catchList: 'x' },
    { hp: 100, currentFishCoin: 9, catchList: [] },
  ],
  [
    { ready2: 1, reelerId: 7, casterId: 8 },
    { bothReady: false, bothSeatsFilled: true },
  ],
  [{ ready2: 1, ready3: 'yes' }, { bothReady: true }],
])('the patch %o gives %o', (patch, expected) => {
  model.updateFromServer(patch);
  expect(model).toMatchObject(expected);
});

test('null clears an invitation, a missing one leaves it', () => {
  const inviteWait = { nickname: 'Bo', remainingMs: 5, receivedAt: 1 };
  model.updateFromServer({ inviteWait, roundNo: 4, phase: FishingPhase.Cast });
  model.updateFromServer({ ready2: true, phase: null });
  expect(model).toMatchObject({ inviteWait, roundNo: 4, phase: FishingPhase.Cast });
  model.updateFromServer({ inviteWait: null, roundNo: null });
  expect(model).toMatchObject({ inviteWait: null, roundNo: 0 });
});

test('every patch is announced once, even one that says nothing', () => {
  const listener = vi.fn();
  model.on(FISHING_EVENT, listener);
  model.updateFromServer({ phase: FishingPhase.Cast, hp: 1, user: {} });
  model.patch({ user: {} });
  model.updateFromServer(null);
  expect(listener).toHaveBeenCalledTimes(2);
});

test('the time left runs down to the end of the match', () => {
  vi.useFakeTimers({ now: 1_000_000 });
  model.updateFromServer({ gameRemainSec: 90 });
  expect(model.gameRemainSec).toBe(90);
  model.updateFromServer({ gameEndAt: 1_001_200 });
  expect(model.gameRemainSec).toBe(2);
  vi.advanceTimersByTime(2000);
  expect(model.gameRemainSec).toBe(0);
});

test.each([
  [2, { isPlayerSeat: true, canOperateCast: false, canOperateReel: true, peerEncryptedId: 'of the caster' }],
  [3, { isPlayerSeat: true, canOperateCast: true, canOperateReel: false, peerEncryptedId: 'of the reeler' }],
  [0, { isPlayerSeat: false, canOperateCast: false, canOperateReel: false, peerEncryptedId: '' }],
])('once the seats are known, seat %d has only its own part to play', (selfSeat, expected) => {
  model.updateFromServer({ selfSeat, reeler: { id: 'of the reeler' }, caster: { id: 'of the caster' } });
  expect(model).toMatchObject({ canOperateCast: true, canOperateReel: true });
  model.updateFromServer({ mockSolo: false });
  expect(model).toMatchObject(expected);
});

const ended = {
  fishCoinReeler: 50,
  fishCoinCaster: 80,
  fishSilverReeler: 3,
  fishSilverCaster: 2,
} as FishingEndedInfo;

test.each([
  [2, 50, 3],
  [3, 80, 2],
  [0, 80, 3],
])('seat %d sees %d coins and %d silver at the end', (selfSeat, coin, silver) => {
  model.updateFromServer({ selfSeat, roundFishCoin: 12 });
  expect([model.selfFishCoin, model.selfFishSilver]).toEqual([12, 0]);
  model.updateFromServer({ ended });
  expect([model.selfFishCoin, model.selfFishSilver]).toEqual([coin, silver]);
});

test('a result is not taken into another room, and is back on the return to its own', () => {
  model.updateFromServer({ roundId: 'one', ended });
  model.updateFromServer({ roundId: '' });
  expect(model.ended).toBe(ended);
  model.updateFromServer({ roundId: 'two', phase: FishingPhase.Settle });
  expect(model.ended).toBeNull();
  model.updateFromServer({ roundId: 'one' });
  expect(model.ended).toBe(ended);
  model.updateFromServer({ ended: null });
  expect(model.ended).toBeNull();
});

test('a new round forgets the match but not the room', () => {
  model.updateFromServer({
    reelerId: 7,
    selfSeat: 2,
    ready2: true,
    fishName: 'Carp',
    hp: 3,
    gameRemainSec: 5,
    ended,
  });
  const listener = vi.fn();
  model.on(FISHING_EVENT, listener);
  model.resetRound();
  expect(listener).toHaveBeenCalledOnce();
  expect(model).toMatchObject({
    reelerId: '7',
    selfSeat: 2,
    ready2: false,
    fishName: '',
    hp: 5000,
    ended: null,
  });
  expect(model.gameRemainSec).toBe(600);
});

test('a failing listener of a show event is reported and stops nobody', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = vi.fn(() => {
    throw new Error('broken');
  });
  model.on(FISHING_HIT_EVENT, fail);
  model.on(FISHING_GESTURE_EVENT, fail);
  model.on(FISHING_PULL_TIP_EVENT, fail);
  const hit: FishingFloatHit = { source: 'reel', color: 'red', floatText: '', damage: 0, nick: '' };
  model.emitHit(hit);
  expect(fail).not.toHaveBeenCalled();
  model.emitHit({ ...hit, floatText: '完美' });
  model.emitGesture({ kind: 'cast_start', local: true });
  model.emitPullTip(false);
  expect(error.mock.calls.map((call) => call.slice(0, 2))).toEqual([
    ['[FishingModel] 飘屏事件处理失败', '完美'],
    ['[FishingModel] 手势事件处理失败', 'cast_start'],
    ['[FishingModel] 「拉！」提示事件处理失败', false],
  ]);
});
