import { expect, test, vi } from 'vitest';
import { Run } from '#apps/host/testing/soak/Run';
import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { PlantCountdownComponent } from '#games/garden/scene/plots/PlantCountdownComponent';
import { soak } from './garden.soak';

shortRuns(soak, {
  slow: [2],
  late: [1, 3],
  host: [2, 4],
  files: [3],
  rooms: [4],
  clock: [2],
  texts: [4, 21],
  storage: [21],
  clean: [5],
});

test('flowers that show ripe too early are found', async () => {
  const early = { status: GardenPlotStatus.CanHarvest };
  vi.spyOn(PlantCountdownComponent.prototype, 'setLand').mockImplementation((landId) => {
    setTimeout(() => dataCenter().garden.updatePlot(landId, early), 1000);
  });
  const { findings } = await Run.improvise(soak, 5, 60, 'clean');
  vi.restoreAllMocks();
  expect(findings.texts.join()).toContain('harvest buttons');
});
