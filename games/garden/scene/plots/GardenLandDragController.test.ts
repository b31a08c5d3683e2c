import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { bindNodeLongPress } from './bindNodeLongPress';
import { GardenLandDragController } from './GardenLandDragController';
import { texts } from './landDrag.texts';
import type { LandDragPayloads } from './landStrokes';

const { Locked, Purchased, Planted, CanHarvest } = GardenPlotStatus;
const tulip = { flowerId: 1001, seedName: '郁金香', iconUrl: '' };
const cards = { propId: 4, propName: '5分钟加速卡', iconResource: '', iconUrl: '', remaining: 2 };

let garden: GardenFixture;
let drag: GardenLandDragController;
let harvested: number[];
const setPanEnabled = vi.fn();
beforeEach(async () => {
  garden = startGarden({}, { texts });
  await App.instance.i18nManager.loadLanguage('zh');
  harvested = [];
  setPanEnabled.mockReset();
  drag = garden.game.root.addChild(new Node()).addComponent(GardenLandDragController);
});
afterEach(() => garden.game.dispose());

/** Lays plots in a row, each 100 wide, with land ids from 1. */
function lay(...statuses: GardenPlotStatus[]): void {
  const ripensAt = GardenTimeUtil.now() + 60;
  const plots = statuses.map(
    (status, index): GardenPlot => ({
      index,
      unlocked: true,
      status,
      level: 1,
      cropId: String(index + 1),
      matureAt: status === Planted ? ripensAt : undefined,
    }),
  );
  dataCenter().garden.updateFromServer({ ...createMockGardenHomeData(), plots });
  drag.setup({
    getMapCtrl: () => ({ setPanEnabled }),
    getPlantArea: () => ({
      hitTestPlotAtWorldPos: ({ x }) => dataCenter().garden.homeData!.plots[Math.floor(x / 100)] ?? null,
    }),
    harvestPlot: async ({ index }) => void harvested.push(index + 1),
  });
}

/** The finger that began on something outside the plots goes to these places. */
async function draw<Mode extends keyof LandDragPayloads>(
  mode: Mode,
  payload: LandDragPayloads[Mode],
  ...places: number[]
): Promise<void> {
  const { game } = garden;
  game.input.press(5, -50, 0);
  await game.play(0.02);
  drag.begin(mode, payload, 5, { x: -50, y: 0 });
  for (const x of places) {
    game.input.move(5, x, 0);
    await game.play(0.02);
  }
}
const lift = async () => {
  garden.game.input.release(5, 0, 0);
  await garden.game.play(0.02);
};
const askedFor = (path: string) =>
  garden.asked.flatMap((request) =>
    request.path === path ? [(request.sent as { land_id: number }).land_id] : [],
  );

test('plants every empty plot on the way once, however quick the finger is', async () => {
  lay(Purchased, Locked, Purchased, Planted, CanHarvest, Purchased);
  garden.answers['land/plant'] = [ok({ land: {} }), { code: 5104 }, ok({ land: {} })];
  await draw('plant', tulip, 590, 10, 590);
  expect(askedFor('land/plant')).toEqual([1, 3, 6]);
  expect(drag.isActive).toBe(true);
  expect(GardenLandDragController.canStartDrag()).toBe(false);
  await lift();
  const plots = dataCenter().garden.homeData!.plots.map(({ status }) => status);
  expect(plots).toEqual([Planted, Locked, Purchased, Planted, CanHarvest, Planted]);
  expect(garden.toasts).toEqual(['该土地当前不能种植']);
  expect(setPanEnabled.mock.calls).toEqual([[false], [true]]);
  expect(garden.game.root.find('LandDragCursor')).toBeNull();
});

test.each([
  [ok({ land: {} }), 1],
  [{ code: 5104 }, 0],
])(
  'after a row answered with %j the butler hears of it %i times, when the finger lifts',
  async (answer, times) => {
    const told = vi.spyOn(ButlerService, 'enqueueUnlockGuideAutoIfFirstPlant');
    lay(Purchased, Purchased);
    garden.answers['land/plant'] = answer;
    await draw('plant', tulip, 50, 150);
    expect(told).not.toHaveBeenCalled();
    await lift();
    expect(told).toHaveBeenCalledTimes(times);
  },
);

test.each([
  ['in the middle of a plot', 50, [2, 1]],
  ['at the edge of a plot', 97, [2, 1]],
  ['beside the plots', -3, [1, 2]],
])('a seed from a popup that hid what lies %s is spent only when the finger moves on', async (_, x, row) => {
  lay(Purchased, Purchased);
  garden.answers['land/plant'] = ok({ land: {} });
  const { input } = garden.game;
  input.press(5, x, 0);
  await garden.game.play(0.02);
  drag.begin('plant', tulip, 5, { x, y: 0 }, { isInPopup: true });
  const planted: number[][] = [];
  // It trembles, goes to the second plot and comes back.
  for (const to of [x + 6, 180, x]) {
    input.move(5, to, 0);
    await garden.game.play(0.02);
    planted.push(askedFor('land/plant'));
  }
  await lift();
  expect([planted[0], planted[2]]).toEqual([[], row]);
});

test('harvests only what is ripe, and only under the finger that began', async () => {
  lay(CanHarvest, Planted, CanHarvest, CanHarvest);
  await draw('harvest', {}, 50, 250);
  garden.game.input.press(6, 350, 0);
  garden.game.input.move(6, 380, 0);
  garden.game.input.release(6, 380, 0);
  await garden.game.play(0.02);
  expect([harvested, drag.isActive]).toEqual([[1, 3], true]);
  garden.game.input.cancel(5);
  await garden.game.play(0.02);
  expect(drag.isActive).toBe(false);
});

test('speeds up as many plots as there are cards, and ends when they are used up', async () => {
  lay(Planted, Purchased, Planted, Planted, Planted);
  const answers: ((answer: object) => void)[] = [];
  garden.answers['bag/use_prop'] = () => new Promise<object>((resolve) => answers.push(resolve));
  const spedUp = (more: object) => ok({ new_mature_at: GardenTimeUtil.now() + 5, ...more });
  await draw('speed', cards, 50, 150, 250, 350);
  expect(askedFor('bag/use_prop')).toEqual([1, 3]);
  // The server refuses one, so its card is left for the next plot.
  answers[1]?.({ code: 5121 });
  await garden.game.play(0.02);
  garden.game.input.move(5, 450, 0);
  await garden.game.play(0.02);
  expect(askedFor('bag/use_prop')).toEqual([1, 3, 4]);
  answers[0]?.(spedUp({ remaining_prop_count: 1 }));
  await garden.game.play(0.02);
  expect(drag.isActive).toBe(true);
  answers[2]?.(spedUp({ remaining_prop_count: 0 }));
  await garden.game.play(0.02);
  expect(drag.isActive).toBe(false);
  expect(garden.toasts).toEqual(['该土地无法加速', '5分钟加速卡已用完']);
});

test.each([
  [2, []],
  [1, ['5分钟加速卡已用完']],
])(
  'a late answer counts for its own drag, begun with %i cards, and ends no other',
  async (remaining, toasts) => {
    lay(Planted, Planted, CanHarvest);
    const answers: ((answer: object) => void)[] = [];
    garden.answers['bag/use_prop'] = () => new Promise<object>((resolve) => answers.push(resolve));
    await draw('speed', { ...cards, remaining }, 50);
    await lift();
    await draw('harvest', {}, 150);
    answers[0]?.(ok({ new_mature_at: GardenTimeUtil.now() + 5 }));
    await garden.game.play(0.02);
    expect([garden.toasts, drag.isActive]).toEqual([toasts, true]);
  },
);

test('no drag begins in a friend’s garden', async () => {
  lay(Purchased);
  const friend = { userId: '9', memberInfoId: '', avatar: '', gardenName: '', level: 1 };
  dataCenter().gardenSceneMode.enterVisitorMode(createMockGardenHomeData(), friend);
  await draw('plant', tulip, 50);
  expect([GardenLandDragController.canStartDrag(), drag.isActive, garden.asked]).toEqual([false, false, []]);
});

test('a press counts as long only when the finger rests', async () => {
  const { game } = garden;
  const card = game.root.addChild(new Node());
  card.setSize(200, 200);
  const pressed: string[] = [];
  const unbind = bindNodeLongPress(card, {
    onSuppressClick: () => pressed.push('no click'),
    onLongPress: (id, { x }) => pressed.push(`${id} at ${x}`),
  });
  const press = async (seconds: number, to: number) => {
    game.input.press(3, 20, 0);
    game.input.move(3, to, 0);
    await game.play(seconds);
    game.input.release(3, to, 0);
    await game.play(0.3);
  };
  await press(0.15, 20);
  await press(0.5, 33);
  expect(pressed).toEqual([]);
  await press(0.25, 31);
  expect(pressed).toEqual(['no click', '3 at 20']);
  unbind();
  await press(0.5, 20);
  expect(pressed).toHaveLength(2);
});
