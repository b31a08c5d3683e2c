import { Component } from '#engine/scene/Component';
import type { Tween } from '#engine/tween/Tween';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import type { GardenCurrentTask } from '#games/garden/tasks/GardenTaskTypes';
import { GuideTarget } from '#games/garden/tasks/GuideTarget';

/** Shows the task that the owner is at, with a button that claims its reward or leads to where it is done. */
export class GardenTaskEntryCtrl extends Component {
  /** All with the task. */
  static readonly EVENT_CLAIM_CLICKED = 'garden-task-claim-clicked';
  static readonly EVENT_GO_CLICKED = 'garden-task-go-clicked';
  static readonly EVENT_ICON_CLICKED = 'garden-task-icon-clicked';

  private _task: GardenCurrentTask | null = null;
  private _marquee: Tween<Label['node']> | null = null;

  override onLoad(): void {
    const button = this.node.child('ClaimButton');
    onTap(this, this.node.child('TaskIcon'), () => this._tell(GardenTaskEntryCtrl.EVENT_ICON_CLICKED));
    onTap(this, button, () => this._tell(this._action));
    this._label('ClaimButton/GoButton/ClaimLabel')?.set({ text: text('action_go') });
    this._label('ClaimButton/ClaimSpine/ClaimLabel')?.set({ text: text('action_claim') });
    this.node.ensure(GuideTarget).setTargetKey('hud.task.entry');
    button?.ensure(GuideTarget).setTargetKey('hud.task.claimButton');
  }

  refresh(task: GardenCurrentTask | null): void {
    this._task = task;
    this.node.active = task !== null;
    if (!task) return;
    this._describe(task.description);
    const current = this._label('TaskProgressRow/TaskProgressCurrentLabel')?.set({
      text: `${task.progress}`,
    });
    const total = this._label('TaskProgressRow/TaskProgressTotalLabel')?.set({ text: `/${task.total}` });
    if (current && total) total.node.x = current.node.x + current.node.width;
    const board = this.node.child('Board');
    if (board) board.width = this._action ? 450 : 310;
    setShown(this.node, 'ClaimButton', this._action !== null);
    setShown(this.node, 'ClaimButton/ClaimSpine', this._action === GardenTaskEntryCtrl.EVENT_CLAIM_CLICKED);
    setShown(this.node, 'ClaimButton/GoButton', this._action === GardenTaskEntryCtrl.EVENT_GO_CLICKED);
  }

  /** What a tap on the button means for the task; null when there is nothing to do. */
  private get _action(): `${string}-clicked` | null {
    const { status, jumpRoute = '' } = this._task ?? {};
    if (status === 'finished') return GardenTaskEntryCtrl.EVENT_CLAIM_CLICKED;
    return status === 'pending' && jumpRoute.trim() ? GardenTaskEntryCtrl.EVENT_GO_CLICKED : null;
  }

  private _tell(event: `${string}-clicked` | null): void {
    if (event && this._task) this.node.emit(event, this._task);
  }

  /** A text that is wider than its place runs through it. */
  private _describe(description: string): void {
    const label = this._label('TaskDescClip/TaskDescLabel');
    if (!label || label.text === description) return;
    this._marquee?.stop();
    label.text = description;
    const { node } = label;
    const { width: place, box } = node.parent!;
    node.x = box.x;
    if (node.width <= place) return;
    const end = box.x - node.width;
    this._marquee = this.tween(node)
      .delay(0.8)
      .to(Math.max(1, (2 * node.width) / 60), { x: end })
      .call(() => {
        const round = this.tween(node).call(() => {
          node.x = box.x + place;
        });
        this._marquee = round.to(Math.max(1, (place + node.width) / 60), { x: end }).forever();
        void this._marquee.run();
      });
    void this._marquee.run();
  }

  private _label(path: string): Label | null | undefined {
    return this.node.child(path)?.getComponent(Label);
  }
}

const text = (key: string) => App.instance.i18nManager.t(`garden_task_popup_${key}`);
