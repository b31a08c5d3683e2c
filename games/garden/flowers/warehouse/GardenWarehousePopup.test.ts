import { beforeEach, expect, test } from 'vitest';
import { EditBox } from '#engine/view/EditBox';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { type PopupGarden, popupGarden, slowly } from '#games/garden/ui/popupFixture';
import { GardenWarehousePopup } from './GardenWarehousePopup';
import { prefabs } from './GardenWarehousePopup.prefab';

const flower = (flower_id: number, count: number, unit_sell_price = 10) => ({
  flower_id,
  name: `flower ${flower_id}`,
  count,
  unit_sell_price,
  description: 'smells',
  obtain_source: 'the field',
});
const bag = (flowers: object[], more = {}) =>
  ok({
    flowers,
    fragments: [{ fragment_type: 'mid', count: 2, shop_id: 102 }],
    items: [],
    growth_direction: 0,
    core_bonus_percent: 0,
    ...more,
  });

let garden: PopupGarden;
const counts = () =>
  [0, 1, 2].flatMap((i) => garden.labels(garden.cell('WarehouseGrid', i)).ItemCountLabel ?? []);
const bagRequests = () => garden.asked.filter(({ path }) => path === 'bag/list').length;
const dialog = () => garden.game.root.find('SellItemDialog');
const openSale = async () => {
  await garden.tap('DetailButton');
  await garden.game.play(0.5);
};
beforeEach(() => {
  garden = popupGarden({ 'bag/list': bag([flower(1, 25), flower(2, 3)]) }, prefabs);
});

test('shows what there is, tab by tab, with the chosen thing in detail', async () => {
  await garden.open(GardenWarehousePopup);
  expect(counts()).toEqual(['x25', 'x3']);
  await garden.game.tap(garden.cell('WarehouseGrid', 1));
  expect(garden.labels()).toMatchObject({
    DetailNameLabel: 'flower 2',
    DetailCountLabel: '拥有数量： x3',
    DetailSourceLabel: 'the field',
  });
  await garden.tap('FragmentTab');
  expect(garden.labels()).toMatchObject({ DetailNameLabel: '中级种子碎片', Label: '获取更多' });
  await garden.tap('DetailButton');
  expect(garden.opened).toMatchObject([
    [
      'ResourceTaskDialog',
      { resourceType: 'fragment', id: 102, ownedCount: 2, resourceName: '中级种子碎片' },
    ],
  ]);
  await garden.tap('PropTab');
  expect([counts(), garden.game.root.find('WarehouseDetailPanel')?.active]).toEqual([[], false]);
});

test.each([
  ['12abc3', 25],
  ['12', 12],
  ['none', 1],
  ['0', 1],
])('typed as the quantity, "%s" of 25 gives %i', async (typed, quantity) => {
  await garden.open(GardenWarehousePopup);
  await openSale();
  const box = dialog()!.find('SellQuantityEditBox')!.getComponent(EditBox)!;
  box.type(typed);
  box.blur();
  expect([box.text, garden.labels(dialog()).TotalRewardValueLabel]).toEqual([
    `${quantity}`,
    `${quantity * 10}`,
  ]);
});

test('the slider reaches both ends, and a prosperous garden adds its bonus', async () => {
  garden.answers['bag/list'] = bag([flower(1, 25)], { growth_direction: 2, core_bonus_percent: 12 });
  await garden.open(GardenWarehousePopup);
  await openSale();
  const { x, y, width, height } = dialog()!.find('SliderTrack')!.worldBounds();
  const middle = y + height / 2;
  await garden.game.drag({ x: x + 40, y: middle }, { x: x + width + 90, y: middle });
  expect(garden.labels(dialog())).toMatchObject({
    BaseRewardValueLabel: '250',
    BonusRewardTitleLabel: '繁荣花园加成 12%',
    BonusRewardValueLabel: '30',
    TotalRewardValueLabel: '280',
  });
  await garden.game.drag({ x: x + width, y: middle }, { x: x - 90, y: middle });
  expect(garden.labels(dialog()).TotalRewardValueLabel).toBe('11');
});

test('a sale is sent once; what is left is shown, also by the next opening', async () => {
  const warehouse = await garden.open(GardenWarehousePopup);
  await garden.game.tap(garden.cell('WarehouseGrid', 1));
  await openSale();
  await garden.tap('PlusButton', dialog());
  await garden.tap('PlusButton', dialog());
  garden.answers['bag/sell'] = slowly(ok({ new_balance: 130, gained_coins: 30, sold_count: 3 }));
  await garden.tap('ConfirmButton', dialog());
  await garden.tap('ConfirmButton', dialog());
  await garden.game.play(0.5);
  expect(garden.asked.filter(({ path }) => path === 'bag/sell')).toMatchObject([
    { sent: { flower_id: 2, count: 3 } },
  ]);
  expect([counts(), dialog(), garden.labels().DetailNameLabel]).toEqual([['x25'], null, 'flower 1']);
  expect(dataCenter().garden.homeData?.resource.flowerCoin).toBe(130);

  warehouse.closeSelf();
  await garden.game.play(1);
  const again = await garden.open(GardenWarehousePopup);
  expect([counts(), bagRequests()]).toEqual([['x25'], 1]);
  again.closeSelf();
  await garden.game.play(5);
  await garden.open(GardenWarehousePopup);
  expect([counts(), bagRequests()]).toEqual([['x25', 'x3'], 2]);
});

test('flowers that are sold while the page closes are gone at the next opening', async () => {
  const warehouse = await garden.open(GardenWarehousePopup);
  await openSale();
  garden.answers['bag/sell'] = slowly(ok({ new_balance: 110, gained_coins: 10, sold_count: 1 }));
  await garden.tap('ConfirmButton', dialog());
  warehouse.closeSelf();
  await garden.game.play(1);
  await garden.open(GardenWarehousePopup);
  expect(counts()).toEqual(['x24', 'x3']);
});

test('when the server has fewer flowers, the list follows and the sale can be tried again', async () => {
  await garden.open(GardenWarehousePopup);
  await openSale();
  garden.answers['bag/sell'] = { code: 5202 };
  garden.answers['bag/list'] = bag([flower(1, 4)]);
  await garden.tap('ConfirmButton', dialog());
  await garden.game.play(0.2);
  expect([counts(), dialog()?.isValid, garden.toasts]).toEqual([['x4'], true, ['花朵数量不足']]);
  garden.answers['bag/list'] = { code: 5200 };
  await garden.tap('ConfirmButton', dialog());
  await garden.game.play(0.2);
  expect(dialog()).toBeNull();
});

test('a second dialog sells nothing while the first sale is on its way, and closes with it', async () => {
  await garden.open(GardenWarehousePopup);
  await openSale();
  const answers: ((answer: object) => void)[] = [];
  garden.answers['bag/sell'] = () => new Promise<object>((resolve) => answers.push(resolve));
  await garden.tap('ConfirmButton', dialog());
  await garden.tap('CancelButton', dialog());
  await openSale();
  await garden.tap('ConfirmButton', dialog());
  answers[0]?.(ok({ new_balance: 110, gained_coins: 10, sold_count: 1 }));
  await garden.game.play(0.2);
  expect(garden.asked.filter(({ path }) => path === 'bag/sell')).toHaveLength(1);
  expect([counts(), dialog()]).toEqual([['x24', 'x3'], null]);
});
