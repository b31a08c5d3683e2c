/*
 * Feeds the building catalogue made-up server answers and checks what a refresh leaves in it.
 * Unsound fields are dropped one by one without losing the building, and a direction chosen while
 * the answer is under way is kept.
 */
import { expect, test } from 'vitest';
import { ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { GardenContext } from './GardenContext';

test.each<[string, object, object]>([
  ['numbers as text', { level: '2', exp_reward: '30' }, { level: 2, exp_reward: 30 }],
  ['wrong types', { name: {}, icon_url: [], redpacket_amount: 'x', placed: 'x', unlock_level: null }, {}],
  ['other names and an empty text', { redpacketAmount: 66, desc: '' }, { redpacket_amount: 66, desc: '' }],
  ['no list and no record', { material_cost_items: 7, related_members: 'x', unlock_condition: true }, {}],
  [
    'holes and damage further in',
    {
      material_cost_items: [null, { count: '3', final_count: null, owned_count: [], image_url: {} }],
      related_members: [{ id: 7, avatar_url: true }],
      unlock_condition: { is_met: false, current_value: 'x', required_value: 0 },
    },
    {
      material_cost_items: [{ count: 3 }],
      related_members: [{ id: '7' }],
      unlock_condition: { is_met: false, required_value: 0 },
    },
  ],
])('a listed building with %s is read as far as it is sound', async (_, sent, read) => {
  // The null stands for a hole in the list: two entries are sent, and one building is expected in
  // each list.
  const items = [null, { category_id: 4, ...sent }];
  startGarden({ 'building/list': ok({ items, limited_items: items }) });
  await GardenContext.refreshBuildingConfig();
  // `toEqual` passes over undefined fields, so a dropped field may be missing or undefined.
  expect(GardenContext.buildingListItems).toEqual([{ category_id: 4, ...read }]);
  expect(GardenContext.buildingLimitedListItems).toEqual([{ category_id: 4, ...read }]);
});

test('a choice of direction outlasts a catalogue that was asked for before it', async () => {
  startGarden({ 'building/list': ok({ growth_direction: 0 }) });
  // Not awaited on purpose: the refresh has already noted direction 0, so the 2 set next differs
  // from it and the answer's 0 is not taken over.
  const loading = GardenContext.refreshBuildingConfig();
  GardenContext.growthDirection = 2;
  await loading;
  expect(GardenContext.growthDirection).toBe(2);
});
