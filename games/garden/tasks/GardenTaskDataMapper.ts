import { toNumber, toText } from '#framework/core/helpers/record';
import type {
  GardenResourceTaskInfo,
  GardenRewardInfo,
  GardenTaskInfo,
} from '#games/garden/tasks/GardenTaskInfo';
import type {
  GardenCurrentTask,
  GardenResourceTask,
  GardenRewardItem,
} from '#games/garden/tasks/GardenTaskTypes';

/** Turns the server's records of tasks and rewards into the garden's own. */
export class GardenTaskDataMapper {
  /** Null also for a task whose reward was taken. */
  static toCurrentTask(info?: GardenTaskInfo | null): GardenCurrentTask | null {
    if (!info || info.status === 'claimed') return null;
    return { ...sharedFields(info), status: info.status as GardenCurrentTask['status'] };
  }

  static toResourceTasks(infos?: GardenResourceTaskInfo[] | null): GardenResourceTask[] {
    return (infos ?? []).map(GardenTaskDataMapper.toResourceTask);
  }

  static toResourceTask(info: GardenResourceTaskInfo): GardenResourceTask {
    return {
      ...sharedFields(info),
      status: info.status as GardenResourceTask['status'],
      iconUrl: toText(info.icon),
      resourceType: info.resource_type,
      cycleType: info.cycle_type,
      dailyCap: info.daily_cap ?? 0,
      todayCompleted: info.today_completed ?? 0,
    };
  }

  static toRewardData(info: GardenRewardInfo): GardenRewardItem {
    return {
      type: info.type,
      ...quantity(info),
      name: toText(info.name) || undefined,
      icon: toText(info.icon) || undefined,
    };
  }
}

function sharedFields(info: GardenTaskInfo) {
  return {
    taskId: info.task_id,
    name: toText(info.name),
    description: toText(info.description),
    progress: toNumber(info.progress),
    total: toNumber(info.total),
    jumpRoute: toText(info.jump_route),
    rewards: (info.reward_items ?? []).map(GardenTaskDataMapper.toRewardData),
  };
}

/** How much of what; which field tells depends on the type. */
function quantity(info: GardenRewardInfo): Omit<GardenRewardItem, 'type' | 'name' | 'icon'> {
  const { amount, count } = info;
  const all = (n: number) => ({ amount: n, count: n });
  const flower = { itemId: String(info.flower_id), flowerId: info.flower_id };
  const prop = { itemId: String(info.prop_id), propId: toNumber(info.prop_id) };
  switch (info.type) {
    case 'flower_coin':
      return all(amount ?? 0);
    case 'flower':
      return { ...all(count ?? 0), ...flower };
    case 'fragment':
      return { ...all(count ?? 0), fragmentType: info.fragment_type };
    case 'seed_unlocked':
      return { ...all(1), ...flower };
    case 'prop':
      return { ...all(count ?? 0), ...prop };
    default:
      return {
        amount: amount ?? count ?? 0,
        count: count ?? amount ?? 0,
        ...(info.prop_id != null && prop),
      };
  }
}
