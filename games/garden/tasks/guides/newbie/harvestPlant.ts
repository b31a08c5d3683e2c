import type { Node } from '#engine/scene/Node';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenPlantAreaCtrl } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { ownPlots } from '#games/garden/tasks/guides/GuidePlotState';

/** Does what a tap on a ripe plant does. Unlike a forwarded click it tells when the harvest is over, also a failed one. */
export async function harvestPlant(plant: Node): Promise<void> {
  const scene = GardenScene.instance;
  const area = scene?.plantAreaRoot?.getComponent(GardenPlantAreaCtrl);
  const plot = ownPlots().find(({ index }) => area?.getPlantNode(index) === plant);
  if (plot?.status === GardenPlotStatus.CanHarvest) await scene?.harvestPlot(plot);
}
