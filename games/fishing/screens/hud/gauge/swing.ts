import { GAUGE_ARC } from './FishingGaugeConfig';

/** The marker's motion: a sine between the ends of the bar. */
export interface Swing {
  /** 0 at the left end, 1 at the right. */
  readonly position: number;
  readonly direction: 1 | -1;
}

export const CENTRE: Swing = { position: 0.5, direction: 1 };

/** There and back at speed 1. */
const CYCLE_SECONDS = 1.47;
/** A stalled frame must not make the marker jump. */
const LONGEST_STEP = 1 / 30;

/** The swing one frame later. */
export function swingOn({ position, direction }: Swing, seconds: number, speed: number): Swing {
  const rising = Math.asin(2 * position - 1);
  const step = (2 * Math.PI * Math.min(seconds, LONGEST_STEP) * speed) / CYCLE_SECONDS;
  const phase = (direction > 0 ? rising : Math.PI - rising) + step;
  return { position: 0.5 + 0.5 * Math.sin(phase), direction: Math.cos(phase) > 0 ? 1 : -1 };
}

export const angleAt = (position: number) => (0.5 - position) * GAUGE_ARC.sweepDeg;
