import { Component } from '#engine/scene/Component';
import { Marquee } from '#framework/ui/kit/Marquee';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import type { GardenCurrentTask } from './GardenTaskTypes';
import { taskText } from './taskText';

type Tap = `${string}-clicked`;

/** Shows the task that the owner is at, with a button that claims its reward or leads to where it is done. */
export class GardenTaskEntryCtrl extends Component {
  // Each of these events carries the task.
  static readonly EVENT_CLAIM_CLICKED = 'garden-task-claim-clicked';
  static readonly EVENT_GO_CLICKED = 'garden-task-go-clicked';
  static readonly EVENT_ICON_CLICKED = 'garden-task-icon-clicked';

  private _task: GardenCurrentTask | null = null;

  override onLoad(): void {
    const button = this.node.child('ClaimButton');
    // Players tap the task's words as readily as its icon.
    for (const name of ['TaskIcon', 'Board'])
      onTap(this, this.node.child(name), () => this._tell(GardenTaskEntryCtrl.EVENT_ICON_CLICKED));
    onTap(this, button, () => this._tell(this._action));
    write(this.node, 'ClaimButton/GoButton/ClaimLabel', taskText('action_go'));
    write(this.node, 'ClaimButton/ClaimSpine/ClaimLabel', taskText('action_claim'));
    this.node.ensure(GuideTarget).setTargetKey('hud.task.entry');
    button?.ensure(GuideTarget).setTargetKey('hud.task.claimButton');
  }

  /** Without a task the whole entry is hidden. */
  refresh(task: GardenCurrentTask | null): void {
    this._task = task;
    this.node.active = task !== null;
    const description = this.node.find('TaskDescLabel')?.ensure(Marquee);
    description?.show(task?.description ?? '');
    if (!task) return;
    this._drawProgress(task);
    this._drawButton();
  }

  private _drawProgress({ progress, total }: GardenCurrentTask): void {
    write(this.node, 'TaskProgressCurrentLabel', progress);
    write(this.node, 'TaskProgressTotalLabel', `/${total}`);
    const [left, right] = this.node.child('TaskProgressRow')?.children ?? [];
    if (left && right) right.x = left.x + left.width;
  }

  private _drawButton(): void {
    const action = this._action;
    setShown(this.node, 'ClaimButton', action !== null);
    setShown(this.node, 'ClaimSpine', action === GardenTaskEntryCtrl.EVENT_CLAIM_CLICKED);
    setShown(this.node, 'GoButton', action === GardenTaskEntryCtrl.EVENT_GO_CLICKED);
  }

  /** What a tap on the button means for the task; null when there is nothing to do. */
  private get _action(): Tap | null {
    const { status, jumpRoute = '' } = this._task ?? {};
    if (status === 'finished') return GardenTaskEntryCtrl.EVENT_CLAIM_CLICKED;
    return status === 'pending' && jumpRoute.trim() ? GardenTaskEntryCtrl.EVENT_GO_CLICKED : null;
  }

  private _tell(event: Tap | null): void {
    if (event && this._task) this.node.emit(event, this._task);
  }
}
