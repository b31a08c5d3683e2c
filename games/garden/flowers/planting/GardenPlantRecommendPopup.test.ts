import { beforeEach, expect, test, vi } from 'vitest';
import { ScrollView } from '#engine/view/ScrollView';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { ok } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { type PopupGarden, popupGarden, slowly } from '#games/garden/ui/popupFixture';
import { GardenPlantRecommendPopup } from './GardenPlantRecommendPopup';
import { prefabs } from './GardenPlantRecommendPopup.prefab';

const seeds = (count: number) =>
  Array.from({ length: count }, (_, i) => ({
    flowerId: i + 1,
    flowerName: i ? `seed ${i + 1}` : '',
    ownedCount: i,
  }));

let garden: PopupGarden;
const emptyPlot = () => ({ ...dataCenter().garden.homeData!.plots[0]!, cropId: '501' });
const openFor = (answer: object, plot: GardenPlot = emptyPlot()) => {
  garden.answers['seed/recommend'] = answer;
  return garden.open(GardenPlantRecommendPopup, { plot });
};
const planted = () => garden.asked.filter(({ path }) => path === 'land/plant').map(({ sent }) => sent);
beforeEach(() => {
  garden = popupGarden({}, prefabs);
  dataCenter().garden.updatePlotByIndex(0, { cropId: '501' });
});

test('shows what the building needs, whatever names the answer uses, and the other seeds', async () => {
  await openFor(
    ok({
      Building: { building_name: '风车', red_packet_amount: 118 },
      buildingFlowers: [
        { id: 7, name: ' 鸢尾 ', showcaseStatus: 'unlocked', shortageCount: 3 },
        { flower_id: 8, name: '百合', unlocked: false, shortage_count: -2 },
      ],
      other_flowers: seeds(2),
    }),
  );
  expect(garden.labels()).toMatchObject({
    BuildingTitleLabel: '当前建造：风车',
    RedPacketAmountLabel: '1.18元',
  });
  const cards = [
    garden.cell('BuildingFlowerList', 0),
    garden.cell('BuildingFlowerList', 1),
    garden.cell('OtherFlowerList', 0),
  ].map((card) => garden.labels(card));
  expect(cards).toEqual([
    { NameLabel: '鸢尾', CountLabel: '还差3朵', TagLabel: '种植' },
    { NameLabel: '百合', CountLabel: '还差0朵', TagLabel: '合成' },
    { NameLabel: '花种 1', CountLabel: '0朵' },
  ]);
  await garden.game.tap(garden.cell('BuildingFlowerList', 1));
  await garden.game.play(0.5);
  expect(garden.opened).toEqual([['GardenFlowerCollectionPopup', { focusFlowerId: '8' }]]);
});

test('two quick taps plant once; then the popup is gone', async () => {
  const popup = await openFor(ok({ other_flowers: seeds(3) }));
  expect(garden.labels().BuildingTitleLabel).toBe('种花升级，解锁更多建筑');
  garden.answers['land/plant'] = slowly(ok({ land: { mature_at: Date.now() / 1000 + 60 } }));
  await garden.game.tap(garden.cell('OtherFlowerList', 1));
  await garden.game.tap(garden.cell('OtherFlowerList', 2));
  await garden.game.play(1);
  expect([planted(), popup.isValid]).toEqual([[{ land_id: 501, flower_id: 2 }], false]);
  expect(dataCenter().garden.homeData?.plots[0]).toMatchObject({
    status: GardenPlotStatus.Planted,
    cropName: 'seed 2',
  });
});

test('a refused seed leaves the choice open', async () => {
  const popup = await openFor(ok({ other_flowers: seeds(2) }));
  garden.answers['land/plant'] = { code: 5105 };
  await garden.game.tap(garden.cell('OtherFlowerList', 1));
  await garden.game.play(0.5);
  expect([garden.toasts, popup.isValid]).toEqual([['该花种尚未解锁'], true]);
});

test('a plot that the server has no land for takes no seed', async () => {
  const popup = await openFor(ok({ other_flowers: seeds(2) }), { index: 0 } as GardenPlot);
  await garden.game.tap(garden.cell('OtherFlowerList', 1));
  await garden.game.play(0.5);
  expect([planted(), popup.isValid]).toEqual([[], false]);
});

test('the arrows tell where there are more seeds, and stop at the end', async () => {
  await openFor(ok({ other_flowers: seeds(30) }));
  const strip = garden.game.root.find('OtherFlowerList')!;
  const arrows = () =>
    ['OtherScrollLeft', 'OtherScrollRight'].map((name) => garden.game.root.find(name)?.opacity === 255);
  expect(arrows()).toEqual([false, true]);
  const at = strip.toWorld();
  await garden.game.drag(at, { x: at.x - 200, y: at.y });
  await garden.game.play(3);
  expect([planted(), arrows()]).toEqual([[], [true, true]]);
  const scroll = strip.getComponent(ScrollView)!;
  scroll.offset = scroll.maxOffset - 10;
  await garden.tap('OtherScrollRight');
  await garden.game.play(0.2);
  expect([scroll.offset, arrows()]).toEqual([scroll.maxOffset, [true, false]]);
});

test('closed before the answer comes, it stays closed', async () => {
  const opening = openFor(slowly(ok({ other_flowers: seeds(2) })));
  await garden.game.play(0.1);
  await garden.tap('Mask');
  await opening;
  await garden.game.play(1);
  expect(garden.game.root.find('GardenPlantRecommendPopup')).toBeNull();
});

test('a tap on the popup as it goes away plants nothing more', async () => {
  await openFor(ok({ other_flowers: seeds(3) }));
  garden.answers['land/plant'] = ok({ land: {} });
  await garden.game.tap(garden.cell('OtherFlowerList', 1));
  await garden.game.tap(garden.cell('OtherFlowerList', 2));
  await garden.game.play(0.5);
  expect(planted()).toHaveLength(1);
});

test.each([
  ['a seed is carried off', { id: 7, unlocked: true }, false, { drags: 1, planted: 0, isOpen: false }],
  [
    'during a guide, a seed is only planted',
    { id: 7, unlocked: true },
    true,
    { drags: 0, planted: 1, isOpen: false },
  ],
  ['a seed that must be made is only tapped', { id: 7 }, false, { drags: 0, planted: 0, isOpen: false }],
  ['a seed without an id does nothing', { unlocked: true }, false, { drags: 0, planted: 0, isOpen: true }],
])('held, %s', async (_, flower, isGuided, expected) => {
  vi.spyOn(GuideManager, 'isRunning').mockReturnValue(isGuided);
  garden.answers['land/plant'] = ok({ land: {} });
  const popup = await openFor(ok({ building: { name: '风车' }, building_flowers: [flower] }));
  const drags = await garden.hold(garden.cell('BuildingFlowerList', 0));
  expect({ drags: drags.length, planted: planted().length, isOpen: popup.isValid }).toEqual(expected);
});
