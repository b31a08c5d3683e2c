import { expect, test } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { FishingModel } from './FishingModel';
import { FishingPhase } from './FishingPhase';
import { type FishingRoomSnapshot, patchOfSnapshot, patchOfUnpushed } from './FishingRoomSnapshot';

Object.assign(ApiConfig, { memberId: '8', nickname: 'Bo', avatar: 'bo.png' });

/** No two fields hold the same value, so one that lands in the wrong place shows. */
const RUNNING = {
  phase: 'reel',
  ver: '40',
  next_rare: true,
  phase_deadline_ms: 7000,
  round_no: 1,
  host_id: 5,
  reeler_id: 7,
  caster_id: ' 8 ',
  reeler_ready: 1,
  caster_ready: 0,
  reeler: { member_id: 7, id: ' enc7 ', nickname: 'Ann', avatar: 'ann.png', rod_texture: 'ann-rod' },
  caster: { memberId: 8, rod_joystick: 'bo-crank', rodSpooler: 'bo-wheel' },
  self_fish_coin: 66,
  theme: { intimacy_level: 3, bg_name: 'lake', assets: { pond_bg: 'p', water: 'w', boat: 'b', bgm: 'm' } },
  audio: { bgm_volume: 0.5, sfxVolume: 0, tip_volume: 0.7 },
  game: { game_id: 31, end_deadline_ms: 9000 },
  gauge: {
    cast: { id: 1, url: 'cast.png' },
    reel: { id: 2, url: 'reel.png' },
    cast_cursor_speed: 1.5,
    reel_cursor_speed: 2.5,
    reel_press_min_ms: 700,
    reel_resume_delay_ms: 300,
  },
  round: {
    round_no: 4,
    reel_duration_sec: 12,
    hit_seq: 6,
    last_result: 'escape',
    rod_bonus_bp: 800,
    rod_name: 'Bamboo',
    rod_texture: 'rod',
    rod_joystick: 'crank',
    cast: { grade: 'PERFECT', bonus_bp: 1000 },
    hp: { max: 8000, left: 300 },
    fish: {
      id: 12,
      name: 'Carp',
      rare_level: 's',
      coin: 120,
      silver: 9,
      icon: 'i',
      texture: 't',
      category: 2,
    },
  },
};

function modelAfter(...snapshots: FishingRoomSnapshot[]): FishingModel {
  const model = new FishingModel();
  model.updateFromServer({ lastReelRating: 'miss' });
  for (const snapshot of snapshots) model.updateFromServer(patchOfSnapshot(snapshot, model));
  return model;
}

test('every field of a room state reaches the model', () => {
  expect(modelAfter(RUNNING)).toMatchObject({
    phase: FishingPhase.Reel,
    ver: 40,
    nextRare: true,
    phaseEndAt: 7000,
    roundId: '31',
    gameEndAt: 9000,
    roundNo: 4,
    hostId: '5',
    reelerId: '7',
    casterId: '8',
    selfSeat: 3,
    selfNick: 'Bo',
    selfAvatar: 'bo.png',
    ready2: true,
    ready3: false,
    reeler: { memberId: '7', encryptedId: 'enc7', nickname: 'Ann', avatar: 'ann.png' },
    caster: { memberId: '8' },
    currentFishCoin: 66,
    intimacyLevel: 3,
    themeBgName: 'lake',
    themeAssets: { pondBg: 'p', water: 'w', boat: 'b', bgm: 'm' },
    bgmVolume: 0.5,
    sfxVolume: 0,
    tipVolume: 0.7,
    castGauge: { id: '1', url: 'cast.png' },
    reelGauge: { id: '2', url: 'reel.png' },
    castCursorSpeed: 1.5,
    reelCursorSpeed: 2.5,
    reelPressMinMs: 700,
    reelResumeDelayMs: 300,
    reelDurationSec: 12,
    hitSeq: 6,
    lastResult: 'escape',
    lastReelRating: '',
    rodBonusBp: 800,
    rodBonus: 0.08,
    rodName: 'Bamboo',
    rodTexture: 'rod',
    rodJoystick: 'bo-crank',
    rodSpooler: 'bo-wheel',
    castRating: 'perfect',
    castBonusBp: 1000,
    hp: 300,
    hpMax: 8000,
    fishId: '12',
    fishName: 'Carp',
    rare: false,
    rareLevel: 'S',
    fishCoinReward: 120,
    fishSilver: 9,
    fishIcon: 'i',
    fishTexture: 't',
    fishCategory: 2,
  });
});

test('an empty room state leaves nothing of the last room but the balance, volumes, speeds and hit points', () => {
  expect({ ...modelAfter(RUNNING, {}) }).toEqual({
    ...new FishingModel(),
    mockSolo: false,
    selfNick: 'Bo',
    selfAvatar: 'bo.png',
    rodBonus: 0,
    rodBonusBp: 0,
    currentFishCoin: 66,
    bgmVolume: 0.5,
    sfxVolume: 0,
    tipVolume: 0.7,
    castCursorSpeed: 1.5,
    reelCursorSpeed: 2.5,
    hp: 300,
    hpMax: 8000,
  });
});

test('a room state that pushes have overtaken tells the balance, the volumes and who sits where they have not', () => {
  const model = new FishingModel();
  const told = { phase: FishingPhase.Cast, ver: 41, reelerId: '9', hp: 500 };
  model.updateFromServer(told);
  model.updateFromServer(patchOfUnpushed(RUNNING, model, new Set(['reelerId'])));
  expect(model).toMatchObject({ ...told, casterId: '8', selfSeat: 3, mockSolo: false });
  expect(model).toMatchObject({ currentFishCoin: 66, bgmVolume: 0.5, roundId: '' });
  model.updateFromServer({ casterId: '' });
  model.updateFromServer(patchOfUnpushed({ ...RUNNING, self_fish_coin: 70 }, model, new Set(['casterId'])));
  expect(model).toMatchObject({ currentFishCoin: 70, casterId: '' });
});

test.each([[null], ['x'], [[]], [{ toString: 1 }]])('a room state full of %j does no harm', (junk) => {
  const spoil = (value: unknown): unknown =>
    typeof value === 'object' && value
      ? Object.fromEntries(Object.entries(value).map(([name, field]) => [name, spoil(field)]))
      : junk;
  const outer = Object.fromEntries(Object.keys(RUNNING).map((name) => [name, junk]));
  for (const snapshot of [outer, spoil(RUNNING) as FishingRoomSnapshot]) {
    const model = modelAfter(snapshot);
    expect(model).toMatchObject({ phase: FishingPhase.Idle, selfSeat: 0, hpMax: 5000, castCursorSpeed: 1 });
    expect(Object.values(model)).not.toContain(Number.NaN);
  }
});

test('without a round or a deadline the room state itself may name the round and the time left', () => {
  expect(modelAfter({ round_no: 2, gameRemainSec: 45 })).toMatchObject({ roundNo: 2, gameRemainSec: 45 });
});

test('"danger" is no grade of a cast', () => {
  expect(modelAfter(RUNNING, { round: { cast: { grade: 'danger' } } }).castRating).toBe('');
});
