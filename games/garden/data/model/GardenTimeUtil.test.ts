/*
 * Checks the garden's clock against a faked device time: rounding, growth stages, and a device
 * clock that is set back while watched.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { GardenTimeUtil } from './GardenTimeUtil';

afterEach(() => {
  // Real timers come back first, because resetting the offset of a watched clock also takes its
  // origin from the device anew.
  vi.useRealTimers();
  GardenTimeUtil.setServerNowOffset(0);
});

test.each([
  [-5, '00:00:00'],
  [3661.9, '01:01:01'],
  [360_000, '100:00:00'],
])('%d seconds left read %s', (seconds, text) => {
  expect(GardenTimeUtil.formatRemainSec(seconds)).toBe(text);
});

test('runs with the device until the server corrects it', () => {
  vi.useFakeTimers({ now: 1_700_000_000_900 });
  expect(GardenTimeUtil.now()).toBe(1_700_000_000);
  // Rounded down to -3, not towards zero.
  GardenTimeUtil.setServerNowOffset(-2.5);
  expect(GardenTimeUtil.now()).toBe(1_699_999_997);
});

// With the clock at 0, `matureAt` equals the seconds left. The stages change at two thirds and one
// third, so 0.67 is still a seedling and 0.33 already mature; a growing time of 0 counts as
// mature.
test.each([
  [67, 100, 'seedling'],
  [66, 100, 'budding'],
  [33, 100, 'mature'],
  [50, 0, 'mature'],
])('with %d s of %d s left a flower is a %s', (left, growSec, stage) => {
  vi.useFakeTimers({ now: 0 });
  expect(GardenTimeUtil.getStage(left, growSec)).toBe(stage);
});

test('goes on while the device is set back, and takes the next correction as it is', () => {
  const [noon, hour] = [1_700_000_000, 3600];
  vi.useFakeTimers({ now: noon * 1000 });
  GardenTimeUtil.watchDevice();
  vi.setSystemTime((noon - hour) * 1000);
  vi.advanceTimersByTime(60_000);
  expect(GardenTimeUtil.now()).toBe(noon + 60);
  // The correction is measured against the device as it now stands, an hour behind. Were the old
  // origin kept, the hour would be added twice.
  GardenTimeUtil.setServerNowOffset(hour);
  expect(GardenTimeUtil.now()).toBe(noon + 60);
});
