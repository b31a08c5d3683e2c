/*
 * Checks that fractions, text and grades out of range still lead to a badge from 1 to 12.
 */
import { expect, test } from 'vitest';
import { GFM } from '#framework/core/GFM';
import { FamilyLevelUtil } from './FamilyLevelUtil';

test.each([
  ['7.9', 7],
  [0, 1],
  [-3, 1],
  ['x', 1],
  [99, 12],
])('the grade %j has the badge %i', (value, grade) => {
  GFM.reset({ name: 'restaurant' });
  expect(FamilyLevelUtil.spritePath(value)).toBe(`restaurant/ui/top/level/ic_family_level_${grade}`);
});
