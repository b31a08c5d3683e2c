import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { ButlerRealtimeHarvester } from '#games/garden/social/butler/ButlerRealtimeHarvester';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { prefabs } from './GardenPlantArea.prefab';
import { GardenPlantAreaCtrl } from './GardenPlantAreaCtrl';

const { Locked, Unlockable, Purchased, Planted, CanHarvest } = GardenPlotStatus;
const PREFAB = prefabs['prefab/daduzaru/map/GardenPlantArea']!;

let fixture: GardenFixture;
let area: GardenPlantAreaCtrl;
let clicked: number[];
beforeEach(() => {
  fixture = startGarden();
  const node = fixture.game.root.addChild(build(PREFAB));
  node.setPosition(400, 800);
  area = node.getComponent(GardenPlantAreaCtrl)!;
  clicked = [];
  node.on(GardenPlantAreaCtrl.EVENT_PLOT_CLICKED, (plot: GardenPlot) => clicked.push(plot.index));
});
afterEach(() => {
  fixture.game.dispose();
  vi.restoreAllMocks();
});

const now = () => Math.floor(Date.now() / 1000);
const plot = (index: number, status: GardenPlotStatus, more: Partial<GardenPlot> = {}): GardenPlot => ({
  index,
  status,
  unlocked: true,
  level: 1,
  cropId: String(500 + index),
  ...more,
});
const part = (path: string): Node => area.node.child(path)!;

test('each status shows what belongs to it', () => {
  area.refresh([
    plot(0, Locked, { unlockLevel: '10' }),
    plot(1, Unlockable),
    plot(2, Purchased),
    plot(3, Planted, { plantedAt: now(), matureAt: now() + 60 }),
    plot(4, CanHarvest),
  ]);
  const shown = ['01', '02', '03', '04', '05'].map((number) => [
    part(`Plot_${number}`)
      .children.filter((state) => state.active)
      .map(({ name }) => name)
      .join(),
    part(`PlantOverlayRoot/Plant_${number}`).active,
    part(`HarvestOverlayRoot/Harvest_${number}`).active,
  ]);
  expect(shown).toEqual([
    ['LockedState', false, false],
    ['UnlockableState', false, false],
    ['EmptyState', false, false],
    ['EmptyState', true, false],
    ['EmptyState', true, true],
  ]);
  const label = part('Plot_01/LockedState/LockBadge/StatusLabel').getComponent(Label);
  expect(label?.text).toBe('花园10');
});

test('a tap reports the plot that is seen under the finger', async () => {
  const { game } = fixture;
  area.refresh([plot(0, Purchased), plot(2, Purchased), plot(10, Purchased), plot(15, CanHarvest)]);
  const top = part('Plot_01');
  await game.tap(top, 0, -40);
  // Beyond its edge lies the plot to the lower right, though the boxes of both are hit.
  await game.tap(top, 60, -40);
  // The flower of the plot below stands before this one.
  await game.tap(part('PlantOverlayRoot/Plant_16'), 0, 180);
  expect(clicked).toEqual([0, 2, 15]);

  dataCenter().gardenSceneMode.enterVisitorMode(createMockGardenHomeData(), {
    userId: '9',
    memberInfoId: '',
    avatar: '',
    gardenName: '',
    level: 1,
  });
  await game.tap(top);
  expect(clicked).toHaveLength(3);
});

test.each([
  ['above a young plant', Planted, [0, -30], 0],
  ['on its blossoms once it is ripe', CanHarvest, [0, -30], 4],
  ['on the tip of the tallest', CanHarvest, [0, 15], 4],
  ['beside that tip', CanHarvest, [-75, 15], 0],
] as const)('a tap %s reports what is seen there', async (_, status, [x, y], index) => {
  area.refresh([plot(0, Purchased), plot(4, status)]);
  await fixture.game.tap(part('Plot_01'), x, y);
  expect(clicked).toEqual([index]);
});

test('a garden with fewer plots keeps nothing of the one before it', async () => {
  const ripened = vi.spyOn(ButlerRealtimeHarvester, 'onLandMature');
  area.refresh([plot(1, CanHarvest), plot(2, Planted, { plantedAt: now(), matureAt: now() + 1 })]);
  area.refresh([plot(0, Purchased)]);
  await fixture.game.play(5);
  const left = ['Plot_02/EmptyState', 'PlantOverlayRoot/Plant_02', 'HarvestOverlayRoot/Harvest_02'];
  expect(left.filter((path) => part(path).active)).toEqual([]);
  expect(ripened).not.toHaveBeenCalled();
});

test.each<[string, boolean, Partial<GardenPlot>]>([
  ['the garden that still holds it', false, {}],
  ['the next one', true, { matureAt: 20 }],
  ['one of another kind', true, { flowerId: 1002 }],
  ["a friend's", true, { cropId: '900' }],
])('after a flower was picked, %s shows: %s', (_, isShown, change) => {
  const ripe = plot(0, CanHarvest, { matureAt: 10, flowerId: 1001 });
  area.refresh([ripe]);
  area.hideHarvestNode(0);
  area.refresh([{ ...ripe, ...change }]);
  expect(part('HarvestOverlayRoot/Harvest_01').active).toBe(isShown);
});

test('where a flower was picked, land without one is drawn, also after a garden that has no such plot', () => {
  area.refresh([plot(0, CanHarvest)]);
  area.hideHarvestNode(0);
  area.refresh([]);
  area.refresh([plot(0, Locked, { cropId: undefined })]);
  expect(part('Plot_01/LockedState').active).toBe(true);
});

test('a visitor sees the hand only over what they may still pluck', () => {
  const mode = dataCenter().gardenSceneMode;
  const friend = { userId: '9', memberInfoId: '', avatar: '', gardenName: '', level: 1 };
  mode.enterVisitorMode(createMockGardenHomeData(), friend);
  const hands = () => {
    area.refresh([plot(0, CanHarvest, { remainingHarvest: 2 }), plot(1, CanHarvest)]);
    return ['01', '02'].map((number) => part(`HarvestOverlayRoot/Harvest_${number}`).active);
  };
  expect(hands()).toEqual([true, false]);
  mode.setVisitorHostCanSteal(false);
  expect(hands()).toEqual([false, false]);
});

test('guides find the first plots of their kind, as long as there are any', () => {
  const names = () =>
    (['top', 'first_available', 'first_locked', 'harvestable'] as const).map(
      (alias) => GuideTargetRegistry.get(`daduzaru.land.${alias}`)?.name,
    );
  area.refresh([plot(5, Locked), plot(3, Purchased), plot(2, Purchased), plot(1, CanHarvest)]);
  expect(names()).toEqual(['Plot_01', 'Plot_03', 'Plot_06', 'Plant_02']);
  area.refresh([plot(5, Planted), plot(3, Planted), plot(2, Planted), plot(1, Planted)]);
  expect(names()).toEqual(['Plot_01', undefined, undefined, undefined]);
  expect(area.getFirstLockedOrUnlockablePlotNode()).toBeNull();
});

test('a flower ripens once, a little after its time, and only while it is on the screen', async () => {
  const { game } = fixture;
  const { garden } = dataCenter();
  const ripened = vi.spyOn(ButlerRealtimeHarvester, 'onLandMature');
  const growing = plot(0, Planted, { plantedAt: now(), matureAt: now() + 10, flowerId: 1001 });
  garden.updateFromServer({ ...createMockGardenHomeData(), plots: [growing] });
  const status = () => garden.homeData?.plots[0]?.status;
  area.refreshPlot(growing);
  await game.play(11);
  expect(status()).toBe(Planted);
  area.node.active = false;
  await game.play(5);
  expect(status()).toBe(Planted);
  area.node.active = true;
  await game.play(3);
  expect([status(), ripened.mock.calls]).toEqual([CanHarvest, [[500]]]);
});
