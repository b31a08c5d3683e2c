import { dataCenter } from '#games/garden/models';
import type { GardenCurrentTask } from '#games/garden/tasks/GardenTaskTypes';
import { type GuidePlotState, getPlotState } from '#games/garden/tasks/guides/GuidePlotState';

/** Answers the first-generation guide's questions about the garden. */
export class DaDuzaruNewbieGuideStateProvider {
  getNewbieGiftbox(): unknown {
    return dataCenter().garden.newbieGiftbox;
  }

  getCurrentTask(): GardenCurrentTask | null {
    return dataCenter().gardenTask.currentTask;
  }

  getPlotState(): GuidePlotState {
    return getPlotState();
  }
}
