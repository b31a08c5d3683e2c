import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { DeviceQuality } from './DeviceQuality';
import { QUALITY_TUNING } from './QualityTuning';

let game: TestGame;
beforeEach(() => {
  captureConsole();
  game = new TestGame();
  GFM.reset();
});
afterEach(() => {
  game.dispose();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** A host that rates the device after so many milliseconds. */
const hostRating = (rating: unknown, ms = 100) =>
  installHost(() => setTimeout(hostSays, ms, 'GC_GetDevicePerfBack', rating));

const resolved = async () => {
  const states = Promise.all([DeviceQuality.resolve(), DeviceQuality.resolve()]);
  await game.play(1.5);
  const [first, second] = await states;
  expect(second).toBe(first);
  return [first.tier, first.step, game.frameRate];
};

test.each([
  ['low', { tier: 'low' }, 100, ['low', 3, 30]],
  ['high', { tier: 'high' }, 100, ['high', 0, 60]],
  ['what the game does not know', { tier: 'medium' }, 100, ['mid', 0, 60]],
  ['nothing in time', { tier: 'low' }, 1200, ['mid', 0, 60]],
])('a host that rates the device %s is asked once', async (_, rating, ms, expected) => {
  const sent = hostRating(rating, ms);
  expect(await resolved()).toEqual(expected);
  expect(sent).toEqual([{ type: 'PL_GetDevicePerf', data: {} }]);
});

test.each([
  ['?quality=low', ['low', 3, 30], 0],
  ['?quality=medium', ['high', 0, 60], 1],
])('the page address %s', async (search, expected, questions) => {
  vi.stubGlobal('location', { search });
  const sent = hostRating({ tier: 'high' });
  expect(await resolved()).toEqual(expected);
  expect(sent).toHaveLength(questions);
});

/** Lets so many seconds pass at a steady rate. */
const run = (seconds: number, fps: number) => {
  for (let i = 0; i < Math.round(seconds * fps) + 2; i++) DeviceQuality.tick(1 / fps);
};

test('goes down while too few frames are drawn, never up again, and stops at the last step', async () => {
  const steps: string[] = [];
  const note = (step: number, fps: number) => steps.push(`${step} at ${Math.round(fps)}`);
  DeviceQuality.startMonitoring(note);
  await resolved();
  run(5, 10);
  expect(steps).toEqual([]);
  DeviceQuality.startMonitoring(note);
  run(4, 25);
  expect([steps, game.frameRate]).toEqual([['1 at 25'], 30]);
  run(20, 25);
  expect(steps).toHaveLength(1);
  run(30, 12);
  run(10, 60);
  expect(steps).toEqual(['1 at 25', expect.stringMatching('2 at 1.'), '3 at 12']);
  expect((await DeviceQuality.resolve()).step).toBe(3);
});

test.each([
  [0.1, 0],
  [1, 1],
])(
  'with long frames above %s s left out, a hitch of 0.5 s in each window costs %s steps',
  async (discardDtSec, steps) => {
    GFM.reset({ qualityTuning: { ...QUALITY_TUNING, discardDtSec } });
    await resolved();
    const listener = vi.fn();
    DeviceQuality.startMonitoring(listener);
    for (let i = 0; i < 3; i++) {
      run(2, 25);
      DeviceQuality.tick(0.5);
    }
    expect(listener).toHaveBeenCalledTimes(steps);
    DeviceQuality.stopMonitoring();
    run(10, 5);
    expect(listener).toHaveBeenCalledTimes(steps);
  },
);
