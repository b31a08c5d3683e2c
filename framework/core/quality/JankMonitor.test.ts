/*
 * Drives the monitor with made-up frames and compares what it hands to a reporter that merely
 * collects summaries in `reports`. Each test starts from a reset program, an emptied list and a
 * fresh `init`; the tests then start the monitor themselves, through `start` or `applyConfig`.
 * Time moves by `vi.advanceTimersByTime`, which also fires the report timer, so frames and window
 * ends share one clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { JankMonitor } from './JankMonitor';

/**
 * A sample rate of 1 takes chance out of the tests: `Math.random()` stays below 1, so a window
 * with enough frames is reported.
 */
const config = { enabled: true, thresholdMs: 50, reportIntervalMs: 60_000, sampleRate: 1 };
const reports: Record<string, unknown>[] = [];

let game: TestGame;
beforeEach(() => {
  captureConsole();
  game = new TestGame();
  GFM.reset();
  reports.length = 0;
  JankMonitor.init({
    ...config,
    trackKey: 'garden_jank',
    reporter: { report: (key, summary) => reports.push({ key, ...summary }) },
    contextProvider: () => ({ scene: 'Garden', topUi: 'ShopPopup' }),
  });
});
afterEach(() => {
  JankMonitor.stop(false);
  game.dispose();
  vi.restoreAllMocks();
});

/** Frames that took so many milliseconds each. */
const frames = (...durations: number[]) => {
  for (const duration of durations) {
    vi.advanceTimersByTime(duration);
    game.frame(duration / 1000);
  }
};
const many = (count: number, duration = 20) => Array<number>(count).fill(duration);

test('reports the frames of a window at its end', () => {
  JankMonitor.start();
  // The frame of 3001 ms is dropped as sleep, which leaves 37 + 3 = 40. Of these, 51 and 200
  // exceed the threshold and 50 doesn't, so the rate is 2 / 40 = 0.05. The average is 1041 / 40 =
  // 26.025, rounded to 26.
  frames(...many(37), 50, 51, 200, 3001);
  vi.advanceTimersByTime(60_000);
  expect(reports).toEqual([
    {
      key: 'garden_jank',
      jank_rate: 0.05,
      jank_count: 2,
      total_frames: 40,
      max_frame_ms: 200,
      avg_frame_ms: 26,
      threshold_ms: 50,
      sample_rate: 1,
      scene: 'Garden',
      top_ui: 'ShopPopup',
      duration_ms: 60_000,
    },
  ]);
  // At most 29 frames fall into this second window, fewer than the 30 a report needs.
  frames(...many(29));
  vi.advanceTimersByTime(60_000);
  expect(reports).toHaveLength(1);
});

test('a window counts only if the player saw all of it', () => {
  JankMonitor.start();
  frames(...many(100));
  game.emit('hide');
  vi.advanceTimersByTime(120_000);
  game.emit('show');
  // `show` opened a new window, so the 100 frames from before `hide` are gone and `stop` reports
  // these 31.
  frames(...many(31));
  JankMonitor.stop();
  expect(reports).toMatchObject([{ total_frames: 31 }]);
  frames(...many(100));
  vi.advanceTimersByTime(120_000);
  expect(reports).toHaveLength(1);
});

test.each([
  [{ sampleRate: 7, thresholdMs: 80 }, 1, 80],
  [{ sampleRate: -1, thresholdMs: 0 }, 0, 50],
  [{ sampleRate: Number.NaN, thresholdMs: Number.NaN }, 0.05, 50],
  [{ reportIntervalMs: 0 }, 1, 50],
])('makes sense of the settings %o', (options, sampleRate, thresholdMs) => {
  JankMonitor.applyConfig(options);
  frames(...many(40));
  expect([JankMonitor.sampleRate, JankMonitor.thresholdMs]).toEqual([sampleRate, thresholdMs]);
  // The rate is read when the window ends, not per frame, so raising it now still gets the 40
  // earlier frames reported.
  JankMonitor.setSampleRate(1);
  JankMonitor.stop();
  expect(reports).toMatchObject([{ total_frames: 40, threshold_ms: thresholdMs }]);
});

test('new settings start and stop it, and a new interval begins at once', () => {
  JankMonitor.applyConfig({ ...config, enabled: false });
  JankMonitor.start();
  expect(JankMonitor.isRunning).toBe(false);
  JankMonitor.applyConfig(config);
  frames(...many(40));
  // This restarts the timer but keeps the open window, so the 40 frames counted before it are in
  // the report 5 seconds later.
  JankMonitor.applyConfig({ ...config, reportIntervalMs: 5000 });
  vi.advanceTimersByTime(5000);
  expect(reports).toMatchObject([{ total_frames: 40 }]);
  frames(...many(40));
  JankMonitor.applyConfig({ ...config, sampleRate: 0 });
  vi.advanceTimersByTime(60_000);
  frames(...many(40));
  // The sample rate is back at 1 here, so it is the stop without a flush that keeps these 40
  // frames out of `reports`.
  JankMonitor.applyConfig({ ...config, enabled: false });
  expect([reports.length, JankMonitor.isRunning]).toEqual([1, false]);
});
