import { afterEach, beforeEach, expect, test } from 'vitest';
import { Component } from '#engine/scene/Component';
import { BasePopup } from '#framework/ui/BasePopup';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { GardenTaskRouteUtil } from './GardenTaskRouteUtil';

class Popup extends BasePopup {
  override prefabPath = 'prefab/Popup';
}

let garden: GardenFixture;
beforeEach(() => {
  const screens = { GardenWarehousePopup: Popup, GardenLevelIntroPopup: Popup, GuideOverlayUI: Component };
  garden = startGarden({ rec_room: ok({ id: 7 }) }, { screens });
});
afterEach(() => garden.game.dispose());

const jumps = () =>
  garden.toHost.flatMap(({ type, data }) => (type === 'DaDuzaru_Business_Event' ? [data] : []));
const jumpTo = (jump_route: string) => ({ event: 'qz_garden_jump_route', jump_route });
const room = (source: string, more = '') =>
  jumpTo(`zabuzo:///live/room/enter?room_id=7&come_from=${source}&enter_type=${source}${more}`);

test.each([
  [' tab_mine ', jumpTo('tab_mine')],
  ['zabuzo:///game/package/my_package', jumpTo('zabuzo:///game/package/my_package')],
  [' live_room\n', room('my_garden_task_42')],
])('the host takes the route "%s"', async (route, sent) => {
  expect(await GardenTaskRouteUtil.jump(route, { taskId: 42 })).toBe(true);
  expect(jumps()).toEqual([sent]);
});

test('each purpose has a room of its own', async () => {
  await GardenTaskRouteUtil.jump('live_room');
  await GardenTaskRouteUtil.jumpRelationMentorRoom();
  await GardenTaskRouteUtil.jumpRelationFindCpRoom();
  await GardenTaskRouteUtil.jumpRelationFindFriendRoom();
  await GardenTaskRouteUtil.jumpMicRewardRoom();
  const from = garden.asked.map(({ sent }) => (sent as { from: string }).from);
  expect(from).toEqual(['qz_garden_task', 'mentor', 'find_cp', 'find_friend', 'mic_reward']);
  expect(jumps()).toEqual([
    room('my_garden_task'),
    ...['mentor_building', 'cp_building', 'friend_building'].map((of) => room(of, '&enter_mic=false')),
    room('mic_reward_popup'),
  ]);
  garden.answers.rec_room = ok({ id: 0 });
  expect(await GardenTaskRouteUtil.jumpMicRewardRoom()).toBe(false);
  expect([garden.toasts, jumps().length]).toEqual([['当前没有合适的房间'], 5]);
});

test('popups open by name, unless the garden on the screen forbids them', async () => {
  const { gardenSceneMode } = dataCenter();
  const open = (name: string) => GardenTaskRouteUtil.jump(`vantor:///popup/${name}`);
  expect(await open('GardenWarehousePopup ')).toBe(true);
  const friend = { userId: '9', memberInfoId: '', avatar: '', gardenName: '', level: 1 };
  gardenSceneMode.enterVisitorMode(createMockGardenHomeData(), friend);
  expect(await open('GardenWarehousePopup')).toBe(false);
  expect(await open('GardenLevelIntroPopup')).toBe(true);
  expect(garden.opened.map(([name]) => name)).toEqual(['GardenWarehousePopup', 'GardenLevelIntroPopup']);
  expect(garden.toasts).toEqual(['暂无法跳转，请稍后再试']);
});

test.each([
  'vantor:///popup/',
  'vantor:///page/GardenWarehousePopup',
  'vantor:///popup/NoSuchPopup',
  'vantor:///popup/constructor',
  'vantor:///popup/GuideOverlayUI',
  'vantor_action_dance',
  'vantor_action_focus_first_locked_area',
])('"%s" leads nowhere, and says so', async (route) => {
  expect(await GardenTaskRouteUtil.jump(route)).toBe(false);
  expect([garden.toasts, garden.opened, jumps()]).toEqual([['暂无法跳转，请稍后再试'], [], []]);
});

test('the address of a member page is safe for any id', async () => {
  expect(GardenTaskRouteUtil.buildMemberInfoRoute('a&b')).toBe(
    'zabuzo:///member/info?id=a%26b&source=qz_garden',
  );
  expect(await GardenTaskRouteUtil.jump(GardenTaskRouteUtil.buildMemberInfoRoute(''))).toBe(false);
  expect(garden.toasts).toEqual([]);
});
