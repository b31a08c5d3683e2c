import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import type { GardenPluckedItem } from './GardenStealTypes';

/** What a visitor may pluck. Null stands for what isn't known, and forbids nothing. */

export function isVisitorStealablePlot(plot: GardenPlot): boolean {
  return isRipe(plot) && (plot.remainingHarvest ?? 0) > 0;
}

export function hasVisitorStealablePlots(
  plots: readonly GardenPlot[],
  quotaLeft: number | null = null,
  hostCanSteal: boolean | null = null,
): boolean {
  return plots.some((plot) => shouldShowVisitorStealGesture(plot, quotaLeft, hostCanSteal));
}

export function shouldShowVisitorStealGesture(
  plot: GardenPlot,
  quotaLeft: number | null = null,
  hostCanSteal: boolean | null = null,
): boolean {
  return hostCanSteal !== false && !isUsedUp(quotaLeft) && isVisitorStealablePlot(plot);
}

/** The text key that says why nothing can be plucked. */
export function getVisitorStealDisabledReasonKey(
  plots: readonly GardenPlot[],
  quotaLeft: number | null = null,
  hostCanSteal: boolean | null = null,
): string {
  if (hostCanSteal === false) return 'garden_steal_disabled_already_stolen';
  if (isUsedUp(quotaLeft)) return 'garden_steal_disabled_quota';
  const ripe = plots.filter(isRipe);
  return ripe.length > 0 && !ripe.some(isVisitorStealablePlot)
    ? 'garden_steal_disabled_already_stolen'
    : 'garden_steal_disabled_no_flower';
}

/** Marks the plots, in place, from which the visitor has taken their share. */
export function applyPluckResultToPlots(plots: GardenPlot[], plucked: readonly GardenPluckedItem[]): void {
  for (const plot of plots) {
    if (plucked.some(({ index }) => index === plot.index)) plot.remainingHarvest = 0;
  }
}

function isRipe(plot: GardenPlot): boolean {
  return plot.status === GardenPlotStatus.CanHarvest;
}

function isUsedUp(quotaLeft: number | null): boolean {
  return quotaLeft !== null && quotaLeft <= 0;
}
