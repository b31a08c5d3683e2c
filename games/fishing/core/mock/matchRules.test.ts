import { expect, test } from 'vitest';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';
import { gradeAt, judgeCast, judgeHit, rareLevelOf } from './matchRules';

const stop = { barPosBp: 5000, actorId: 7, rodBonusBp: 500, hpMax: 5000 };

test('the zones of the bar include their edges', () => {
  const grades = [-1, 0.14, 0.15, 0.3, 0.42, 0.58, 0.7, 0.85, 0.86].map(gradeAt);
  expect(grades.join(' ')).toBe('miss miss normal good perfect perfect good normal miss');
});

test('every fifth fish is rare, and the levels go round', () => {
  expect([4, 5, 10, 15, 20].map(rareLevelOf)).toEqual(['', 'S', 'SS', 'SSS', 'A']);
});

test('only a perfect cast shows the damage that it will add', () => {
  expect(judgeCast({ ...stop, grade: 'perfect' }).perfect_float?.damage).toBe(750);
  expect(judgeCast({ ...stop, grade: 'good' })).not.toHaveProperty('perfect_float');
});

test.each<[FishingGrade, FishingGrade, number, number, number, number]>([
  ['perfect', 'perfect', 5000, 1250, 0, 3750],
  ['normal', 'normal', 100, 250, 0, 0],
  ['perfect', 'miss', 4900, 0, 250, 5000],
  ['miss', 'good', 3000, 250, 250, 3000],
  ['miss', 'good', 5000, 250, 250, 4750],
])('a %s cast and a %s hit at %d hit points', (castGrade, grade, hp, damage, heal, hp_left) => {
  const hit = judgeHit({ ...stop, castGrade, grade, hp, hitSeq: 1 });
  expect(hit).toMatchObject({ damage, heal, hp_left, finished: hp_left === 0 });
});
