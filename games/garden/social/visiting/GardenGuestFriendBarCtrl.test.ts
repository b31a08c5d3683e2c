/*
 * Tests the friend bar within a mock garden: the order of the friends, how far the bar scrolls,
 * and when it asks the server. Every test gets a fresh garden and bar, drives the bar mostly
 * through refresh, and reads the nodes on the screen rather than the bar's own state.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { ScrollView } from '#engine/view/ScrollView';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { prefabs } from './GardenGuestFriendBar.prefab';
import { GardenGuestFriendBarCtrl } from './GardenGuestFriendBarCtrl';

/** By their numbers; the even ones can be plucked. */
const friends = (count: number) =>
  Array.from({ length: count }, (_, i) => ({
    user_id: i + 1,
    nickname: i ? `朋友${i + 1}` : '一二三四五六',
    can_steal: i % 2 === 1,
    today_already_stolen: false,
  }));

let garden: GardenFixture;
let bar: GardenGuestFriendBarCtrl;
beforeEach(() => {
  garden = startGarden({ 'steal/friends': ok({ friends: friends(10) }) });
  const screen = build({
    name: 'Screen',
    size: [828, 1840],
    children: [prefabs['prefab/daduzaru/visitor/GardenGuestFriendBar']!],
  });
  bar = garden.game.root.addChild(screen).children[0]!.getComponent(GardenGuestFriendBarCtrl)!;
});
afterEach(() => garden.game.dispose());

/**
 * The short play lets the answer arrive and the cells take their places before anything is read.
 */
const visit = async (hostUserId: number) => {
  bar.refresh(true, hostUserId);
  await garden.game.play(0.3);
};
/**
 * Cells that are switched off don't count, and the order on the screen is told by x, not by the
 * order of the children.
 */
const items = () =>
  [...(bar.node.find('Content') as Node).children].filter(({ active }) => active).sort((a, b) => a.x - b.x);
const names = () => items().map((item) => item.child('NameLabel')?.getComponent(Label)?.text);
const offset = () => bar.node.find('ListScrollView')!.getComponent(ScrollView)!.offset;

test('puts those with ripe flowers first, and brings the garden on the screen into view', async () => {
  // 0 is nobody's number, so no friend is chosen and the bar stays at its start.
  await visit(0);
  expect(names()).toEqual(['朋友2', '朋友4', '朋友6', '朋友8', '朋友10']);
  // Ten cells of 179 with 12 at either end are 1814 wide; less the 804 in view, 1010 is the
  // furthest offset.
  await visit(5);
  // The eighth of ten, as far as the bar scrolls.
  expect(offset()).toBe(1010);
  expect(names().slice(-5)).toEqual(['一二三四五…', '朋友3', '朋友5', '朋友7', '朋友9']);
  expect(items().filter((item) => item.child('SelectedRing')?.active)).toHaveLength(1);
  // One request served both visits.
  expect(garden.asked).toHaveLength(1);
});

test('a friend who was plucked moves behind the others, and the bar stays where it is', async () => {
  await visit(2);
  bar.markHostStolen(2);
  expect([names().slice(0, 4), offset()]).toEqual([['朋友4', '朋友6', '朋友8', '朋友10'], 0]);
  // A number that isn't in the list must pass without an error.
  bar.markHostStolen(99);
});

test('believes the garden on the screen rather than the list', async () => {
  const friend = { userId: '2', memberInfoId: '', avatar: '', gardenName: '', level: 1 };
  // The list calls friend 2 ripe, yet with this garden on the screen it stands behind 朋友10, the
  // last of the ripe ones.
  dataCenter().gardenSceneMode.enterVisitorMode(createMockGardenHomeData(), friend, false, false);
  await visit(2);
  expect(names().slice(0, 3)).toEqual(['朋友10', '朋友2', '一二三四五…']);
});

test('asks for the friends anew after the player was at home, not from garden to garden', async () => {
  // The first request is refused and the second gives two friends. Going on to garden 2 leaves the
  // bar empty with a single message, as it doesn't ask again; only after the time at home does a
  // visit use the second answer.
  garden.answers['steal/friends'] = [{ code: 5500 }, ok({ friends: friends(2) })];
  await visit(1);
  await visit(2);
  expect([names(), garden.toasts]).toEqual([[], ['好友列表加载失败，请重试']]);
  GardenGuestFriendBarCtrl.clearSession();
  bar.refresh(false, null);
  expect(bar.node.active).toBe(false);
  await visit(1);
  expect([names(), garden.asked.length]).toEqual([['朋友2', '一二三四五…'], 2]);
});
