import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import type { Fields } from '#framework/core/helpers/record';
import { FISHING_GESTURE_EVENT, FISHING_HIT_EVENT, FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { FishingStateMachine } from '#games/fishing/core/FishingStateMachine';
import { FishingApi } from './FishingApi';
import { FishingNetHandler } from './FishingNetHandler';

const SOCKET = 'WebSocketMessageTrans';

let model: FishingModel;
let machine: FishingStateMachine;
let net: FishingNetHandler;
let logged: () => string;
let shown: string[];
let keys: string[];

/** Ann reels and Bo casts; this member sees it all. */
function enterAs(memberId: string): void {
  Object.assign(ApiConfig, { memberId });
  const seats = { reeler: { member_id: 7, nickname: 'Ann' }, caster: { member_id: 8, nickname: 'Bo' } };
  machine.applySnapshot({
    phase: 'cast',
    ver: 40,
    game: { game_id: 'g' },
    reeler_id: 7,
    caster_id: 8,
    ...seats,
  });
}

const push = (event: string, payload: Fields = {}, more: Fields = {}) =>
  GFM.EventMgr.emit(SOCKET, { msgType: 'QZ_FISHING', data: { event, game_id: 'g', payload, ...more } });

beforeEach(() => {
  logged = captureConsole();
  GFM.reset();
  model = new FishingModel();
  machine = new FishingStateMachine(model);
  [shown, keys] = [[], []];
  model.on(FISHING_GESTURE_EVENT, ({ kind, barPosBp }) =>
    shown.push(barPosBp ? `${kind} ${barPosBp}` : kind),
  );
  model.on(FISHING_HIT_EVENT, ({ nick, floatText }) => shown.push(`${nick} ${floatText}`));
  const note = (key: string) => keys.push(key);
  net = new FishingNetHandler(machine, { onFishCaught: note, onCountdown: note, onGameEnded: note });
  net.bind();
  FishingApi.setRoomId(15);
  enterAs('9');
});
afterEach(() => vi.restoreAllMocks());

const reel = { event: 'reel' };

test.each<[string, Fields, boolean]>([
  [SOCKET, { msg_type: 'QZ_FISHING', data: reel }, true],
  [SOCKET, { msgType: 'QZ_FISHING', ...reel }, true],
  [SOCKET, { msgType: 'QZ_FISHING', data: { qzFishing: reel } }, true],
  [SOCKET, { msgType: 'OTHER', qz_fishing: reel }, true],
  [SOCKET, { data: reel }, true],
  [SOCKET, { msgType: 'OTHER', data: reel }, false],
  [SOCKET, { msgType: 'MIC_CHANGE', qz_fishing: reel }, false],
  [SOCKET, { msgType: 'QZ_FISHING', qz_fishing: 5 }, false],
  ['onRecvFrame', { msgType: 'QZ_FISHING', data: reel }, true],
  ['onRecvFrame', { data: reel }, false],
  ['GC_SocketTransBusiness', { qzFishing: reel }, true],
  [SOCKET, { ...reel, room_id: 12 }, false],
  [SOCKET, { ...reel, roomId: '15' }, true],
  [SOCKET, { ...reel, ver: 40 }, false],
  [SOCKET, { ...reel, ver: '41' }, true],
])('%s %j is merged: %s', (type, message, isMerged) => {
  GFM.EventMgr.emit(type, message);
  expect(model.phase).toBe(isMerged ? FishingPhase.Reel : FishingPhase.Cast);
  expect(model.ver).toBe(message.ver === '41' ? 41 : 40);
});

test('a round as its pushes tell it', () => {
  const fish = { fish_id: 77, fish_name: 'Koi', rare_level: 's', category: 4 };
  const steps: [string, Fields, Fields][] = [
    ['cast', { gesture: 'start' }, { castAnimating: true, statusText: '抛竿阶段' }],
    ['wait_hook', { cast_grade: 'great', cast_bonus_bp: 500 }, { castAnimating: false, castRating: 'good' }],
    [
      'reel',
      { ...fish, hp_max: 800, hp_left: 900 },
      { hp: 800, rare: true, fishCategory: 4, statusText: '拉！' },
    ],
    ['reel', { gesture: 'press' }, { reelPressing: true, hp: 800 }],
    [
      'reel',
      { hit_seq: 1, damage: 300, hp_left: 500, reel_grade: 'danger' },
      { reelPressing: false, lastReelRating: '', statusText: '拉杆第1刀 伤害300 HP=500' },
    ],
    [
      'unknown',
      { hit_seq: 2, hp_left: 100, grade: 'perfect' },
      { phase: 'Reel', hp: 100, lastReelRating: 'perfect' },
    ],
    [
      'fish_result',
      { result: 'catch', hit_seq: 3, hp_left: 0, coin: 120, silver: 8, reel_duration_sec: 9 },
      {
        phase: 'FishResult',
        lastResult: 'catch',
        hitSeq: 3,
        fishCoinReward: 120,
        fishSilver: 8,
        reelDurationSec: 9,
      },
    ],
    ['cast', {}, { fishId: '', rare: false, hitSeq: 0, lastResult: '', castRating: '', hp: 0 }],
    ['ready', { reeler_ready: 1 }, { phase: 'Cast', ready2: true }],
  ];
  for (const [event, payload, fields] of steps) {
    push(event, payload);
    expect(model, event).toMatchObject(fields);
  }
});

test('the header names seats by id or by profile, and a promise lasts only while it is repeated', () => {
  push('ready_wait', {}, { caster: { member_id: 9 }, casterReady: true, next_rare: true, roundNo: 3 });
  expect(model).toMatchObject({ selfSeat: 3, reelerId: '7', ready3: true, nextRare: true, roundNo: 3 });
  push('ready_wait', {}, { caster_id: 0 });
  expect(model).toMatchObject({ selfSeat: 0, casterId: '', nextRare: false });
});

test.each([
  ['the first', () => (model = new FishingModel())],
  ['after a stay elsewhere, the first', () => machine.applySnapshot({ phase: 'idle', ver: 0 })],
])('%s room state tells what no push has told of since it was asked for', (_, begin) => {
  begin();
  machine = new FishingStateMachine(model);
  const tell = (ver: number, seats: Fields, payload: Fields = {}) =>
    machine.applyImEvent({ event: 'ready_wait', ver, payload, next_rare: false, ...seats });
  tell(1, { caster_id: 5 });
  machine.expectSnapshot();
  tell(3, { reeler_id: 0 }, { audio: { bgm_volume: 0.2 } });
  const audio = { bgm_volume: 0.6, sfx_volume: 0.7 };
  machine.applyUnpushed({ ver: 2, reeler_id: 7, caster_id: 9, audio });
  expect(model).toMatchObject({ reelerId: '', casterId: '9', selfSeat: 3, bgmVolume: 0.2, sfxVolume: 0.7 });
});

test.each([
  ['9', ['cast_start', 'reel_press', 'reel_release 4200']],
  ['8', ['reel_press', 'reel_release 4200']],
  ['7', ['cast_start']],
])("member %s sees the others' gestures: %j", (memberId, gestures) => {
  enterAs(memberId);
  push('cast', { gesture: 'start' });
  push('reel', { gesture: 'press', float_text: 'not shown' });
  push('reel', { hit_seq: 1, bar_pos_bp: 4200 });
  expect(shown).toEqual(gestures);
});

test('lines show once, under the name of whose action they tell, however answers and pushes interleave', () => {
  enterAs('7');
  const cast = { cast_grade: 'perfect' };
  const floats = ['reel', 'cast', 'rod_bonus'].map((style) => ({ style, text: style }));
  const hit = { hit_seq: 1, damage: 5, floats };
  push('wait_hook', cast);
  push('reel', {});
  machine.applyReelWriteback(hit);
  push('reel', hit);
  machine.applyCastWriteback(cast);
  expect(shown.splice(0)).toEqual(['Bo 完美抛竿', 'Ann reel', 'Bo cast', 'Ann rod_bonus']);
  push('cast');
  push('wait_hook', cast);
  expect(shown).toEqual(['Bo 完美抛竿']);
});

test("the push of a swing doesn't undo the cast whose answer overtook it", () => {
  enterAs('8');
  machine.applyCastWriteback({ cast_grade: 'miss' });
  push('cast', { gesture: 'start' }, { ver: 41, round_no: 0 });
  expect(model.phase).toBe(FishingPhase.WaitBite);
  push('wait_hook', { cast_grade: 'miss' }, { ver: 42 });
  expect(shown).toEqual(['Bo 失误抛竿']);
  push('cast', { gesture: 'start' }, { ver: 50, round_no: 1 });
  expect(model.phase).toBe(FishingPhase.Cast);
});

test.each([
  ['peer_abort', 'peer_abort', false, '对局异常结束'],
  ['host_quit', 'host_quit', false, '本局结束'],
  ['time', 'normal', true, '本局结束'],
  ['', '', true, '本局结束'],
])('a match that ends for "%s"', (sent, reason, nextRare, statusText) => {
  push('ended', { reason: sent }, { next_rare: true, end_deadline_ms: 5 });
  expect(model).toMatchObject({ phase: 'Settle', ended: { reason }, nextRare, statusText, gameEndAt: 0 });
});

test('the result is read, also when a room state has overtaken its push', () => {
  machine.applySnapshot({ phase: 'ended', ver: 50, game: { game_id: 'g' } });
  const result = {
    fish_coin_reeler: 30,
    fish_coin_caster: '40',
    relation_type: 'CP',
    contribution: { reeler: { perfectCnt: 2, rod_name: ' Oak ' } },
    fishes: [{ name: 'Koi', rarity: 'rare', rareLevel: 'ss', round_no: 4 }, { coin: 9 }, null],
  };
  push('ended', result, { ver: 30, game_id: 'an earlier one' });
  expect(model.ended).toBeNull();
  push('ended', result, { ver: 50 });
  expect(model).toMatchObject({
    roundFishCoin: 40,
    catchList: [
      { order: 4, fishName: 'Koi', rare: true, rareLevel: 'SS' },
      { order: 2, fishCoin: 9, rare: false },
    ],
    ended: {
      relationType: 'cp',
      contribution: { reeler: { perfectCnt: 2, rodName: 'Oak' }, caster: { totalDamage: 0 } },
    },
  });
});

test('catches, countdowns and ends are announced even when old; a callback that fails stops nothing', () => {
  push('fish_result', { result: 'catch', fish_id: 77, coin: '120' }, { ver: 1 });
  push('fish_result', { result: 'escape' });
  push('COUNTDOWN');
  push('ended');
  expect(keys).toEqual(['g|77|120', 'g', 'g']);
  net.unbind();
  push('cast');
  expect(model.phase).toBe(FishingPhase.Settle);
  new FishingNetHandler(machine, { onCountdown: () => JSON.parse('{') }).bind();
  push('countdown');
  expect([model.phase, logged()]).toEqual(['Countdown', expect.stringContaining('补拉回调异常')]);
});
