import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';

/** What the guides ask about the owner's plots. */
export interface GuidePlotState {
  hasFirstAvailableLand: boolean;
  hasPlantedFlower: boolean;
  hasHarvestableFlower: boolean;
}

export const ownPlots = (): readonly GardenPlot[] => dataCenter().garden.homeData?.plots ?? [];

export const firstPlot = (wanted: GardenPlotStatus) => ownPlots().find(({ status }) => status === wanted);

export function getPlotState(): GuidePlotState {
  return {
    hasFirstAvailableLand: firstPlot(GardenPlotStatus.Purchased) !== undefined,
    hasPlantedFlower: firstPlot(GardenPlotStatus.Planted) !== undefined,
    hasHarvestableFlower: firstPlot(GardenPlotStatus.CanHarvest) !== undefined,
  };
}
