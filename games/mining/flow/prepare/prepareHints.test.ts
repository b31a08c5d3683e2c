import { expect, test } from 'vitest';
import { pickOf, readyHint, selectHint } from './prepareHints';

const player = (name: string, mark: number) => ({ name, isReady: mark > 0, pick: pickOf(mark) });

test.each([
  [0, 0, '等待玩家准备中', '等待玩家选择中'],
  [1, 0, '甲已准备，等待乙', '甲已选挑战更高矿区，等待乙'],
  [0, 2, '乙已准备，等待甲', '乙已选默认矿场，等待甲'],
  [2, 2, '双方已准备', '双方已选默认矿场，即将开始'],
  [1, 2, '双方已准备', '双方选择不一致，等待重新选择'],
])('the hints for the marks %i and %i', (left, right, ready, select) => {
  const pair = [player('甲', left), player('乙', right)] as const;
  expect([readyHint(...pair), selectHint(...pair)]).toEqual([ready, select]);
});

test.each([
  ['山里的小矿工', 'Alexander', '山里的小矿工', 'Alexander'],
  ['阿金', '月亮不睡我也不睡觉的小矿工', '阿金', '月亮不睡我也不睡觉的小矿工'],
  ['月亮不睡我也不睡觉的小矿工', '一个名字特别特别长的人', '月亮不睡我也不…', '一个名字特别特…'],
  ['Maximilian Featherstone', '👨‍👩‍👧‍👦'.repeat(9), 'Maximilian Fea…', `${'👨‍👩‍👧‍👦'.repeat(5)}…`],
])('the names %s and %s are cut only where both are too long', (left, right, first, second) => {
  expect(readyHint(player(left, 1), player(right, 0))).toBe(`${first}已准备，等待${second}`);
});
