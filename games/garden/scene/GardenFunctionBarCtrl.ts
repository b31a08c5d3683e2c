import { Component } from '#engine/scene/Component';
import type { GardenHomeData } from '#games/garden/data/GardenTypes';
import type { ButlerEntryStatus } from '#games/garden/social/ButlerTypes';

/** The row of entries at the bottom of the garden. It has none yet. */
export class GardenFunctionBarCtrl extends Component {
  /** With the entry's name. */
  static readonly EVENT_ENTRY_CLICKED = 'garden-function-entry-clicked';

  refresh(_homeData: GardenHomeData | null): void {}

  setButlerEntry(_status: ButlerEntryStatus, _quotaRemain: number): void {}
}
