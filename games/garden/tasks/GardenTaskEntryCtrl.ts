import { Component } from '#engine/scene/Component';
import type { GardenCurrentTask } from '#games/garden/tasks/GardenTaskTypes';

/** Shows the task that the owner is at. It is not built yet. */
export class GardenTaskEntryCtrl extends Component {
  /** All with the task. */
  static readonly EVENT_CLAIM_CLICKED = 'garden-task-claim-clicked';
  static readonly EVENT_GO_CLICKED = 'garden-task-go-clicked';
  static readonly EVENT_ICON_CLICKED = 'garden-task-icon-clicked';

  refresh(_task: GardenCurrentTask | null): void {}
}
