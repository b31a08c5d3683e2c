import { beforeEach, expect, test } from 'vitest';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { type PopupGarden, popupGarden, slowly } from '#games/garden/ui/popupFixture';
import { GardenPlantFlowerSelectPopup } from './GardenPlantFlowerSelectPopup';
import { prefabs } from './GardenPlantFlowerSelectPopup.prefab';
import { GardenPlantUnlockConfirmPopup } from './GardenPlantUnlockConfirmPopup';
import { prefabs as unlockPrefabs } from './GardenPlantUnlockConfirmPopup.prefab';

let garden: PopupGarden;
const names = () =>
  Array.from({ length: 9 }, (_, i) => garden.labels(garden.cell('ListContent', i)).NameLabel).filter(Boolean);
beforeEach(() => {
  garden = popupGarden({}, { ...prefabs, ...unlockPrefabs });
});

test('offers the seeds there are, fewest flowers first, in centred rows of five', async () => {
  const seed = (flower_id: number, owned_count: number, sort_order: number, unlocked = true) => ({
    flower_id,
    name: `seed ${flower_id}`,
    owned_count,
    sort_order,
    unlocked,
  });
  const items = [
    seed(1, 5, 1),
    seed(2, 0, 9),
    seed(3, 0, 2),
    seed(4, 0, 1, false),
    seed(5, 1, 1),
    seed(6, 2, 1),
  ];
  garden.answers['seed/list'] = ok({ items: [...items, seed(7, 9, 9)] });
  await garden.open(GardenPlantFlowerSelectPopup);
  expect(names()).toEqual(['seed 3', 'seed 2', 'seed 5', 'seed 6', 'seed 1', 'seed 7']);
  const [first, last] = [0, 5].map((i) => garden.cell('ListContent', i)!.toWorld());
  expect([first!.x, last!.x, first!.y - last!.y]).toEqual([414 - 288, 414, 160]);
});

test('without the list, the seeds that the garden knows will do', async () => {
  dataCenter().garden.unlockSeed(1003);
  dataCenter().garden.unlockSeed(1001);
  garden.answers['seed/list'] = { code: 5000 };
  await garden.open(GardenPlantFlowerSelectPopup);
  expect([names(), garden.toasts]).toEqual([['花种 1003', '花种 1001'], []]);
});

test('a plot is bought once, and not left by its close button meanwhile', async () => {
  const plot = dataCenter().garden.homeData!.plots[5]!;
  const popup = await garden.open(GardenPlantUnlockConfirmPopup, { plot, cost: 60 });
  garden.answers['land/unlock'] = slowly({ code: 5102 });
  await garden.tap('ConfirmButton');
  await garden.tap('ConfirmButton');
  await garden.tap('BtnClose');
  await garden.game.play(0.5);
  expect([garden.toasts, popup.isValid]).toEqual([['花朵币不足'], true]);

  garden.answers['land/unlock'] = ok({ land: { index: 5, id: 506 }, remaining_flower_coins: 40 });
  // The second tap meets the popup on its way out.
  for (let i = 0; i < 2; i++) await garden.game.tap(garden.game.root.find('ConfirmButton'));
  await garden.game.play(0.5);
  expect(garden.asked.filter(({ path }) => path === 'land/unlock')).toHaveLength(2);
  expect([popup.isValid, dataCenter().garden.homeData?.resource.flowerCoin]).toEqual([false, 40]);
});
