import { expect, test } from 'vitest';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { BuildingService } from './BuildingService';

test.each([
  ['new.png', 'new.png'],
  [undefined, 'old.png'],
  ['', 'old.png'],
])(
  'a raised building whose card shows %j is known by %s before the garden is loaded',
  async (iconUrl, shown) => {
    startGarden({ 'building/build': ok({ category_id: 4, placed_level: 2 }) });
    const { garden } = dataCenter();
    const home = createMockGardenHomeData();
    const buildings = home.buildings.map((old) => ({ ...old, iconUrl: 'old.png' }));
    garden.updateFromServer({ ...home, buildings });
    await BuildingService.build({ category_id: 4, target_level: 2 }, { iconUrl });
    const fountain = garden.homeData?.buildings.find(({ id }) => id === 'fountain');
    expect(fountain).toMatchObject({ level: 2, iconUrl: shown });
  },
);
