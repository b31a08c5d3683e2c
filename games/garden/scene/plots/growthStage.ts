import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';

/** The stage from 1 to 3 in which a plot's flower is drawn. Times are the server's, in epoch seconds. */
export function growthStage({ status, plantedAt = 0, matureAt = 0 }: GardenPlot, now: number): number {
  if (status === GardenPlotStatus.CanHarvest) return 3;
  if (plantedAt <= 0 || matureAt <= plantedAt) return 1;
  const share = (now - plantedAt) / (matureAt - plantedAt);
  return share < 0.5 ? 1 : share < 1 ? 2 : 3;
}

/** Seconds until the second stage begins; 0 when that isn't to come. */
export function secondsToSecondStage(plot: GardenPlot, now: number): number {
  const { status, plantedAt = 0, matureAt = 0 } = plot;
  if (status !== GardenPlotStatus.Planted || growthStage(plot, now) !== 1) return 0;
  return matureAt > plantedAt && plantedAt > 0 ? Math.max(0, (plantedAt + matureAt) / 2 - now) : 0;
}
