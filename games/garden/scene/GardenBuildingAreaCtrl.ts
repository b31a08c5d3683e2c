import { Component } from '#engine/scene/Component';
import type { GardenBuildingRecord } from '#games/garden/data/GardenTypes';

/** The buildings on the map. It shows only their places yet. */
export class GardenBuildingAreaCtrl extends Component {
  /** With the building's record. */
  static readonly EVENT_BUILDING_CLICKED = 'garden-building-clicked';

  refresh(_buildings: readonly GardenBuildingRecord[]): void {}

  /** Whether a relation building, given by its node's name, has lost its shine. */
  isBuildingDusty(_nodeName: string): boolean {
    return false;
  }
}
