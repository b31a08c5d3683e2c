import { beforeEach, expect, test, vi } from 'vitest';
import { GFM } from '#framework/core/GFM';
import { slowly } from '#framework/core/gameFixture';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { GardenTaskDataMapper } from './GardenTaskDataMapper';
import { GardenTaskService } from './GardenTaskService';

const task = {
  task_id: 3,
  name: '收花',
  description: '收获 3 朵',
  progress: 3,
  total: 3,
  status: 'finished',
};
const propTask = { ...task, resource_type: 'prop', cycle_type: 'daily_repeat' };

let garden: GardenFixture;
let events: [event: string, payload: unknown][];
beforeEach(() => {
  garden = startGarden({ 'task/current': ok({ current_task: task }) });
  events = [];
  const emit = tasks().emit.bind(tasks());
  vi.spyOn(tasks(), 'emit').mockImplementation((event, payload) => {
    events.push([event.replace('gardenTask:', ''), payload]);
    emit(event, payload);
  });
});

const tasks = () => dataCenter().gardenTask;
const push = (fields: object) =>
  GFM.EventMgr.emit('WebSocketMessageTrans', { msgType: 'QZ_GARDEN_TASK_PROGRESS', ...fields });
const askedFor = (path: string) => garden.asked.filter((request) => request.path === path).length;

test.each<[Record<string, unknown>, object]>([
  [
    { type: 'flower_coin', amount: 5, count: 1 },
    { amount: 5, count: 5 },
  ],
  [
    { type: 'flower', count: 2, flower_id: 1001 },
    { amount: 2, count: 2, itemId: '1001', flowerId: 1001 },
  ],
  [
    { type: 'fragment', count: 2, fragment_type: 'low' },
    { amount: 2, count: 2, fragmentType: 'low' },
  ],
  [
    { type: 'seed_unlocked', count: 9, flower_id: 1001 },
    { amount: 1, count: 1, itemId: '1001', flowerId: 1001 },
  ],
  [
    { type: 'prop', prop_id: '7' },
    { amount: 0, count: 0, itemId: '7', propId: 7 },
  ],
  [
    { type: 'hat', count: 3 },
    { amount: 3, count: 3 },
  ],
  [
    { type: 'hat', amount: 1, count: 3, prop_id: 7 },
    { amount: 1, count: 3, itemId: '7', propId: 7 },
  ],
])('the reward %j is %j', (info, expected) => {
  const reward = GardenTaskDataMapper.toRewardData({
    name: '  ',
    icon: ' a.png ',
    ...info,
  });
  expect(reward).toEqual({ type: info.type, icon: 'a.png', ...expected });
});

test('a task whose reward was taken is no task any more', async () => {
  expect(await GardenTaskService.loadCurrentTask()).toBe(true);
  expect(tasks().currentTask).toMatchObject({ taskId: 3, jumpRoute: '', rewards: [] });
  expect(tasks().hasClaimableReward).toBe(true);
  garden.answers['task/current'] = ok({ current_task: { ...task, status: 'claimed' } });
  expect(await GardenTaskService.loadCurrentTask()).toBe(true);
  expect(events.slice(2)).toEqual([
    ['currentUpdated', null],
    ['redDotUpdated', false],
  ]);
});

test('texts and numbers that a task lacks are empty, and a route is always text', async () => {
  const sparse = { task_id: 3, status: 'pending', description: null, total: '4', jump_route: { to: 1 } };
  garden.answers['task/current'] = ok({ current_task: sparse });
  await GardenTaskService.loadCurrentTask();
  expect(tasks().currentTask).toMatchObject({
    name: '',
    description: '',
    progress: 0,
    total: 4,
    jumpRoute: '',
  });
});

test('a failed load leaves the task as it was', async () => {
  await GardenTaskService.loadCurrentTask();
  garden.answers['task/current'] = { code: 5499 };
  expect(await GardenTaskService.loadCurrentTask()).toBe(false);
  expect(tasks().currentTask?.taskId).toBe(3);
  expect(garden.toasts).toEqual(['任务加载失败，请稍后重试']);
});

test('lists for a resource and for one item of it are kept apart', async () => {
  garden.answers['task/resource/list'] = [ok({ tasks: [propTask] }), ok({ tasks: null }), { code: 5407 }];
  await GardenTaskService.fetchResourceTasks('prop', '');
  expect(await GardenTaskService.fetchResourceTasks('prop', 12)).toEqual([]);
  expect(await GardenTaskService.fetchResourceTasks('prop')).toBeNull();
  expect(garden.asked.map(({ sent }) => sent)).toEqual([
    { resource_type: 'prop' },
    { resource_type: 'prop', id: '12' },
    { resource_type: 'prop' },
  ]);
  expect(tasks().getResourceTasks('prop')).toHaveLength(1);
  expect(tasks().getResourceTasks('prop', 12)).toEqual([]);
});

test('news of a task changes its line in the list of the whole resource', () => {
  tasks().setResourceTasks('prop', [], 12);
  for (const [task_id, progress] of [
    [3, 1],
    [4, 1],
    [3, 2],
  ] as const) {
    tasks().upsertResourceTask(GardenTaskDataMapper.toResourceTask({ ...propTask, task_id, progress }));
  }
  expect(
    tasks()
      .getResourceTasks('prop')
      .map((t) => [t.taskId, t.progress]),
  ).toEqual([
    [3, 2],
    [4, 1],
  ]);
  expect(tasks().getResourceTasks('prop', 12)).toEqual([]);
  expect(events.at(-1)).toMatchObject(['resourceUpdated', { resourceType: 'prop', resourceId: undefined }]);
});

test('pushes apply at once, and the task is loaded until nothing newer has come', async () => {
  GardenTaskService.init();
  GardenTaskService.init();
  await GardenTaskService.loadCurrentTask();
  garden.answers['task/current'] = [2, 3].map((progress) => ok({ current_task: { ...task, progress } }));
  push({ current_task: null });
  expect(tasks().currentTask).toBeNull();
  for (const progress of [1, 2])
    push({
      msgType: undefined,
      msg_type: 'QZ_GARDEN_TASK_PROGRESS',
      resource_task: { ...propTask, progress },
    });
  push({ msgType: 'SOMETHING_ELSE', current_task: { ...task, task_id: 99 } });
  expect(tasks().getResourceTasks('prop')).toHaveLength(1);
  expect(tasks().currentTask).toBeNull();
  await garden.game.settle();
  await garden.game.settle();
  expect(tasks().currentTask?.progress).toBe(3);
  expect(askedFor('task/current')).toBe(3);
});

test('the first task shows although news of others overtake its every answer', async () => {
  GardenTaskService.init();
  garden.answers['task/current'] = Array(9).fill(slowly(ok({ current_task: task })));
  void GardenTaskService.loadCurrentTask();
  for (let pushes = 0; pushes < 5; pushes++) {
    push({ resource_task: propTask });
    await garden.game.play(0.2);
  }
  expect(tasks().currentTask?.taskId).toBe(3);
});

test('a push that was sent before a claim does not bring the claimed task back', async () => {
  GardenTaskService.init();
  await GardenTaskService.loadCurrentTask();
  const next = { ...task, task_id: 4, status: 'pending' };
  garden.answers['task/claim_reward'] = ok({ next_task: next });
  garden.answers['task/current'] = ok({ current_task: next });
  await GardenTaskService.claimReward(3);
  push({ current_task: task });
  expect(tasks().currentTask?.taskId).toBe(4);
});

test.each(['the claim', 'a load'])('a claimed task that %s names anew moves with each push', async (from) => {
  GardenTaskService.init();
  await GardenTaskService.loadCurrentTask();
  const anew = { ...task, status: 'pending', progress: 0 };
  garden.answers['task/claim_reward'] = ok({ next_task: from === 'the claim' ? anew : null });
  await GardenTaskService.claimReward(3);
  garden.answers['task/current'] = [ok({ current_task: anew }), slowly(ok({ current_task: anew }))];
  if (from === 'a load') await GardenTaskService.loadCurrentTask();
  push({ current_task: { ...anew, progress: 1 } });
  expect(tasks().currentTask?.progress).toBe(1);
});

test('the garden loads although news of tasks overtake its every answer', async () => {
  GardenTaskService.init();
  const answer = () => {
    push({ resource_task: propTask });
    return ok({ profile: { level: 1, exp: 0, flower_coins: 50, red_packet_balance: 0 } });
  };
  garden.answers['profile/info'] = [answer, answer, answer];
  expect(await GardenInfoRefreshService.refreshNow()).toBe(true);
  expect(askedFor('profile/info')).toBe(1);
});

test('the log of pushes, also of foreign ones, shows no token', () => {
  GardenTaskService.init();
  push({ msgType: 'LOGIN', token: 's3cret' });
  expect(console.log).toHaveBeenCalled();
  expect(JSON.stringify(vi.mocked(console.log).mock.calls)).not.toContain('s3cret');
});

test('claims a reward once, shows it and moves on to the next task', async () => {
  dataCenter().garden.updateFromServer(createMockGardenHomeData());
  const coin = { type: 'flower_coin', amount: 20 };
  garden.answers['task/claim_reward'] = ok({
    rewards: [coin, { type: 'hat', count: -1, name: '草帽' }, coin],
    updated_profile: { flower_coins: 70 },
    next_task: { ...task, task_id: 4, status: 'pending' },
  });
  const claims = [3, 3, 0].map((id) => GardenTaskService.claimReward(id));
  expect(await Promise.all(claims)).toEqual([true, false, false]);
  expect(askedFor('task/claim_reward')).toBe(1);
  expect(garden.opened).toMatchObject([
    [
      'GardenTaskRewardPopup',
      {
        rewards: [
          { name: '花朵币', count: 20 },
          { name: '草帽', count: 0 },
        ],
      },
    ],
  ]);
  expect(dataCenter().garden.homeData?.resource.flowerCoin).toBe(70);
  expect(events.map(([event]) => event)).toEqual(['rewardClaimed', 'currentUpdated', 'redDotUpdated']);
  expect(tasks().currentTask?.taskId).toBe(4);
});

test('an older list for a resource does not undo the progress that a push told meanwhile', async () => {
  GardenTaskService.init();
  const list = (progress: number) => ok({ tasks: [{ ...propTask, progress }] });
  garden.answers['task/resource/list'] = [slowly(list(1)), list(2)];
  const loading = GardenTaskService.fetchResourceTasks('prop');
  push({ resource_task: { ...propTask, progress: 2 } });
  await garden.game.play(0.5);
  const lists = [await loading, tasks().getResourceTasks('prop')];
  expect(lists.map((each) => each?.[0]?.progress)).toEqual([2, 2]);
});

test('the late answer to a claim does not undo the progress that a push told meanwhile', async () => {
  GardenTaskService.init();
  const next = (progress: number) => ({ ...task, task_id: 4, status: 'pending', progress });
  garden.answers['task/claim_reward'] = slowly(ok({ rewards: [], next_task: next(0) }));
  garden.answers['task/current'] = ok({ current_task: next(1) });
  const claim = GardenTaskService.claimReward(3);
  push({ current_task: next(1) });
  await garden.game.play(0.5);
  expect([await claim, tasks().currentTask?.progress]).toEqual([true, 1]);
});

test('a claim without rewards says so, and a failed one can be repeated', async () => {
  dataCenter().garden.updateFromServer(createMockGardenHomeData());
  garden.answers['task/claim_reward'] = [{ code: 5402 }, ok({ updated_profile: {} })];
  expect(await GardenTaskService.claimReward(3)).toBe(false);
  expect(await GardenTaskService.claimReward(3)).toBe(true);
  expect(garden.toasts).toEqual(['任务尚未完成', '奖励已领取']);
  expect(dataCenter().garden.homeData?.resource.flowerCoin).toBe(1200);
});

test.each([
  [ok({ id: '88' }), 88],
  [ok({ id: 0 }), null],
  [ok({ id: 'x' }), null],
  [{ code: 1, data: { id: 88 } }, null],
])('a room recommended as %j is %j', async (answer, room) => {
  garden.answers.rec_room = answer;
  expect(await GardenTaskService.fetchRecRoomId({ from: 'mentor' })).toBe(room);
  expect(garden.asked[0]?.sent).toEqual({ from: 'mentor' });
  expect(garden.toasts).toEqual([]);
});
