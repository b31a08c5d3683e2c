/*
 * Checks the fit of the stage for a wide area, a tall one and unusable insets.
 */
import { expect, test } from 'vitest';
import { calculateStackLayout } from './StackLayout';

// In the last case 9000 is cut to 1600 / 4 = 400, which leaves 1200 / 1280 = 0.9375.
test.each([
  [1080, 1920, {}, { scale: 1.5, width: 720, height: 1280, topShift: -80, bottomShift: 80 }],
  [720, 1600, { top: 100, bottom: 20 }, { scale: 1, height: 1480, centerY: -40, topShift: 20 }],
  [
    720,
    1600,
    { top: 9000, bottom: Number.NaN, left: -5 },
    { scale: 0.9375, width: 768, centerX: 0, centerY: -200 },
  ],
])('the stage in %i × %i with the insets %j', (width, height, insets, box) => {
  expect(calculateStackLayout(width, height, insets)).toMatchObject(box);
});
