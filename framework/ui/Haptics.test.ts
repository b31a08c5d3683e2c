/*
 * Checks against a stubbed navigator that vibrations reach a phone with their lengths and are
 * skipped on a desktop.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { Haptics } from './Haptics';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test.each([
  ['a phone', 'Mozilla (Linux; Android 14)', [15, 220], ''],
  ['a desktop', 'Mozilla (X11; Linux)', [], '[Haptics] 当前环境不支持震动，已跳过'],
])('vibrates on %s', (_, userAgent, expected, line) => {
  const written = captureConsole();
  const vibrate = vi.fn();
  vi.stubGlobal('navigator', { userAgent, vibrate });
  GFM.reset();
  Haptics.tap();
  Haptics.eventAlert();
  expect(vibrate.mock.calls.flat()).toEqual(expected);
  // Two calls write one line: a failed lookup is kept as null, so it isn't repeated.
  expect(written()).toBe(line);
});
