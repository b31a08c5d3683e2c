/*
 * Checks where the description popup takes its words from: first the building's own desc, then the
 * catalogue's entry, then a fixed phrase. The last two rows hold that an empty description counts
 * as an answer and isn't replaced.
 */
import { expect, test } from 'vitest';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { popupGarden } from '#games/garden/ui/popupFixture';
import { GardenBuildingDescPopup } from './GardenBuildingDescPopup';
import { prefabs } from './notices.prefab';

test.each([
  [{}, {}, '暂无描述'],
  [{}, { description: 'listed' }, 'listed'],
  [{}, { desc: '', description: 'listed' }, ''],
  [{ desc: '' }, { desc: 'listed' }, ''],
])('a building with %j, listed with %j, is described as %j', async (own, listed, shown) => {
  const items = [{ category_id: 4, level: 1, ...listed }];
  const garden = popupGarden({ 'building/list': ok({ items }) }, prefabs);
  const [building] = dataCenter().garden.homeData!.buildings;
  // Sort 4 and level 1 match the listed item, or the popup would find no entry. The desc is
  // cleared before own is spread, so only a row that names one has it.
  await garden.open(GardenBuildingDescPopup, {
    building: { ...building!, sort: 4, level: 1, desc: undefined, ...own },
  });
  await garden.game.play(0.5);
  expect(garden.labels().ContentLabel ?? '').toBe(shown);
});
