import { Game } from '#engine/scene/Game';
import type { JankMonitorOptions } from '#framework/bridge/ApiConfig';
import { onReset } from '#framework/core/program';

/** A longer gap is a device that slept, not a slow frame. */
const LONGEST_FRAME_MS = 3000;
const MIN_FRAMES_TO_REPORT = 30;

/** Where the player is: the scene's name and the topmost screen's. */
export interface JankContext {
  scene: string;
  topUi: string;
}

interface Settings extends JankMonitorOptions {
  trackKey: string;
  reporter: { report(trackKey: string, summary: Record<string, unknown>): void };
  contextProvider: () => JankContext;
}

const newWindow = () => {
  const now = performance.now();
  return { start: now, lastFrame: now, frames: 0, janks: 0, sum: 0, longest: 0 };
};

const toTenths = (value: number) => Math.round(value * 10) / 10;

/**
 * Measures how smoothly the game runs for its players. It counts the frames that took too long, and at the end of
 * each window, for a random share of them, hands a summary to the reporter.
 */
class FrameWatch {
  private _settings: Settings | null = null;
  /** The game whose frames are counted; null while none are. */
  private _game: Game | null = null;
  private _isPaused = false;
  private _window = newWindow();
  private _timer: ReturnType<typeof setInterval> | undefined;

  get isRunning(): boolean {
    return this._game !== null;
  }

  init(settings: Settings): void {
    this._settings = settings;
    this._logConfig('init');
  }

  /** Takes new settings after `init`, and starts or stops as they say. */
  applyConfig(options: JankMonitorOptions): void {
    if (!this._settings) return;
    const isNewInterval = options.reportIntervalMs !== this._settings.reportIntervalMs;
    this._settings = { ...this._settings, ...options };
    if (!options.enabled) this.stop(false);
    else if (!this.isRunning) this.start();
    else if (isNewInterval) this._startTimer();
    this._logConfig('applyConfig');
  }

  start(): void {
    if (!this._settings?.enabled || this.isRunning) {
      this._logConfig('start_skipped');
      return;
    }
    this._game = Game.running;
    this._game.on('after-update', this._countFrame, this);
    this._game.on('hide', this.pause, this);
    this._game.on('show', this.resume, this);
    this.resume();
    this._startTimer();
    this._logConfig('start');
  }

  stop(flush = true): void {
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
    this._isPaused = false;
    this._window = newWindow();
  }

  private _startTimer(): void {
    clearInterval(this._timer);
    this._timer = setInterval(() => this._flush(), this._settings?.reportIntervalMs);
  }

  private _countFrame(): void {
    if (this._isPaused || !this._settings) return;
    const { _window: window } = this;
    const now = performance.now();
    const duration = now - window.lastFrame;
    window.lastFrame = now;
    if (duration <= 0 || duration > LONGEST_FRAME_MS) return;
    window.frames += 1;
    window.sum += duration;
    window.longest = Math.max(window.longest, duration);
    if (duration > this._settings.thresholdMs) window.janks += 1;
  }

  private _flush(): void {
    if (!this.isRunning || this._isPaused || !this._settings) return;
    const { sampleRate, thresholdMs, trackKey, reporter, contextProvider } = this._settings;
    const { start, frames, janks, sum, longest } = this._window;
    this._window = newWindow();
    if (frames < MIN_FRAMES_TO_REPORT) return;
    const roll = Math.random();
    const collected = roll < sampleRate;
    console.log('[qz_garden_apmStatics][jank_sample]', { roll, sample_rate: sampleRate, collected });
    if (!collected) return;
    try {
      const { scene, topUi } = contextProvider();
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
      console.warn('[JankMonitor] flush failed', error);
    }
  }

  private _logConfig(reason: string): void {
    console.log('[qz_garden_apmStatics][jank_config]', {
      reason,
      enabled: this._settings?.enabled,
      threshold_ms: this._settings?.thresholdMs,
      report_interval_ms: this._settings?.reportIntervalMs,
      sample_rate: this._settings?.sampleRate,
      running: this.isRunning,
    });
  }
}

export let JankMonitor = new FrameWatch();

onReset(() => {
  JankMonitor.stop(false);
  JankMonitor = new FrameWatch();
});
