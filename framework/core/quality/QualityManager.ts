import { Game } from '#engine/scene/Game';
import { LocalStorage } from '#framework/core/LocalStorage';
import { eachProgram } from '#framework/core/program';

export const DeviceTier = { High: 'high', Medium: 'medium', Low: 'low' } as const;
export type DeviceTier = (typeof DeviceTier)[keyof typeof DeviceTier];

const STORAGE_KEY = 'qualityTier';
const TIERS: readonly DeviceTier[] = [DeviceTier.High, DeviceTier.Medium, DeviceTier.Low];

/** The settings of each tier, in the order of `TIERS`. No screen is heavy enough to need them. */
const SETTINGS = {
  shadows: [true, true, false],
  shadowSize: [2048, 1024, 0],
  antiAliasing: [true, false, false],
  postProcessing: [true, false, false],
  maxTextureSize: [2048, 1024, 512],
  terrainDetail: [3, 2, 1],
  buildingLOD: [0, 1, 2],
  decorationDensity: [1, 0.5, 0],
  enableAnimation: [true, true, false],
  particleLevel: [100, 50, 0],
  maxVisibleSoldiers: [100, 50, 20],
  battleEffects: ['full', 'simple', 'none'],
  showDamageNumbers: [true, true, false],
  showScreenShake: [true, true, false],
  enableUIAnimation: [true, true, false],
  targetFrameRate: [60, 30, 30],
  renderScale: [1, 0.85, 0.65],
  enablePhysics: [true, true, false],
};
type QualitySettings = { [Name in keyof typeof SETTINGS]: (typeof SETTINGS)[Name][number] };

const WEAK_GPUS = /Mali-400|Mali-T720|Adreno 306|Adreno 308/;

/** Frames are judged in groups of this many; so many slow ones among them are too many. */
const GROUP = 30;
const TOO_MANY_SLOW = 20;

/** Rates the device by what its browser tells, unless a tier was chosen, and says what that tier may cost. */
class QualityTiers {
  currentTier: DeviceTier = DeviceTier.Medium;
  /** Undefined before `init`, and for a stored tier that doesn't exist. */
  config: QualitySettings | undefined;

  private _isAutomatic = true;
  private _monitored: Game | null = null;
  private _frames = 0;
  private _slowFrames = 0;

  async init(): Promise<void> {
    const chosen = LocalStorage.get<DeviceTier | ''>(STORAGE_KEY, '');
    this._apply(chosen || detectTier(), !chosen);
  }

  setTier(tier: DeviceTier): void {
    LocalStorage.set(STORAGE_KEY, tier);
    this._apply(tier, false);
  }

  setAutoMode(): void {
    LocalStorage.remove(STORAGE_KEY);
    this._apply(detectTier(), true);
  }

  /** Has the tier lowered when the device can't keep up with it. */
  startFrameRateMonitor(): void {
    if (this._monitored) return;
    this._monitored = Game.running;
    this._monitored.on('after-update', this._judgeFrame, this);
  }

  stopFrameRateMonitor(): void {
    this._monitored?.off('after-update', this._judgeFrame, this);
    this._monitored = null;
  }

  private _apply(tier: DeviceTier, isAutomatic: boolean): void {
    this._isAutomatic = isAutomatic;
    this.currentTier = tier;
    this.config = settingsOf(tier);
    console.log(`[QualityManager] Applied ${tier} quality settings`);
  }

  private _judgeFrame(seconds: number): void {
    this._frames += 1;
    // A frame is slow when it takes more than one and a half times as long as it should.
    if (seconds * (this.config?.targetFrameRate ?? 0) > 1.5) this._slowFrames += 1;
    if (this._frames < GROUP) return;
    const lower = TIERS[TIERS.indexOf(this.currentTier) + 1];
    if (this._slowFrames >= TOO_MANY_SLOW && this._isAutomatic && lower) this.setTier(lower);
    this._frames = 0;
    this._slowFrames = 0;
  }
}

function settingsOf(tier: DeviceTier): QualitySettings | undefined {
  const column = TIERS.indexOf(tier);
  if (column < 0) return undefined;
  const settings = Object.entries(SETTINGS).map(([name, values]) => [name, values[column]]);
  return Object.fromEntries(settings) as QualitySettings;
}

function detectTier(): DeviceTier {
  if (!globalThis.document?.createElement) return DeviceTier.Medium;
  const canvas = document.createElement('canvas');
  const gl = (canvas.getContext('webgl') ??
    canvas.getContext('experimental-webgl')) as WebGLRenderingContext | null;
  if (!gl) return DeviceTier.Low;
  const names = gl.getExtension('WEBGL_debug_renderer_info');
  const gpu = names ? String(gl.getParameter(names.UNMASKED_RENDERER_WEBGL)) : '';
  const { deviceMemory, hardwareConcurrency } = navigator as Navigator & { deviceMemory?: number };
  const [gigabytes, cores] = [deviceMemory || 4, hardwareConcurrency || 4];
  if (gigabytes <= 2 || cores <= 2 || WEAK_GPUS.test(gpu)) return DeviceTier.Low;
  return gigabytes >= 6 && cores >= 6 ? DeviceTier.High : DeviceTier.Medium;
}

export let QualityManager: QualityTiers;
eachProgram(
  () => {
    QualityManager = new QualityTiers();
  },
  () => QualityManager.stopFrameRateMonitor(),
);
