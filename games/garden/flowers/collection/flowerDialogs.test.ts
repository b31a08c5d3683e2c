import { expect, test } from 'vitest';
import type { GardenFlowerCard } from '#games/garden/data/records/GardenFlowerCollectionData';
import { GardenFlowerStatus } from '#games/garden/data/records/GardenTypes';
import { FLOWER_TEXTS, fragmentGrade, growingTime, lockText } from './flowerDialogs';

const card = (more: Partial<GardenFlowerCard> = {}): GardenFlowerCard => ({
  id: '1',
  name: '玫瑰',
  status: GardenFlowerStatus.NeedUpgrade,
  current: 3,
  target: 10,
  ...more,
});

test.each([
  [undefined, 1, 10, 71280, 79200],
  [undefined, 2, 10, 79200, null],
  [90, 1, 25, 68, 90],
  [0, undefined, undefined, 1, null],
])(
  '%s seconds in a garden of direction %s and %s%% take %i',
  (growSec, direction, percent, seconds, unreduced) => {
    const garden = {
      current: 0,
      target: 0,
      flowers: [],
      growthDirection: direction,
      growthBonusPercent: percent,
    };
    expect(growingTime(card({ growSec }), garden)).toEqual({ seconds, unreduced });
  },
);

test('says what a flower still needs, also when the server leaves it out', () => {
  expect(lockText(card({ unlockLevel: 20 }))).toBe('LV.20');
  expect(lockText(card())).toBe('待解锁');
  expect(lockText(card({ status: GardenFlowerStatus.NeedFragment }))).toBe('待合成');
  expect(lockText(card({ status: GardenFlowerStatus.CanSynthesize }))).toBe('');
  expect(FLOWER_TEXTS.UpgradeDialog(card())).toBe('玫瑰需要花园等级达到 LV.20 后解锁。');
  expect(FLOWER_TEXTS.FragmentDialog(card({ fragmentType: 'mid' }))).toBe(
    '收集 10 个中阶种子碎片即可合成玫瑰。',
  );
  expect(fragmentGrade(card())).toEqual({
    name: '种子碎片',
    picture: 'daduzaru/flowercoinshop/garden_coin_shop_seed_basic',
  });
});
