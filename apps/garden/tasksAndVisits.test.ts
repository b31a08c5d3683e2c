import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import { PlantService } from '#games/garden/data/PlantService';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/GardenStealService';
import { profile } from './profile';

let booted: BootedGame;
let toasts: string[];
beforeEach(async () => {
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockReturnValue();
  toasts = [];
  booted = await bootGame(profile);
  vi.spyOn(Toast, 'show').mockImplementation((text) => void toasts.push(text));
  await booted.game.play(1);
});
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

const node = (name: string): Node => {
  const found = booted.game.root.find(name);
  if (!found) throw new Error(`There is no "${name}"`);
  return found;
};
const tap = async (what: Node) => {
  await booted.game.tap(what);
  await booted.game.play(1);
};
const read = (within: Node): string[] => {
  if (!within.activeInHierarchy) return [];
  const text = within.getComponent(Label)?.text;
  return [...(text ? [text] : []), ...within.children.flatMap(read)];
};
/** What stands beside this text in the same card. */
const beside = (text: string, name: string): Node => {
  const label = [...booted.game.root.walk()].find(
    (one) => one.activeInHierarchy && one.getComponent(Label)?.text === text,
  );
  const found = label?.parent?.child(name);
  if (!found) throw new Error(`There is no "${name}" beside "${text}"`);
  return found;
};

test('a task is done, its reward taken, the next one comes, and a route leads to where coins are earned', async () => {
  const entry = node('GardenTaskEntry');
  expect(read(entry)).toEqual(['种下3颗种子', '0', '/3']);
  const coins = dataCenter().garden.homeData!.resource.flowerCoin;
  for (const { cropId } of dataCenter().garden.homeData!.plots.slice(0, 3))
    await PlantService.plant(Number(cropId), 1001, '郁金香');
  await booted.game.play(0.5);
  expect(read(entry)).toEqual(['种下3颗种子', '3', '/3', '领取']);

  await tap(entry.child('ClaimButton')!);
  expect(read(node('GardenTaskRewardPopup'))).toEqual(['恭喜获得', '花朵币x30', '开心收下']);
  await tap(node('ConfirmButton'));
  expect(dataCenter().garden.homeData!.resource.flowerCoin).toBe(coins + 30);
  expect(read(entry)).toEqual(['收获9朵鲜花', '0', '/9']);

  await tap(entry.child('TaskIcon')!);
  await tap(beside('出售鲜花', 'ActionButton'));
  expect(App.instance.uiManager.isOpen('GardenTaskPopup')).toBe(false);
  expect(App.instance.uiManager.isOpen('GardenWarehousePopup')).toBe(true);
});

test('a visitor plucks once, goes on to the next friend, and comes home', async () => {
  const [, first, second] = people;
  const own = booted.server.handle.bind(booted.server);
  const plucks = vi.spyOn(booted.server, 'handle').mockImplementation(own);
  const pluckCount = () => plucks.mock.calls.filter(([, url]) => url.endsWith('/steal/pluck')).length;

  await GardenStealService.enterGuest(first!.member_id, true, true);
  await booted.game.play(1);
  expect(read(node('VisitorTopHud'))).toEqual([`${first!.nickname}的花园`, `Lv.${first!.gardenLevel}`]);
  expect(node('GardenFunctionBar').activeInHierarchy).toBe(false);
  const friends = () => read(node('GardenGuestFriendBar'));
  expect(friends()[0]).toBe(first!.nickname);
  await tap(node('GardenOneClickPluckButton'));
  await tap(node('GardenOneClickPluckButton'));
  expect([pluckCount(), toasts]).toEqual([1, ['对方这批花都已经被你偷过了']]);
  // Whoever has nothing left to give stands behind the others.
  expect(friends()[0]).not.toBe(first!.nickname);

  await tap(beside(second!.nickname, 'AvatarIcon'));
  expect(dataCenter().gardenSceneMode.hostUserId).toBe(second!.member_id);
  expect(beside(second!.nickname, 'SelectedRing').active).toBe(true);
  // The garden that is already on the screen isn't entered again.
  const asked = plucks.mock.calls.length;
  await tap(beside(second!.nickname, 'AvatarIcon'));
  expect(plucks.mock.calls.length).toBe(asked);

  await tap(node('ReturnHomeButton'));
  expect(dataCenter().gardenSceneMode.activeHomeData).toBe(dataCenter().garden.homeData);
  const visible = ['GardenVisitorOverlay', 'GardenGuestFriendBar', 'GardenOneClickPluckButton'].filter(
    (name) => node(name).active,
  );
  expect([visible, node('GardenFunctionBar').active]).toEqual([[], true]);
});
