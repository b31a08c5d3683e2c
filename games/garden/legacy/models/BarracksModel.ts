import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf, recordsOf, textOf } from '#framework/core/helpers/record';

export interface Soldiers {
  tier: number;
  count: number;
}

export interface TrainTask extends Soldiers {
  taskId: string;
  endTime: number;
}

const CAPACITY = 100;

const readSoldiers = (record: Fields): Soldiers => ({
  tier: numberOf(record, 'tier'),
  count: numberOf(record, 'count'),
});

/** The soldiers by tier, and those in training. */
export class BarracksModel extends BaseModel<{
  'barracks:updated': [];
  'soldiers:updated': [Soldiers];
  'soldiers:added': [Soldiers];
  'soldiers:consumed': [Soldiers];
  'soldiers:loss': [{ loss: number }];
  'train:started': [TrainTask];
  'train:completed': [TrainTask];
  'train:speedUp': [{ taskId: string; endTime: number }];
}> {
  private _soldiers = new Map<number, number>();
  private _trainQueue: TrainTask[] = [];
  private _capacity = CAPACITY;

  get capacity(): number {
    return this._capacity;
  }

  get trainQueue(): TrainTask[] {
    return [...this._trainQueue];
  }

  get totalSoldiers(): number {
    return [...this._soldiers.values()].reduce((sum, count) => sum + count, 0);
  }

  getSoldierCount(tier: number): number {
    return this._soldiers.get(tier) ?? 0;
  }

  getAllSoldiers(): Soldiers[] {
    const soldiers = [...this._soldiers].map(([tier, count]) => ({ tier, count }));
    return soldiers.filter(({ count }) => count > 0).sort((a, b) => a.tier - b.tier);
  }

  updateFromServer(payload: Fields): void {
    const soldiers = recordsOf(payload, 'soldiers').map(readSoldiers);
    if (Array.isArray(payload.soldiers)) this._soldiers = new Map(soldiers.map((s) => [s.tier, s.count]));
    this._trainQueue = recordsOf(payload, 'trainQueue').map((task) => ({
      ...task,
      ...readSoldiers(task),
      taskId: textOf(task, 'taskId'),
      endTime: numberOf(task, 'endTime'),
    }));
    this._capacity = numberOf(payload, 'capacity', CAPACITY);
    this.notify('barracks:updated');
  }

  updateSoldiers(tier: number, count: number): void {
    this._soldiers.set(tier, count);
    this.notify('soldiers:updated', { tier, count });
  }

  addSoldiers(tier: number, count: number): void {
    this._soldiers.set(tier, this.getSoldierCount(tier) + count);
    this.notify('soldiers:added', { tier, count });
  }

  consumeSoldiers(tier: number, count: number): boolean {
    if (this.getSoldierCount(tier) < count) return false;
    this._soldiers.set(tier, this.getSoldierCount(tier) - count);
    this.notify('soldiers:consumed', { tier, count });
    return true;
  }

  /** Each tier bears its share, rounded down, and never more than it has. */
  applySoldierLoss(loss: number): void {
    const total = this.totalSoldiers;
    if (total === 0 || loss === 0) return;
    for (const [tier, count] of this._soldiers)
      this._soldiers.set(tier, Math.max(0, count - Math.floor((count * loss) / total)));
    this.notify('soldiers:loss', { loss });
  }

  addTrainTask(task: TrainTask): void {
    this._trainQueue.push(task);
    this.notify('train:started', task);
  }

  completeTrainTask(taskId: string): void {
    const task = this._task(taskId);
    if (!task) return;
    this._trainQueue = this._trainQueue.filter((other) => other !== task);
    this.addSoldiers(task.tier, task.count);
    this.notify('train:completed', task);
  }

  speedUpTrain(taskId: string, endTime: number): void {
    const task = this._task(taskId);
    if (!task) return;
    task.endTime = endTime;
    this.notify('train:speedUp', { taskId, endTime });
  }

  private _task(taskId: string): TrainTask | undefined {
    return this._trainQueue.find((task) => task.taskId === taskId);
  }
}
