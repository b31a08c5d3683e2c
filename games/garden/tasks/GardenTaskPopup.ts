import type { Node } from '#engine/scene/Node';
import { ListView } from '#engine/view/ListView';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { Tabs } from '#framework/ui/kit/Tabs';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import { GardenTaskEvents } from './GardenTaskModel';
import { GardenTaskService } from './GardenTaskService';
import type { GardenCurrentTask, GardenResourceTask, GardenRewardItem } from './GardenTaskTypes';
import { ResourceTaskRequestGuard } from './ResourceTaskRequestGuard';
import { RESOURCE_TASK_ICON_FALLBACK } from './resourceTaskIcon';
import { taskText } from './taskText';

type Task = GardenCurrentTask | GardenResourceTask;

/** The resource whose tasks each tab lists. */
const TABS = { FlowerCoinTab: 'flower_coin', FragmentTab: 'fragment', PropTab: 'prop' };

/** The main task, and below it the tasks that earn each resource. */
export class GardenTaskPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/task/GardenTaskPopup';
  override popupAnimationType: 'scale' | 'slideUp' = 'slideUp';

  private _resourceType = TABS.FlowerCoinTab;
  private readonly _guard = new ResourceTaskRequestGuard();
  /** What was last shown for each resource. */
  private readonly _lists = new Map<string, GardenResourceTask[]>();

  override onLoad(): void {
    write(this.node, 'TitleLabel', taskText('title'));
    write(this.node, 'MainSectionTitle', taskText('main_section'));
    write(this.node, 'NoMainTaskLabel', taskText('empty'));
    write(this.node, 'SectionTitle', taskText('resource_section'));
    const tabs = componentIn(this.node, 'ResourceTabs', Tabs);
    for (const [name, type] of Object.entries(TABS)) tabs.setTitle(name, taskText(`tab_${type}`));
    tabs.onPick = (name) => {
      const type = TABS[name as keyof typeof TABS];
      if (type !== this._resourceType) void this._select(type);
    };
    const { gardenTask } = dataCenter();
    this.listenModel(gardenTask, GardenTaskEvents.CurrentUpdated, this._drawMainTask);
    this.listenModel(gardenTask, GardenTaskEvents.ResourceUpdated, ({ resourceType, tasks }) => {
      if (this._guard.canApplyPush(resourceType, this._resourceType)) this._showList(tasks);
    });
    this.watchViewportResize(() => this.syncFullscreenContentToWidthBottom());
  }

  override async onOpen(data?: unknown): Promise<void> {
    this.syncFullscreenContentToWidthBottom();
    this._drawMainTask();
    void this._select(this._resourceType);
    await super.onOpen(data);
  }

  /** Shows what is known of a resource's tasks, then what the server says. */
  private async _select(type: string): Promise<void> {
    this._resourceType = type;
    const version = this._guard.nextVersion();
    const known = dataCenter().gardenTask.getResourceTasks(type);
    const list = this._lists.get(type) ?? (known.length > 0 ? known : null);
    if (list) this._showList(list);
    else this._drawList([], 'loading');

    this._guard.begin(type);
    const answer = await GardenTaskService.fetchResourceTasks(type).catch((error) => {
      console.error('[GardenTaskPopup] fetchResourceTasks failed:', error);
      return null;
    });
    this._guard.end(type);
    if (!this.isValid || !this._guard.isLatest(version, type, this._resourceType)) return;
    if (answer) this._showList(answer);
    else if (!this._lists.has(type)) this._drawList([], 'empty');
  }

  private _showList(tasks: GardenResourceTask[]): void {
    this._lists.set(this._resourceType, tasks);
    this._drawList(tasks, 'empty');
  }

  /** `reason` says why there may be nothing to see. */
  private _drawList(tasks: GardenResourceTask[], reason: 'loading' | 'empty'): void {
    const list = this.node.find('TaskScrollView')?.getComponent(ListView);
    if (list) {
      list.show = (row, index) => {
        const task = tasks[index]!;
        void showPicture(row.child('TaskIcon'), task.iconUrl, RESOURCE_TASK_ICON_FALLBACK);
        this._drawTask(row, task, false);
      };
      list.fill(tasks.length);
      void list.scrollToIndex(0);
    }
    write(this.node, 'EmptyLabel', taskText(reason));
    setShown(this.node, 'EmptyLabel', tasks.length === 0);
  }

  private _drawMainTask(): void {
    const task = dataCenter().gardenTask.currentTask;
    const item = this.node.find('MainTaskItem');
    setShown(this.node, 'MainTaskItem', task !== null);
    setShown(this.node, 'NoMainTaskLabel', task === null);
    if (item && task) this._drawTask(item, task, true);
  }

  private _drawTask(item: Node, task: Task, isMain: boolean): void {
    const { name, description, progress, total, status, jumpRoute, rewards } = task;
    write(item, 'TaskNameLabel', name || description);
    write(item, 'ProgressLabel', taskText('progress', { current: progress, total }));
    componentIn(item, 'ProgressBar', ProgressBar).show(progress, total);
    for (const [i, place] of (item.child('RewardList')?.children ?? []).entries())
      drawReward(place, rewards[i]);

    const canClaim = isMain && status === 'finished';
    const canGo = status === 'pending' && jumpRoute !== '';
    const button = item.child('ActionButton');
    setShown(item, 'ActionButton', canClaim || canGo);
    if (button) write(button, 'Label', taskText(canClaim ? 'action_claim' : 'action_go'));
    this.onTap(button, () => (canClaim ? GardenTaskService.claimReward(task.taskId) : this._go(task)));
  }

  private async _go({ jumpRoute, taskId }: Task): Promise<void> {
    if ((await GardenTaskRouteUtil.jump(jumpRoute, { taskId })) && !this.isClosing) this.closeSelf();
  }
}

function drawReward(place: Node, reward?: GardenRewardItem): void {
  place.active = reward !== undefined;
  if (!reward) return;
  const isCoin = reward.type === 'flower_coin';
  const own = isCoin ? 'daduzaru/hud/garden_top_flower_coin' : RESOURCE_TASK_ICON_FALLBACK;
  void showPicture(place.child('RewardIcon'), reward.icon, own);
  write(place, 'RewardLabel', taskText('reward', { count: reward.count }));
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenTaskPopup: GardenTaskPopup;
  }
}
