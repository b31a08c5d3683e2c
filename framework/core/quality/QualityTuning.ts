export const PERF_TIERS = ['low', 'mid', 'high'] as const;
export type PerfTier = (typeof PERF_TIERS)[number];

/** The numbers of the quality ladder (see `DeviceQuality`). Rates are frames per second. */
export const QUALITY_TUNING = {
  fpsHigh: 60,
  /** The highest frame rate from step 1 on. */
  fpsLock: 30,
  /** Below these measured rates, the next step is taken from step 0, 1 and 2. */
  fpsEnterLock: 30,
  fpsCutFish: 21,
  fpsStopWater: 15,
  settleSec: 1,
  sampleSec: 3,
  /** A frame longer than this says nothing of the device: sampling starts anew. */
  discardDtSec: 0.1,
  /** Fish that swim around in the pond at steps 0 and 1, at step 2 and at step 3. */
  fishHigh: 4,
  fishLow: 3,
  fishStatic: 0,
  /** How long the host may take to rate the device, and what counts when it doesn't. */
  nativeTimeoutSec: 1,
  nativeFallbackTier: 'mid' as PerfTier,
  /** What marks a weak and a middling device. The host rates devices, so the games don't read these. */
  ramLowMaxMb: 3072,
  ramMidMaxMb: 5120,
  gpuForceLow: [
    ...['mali-g31', 'mali-g51', 'mali-t7', 'mali-t8', 'ge8100', 'ge8300', 'ge8320', 'ge9210'],
    ...['adreno (tm) 3', 'adreno (tm) 4', 'adreno (tm) 5', 'adreno 3', 'adreno 4', 'adreno 5'],
  ],
  gpuCapMid: [
    ...['mali-g52', 'mali-g57', 'mali-g71', 'mali-g72'],
    ...['adreno (tm) 610', 'adreno (tm) 612', 'adreno (tm) 616', 'adreno (tm) 618'],
    ...['adreno 610', 'adreno 612', 'adreno 616', 'adreno 618'],
  ],
};
export type QualityTuning = Readonly<typeof QUALITY_TUNING>;
