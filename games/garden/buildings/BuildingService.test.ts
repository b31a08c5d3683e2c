import { expect, test } from 'vitest';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { BuildingService } from './BuildingService';

test.each<[level: number, card: string | undefined, onMap: string | undefined]>([
  [3, 'new.png', 'new.png'],
  // Without an address the game's own picture of the level is shown.
  [3, undefined, undefined],
  // The higher level stays on the map.
  [1, 'new.png', 'old.png'],
])(
  'level %i of a building at level 2, whose card shows %s, leaves %s on the map before the garden is loaded',
  async (target_level, iconUrl, onMap) => {
    const placed_level = Math.max(2, target_level);
    startGarden({ 'building/build': ok({ category_id: 4, placed_level }) });
    const { garden } = dataCenter();
    const home = createMockGardenHomeData();
    const buildings = home.buildings.map((old) => ({ ...old, level: 2, iconUrl: 'old.png' }));
    garden.updateFromServer({ ...home, buildings });
    await BuildingService.build({ category_id: 4, target_level }, { iconUrl });
    const fountain = garden.homeData?.buildings.find(({ id }) => id === 'fountain');
    expect([fountain?.level, fountain?.iconUrl]).toEqual([placed_level, onMap]);
  },
);
