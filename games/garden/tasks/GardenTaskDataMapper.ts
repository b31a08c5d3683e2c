import {
  type Fields,
  isRecord,
  numberOf,
  optionalNumber,
  recordsOf,
  textOf,
} from '#framework/core/helpers/record';
import type { GardenCurrentTask, GardenResourceTask, GardenRewardItem } from './GardenTaskTypes';

/** Turns the server's records of tasks and rewards into the garden's own. */
export class GardenTaskDataMapper {
  /** Null also for a task whose reward was taken. */
  static toCurrentTask(info: unknown): GardenCurrentTask | null {
    const status = statusOf(info);
    return isRecord(info) && status !== 'claimed' ? { ...sharedFields(info), status } : null;
  }

  static toResourceTasks(infos?: unknown[] | null): GardenResourceTask[] {
    return (infos ?? []).filter(isRecord).map(GardenTaskDataMapper.toResourceTask);
  }

  static toResourceTask(info: Fields): GardenResourceTask {
    return {
      ...sharedFields(info),
      status: statusOf(info),
      iconUrl: textOf(info, 'icon'),
      resourceType: textOf(info, 'resource_type'),
      cycleType: textOf(info, 'cycle_type'),
      dailyCap: numberOf(info, 'daily_cap'),
      todayCompleted: numberOf(info, 'today_completed'),
    };
  }

  static toRewardData(info: Fields): GardenRewardItem {
    return {
      type: textOf(info, 'type'),
      ...quantity(info),
      name: textOf(info, 'name') || undefined,
      icon: textOf(info, 'icon') || undefined,
    };
  }
}

function statusOf(info: unknown): GardenResourceTask['status'] {
  const status = textOf(info, 'status');
  return status === 'finished' || status === 'claimed' ? status : 'pending';
}

function sharedFields(info: Fields) {
  return {
    taskId: numberOf(info, 'task_id'),
    name: textOf(info, 'name'),
    description: textOf(info, 'description'),
    progress: numberOf(info, 'progress'),
    total: numberOf(info, 'total'),
    jumpRoute: textOf(info, 'jump_route'),
    rewards: recordsOf(info, 'reward_items').map(GardenTaskDataMapper.toRewardData),
  };
}

/** How much of what; which field tells depends on the type. */
function quantity(info: Fields): Omit<GardenRewardItem, 'type' | 'name' | 'icon'> {
  const amount = optionalNumber(info, 'amount');
  const count = optionalNumber(info, 'count');
  const all = (n: number) => ({ amount: n, count: n });
  const flower = { itemId: textOf(info, 'flower_id'), flowerId: optionalNumber(info, 'flower_id') };
  const prop = { itemId: textOf(info, 'prop_id'), propId: numberOf(info, 'prop_id') };
  switch (info.type) {
    case 'flower_coin':
      return all(amount ?? 0);
    case 'flower':
      return { ...all(count ?? 0), ...flower };
    case 'fragment':
      return { ...all(count ?? 0), fragmentType: textOf(info, 'fragment_type') || undefined };
    case 'seed_unlocked':
      return { ...all(1), ...flower };
    case 'prop':
      return { ...all(count ?? 0), ...prop };
    default:
      return { amount: amount ?? count ?? 0, count: count ?? amount ?? 0, ...(prop.itemId !== '' && prop) };
  }
}
