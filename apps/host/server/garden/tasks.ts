/*
 * Keeps two sets of tasks for a garden: a main line taken one at a time, and daily ones that
 * repeat. What the owner does enters through did, which raises the lifetime count in garden.deeds
 * and the day's count in garden.today.tasks. Main tasks read the lifetime count and wait for
 * claimReward, which pays and moves garden.tasksClaimed on to the next. Daily tasks are paid
 * within did, as soon as a round is full. Both kinds become client records here, sent as answers
 * or pushed as progress.
 */
import type { Fields } from '#framework/core/helpers/record';
import { wareOf } from './catalogue';
import { type Deed, type GardenState, levelOf } from './GardenState';
import { refuse } from './refuse';
import { VISIT_ROUTE } from './visitRoute';

/** Coins, or a ware of the shop and how many of it. */
type Reward = { coins: number } | { ware: number; count: number };

interface Task {
  /**
   * Main tasks have 1 to 20, their index plus one, which claimReward relies on. Daily tasks have
   * 101 to 109, and these ids are the keys of garden.today.tasks.
   */
  id: number;
  /** Says what to do: on the task bar and, as its title, in the task popup. */
  name: string;
  /**
   * A deed is looked up in the counts of garden.deeds; 'level' has no count there and is read
   * through levelOf.
   */
  deed: Deed | 'level';
  /**
   * For a main task the lifetime amount to reach, for a daily task the size of one round.
   */
  total: number;
  reward: Reward;
  route: string;
}

const popup = (name: string) => `vantor:///popup/${name}`;
const toShop = popup('GardenFlowerCoinShopPopup');
const toWarehouse = popup('GardenWarehousePopup');
const toFlowers = popup('GardenFlowerCollectionPopup');
const toFriends = VISIT_ROUTE;
const toNextLand = 'vantor_action_focus_first_locked_area';

const coins = (amount: number): Reward => ({ coins: amount });
const gift = (ware: number, count: number): Reward => ({ ware, count });

/** One after the other. What was done before a task came up counts. */
const mainTasks: Task[] = (
  [
    ['种下3颗种子', 'plant', 3, coins(30), ''],
    ['收获9朵鲜花', 'harvest', 9, gift(101, 3), ''],
    ['合成1种新花种', 'synthesize', 1, gift(4, 2), toFlowers],
    ['出售5朵鲜花', 'sell', 5, coins(60), toWarehouse],
    ['解锁1块土地', 'unlock', 1, gift(101, 5), toNextLand],
    ['使用1张加速卡', 'speed', 1, coins(60), ''],
    ['摘取好友的5朵鲜花', 'pluck', 5, gift(4, 3), toFriends],
    ['累计收获60朵鲜花', 'harvest', 60, gift(102, 3), ''],
    ['累计出售80朵鲜花', 'sell', 80, coins(200), toWarehouse],
    ['花园达到5级', 'level', 5, gift(102, 4), ''],
    ['购买10件商品', 'buy', 10, coins(150), toShop],
    ['累计合成4种新花种', 'synthesize', 4, gift(6, 2), toFlowers],
    ['累计解锁5块土地', 'unlock', 5, coins(400), toNextLand],
    ['累计收获400朵鲜花', 'harvest', 400, gift(103, 3), ''],
    ['花园达到10级', 'level', 10, gift(103, 4), ''],
    ['累计合成7种新花种', 'synthesize', 7, coins(1500), toFlowers],
    ['累计合成8种新花种', 'synthesize', 8, gift(6, 3), toFlowers],
    ['累计收获2000朵鲜花', 'harvest', 2000, coins(3000), ''],
    ['累计解锁12块土地', 'unlock', 12, gift(6, 5), toNextLand],
    ['花园达到25级', 'level', 25, coins(10_000), ''],
  ] as const
).map(([name, deed, total, reward, route], i) => ({
  id: i + 1,
  name,
  deed,
  total,
  reward,
  route,
}));

/** Done again and again, so many times a day; each reward comes by itself. */
const dailyTasks: (Task & { dailyCap: number })[] = (
  [
    ['收获鲜花', 'harvest', 15, coins(25), '', 10],
    ['出售鲜花', 'sell', 20, coins(30), toWarehouse, 5],
    ['拜访好友并摘花', 'pluck', 3, coins(40), toFriends, 3],
    ['种下种子', 'plant', 10, gift(101, 1), '', 8],
    ['使用加速卡', 'speed', 3, gift(102, 2), '', 3],
    ['摘取好友的鲜花', 'pluck', 8, gift(103, 1), toFriends, 1],
    ['收获鲜花', 'harvest', 30, gift(4, 1), '', 5],
    ['解锁土地', 'unlock', 1, gift(5, 1), toNextLand, 3],
    ['合成新花种', 'synthesize', 1, gift(6, 1), toFlowers, 2],
  ] as const
).map(([name, deed, total, reward, route, dailyCap], i) => ({
  id: 101 + i,
  name,
  deed,
  total,
  reward,
  route,
  dailyCap,
}));

const picture = (path: string) => `/pictures/garden/${path}.png`;

/**
 * The Record type demands an entry for each deed, so a new deed does not compile until it has a
 * picture.
 */
export const taskPictures: Record<Task['deed'], string> = {
  plant: picture('daduzaru/flowers/tulip_bag'),
  harvest: picture('daduzaru/platarea/garden_plot_harvest'),
  sell: picture('common/coins'),
  unlock: picture('daduzaru/hud/garden_entry_flower'),
  synthesize: picture('daduzaru/warehouse/garden_warehouse_fragment_middle'),
  buy: picture('daduzaru/hud/garden_entry_shop'),
  speed: picture('daduzaru/warehouse/garden_warehouse_prop_speed_5min'),
  pluck: picture('daduzaru/friends/garden_friend_steal_icon'),
  level: picture('common/star'),
};

/**
 * A ware with a grade goes out as a fragment and is named by that grade, one without as a prop
 * under its own id. The ware must be in the catalogue, since the lookup is not checked.
 */
function rewardRecord(reward: Reward): Fields {
  if ('coins' in reward) return { type: 'flower_coin', amount: reward.coins, icon: picture('common/coin') };
  const { id, name, grade, bagPicture } = wareOf(reward.ware)!;
  const what = grade ? { type: 'fragment', fragment_type: grade } : { type: 'prop', prop_id: id };
  return {
    ...what,
    count: reward.count,
    name,
    icon: `/pictures/garden/daduzaru/warehouse/${bagPicture}`,
  };
}

function give(garden: GardenState, reward: Reward): void {
  if ('coins' in reward) garden.coins += reward.coins;
  else addWare(garden, reward.ware, reward.count);
}

/** Puts a ware of the shop into the warehouse. */
export function addWare(garden: GardenState, id: number, count: number): void {
  const { grade } = wareOf(id)!;
  // Fragments are pooled by grade, so two wares of one grade raise the same number. Props are
  // counted by ware id and start at 0 when the garden has none yet.
  if (grade) garden.fragments[grade] += count;
  else garden.props[id] = (garden.props[id] ?? 0) + count;
}

export function currentTask(garden: GardenState): Fields | null {
  const task = mainTasks[garden.tasksClaimed];
  // After the last task is claimed the index runs past the list, and null tells the caller that
  // nothing is left.
  if (!task) return null;
  // Progress is capped but the status uses the full count: with 70 flowers harvested, the task for
  // 60 shows 60 of 60 and is finished.
  const done = task.deed === 'level' ? levelOf(garden) : garden.deeds[task.deed];
  return {
    task_id: task.id,
    name: task.name,
    description: task.name,
    progress: Math.min(done, task.total),
    total: task.total,
    status: done >= task.total ? 'finished' : 'pending',
    jump_route: task.route,
    reward_items: [rewardRecord(task.reward)],
  };
}

export function claimReward(garden: GardenState, taskId: unknown): Fields {
  const task = mainTasks[garden.tasksClaimed];
  // This test must come before the next one, because a claimed id differs from the current one
  // too. With three tasks claimed, ids 1 to 3 give 5401, id 4 goes on, and others give 5400.
  if (typeof taskId === 'number' && taskId >= 1 && taskId <= garden.tasksClaimed) return refuse(5401);
  if (!task || task.id !== taskId) return refuse(5400);
  if (currentTask(garden)?.status !== 'finished') return refuse(5402);
  // The task was fetched above, so its reward is still at hand after the step forward. Both
  // changes precede the answer, which reports the new coins and the following task.
  garden.tasksClaimed++;
  give(garden, task.reward);
  return {
    rewards: [rewardRecord(task.reward)],
    updated_profile: { flower_coins: garden.coins },
    next_task: currentTask(garden),
  };
}

const resourceType = (reward: Reward) => rewardRecord(reward).type;
/**
 * Full rounds today, never more than the cap. With 15 flowers to a round and a cap of 10, 47
 * flowers make 3 rounds and 160 make 10.
 */
const timesDone = (garden: GardenState, task: (typeof dailyTasks)[number]) =>
  Math.min(task.dailyCap, Math.floor((garden.today.tasks[task.id] ?? 0) / task.total));

function dailyTaskRecord(garden: GardenState, task: (typeof dailyTasks)[number]): Fields {
  const times = timesDone(garden, task);
  // A task at its cap shows a full bar. The remainder alone would be 0 after 150 flowers at 15 a
  // round; below the cap it is right, as 47 flowers leave 2.
  const isOver = times === task.dailyCap;
  return {
    task_id: task.id,
    name: task.name,
    description: task.name,
    progress: isOver ? task.total : (garden.today.tasks[task.id] ?? 0) % task.total,
    total: task.total,
    status: isOver ? 'claimed' : 'pending',
    jump_route: task.route,
    reward_items: [rewardRecord(task.reward)],
    icon: taskPictures[task.deed],
    resource_type: resourceType(task.reward),
    cycle_type: 'daily_repeat',
    daily_cap: task.dailyCap,
    today_completed: times,
  };
}

/** The daily tasks that earn a kind of resource, or one ware of it. */
export function resourceTasks(garden: GardenState, type: unknown, wareId: string): Fields {
  // Refuses only a type that no daily task pays. A known type with a ware that none of them gives
  // results in an empty list.
  if (!dailyTasks.some((task) => resourceType(task.reward) === type)) return refuse(5407);
  const tasks = dailyTasks.filter(
    ({ reward }) =>
      resourceType(reward) === type && (!wareId || ('ware' in reward && String(reward.ware) === wareId)),
  );
  return { tasks: tasks.map((task) => dailyTaskRecord(garden, task)) };
}

/** Tells the owner how far the main task is, if this is what it asks for. */
export function tellMainTask(garden: GardenState, deed: Task['deed']): void {
  // Once all main tasks are claimed there is no entry here, and nothing is pushed. A finished but
  // unclaimed task is still pushed.
  if (mainTasks[garden.tasksClaimed]?.deed === deed)
    garden.push({ msgType: 'QZ_GARDEN_TASK_PROGRESS', current_task: currentTask(garden) });
}

/** Counts what the owner did, pays daily tasks, and tells the owner of every task that moved. */
export function did(garden: GardenState, deed: Deed, times = 1): void {
  // Comes first, because the push on the next line reads this count.
  garden.deeds[deed] += times;
  tellMainTask(garden, deed);
  for (const task of dailyTasks.filter((task) => task.deed === deed)) {
    // Taken before the count grows, so that the loop pays just the rounds this call completes.
    // From 14 flowers, 32 more make 46: rounds go from 0 to 3, and 25 coins are paid three times.
    // From 140, 40 more would make 12 rounds, but the cap of 10 leaves one payment.
    const before = timesDone(garden, task);
    // Tasks with the same deed count separately: one harvest moves both 101 and 107.
    garden.today.tasks[task.id] = (garden.today.tasks[task.id] ?? 0) + times;
    for (let i = before; i < timesDone(garden, task); i++) give(garden, task.reward);
    // Pushed after the payment, and also for a task already at its cap.
    garden.push({ msgType: 'QZ_GARDEN_TASK_PROGRESS', resource_task: dailyTaskRecord(garden, task) });
  }
}
