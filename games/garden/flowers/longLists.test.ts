import { expect, test, vi } from 'vitest';
import { textsIn } from '#engine/testing/shown';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import type { ScreenClass } from '#framework/ui/UIManager';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { popupGarden } from '#games/garden/ui/popupFixture';
import { GardenFlowerCollectionPopup } from './collection/GardenFlowerCollectionPopup';
import { prefabs as collection } from './collection/GardenFlowerCollectionPopup.prefab';
import { GardenPlantFlowerSelectPopup } from './planting/GardenPlantFlowerSelectPopup';
import { prefabs as picker } from './planting/GardenPlantFlowerSelectPopup.prefab';
import { GardenPlantRecommendPopup } from './planting/GardenPlantRecommendPopup';
import { prefabs as recommend } from './planting/GardenPlantRecommendPopup.prefab';
import { GardenFlowerCoinShopPopup } from './shop/GardenFlowerCoinShopPopup';
import { prefabs as shop } from './shop/GardenFlowerCoinShopPopup.prefab';
import { GardenWarehousePopup } from './warehouse/GardenWarehousePopup';
import { prefabs as warehouse } from './warehouse/GardenWarehousePopup.prefab';

/** With the fields that any of the lists asks of an entry. */
const items = Array.from({ length: 1000 }, (_, i) => ({
  id: 1000 + i,
  flower_id: 1000 + i,
  name: `thing ${i}`,
  category: 'fragment',
  price_coins: 1,
  count: 1,
  unlocked: true,
}));
const answers = {
  'shop/list': ok({ user_balance: 5, items }),
  'flower/showcase': ok({ items }),
  'seed/list': ok({ items }),
  'bag/list': ok({ flowers: items }),
  'seed/recommend': ok({ building: { name: '风车' }, building_flowers: items, other_flowers: items }),
};

test.each<[string, ScreenClass]>([
  ['ShopGrid', GardenFlowerCoinShopPopup],
  ['FlowerGrid', GardenFlowerCollectionPopup],
  ['WarehouseGrid', GardenWarehousePopup],
  ['BuildingFlowerList', GardenPlantRecommendPopup],
  ['OtherFlowerList', GardenPlantRecommendPopup],
  ['ListContent', GardenPlantFlowerSelectPopup],
])(
  '%s scrolls over a thousand items with few nodes, drawing only what comes into view',
  async (name, popup) => {
    const garden = popupGarden(answers, { ...shop, ...collection, ...picker, ...recommend, ...warehouse });
    const { game } = garden;
    await garden.open(popup);
    const node = game.root.find(name)!;
    const [list, scroll] = [node.ensure(ListView), node.ensure(ScrollView)];
    const drawn = vi.spyOn(list, 'show');

    const from = node.toWorld();
    const to = scroll.horizontal ? { ...from, x: from.x - 400 } : { ...from, y: from.y + 400 };
    await game.drag(from, to, 0.1);
    await game.play(3);
    expect(scroll.offset).toBeGreaterThan(800);
    const indexes = drawn.mock.calls.map(([, index]) => index);
    expect(indexes).toEqual([...new Set(indexes)]);
    // The finger began on a card, and chose nothing.
    expect([garden.asked.length, game.root.find('DialogMask')?.active ?? false]).toEqual([1, false]);

    scroll.offset = scroll.maxOffset;
    expect(textsIn(node)).toContain('thing 999');
    // The most that any of the views can touch: four rows of five.
    expect(scroll.content.children.length).toBeLessThanOrEqual(20);
  },
);
