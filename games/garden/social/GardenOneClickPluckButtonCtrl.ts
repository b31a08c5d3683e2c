import { Component } from '#engine/scene/Component';

export interface PluckButtonState {
  visible: boolean;
  enabled: boolean;
  /** The text key that says why it is disabled. */
  disabledReasonKey?: string;
}

/** Plucks all ripe flowers of a friend's garden. It is not built yet. */
export class GardenOneClickPluckButtonCtrl extends Component {
  static readonly EVENT_ONE_CLICK_PLUCK_CLICKED = 'garden-visitor-one-click-pluck-clicked';

  refresh(_state: PluckButtonState): void {}
}
