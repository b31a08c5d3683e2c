import { beforeEach, expect, test } from 'vitest';
import { RichText } from '#engine/view/RichText';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { type PopupGarden, popupGarden, slowly } from '#games/garden/ui/popupFixture';
import { GardenFlowerCollectionPopup } from './GardenFlowerCollectionPopup';
import { prefabs } from './GardenFlowerCollectionPopup.prefab';

const kind = (flower_id: number, status: string) => ({
  flower_id,
  name: `flower ${flower_id}`,
  status,
  my_fragment_count: 3,
  fragment_count: 10,
  fragment_type: 'mid',
  unlock_level: 20,
});

let garden: PopupGarden;
const dialog = () => garden.game.root.find('DialogRoot')!.children[1] ?? null;
const openCard = async (index: number) => {
  await garden.game.tap(garden.cell('FlowerGrid', index));
  await garden.game.play(0.5);
};
beforeEach(() => {
  const items = ['unlocked', 'synthesizable', 'fragment_lacking', 'level_locked', 'offline'];
  const showcase = ok({ items: items.map((status, i) => kind(i + 1, status)) });
  garden = popupGarden({ 'flower/showcase': showcase }, prefabs);
});

test('each card tells how far the owner is, and its dialog what is missing', async () => {
  await garden.open(GardenFlowerCollectionPopup);
  expect(garden.labels().ProgressLabel).toBe('1/5');
  const locks = [0, 1, 2, 3, 4].map((i) => garden.labels(garden.cell('FlowerGrid', i)).LockLabel);
  expect(locks).toEqual([undefined, undefined, '待合成', 'LV.20', '待合成']);

  const said: (string | undefined)[] = [];
  for (const index of [0, 1, 2, 3, 4]) {
    await openCard(index);
    const { YieldLabel, FragmentLabel, UpgradeLabel, Label } = garden.labels(dialog());
    said.push(YieldLabel ?? FragmentLabel ?? UpgradeLabel, Label);
    await garden.tap('BtnClose', dialog());
  }
  const fragments = '中阶种子碎片：3/10';
  const upgrade = '花园等级达到lv20后可解锁';
  expect(said).toEqual([
    '1',
    '去种植',
    fragments,
    '解锁',
    fragments,
    '去获取',
    upgrade,
    '去升级',
    fragments,
    '解锁',
  ]);
});

test('a seed is made once, then its flower counts as collected and is celebrated', async () => {
  await garden.open(GardenFlowerCollectionPopup);
  await openCard(1);
  garden.answers['seed/synthesize'] = slowly(ok({ flower_id: 2 }));
  await garden.tap('ConfirmButton', dialog());
  await garden.tap('ConfirmButton', dialog());
  await garden.game.play(1.2);
  expect(garden.asked.filter(({ path }) => path === 'seed/synthesize')).toHaveLength(1);
  expect(garden.labels().ProgressLabel).toBe('2/5');
  expect(garden.cell('FlowerGrid', 1)?.child('RedDot')?.active).toBe(false);
  expect(garden.labels(dialog())).toMatchObject({
    TitleLabel: 'flower 2',
    CongratulationLabel: '恭喜你,已解锁新花种',
  });
  expect(dialog()?.scaleX).toBe(1);
});

test('a refused seed leaves everything as it was, ready for another try', async () => {
  await garden.open(GardenFlowerCollectionPopup);
  await openCard(1);
  garden.answers['seed/synthesize'] = [{ code: 5111 }, ok({ flower_id: 2 })];
  await garden.tap('ConfirmButton', dialog());
  expect([garden.toasts, garden.labels().ProgressLabel]).toEqual([['种子碎片不足'], '1/5']);
  await garden.tap('ConfirmButton', dialog());
  expect(garden.labels().ProgressLabel).toBe('2/5');
});

test.each([
  ['2', 'UnlockDialog'],
  ['1', 'PlantDialog'],
  ['3', undefined],
  ['77', undefined],
])('led here for flower %s, the owner sees %s', async (focusFlowerId, name) => {
  await garden.open(GardenFlowerCollectionPopup, { focusFlowerId });
  await garden.game.play(0.2);
  expect(dialog()?.name).toBe(name);
});

test('missing fragments lead to the shop', async () => {
  const page = await garden.open(GardenFlowerCollectionPopup);
  await openCard(2);
  await garden.tap('ConfirmButton', dialog());
  await garden.game.play(0.5);
  expect([garden.opened, page.isValid]).toEqual([[['GardenFlowerCoinShopPopup', undefined]], false]);
});

test('a flower that is no longer on offer asks the server for nothing', async () => {
  await garden.open(GardenFlowerCollectionPopup);
  await openCard(4);
  await garden.tap('ConfirmButton', dialog());
  expect([dialog(), garden.asked.length]).toEqual([null, 1]);
});

test("a craftsman's garden shows the shorter time beside the usual one", async () => {
  const items = [kind(1, 'unlocked')];
  garden.answers['flower/showcase'] = ok({ items, growth_direction: 1, growth_bonus_percent: 10 });
  await garden.open(GardenFlowerCollectionPopup);
  await openCard(0);
  expect(dialog()?.find('GrowTimeText')?.getComponent(RichText)?.runs).toMatchObject([
    { text: '22:00:00', strike: true },
    {},
    { text: '19:48:00' },
    { text: expect.stringContaining('(匠心花园加成)') },
  ]);
});
