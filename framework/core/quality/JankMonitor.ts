/*
 * Counts frames in a window that a repeating timer closes, and reports a sampled share of the
 * closed windows. `init` must come first, since `start` does nothing without a reporter;
 * `applyConfig` can later start, stop or retime the watch. While it runs, `_countFrame` adds to
 * `_window` after each update of the game, and `_flush` swaps that window for a new one before
 * deciding whether to report the old. Hiding the game suspends both, and showing it again begins a
 * new window.
 */
import { Game } from '#engine/scene/Game';
import type { JankMonitorOptions } from '#framework/bridge/ApiConfig';
import { clamp } from '#framework/core/helpers/numbers';
import { eachProgram } from '#framework/core/program';

/** A longer gap is a device that slept, not a slow frame. */
const LONGEST_FRAME_MS = 3000;

/** Where the player is: the scene's name and the topmost screen's. */
export interface JankContext {
  scene: string;
  topUi: string;
}

/** Who hears of the windows, and who knows where the player is. */
interface Wiring {
  reporter: { report(trackKey: string, summary: Record<string, unknown>): void };
  contextProvider?: () => JankContext;
}

/**
 * What `init` falls back on for settings it isn't given. `trackKey` and `minFramesToReport` can't
 * be changed by `applyConfig`.
 */
const DEFAULTS = {
  enabled: true,
  thresholdMs: 50,
  reportIntervalMs: 60_000,
  sampleRate: 0.05,
  trackKey: 'garden_jank',
  minFramesToReport: 30,
};

const newWindow = () => {
  // One reading serves both fields, so the first frame is measured from the moment the window
  // opens.
  const now = performance.now();
  return { start: now, lastFrame: now, frames: 0, janks: 0, sum: 0, longest: 0 };
};

const toTenths = (value: number) => Math.round(value * 10) / 10;

/**
 * Measures how smoothly the game runs for its players. It counts the frames that took too long, and at the end of
 * each window, for a random share of them, hands a summary to the reporter.
 */
class FrameWatch {
  private _settings = { ...DEFAULTS };
  private _wiring: Wiring | null = null;
  /** The game whose frames are counted; null while none are. */
  private _game: Game | null = null;
  private _isPaused = false;
  /**
   * Keeps a reporter that fails at each window from filling the console: one warning per watch.
   */
  private _hasWarned = false;
  private _window = newWindow();
  private _timer: ReturnType<typeof setInterval> | undefined;

  get isRunning(): boolean {
    return this._game !== null;
  }

  get enabled(): boolean {
    return this._settings.enabled;
  }

  get thresholdMs(): number {
    return this._settings.thresholdMs;
  }

  get sampleRate(): number {
    return this._settings.sampleRate;
  }

  setThresholdMs(milliseconds: number): void {
    // Zero, negative numbers and NaN all fail this test and leave the old threshold in place.
    if (milliseconds > 0) this._settings.thresholdMs = milliseconds;
  }

  setSampleRate(share: number): void {
    // NaN has to be caught first, because clamping can't be relied on to turn it into a share.
    // Otherwise 7 becomes 1 and -1 becomes 0.
    this._settings.sampleRate = Number.isNaN(share) ? DEFAULTS.sampleRate : clamp(share, 0, 1);
  }

  /** Sets it up, without starting it. */
  init({ reporter, contextProvider, ...settings }: Wiring & Partial<typeof DEFAULTS>): void {
    this._wiring = { reporter, contextProvider };
    this._settings = { ...DEFAULTS, ...settings };
    // The spread above took the rate as given; passing it through the setter brings it into 0 to
    // 1.
    this.setSampleRate(this.sampleRate);
    this._logConfig('init');
  }

  /** Takes new settings, and starts or stops as they say. */
  applyConfig(options: Partial<JankMonitorOptions>): void {
    // Options that are left out keep their present values, not the defaults.
    const { enabled, thresholdMs, reportIntervalMs, sampleRate } = { ...this._settings, ...options };
    // Compared before the setting is overwritten. An interval of 0 or NaN is ignored, and an
    // unchanged one doesn't restart the running timer.
    const isNewInterval = reportIntervalMs > 0 && reportIntervalMs !== this._settings.reportIntervalMs;
    if (isNewInterval) this._settings.reportIntervalMs = reportIntervalMs;
    // Must be set before `start` is called below, which reads it and would otherwise skip.
    this._settings.enabled = enabled;
    this.setThresholdMs(thresholdMs);
    this.setSampleRate(sampleRate);
    if (!enabled) this.stop(false);
    else if (!this.isRunning) this.start();
    else if (isNewInterval) this._startTimer();
    this._logConfig('applyConfig');
  }

  start(): void {
    if (!this.enabled || !this._wiring || this.isRunning) {
      this._logConfig('start_skipped');
      return;
    }
    this._logConfig('start');
    this._game = Game.running;
    // The listeners are bound to this object, which lets `stop` remove all three with one
    // `targetOff(this)`.
    this._game.on('after-update', this._countFrame, this);
    this._game.on('hide', this.pause, this);
    this._game.on('show', this.resume, this);
    this._isPaused = false;
    this._window = newWindow();
    this._startTimer();
  }

  stop(flush = true): void {
    // Flushing comes before `_game` is cleared, since `_flush` ignores a watch that isn't running.
    if (flush) this._flush();
    clearInterval(this._timer);
    this._game?.targetOff(this);
    this._game = null;
  }

  /** Forgets the open window: only those count that the player saw from start to end. */
  pause(): void {
    this._isPaused = true;
  }

  resume(): void {
    // A `show` without a `hide` before it must not throw away the open window.
    if (!this._isPaused) return;
    this._isPaused = false;
    this._window = newWindow();
  }

  private _startTimer(): void {
    // Without this, a changed interval would leave the old timer running beside the new one.
    clearInterval(this._timer);
    this._timer = setInterval(() => this._flush(), this._settings.reportIntervalMs);
  }

  private _countFrame(): void {
    if (this._isPaused) return;
    const { _window: window } = this;
    const now = performance.now();
    const duration = now - window.lastFrame;
    // Updated even for a gap that is then dropped; otherwise the next frame would be measured
    // across that gap too.
    window.lastFrame = now;
    if (duration <= 0 || duration > LONGEST_FRAME_MS) return;
    window.frames += 1;
    window.sum += duration;
    window.longest = Math.max(window.longest, duration);
    if (duration > this._settings.thresholdMs) window.janks += 1;
  }

  private _flush(): void {
    if (!this.isRunning || this._isPaused || !this._wiring) return;
    const { sampleRate, thresholdMs, trackKey, minFramesToReport } = this._settings;
    const { reporter, contextProvider } = this._wiring;
    const { start, frames, janks, sum, longest } = this._window;
    // Replaced before the checks below, so a window that is too short or not sampled is dropped,
    // not carried into the next. The new window's start also serves as the old one's end in
    // `duration_ms`.
    this._window = newWindow();
    if (frames < minFramesToReport) return;
    const roll = Math.random();
    const collected = roll < sampleRate;
    console.log('[qz_garden_apmStatics][jank_sample]', { roll, sample_rate: sampleRate, collected });
    if (!collected) return;
    // An error thrown by the context provider or the reporter stops here and doesn't reach the
    // timer or whoever called `stop`.
    try {
      const { scene = '', topUi = '' } = contextProvider?.() ?? {};
      reporter.report(trackKey, {
        jank_rate: janks / frames,
        jank_count: janks,
        total_frames: frames,
        max_frame_ms: toTenths(longest),
        avg_frame_ms: toTenths(sum / frames),
        threshold_ms: thresholdMs,
        sample_rate: sampleRate,
        scene,
        top_ui: topUi,
        duration_ms: Math.round(this._window.start - start),
      });
    } catch (error) {
      if (!this._hasWarned) console.warn('[JankMonitor] flush failed', error);
      this._hasWarned = true;
    }
  }

  private _logConfig(reason: string): void {
    console.log('[qz_garden_apmStatics][jank_config]', {
      reason,
      enabled: this._settings.enabled,
      threshold_ms: this._settings.thresholdMs,
      report_interval_ms: this._settings.reportIntervalMs,
      sample_rate: this._settings.sampleRate,
      running: this.isRunning,
    });
  }
}

export let JankMonitor: FrameWatch;
eachProgram(
  () => {
    JankMonitor = new FrameWatch();
  },
  () => JankMonitor.stop(false),
);
