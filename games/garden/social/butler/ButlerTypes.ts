/** One land that the butler touched: harvested, planted, or both. */
export interface ButlerHostedLand {
  landId: number;
  harvested: { flowerId: number; count: number; expBase: number; expBonus: number } | null;
  planted: { flowerId: number; matureAt: number } | null;
}

/** How the butler's entry looks. */
export enum ButlerEntryStatus {
  Locked = 'locked',
  HasQuota = 'hasQuota',
  Hosting = 'hosting',
  Hidden = 'hidden',
}
