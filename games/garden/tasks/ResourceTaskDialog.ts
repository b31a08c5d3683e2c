import type { Node } from '#engine/scene/Node';
import { ListView } from '#engine/view/ListView';
import { BasePopup } from '#framework/ui/BasePopup';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import { dataCenter } from '#games/garden/models';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import { GardenTaskEvents } from './GardenTaskModel';
import { GardenTaskService } from './GardenTaskService';
import type { GardenResourceTask } from './GardenTaskTypes';
import type { ResourceTaskDialogOpenData } from './ResourceTaskDialogOpenData';
import { RESOURCE_TASK_ICON_FALLBACK } from './resourceTaskIcon';
import { describeRewards } from './rewardTexts';

const NAMES = new Map([
  ['flower_coin', '花朵币'],
  ['fragment', '种子碎片'],
  ['flower', '花朵'],
  ['red_packet', '红包'],
]);

/** Tells how to earn more of a resource. Opened with a `ResourceTaskDialogOpenData`. */
export class ResourceTaskDialog extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/task/ResourceTaskDialog';

  override async onOpen(data?: ResourceTaskDialogOpenData): Promise<void> {
    const { resourceType = 'prop', id, ...shown } = data ?? {};
    const resourceId = id === '' ? undefined : id;
    const { gardenTask } = dataCenter();
    this._drawHeader(resourceType, shown);
    this._drawList(gardenTask.getResourceTasks(resourceType, resourceId), '加载中...');
    this.listenModel(gardenTask, GardenTaskEvents.ResourceUpdated, (update) => {
      if (update.resourceType === resourceType && update.resourceId === resourceId)
        this._drawList(update.tasks, '暂无任务');
    });
    GardenDataStatics.trackResourceTaskPopupExposure(resourceType, resourceId);
    // The answer comes by way of the model.
    await Promise.all([GardenTaskService.fetchResourceTasks(resourceType, resourceId), super.onOpen(data)]);
  }

  private _drawHeader(resourceType: string, shown: ResourceTaskDialogOpenData): void {
    const { resourceName: name = NAMES.get(resourceType) ?? '道具', ownedCount = 0, iconResource } = shown;
    write(this.node, 'TitleLabel', `${name}任务`);
    write(this.node, 'CurrentOwnedValueLabel', ownedCount);
    write(this.node, 'CoinDescLabel', shown.description ?? `${name}可通过完成资源任务获取。`);
    // The coin is there already.
    if (resourceType === 'flower_coin') return;
    const own = iconResource ? `daduzaru/warehouse/${iconResource}` : RESOURCE_TASK_ICON_FALLBACK;
    void showPicture(this.node.find('CoinStackIcon'), shown.iconUrl, own);
  }

  private _drawList(tasks: readonly GardenResourceTask[], whenEmpty: string): void {
    setShown(this.node, 'EmptyLabel', tasks.length === 0);
    write(this.node, 'EmptyLabel', whenEmpty);
    const list = this.node.find('TaskScrollView')?.getComponent(ListView);
    if (!list) return;
    list.show = (row, index) => this._drawRow(row, tasks[index]!);
    list.fill(tasks.length);
    void list.scrollToIndex(0);
  }

  private _drawRow(row: Node, task: GardenResourceTask): void {
    const { name, iconUrl, status, jumpRoute, taskId } = task;
    void showPicture(row.child('TaskIcon'), iconUrl, RESOURCE_TASK_ICON_FALLBACK);
    write(row, 'TaskLabel', name);
    write(row, 'TaskProgressLabel', describeProgress(task));
    write(row, 'TaskRewardLabel', describeRewards(task.rewards));
    setShown(row, 'TaskButton', status === 'pending' && jumpRoute !== '');
    this.onTap(row.child('TaskButton'), async () => {
      if ((await GardenTaskRouteUtil.jump(jumpRoute, { taskId })) && !this.isClosing) this.closeSelf();
    });
  }
}

/** "1/5 今日 2/3" */
function describeProgress(task: GardenResourceTask): string {
  const { progress, total, cycleType, dailyCap, todayCompleted } = task;
  if (total <= 0) return '';
  const isLimited = cycleType === 'daily_repeat' && dailyCap > 0;
  return `${progress}/${total}${isLimited ? ` 今日 ${todayCompleted}/${dailyCap}` : ''}`;
}

declare module '#framework/ui/screens' {
  interface Screens {
    ResourceTaskDialog: ResourceTaskDialog;
  }
}
