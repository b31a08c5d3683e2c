import { DOUBLE_TAP } from '#engine/input/Input';
import { guarded } from '#engine/scene/loop';
import { GFM } from '#framework/core/GFM';
import { FetchedState } from '#framework/core/helpers/FetchedState';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  listOf,
  numberOf,
  optionalNumber,
  recordsOf,
} from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet, gardenSilentGet } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { EWebGameEventBack, EWebSocketMessageType } from '#games/garden/messages';
import { dataCenter } from '#games/garden/models';
import { GardenRewardClaimedToast } from './GardenRewardClaimedToast';
import { GardenTaskDataMapper } from './GardenTaskDataMapper';
import type { ResourceId } from './GardenTaskModel';
import type { GardenResourceTask } from './GardenTaskTypes';

const tasks = () => dataCenter().gardenTask;

/** Loads and claims tasks, and follows the server's news of them. */
class TaskService {
  private _isListening = false;
  private readonly _claiming = new Set<number>();
  private _claimedAt = Number.NEGATIVE_INFINITY;
  /** Tasks whose reward was taken. A push that was sent before may still tell of one. Some come up again. */
  private readonly _claimed = new Set<number>();
  /** The owner's main task. Pushes and claims are news of it. */
  private readonly _current = new FetchedState<Fields>(
    () => gardenApiCall(gardenGet(DaDuzaruAPI.QZ_GARDEN_TASK_CURRENT), '任务加载失败'),
    (data) => tasks().setCurrentTask(GardenTaskDataMapper.toCurrentTask(data.current_task)),
    { isMissing: () => !tasks().isCurrentTaskKnown },
  );

  init(): void {
    if (this._isListening) return;
    this._isListening = true;
    GFM.EventMgr.on(EWebGameEventBack.WebSocketMessageTrans, (push: unknown) => this._onPush(push));
  }

  loadCurrentTask(): Promise<boolean> {
    return this._current.refresh();
  }

  /** The tasks that earn a resource, or one item of it. Null on failure. */
  async fetchResourceTasks(
    resourceType: string,
    resourceId?: ResourceId,
  ): Promise<GardenResourceTask[] | null> {
    const isForOne = resourceId !== undefined && resourceId !== '';
    const query = { resource_type: resourceType, ...(isForOne && { id: resourceId }) };
    const isOvertaken = this._current.watch();
    const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_TASK_RESOURCE_LIST, query);
    const data = await gardenApiCall(request, '资源任务加载失败');
    if (!data) return null;
    if (isOvertaken()) return this.fetchResourceTasks(resourceType, resourceId);
    const list = GardenTaskDataMapper.toResourceTasks(listOf(data, 'tasks'));
    tasks().setResourceTasks(resourceType, list, resourceId);
    return list;
  }

  /** A live room worth going to, or null; the player is told nothing. */
  async fetchRecRoomId({ from = '', targetType = '' } = {}): Promise<number | null> {
    const query = { ...(from && { from }), ...(targetType && { target_type: targetType }) };
    const data = await gardenSilentGet(
      DaDuzaruAPI.GARDEN_REC_ROOM,
      '[GardenTaskService] fetchRecRoomId',
      Object.keys(query).length > 0 ? query : undefined,
    );
    const id = numberOf(data, 'id');
    return id > 0 ? id : null;
  }

  /** The next task has the same button as the one just claimed, and a double tap on that must not obey both. */
  get hasJustClaimed(): boolean {
    return performance.now() < this._claimedAt + 1000 * DOUBLE_TAP.seconds;
  }

  /** Takes a finished task's reward and shows it. A second tap while the first is on its way does nothing. */
  async claimReward(taskId: number): Promise<boolean> {
    if (taskId <= 0 || this._claiming.has(taskId) || this.hasJustClaimed) return false;
    this._claiming.add(taskId);
    try {
      const isOvertaken = this._current.watch();
      const request = gardenPost(DaDuzaruAPI.QZ_GARDEN_TASK_CLAIM_REWARD, { task_id: taskId });
      const claim = await gardenApiCall(request, '领取失败');
      // After a failure the server may have paid all the same, and gone on to the next task.
      const isReloadDue = !claim || isOvertaken();
      this._current.noteNews();
      if (isReloadDue) this._reload();
      if (!claim) return false;
      this._claimed.add(taskId);
      this._claimedAt = performance.now();
      GardenRewardClaimedToast.show(recordsOf(claim, 'rewards').map(GardenTaskDataMapper.toRewardData));
      const coins = optionalNumber(claim.updated_profile, 'flower_coins');
      if (coins !== undefined) dataCenter().garden.updateFlowerCoin(coins);
      tasks().applyClaimResult(GardenTaskDataMapper.toCurrentTask(claim.next_task));
      return true;
    } finally {
      this._claiming.delete(taskId);
    }
  }

  private _onPush(push: unknown): void {
    console.log('[GardenTaskService] WebSocketMessageTrans received:', maskCredentials(push));
    if (firstOf(push, 'msgType', 'msg_type') !== EWebSocketMessageType.QZ_GARDEN_TASK_PROGRESS) return;
    const news = asRecord(push);
    const task = GardenTaskDataMapper.toCurrentTask(news.current_task);
    const isOver = task && this._claimed.has(task.taskId) && task.taskId !== tasks().currentTask?.taskId;
    // A null says that there is no task any more; without the field the push doesn't tell.
    if ('current_task' in news && !isOver) tasks().setCurrentTask(task);
    if (isRecord(news.resource_task)) {
      tasks().upsertResourceTask(GardenTaskDataMapper.toResourceTask(news.resource_task));
    }
    this._current.noteNews();
    this._reload();
  }

  private _reload(): void {
    guarded(
      () => this._current.refresh(),
      () => 'Loading the task anew',
    );
  }
}

export let GardenTaskService: TaskService;
eachProgram(() => {
  GardenTaskService = new TaskService();
});
