/*
 * Rates made-up devices and checks the tier that results, where it is stored and how slow frames
 * lower it. `device` replaces the `document` and `navigator` that the rating reads, so it has to
 * run before `init`. Choices go through `LocalStorage`, which is cleared after each test lest a
 * stored tier override the next rating.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { LocalStorage } from '#framework/core/LocalStorage';
import { QualityManager } from './QualityManager';

beforeEach(() => {
  captureConsole();
  GFM.reset();
});
afterEach(() => {
  LocalStorage.clear();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/**
 * A `gpu` of null stands for a browser without WebGL: both attempts to get a context fail.
 */
function device(gpu: string | null, deviceMemory?: number, hardwareConcurrency?: number): void {
  const gl = { getExtension: () => ({ UNMASKED_RENDERER_WEBGL: 1 }), getParameter: () => gpu };
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => (gpu === null ? null : gl) }) });
  vi.stubGlobal('navigator', { deviceMemory, hardwareConcurrency });
}

// Two gigabytes or two cores make a device low, and high takes six of both. Unknown values count
// as 4, which gives medium.
test.each([
  ['without WebGL', null, 8, 8, 'low'],
  ['with little memory', 'Fast', 2, 8, 'low'],
  ['with a weak renderer', 'ANGLE (Adreno 308)', 6, 6, 'low'],
  ['with few cores', 'Fast', 8, 4, 'medium'],
  ['that tells nothing', 'Fast', undefined, undefined, 'medium'],
  ['that is strong', 'Fast', 6, 6, 'high'],
] as const)('rates a device %s', async (_, gpu, memory, cores, tier) => {
  device(gpu, memory, cores);
  await QualityManager.init();
  expect(QualityManager.currentTier).toBe(tier);
  expect(QualityManager.config?.targetFrameRate).toBe(tier === 'high' ? 60 : 30);
});

test('a chosen tier outlives the program until the device is rated again', async () => {
  // This device rates as high, so a later `low` can come from storage alone.
  device('Fast', 8, 8);
  QualityManager.setTier('low');
  GFM.reset();
  await QualityManager.init();
  expect(QualityManager.currentTier).toBe('low');
  QualityManager.setAutoMode();
  GFM.reset();
  await QualityManager.init();
  expect(QualityManager.currentTier).toBe('high');
});

test('the frame monitor lowers the tier once, which then counts as chosen', async () => {
  device('Fast', 8, 8);
  const game = new TestGame();
  await QualityManager.init();
  QualityManager.startFrameRateMonitor();
  // At a target of 60, a frame of 0.1 s scores 6, above the limit of 1.5, and one of 1/60 s scores
  // 1. Each 30 frames thus hold 20 slow ones, just enough. The first group lowers the tier to
  // medium; the other three change nothing, as the tier now counts as chosen.
  for (let i = 0; i < 120; i++) game.frame(i % 3 === 0 ? 1 / 60 : 0.1);
  expect(QualityManager.currentTier).toBe('medium');
  expect(LocalStorage.get('qualityTier')).toBe('medium');
  game.dispose();
});
