import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { textsIn } from '#engine/testing/shown';
import { tweens } from '#engine/tween/tweens';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { prefabs as entryPrefabs } from './GardenTaskEntry.prefab';
import { GardenTaskEntryCtrl } from './GardenTaskEntryCtrl';
import { prefabs as popupPrefabs } from './GardenTaskPopup.prefab';
import { prefabs as rewardPrefabs } from './GardenTaskRewardPopup.prefab';
import type { GardenCurrentTask, GardenResourceTask, GardenRewardItem } from './GardenTaskTypes';
import { prefabs as dialogPrefabs } from './ResourceTaskDialog.prefab';
import { texts } from './tasks.texts';

const prefabs = { ...entryPrefabs, ...popupPrefabs, ...rewardPrefabs, ...dialogPrefabs };
const LIST = 'task/resource/list';

let garden: GardenFixture;
beforeEach(async () => {
  garden = startGarden({ [LIST]: ok({ tasks: [] }) }, { texts });
  await App.instance.i18nManager.loadLanguage('zh');
});
afterEach(() => garden.game.dispose());

const coins = (count: number): GardenRewardItem => ({ type: 'flower_coin', amount: count, count });
const task = {
  taskId: 3,
  name: '收花',
  description: '收获鲜花',
  progress: 1,
  total: 4,
  status: 'pending',
  jumpRoute: 'tab_mine',
  rewards: [coins(5)],
} satisfies GardenCurrentTask;
const resourceTask = {
  ...task,
  iconUrl: '',
  resourceType: 'prop',
  cycleType: 'daily_repeat',
  dailyCap: 3,
  todayCompleted: 1,
} satisfies GardenResourceTask;
const served = (name: string) =>
  ok({ tasks: [{ task_id: 3, name, progress: 0, total: 1, status: 'pending', resource_type: 'prop' }] });

/** Puts a screen where players would see it. */
async function open(path: string, data?: unknown): Promise<Node> {
  const node = garden.game.root.addChild(build(prefabs[`prefab/daduzaru/${path}`]!));
  void node.getComponent(BasePopup)?.onOpen(data);
  await garden.game.play(0.5);
  return node;
}

const read = (within: Node | null) => (within ? textsIn(within) : []);
const rowsOf = (screen: Node) =>
  screen
    .find('Content')!
    .find('Content')!
    .children.filter((row) => row.active);

test('the entry offers what can be done with the task', async () => {
  const entry = (await open('hud/GardenTaskEntry')).getComponent(GardenTaskEntryCtrl)!;
  const told: string[] = [];
  for (const event of ['claim', 'go', 'icon'])
    entry.node.on(`garden-task-${event}-clicked`, (shown: GardenCurrentTask) => {
      told.push(`${event} ${shown.taskId}`);
    });
  const button = entry.node.child('ClaimButton')!;
  entry.refresh(task);
  expect(read(entry.node)).toEqual(['收获鲜花', '1', '/4', '去完成']);
  await garden.game.tap(button);
  entry.refresh({ ...task, status: 'finished' });
  expect(read(button)).toEqual(['领取']);
  await garden.game.tap(button);
  for (const part of ['TaskIcon', 'Board']) await garden.game.tap(entry.node.child(part));
  expect(told).toEqual(['go 3', 'claim 3', 'icon 3', 'icon 3']);
  entry.refresh({ ...task, jumpRoute: ' ' });
  expect(button.active).toBe(false);
  entry.refresh(null);
  expect(entry.node.active).toBe(false);
});

test('a description that is too long runs through its place, again and again', async () => {
  const entry = (await open('hud/GardenTaskEntry')).getComponent(GardenTaskEntryCtrl)!;
  const label = entry.node.find('TaskDescLabel')!;
  entry.refresh(task);
  const { x } = label;
  await garden.game.play(3);
  expect(label.x).toBe(x);
  entry.refresh({ ...task, description: '收获鲜花'.repeat(5) });
  await garden.game.play(0.7);
  expect(label.x).toBe(x);
  const seen: number[] = [];
  for (let i = 0; i < 60; i++) {
    await garden.game.play(0.5);
    seen.push(label.x);
  }
  expect(Math.min(...seen)).toBeLessThan(x - label.width / 2);
  expect(Math.max(...seen.slice(30))).toBeGreaterThan(x + 100);
  // Hidden, it costs no work.
  entry.refresh(null);
  await garden.game.play(0.1);
  expect(tweens.size).toBe(0);
});

test('the popup shows only the list of the tab that was chosen last', async () => {
  const answers: ((answer: object) => void)[] = [];
  garden.answers[LIST] = () => new Promise<object>((resolve) => answers.push(resolve));
  const popup = await open('popup/task/GardenTaskPopup');
  expect(popup.find('MainTaskItem')?.active).toBe(false);
  expect(read(popup.find('EmptyLabel'))).toEqual(['加载中...']);
  await garden.game.tap(popup.find('PropTab'));
  await garden.game.tap(popup.find('FlowerCoinTab'));
  const answer = async (request: number, name: string) => {
    answers[request]?.(served(name));
    await garden.game.play(0.1);
    return rowsOf(popup).map((row) => read(row)[0]);
  };
  expect(await answer(0, '早')).toEqual([]);
  expect(await answer(1, '碎片')).toEqual([]);
  expect(await answer(2, '晚')).toEqual(['晚']);
  // What is known is there at once, also while it is asked for anew.
  await garden.game.tap(popup.find('PropTab'));
  expect(rowsOf(popup).map((row) => read(row)[0])).toEqual(['碎片']);
  answers[3]?.({ code: 5499 });
  await garden.game.play(0.1);
  expect(rowsOf(popup)).toHaveLength(1);
});

test('the popup follows news of the chosen tab, but not while its list is on the way', async () => {
  const answers: ((answer: object) => void)[] = [];
  garden.answers[LIST] = () => new Promise<object>((resolve) => answers.push(resolve));
  const popup = await open('popup/task/GardenTaskPopup');
  const namesAfterNews = (resourceType: string, name: string) => {
    dataCenter().gardenTask.upsertResourceTask({ ...resourceTask, resourceType, name });
    return rowsOf(popup).map((row) => read(row)[0]);
  };
  expect(namesAfterNews('flower_coin', '早')).toEqual([]);
  answers[0]?.({ code: 5499 });
  await garden.game.play(0.1);
  expect(read(popup.find('EmptyLabel'))).toEqual(['暂无任务']);
  expect(namesAfterNews('prop', '别处')).toEqual([]);
  expect(namesAfterNews('flower_coin', '晚')).toEqual(['晚']);
});

test('a task shows how far it is and only what can be done with it', async () => {
  const { gardenTask } = dataCenter();
  gardenTask.setCurrentTask({ ...task, status: 'finished', rewards: [1, 2, 3, 4].map(coins) });
  garden.answers[LIST] = { code: 5499 };
  gardenTask.setResourceTasks('flower_coin', [
    { ...resourceTask, total: 0 },
    { ...resourceTask, status: 'finished' },
    { ...resourceTask, name: '', jumpRoute: '' },
  ]);
  const popup = await open('popup/task/GardenTaskPopup');
  expect(read(popup.find('MainTaskItem'))).toEqual(['收花', '1/4', '+1', '+2', '+3', '领取']);
  const rows = rowsOf(popup);
  expect(rows.map(read)).toEqual([
    ['收花', '1/0', '+5', '去完成'],
    ['收花', '1/4', '+5'],
    ['收获鲜花', '1/4', '+5'],
  ]);
  expect(rows.map((row) => row.find('ProgressFill')?.width)).toEqual([0, 60, 60]);
});

test('the dialog lists the tasks for one resource, and follows news of them', async () => {
  const { gardenTask } = dataCenter();
  const rewards = [coins(30), { type: 'seed_unlocked', amount: 1, count: 1 }];
  const dialog = await open('popup/task/ResourceTaskDialog');
  expect(read(dialog)).toEqual(['当前拥有:', '0', '道具可通过完成资源任务获取。', '暂无任务', '道具任务']);
  gardenTask.setResourceTasks('prop', [{ ...resourceTask, rewards }], 12);
  expect(rowsOf(dialog)).toEqual([]);
  gardenTask.upsertResourceTask({ ...resourceTask, rewards });
  gardenTask.upsertResourceTask({ ...resourceTask, taskId: 4, total: 0, status: 'claimed', rewards: [] });
  expect(rowsOf(dialog).map(read)).toEqual([
    ['收花', '1/4 今日 1/3', '+30花朵币 解锁种子', '去完成'],
    ['收花'],
  ]);
  await garden.game.tap(rowsOf(dialog)[0]!.child('TaskButton'));
  expect(garden.toHost.at(-1)?.data).toEqual({ event: 'qz_garden_jump_route', jump_route: 'tab_mine' });

  garden.answers[LIST] = { code: 5499 };
  const other = await open('popup/task/ResourceTaskDialog', {
    resourceType: 'fragment',
    id: 101,
    ownedCount: 4,
  });
  expect(read(other)).toContain('加载中...');
  expect(
    garden.toHost.filter(({ type }) => type === 'qz_garden_dataStatics').map(({ data }) => data),
  ).toEqual([
    { key: 'garden_popup', value: { title: 'resource_task_popup', element_type: 'prop' } },
    {
      key: 'garden_popup',
      value: { title: 'resource_task_popup', element_type: 'fragment', element_id: 101 },
    },
  ]);
});

test('rewards are counted in whole pieces', async () => {
  const popup = await open('popup/reward/GardenTaskRewardPopup', {
    rewards: [
      { name: '花朵币', count: 2.7 },
      { name: '种子', count: -1 },
    ],
  });
  const area = popup.find('RewardArea')!;
  expect(read(area)).toEqual(['花朵币x2', '种子x0']);
  const [left = 0, right] = area.children.map(({ x }) => x);
  expect([left < 0, right]).toEqual([true, -left]);
});
