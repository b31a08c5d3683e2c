import { expect, test } from 'vitest';
import {
  bonusBpToDamage,
  buildFloatHits,
  composeFloatText,
  gradeFloatLabel,
  mapServerGrade,
  pickHasRodBonus,
  ratingBonusBp,
} from './FishingHitLogic';

test("the server's grades, their labels and their bonuses", () => {
  expect(['GREAT', 'good', 'danger', 'super', 'toString', null].map(mapServerGrade)).toEqual([
    'good',
    'good',
    'danger',
    '',
    '',
    '',
  ]);
  expect(gradeFloatLabel('great')).toBe('优秀');
  expect(composeFloatText({ action: 'cast' })).toBe('普通抛竿');
  expect(['perfect', 'good', 'normal', 'miss', 'danger', 'great', ''].map(ratingBonusBp)).toEqual([
    1000, 500, 0, -500, 0, 0, 0,
  ]);
});

test.each([
  [1000, 0, 500],
  [-500, 5000, -250],
  [-1, 5000, -1],
  [0, 5000, 0],
  ['x', 5000, 0],
])('%s basis points of %d hit points are %d', (bonus, hpMax, damage) => {
  expect(bonusBpToDamage(bonus, hpMax)).toBe(damage);
});

test.each([
  [{ has_rod_bonus: false, rod_bonus_bp: 500 }, false],
  [{ perfect_float: { hasRodBonus: 1 } }, true],
  [{ rod_bonus_bp: 0, perfect_float: { rod_bonus_bp: 500 } }, false],
  [{ perfect_float: { rodBonusBp: '500' } }, true],
])('%o has a rod bonus: %s', (payload, expected) => {
  expect(pickHasRodBonus(payload)).toBe(expected);
});

type Line = [text: string, color: string, damage: number];
const float = (style: string, text: string, grade?: string, bonus_bp?: number) => ({
  style,
  text,
  grade,
  bonus_bp,
});

test.each<[string, 'cast' | 'reel', object, Line[]]>([
  [
    'a cast without lines carries all its bonuses',
    'cast',
    { cast_bonus_bp: 1000, rod_bonus_bp: 500, cast_grade: 'perfect' },
    [['完美抛竿', 'orange', 750]],
  ],
  [
    'lines with bonuses of their own',
    'cast',
    { floats: [float('cast', '完美抛竿', 'perfect', 1000), float('Rod-Bonus', '鱼竿加成', undefined, 500)] },
    [
      ['完美抛竿', 'orange', 500],
      ['鱼竿加成', 'purple', 250],
    ],
  ],
  [
    'a rod line without a bonus shows no number',
    'reel',
    { damage: 320, floats: [float('rod_bonus', '鱼竿加成'), float('reel', '漂亮')] },
    [
      ['鱼竿加成', 'purple', 0],
      ['漂亮', 'green', 320],
    ],
  ],
  ['a hit', 'reel', { reel_grade: 'great', damage: 320 }, [['优秀拉杆', 'yellow', 320]]],
  ['a miss heals', 'reel', { reel_grade: 'miss', heal: 150 }, [['失误拉杆', 'red', -150]]],
  [
    'the healing stands on the failed line',
    'reel',
    {
      heal: 150,
      damage: 40,
      floats: [float('reel', '普通拉杆', 'normal'), float('reel', '危险拉杆', 'danger')],
    },
    [
      ['普通拉杆', 'green', 0],
      ['危险拉杆', 'red', -150],
    ],
  ],
  [
    'a text of an action with a rod bonus is a rod line',
    'reel',
    { float_text: '完美', has_rod_bonus: true },
    [['完美', 'purple', 0]],
  ],
  [
    'where one line has a bonus, the others show no number',
    'reel',
    { damage: 320, floats: [float('reel', '正常，差点失误'), float('rod_bonus', '加成', undefined, 500)] },
    [
      ['正常，差点失误', 'green', 0],
      ['加成', 'purple', 250],
    ],
  ],
  [
    "of two failed lines the action's own shows the healing, and the grade gives the colour",
    'reel',
    { heal: 150, floats: [float('cast', '哎呀', 'miss'), float('reel', '完美错过', 'miss')] },
    [
      ['哎呀', 'red', 0],
      ['完美错过', 'red', -150],
    ],
  ],
  ['a press', 'reel', { gesture: 'press' }, []],
  [
    'three lines at most, blank ones not counted',
    'reel',
    { float_texts: [' ', 'a', 'b', '失误', 'd'], damage: 9 },
    [
      ['a', 'green', 9],
      ['b', 'green', 0],
      ['失误', 'red', 0],
    ],
  ],
  [
    'a lone rod line carries the whole damage',
    'cast',
    { float_text: '鱼竿加成', cast_bonus_bp: 1000 },
    [['鱼竿加成', 'purple', 500]],
  ],
  [
    "the server's own preview of the damage",
    'cast',
    { cast_grade: 'miss', cast_bonus_bp: 1000, perfect_float: { preview_damage: 777.9 } },
    [['失误抛竿', 'red', 777]],
  ],
])('%s', (_, action, payload, lines) => {
  const hits = buildFloatHits({ action, payload, nick: 'Ann', hpMax: 5000 });
  expect(hits.map(({ floatText, color, damage }) => [floatText, color, damage])).toEqual(lines);
});

test("a line names its player, and its damage is a share of this fish's hit points", () => {
  const cast = { action: 'cast', nick: 'Ann', avatarUrl: 'ann.png' } as const;
  const payload = { cast_bonus_bp: 1000, rod_bonus_bp: -500, hp_max: 8000 };
  expect(buildFloatHits({ ...cast, payload })).toEqual([
    { source: 'cast', color: 'green', floatText: '普通抛竿', damage: 800, nick: 'Ann', avatarUrl: 'ann.png' },
  ]);
  expect(buildFloatHits({ ...cast, payload, hpMax: 2000 })).toMatchObject([{ damage: 200 }]);
});
