/** The arc that all gauge pictures follow. Lengths are shares of the gauge's width. */
export const GAUGE_ARC = {
  /** From the picture's centre to the arc's. */
  pivotOffsetY: -1.24011,
  radius: 1.27311,
  sweepDeg: 40.04,
  markerWidth: 46 / 1002,
  markerHeight: 132 / 1002,
} as const;

export const GAUGE_WIDTH = 600;
