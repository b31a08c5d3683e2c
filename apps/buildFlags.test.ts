/*
 * Checks switches of three games that depend on the host's GameEvent object, on the build and on
 * globals set from the console. The first test resets GFM after each change of GameEvent, so that
 * the host is looked at anew.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { GFM } from '#framework/core/GFM';
import { isFishingDebugPack, isWebPreview } from '#games/fishing/projectDef';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { showRestaurantUiMock } from '#games/restaurant/projectDef';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

// Goes through no host, a host without postMessage and one with it. An empty GameEvent already
// turns off both fishing switches, while MINING_LOCAL_MOCK stays true until postMessage is there.
test('a host that takes no messages is one for the fishing match, not for the mining match', () => {
  expect([isWebPreview(), isFishingDebugPack(), MINING_LOCAL_MOCK]).toEqual([true, true, true]);
  vi.stubGlobal('GameEvent', {});
  GFM.reset();
  expect([isWebPreview(), isFishingDebugPack(), MINING_LOCAL_MOCK]).toEqual([false, false, true]);
  vi.stubGlobal('GameEvent', { postMessage() {} });
  GFM.reset();
  expect(MINING_LOCAL_MOCK).toBe(false);
});

test('a build hides the developer buttons from a player in a plain browser', () => {
  vi.stubEnv('DEV', false);
  expect([isWebPreview(), isFishingDebugPack()]).toEqual([true, false]);
});

// For fishing a 1 will do, but the restaurant wants the boolean true and ignores the string.
test('the developer switches of the console', () => {
  vi.stubGlobal('GameEvent', {});
  vi.stubGlobal('__FISHING_DEBUG_PACK__', 1);
  vi.stubGlobal('__RESTAURANT_SHOW_UI_MOCK__', 'true');
  expect([isFishingDebugPack(), showRestaurantUiMock()]).toEqual([true, false]);
  vi.stubGlobal('__RESTAURANT_SHOW_UI_MOCK__', true);
  expect(showRestaurantUiMock()).toBe(true);
});
