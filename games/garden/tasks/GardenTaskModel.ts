import { BaseModel } from '#framework/core/BaseModel';
import type { GardenCurrentTask, GardenResourceTask } from './GardenTaskTypes';

export enum GardenTaskEvents {
  CurrentUpdated = 'gardenTask:currentUpdated',
  /** With the task that follows the claimed one. */
  RewardClaimed = 'gardenTask:rewardClaimed',
  /** With `hasClaimableReward`. */
  RedDotUpdated = 'gardenTask:redDotUpdated',
  ResourceUpdated = 'gardenTask:resourceUpdated',
}

/** Names one item of a resource, such as one prop; "" is none. */
export type ResourceId = number | string;

type Events = {
  [GardenTaskEvents.CurrentUpdated]: [task: GardenCurrentTask | null];
  [GardenTaskEvents.RewardClaimed]: [next: GardenCurrentTask | null];
  [GardenTaskEvents.RedDotUpdated]: [claimable: boolean];
  [GardenTaskEvents.ResourceUpdated]: [
    update: { resourceType: string; resourceId?: ResourceId; tasks: GardenResourceTask[] },
  ];
};

const keyOf = (resourceType: string, resourceId: ResourceId = '') =>
  resourceId === '' ? resourceType : `${resourceType}:${resourceId}`;

/** The owner's main task, and the tasks that earn each resource. */
export class GardenTaskModel extends BaseModel<Events> {
  /** Undefined until the server has told. */
  private _currentTask: GardenCurrentTask | null | undefined;
  private readonly _resourceTasks = new Map<string, GardenResourceTask[]>();

  get currentTask(): GardenCurrentTask | null {
    return this._currentTask ?? null;
  }

  get isCurrentTaskKnown(): boolean {
    return this._currentTask !== undefined;
  }

  get hasClaimableReward(): boolean {
    return this._currentTask?.status === 'finished';
  }

  setCurrentTask(task: GardenCurrentTask | null): void {
    this._currentTask = task;
    this.notify(GardenTaskEvents.CurrentUpdated, task);
    this.notify(GardenTaskEvents.RedDotUpdated, this.hasClaimableReward);
  }

  applyClaimResult(next: GardenCurrentTask | null): void {
    this._currentTask = next;
    this.notify(GardenTaskEvents.RewardClaimed, next);
    this.setCurrentTask(next);
  }

  /** The list for a whole resource type, or with an id that for one item alone. */
  setResourceTasks(
    resourceType: string,
    tasks: readonly GardenResourceTask[],
    resourceId?: ResourceId,
  ): void {
    this._resourceTasks.set(keyOf(resourceType, resourceId), [...tasks]);
    this.notify(GardenTaskEvents.ResourceUpdated, {
      resourceType,
      resourceId: resourceId === '' ? undefined : resourceId,
      tasks: [...tasks],
    });
  }

  /** Puts news of one task into the list of its whole resource type. */
  upsertResourceTask(task: GardenResourceTask): void {
    const tasks = this.getResourceTasks(task.resourceType);
    const at = tasks.findIndex(({ taskId }) => taskId === task.taskId);
    this.setResourceTasks(
      task.resourceType,
      at < 0 ? [...tasks, task] : tasks.map((old, i) => (i === at ? task : old)),
    );
  }

  getResourceTasks(resourceType: string, resourceId?: ResourceId): GardenResourceTask[] {
    return [...(this._resourceTasks.get(keyOf(resourceType, resourceId)) ?? [])];
  }
}
