import { Game } from '#engine/scene/Game';
import { hostPresent } from '#framework/bridge/hostPresent';
import { hostRequest } from '#framework/bridge/hostRequest';
import { EWebGameEvent, EWebGameEventBack } from '#framework/bridge/messages';
import { asRecord } from '#framework/core/helpers/record';
import { LoggerManager } from '#framework/core/LoggerManager';
import { eachProgram, program } from '#framework/core/program';
import { PERF_TIERS, type PerfTier } from '#framework/core/quality/QualityTuning';

const LAST_STEP = 3;

export interface DeviceQualityState {
  readonly tier: PerfTier;
  /** From 0, the full picture, to 3, the least work. It only grows. */
  step: number;
  /** What was said of the device, if anything. */
  readonly perf: unknown;
}

type StepListener = (step: number, averageFps: number) => void;

/**
 * How much a device can take. The host's rating gives the first step; while a room runs, each time that too few
 * frames are drawn the game goes one step further.
 */
class QualityLadder {
  private _state: DeviceQualityState | null = null;
  private _resolving: Promise<DeviceQualityState> | null = null;
  /** Set while frames are sampled. */
  private _listener: StepListener | null = null;
  /** At first, and after each change, the device gets a moment before its frames count. */
  private _isSettling = true;
  private _seconds = 0;
  private _frames = 0;

  /** Asks once for all callers. Never fails. */
  resolve(): Promise<DeviceQualityState> {
    this._resolving ??= this._resolve();
    return this._resolving;
  }

  /** Does nothing as long as the first step isn't known. */
  startMonitoring(listener: StepListener): void {
    this._listener = this._state && listener;
    this.settle();
  }

  /** Gives the device a moment before its frames count, as after the app was in the background. */
  settle(): void {
    this._beginPhase(true);
  }

  stopMonitoring(): void {
    this._listener = null;
  }

  /** To be called for every frame, with its length. */
  tick(seconds: number): void {
    if (!this._listener || !this._state || this._state.step === LAST_STEP) return;
    const { discardDtSec, settleSec, sampleSec } = program.profile.qualityTuning;
    if (seconds > discardDtSec) {
      this.settle();
      return;
    }
    this._seconds += seconds;
    this._frames += 1;
    if (this._seconds < (this._isSettling ? settleSec : sampleSec)) return;
    if (this._isSettling) this._beginPhase(false);
    else this._judge(this._state, this._frames / this._seconds);
  }

  private _beginPhase(isSettling: boolean): void {
    this._isSettling = isSettling;
    this._seconds = 0;
    this._frames = 0;
  }

  private _judge(state: DeviceQualityState, averageFps: number): void {
    const { fpsEnterLock, fpsCutFish, fpsStopWater } = program.profile.qualityTuning;
    const threshold = [fpsEnterLock, fpsCutFish, fpsStopWater][state.step] ?? 0;
    program.getInstance(LoggerManager).log('[DeviceQuality] fps sample', {
      tier: state.tier,
      step: state.step,
      averageFps: Number(averageFps.toFixed(1)),
      threshold,
    });
    const isTooSlow = averageFps < threshold;
    this._beginPhase(isTooSlow);
    if (!isTooSlow) return;
    state.step += 1;
    applyFrameRate(state);
    this._listener?.(state.step, averageFps);
  }

  private async _resolve(): Promise<DeviceQualityState> {
    // For developers: "?quality=low" in the page's address.
    const wanted = new URLSearchParams(globalThis.location?.search).get('quality');
    const forced = PERF_TIERS.find((name) => name === wanted);
    const perf = forced ? { tier: forced } : await askHost();
    const { tier: rated } = asRecord(perf);
    const tier =
      PERF_TIERS.find((name) => name === rated) ?? program.profile.qualityTuning.nativeFallbackTier;
    this._state = { tier, step: tier === 'low' ? LAST_STEP : 0, perf };
    applyFrameRate(this._state);
    return this._state;
  }
}

function applyFrameRate({ step }: DeviceQualityState): void {
  const { fpsHigh, fpsLock } = program.profile.qualityTuning;
  Game.running.frameRate = step >= 1 ? fpsLock : fpsHigh;
}

async function askHost(): Promise<unknown> {
  if (!hostPresent()) return undefined;
  return hostRequest({
    event: EWebGameEvent.GET_DEVICE_PERF,
    data: {},
    answer: EWebGameEventBack.GET_DEVICE_PERF_BACK,
    timeoutMs: program.profile.qualityTuning.nativeTimeoutSec * 1000,
  });
}

export let DeviceQuality: QualityLadder;
eachProgram(() => {
  DeviceQuality = new QualityLadder();
});
