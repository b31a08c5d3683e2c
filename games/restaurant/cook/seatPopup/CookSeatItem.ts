/** The seat popup's grid: six kinds in two rows. */
export const CookSeatCellMetrics = {
  width: 146,
  height: 258,
  gapX: 52,
  gapY: 12,
  cols: 3,
  gridWidth: 542,
  gridHeight: 528,
} as const;
