import { flowers, MAX_LEVEL } from '#apps/host/server/garden/catalogue';
import { gardenAt, newGarden } from '#apps/host/server/garden/GardenState';
import { newCrop } from '#apps/host/server/garden/lands';
import { people } from '#apps/host/server/people';
import type { BusyScene } from '#apps/host/testing/BusyScene';

/** About as fast as a finger is drawn across the field. */
const PLOT_EVERY_SEC = 0.15;
/** The speed-up card that ripens any flower. */
const LONG_CARD = 6;

export const scenes: Record<string, BusyScene> = {
  /** All plots and buildings, at the highest level, where no level-up popup can cover them. */
  harvest: {
    mostDrawCalls: 15,
    async reach(open, standIn) {
      const owner = people[0]!;
      const garden = gardenAt(standIn, owner);
      Object.assign(garden, newGarden(String(owner.member_id), standIn, MAX_LEVEL));
      garden.props[LONG_CARD] = 10_000;
      for (const [i, land] of garden.lands.entries())
        land.crop = newCrop(garden, flowers[i % flowers.length]!, garden.now - 3600);

      const opened = await open();
      await opened.whenStill('Harvest_16');
      // Each plot is planted and ripened again after its harvest, so the round never ends.
      await opened.frame.evaluate(`(async () => {
        const { Game } = await import('/engine/scene/Game.ts');
        const { PlantService } = await import('/games/garden/data/services/PlantService.ts');
        const { dataCenter } = await import('/games/garden/models.ts');
        const { GardenScene } = await import('/games/garden/scene/GardenScene.ts');
        const { GardenHarvester } = await import('/games/garden/scene/harvest/GardenHarvester.ts');
        const scene = [...Game.running.root.walk()].map((node) => node.getComponent(GardenScene)).find(Boolean);
        const harvester = new GardenHarvester(scene);
        let turn = 0;
        scene.every(${PLOT_EVERY_SEC}, async () => {
          const { plots } = dataCenter().garden.homeData;
          const plot = plots[turn++ % plots.length];
          const { cropId, flowerId } = plot;
          // Sent after the frame: without a graphics card frames are so few that each would hold a request.
          await Promise.resolve();
          await harvester.harvestPlot(plot, true);
          await scene.wait(0.6);
          await PlantService.plant(Number(cropId), flowerId);
          await PlantService.useProp(Number(cropId), ${LONG_CARD});
        });
      })()`);
      // Until the first rewards have landed and as many are in the air as will ever be.
      for (let i = 0; i < 8; i++) await opened.step(PLOT_EVERY_SEC);
      if (garden.deeds.harvest === 0) throw new Error('Nothing is being harvested');
      return opened;
    },
  },
};
