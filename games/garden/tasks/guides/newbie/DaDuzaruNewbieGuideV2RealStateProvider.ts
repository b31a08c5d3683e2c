import { dataCenter } from '#games/garden/models';
import { getPlotState } from '#games/garden/tasks/guides/GuidePlotState';
import { DaDuzaruNewbieGuideV2Storage } from './DaDuzaruNewbieGuideV2Storage';

/** Answers the newbie guide's questions from the garden model and the guide's storage. */
export const DaDuzaruNewbieGuideV2RealStateProvider = {
  ...DaDuzaruNewbieGuideV2Storage,
  hasGuideEntry: () => Boolean(dataCenter().garden.newbieGiftbox),
  getPlotState,
};

export type GuideV2StateProvider = typeof DaDuzaruNewbieGuideV2RealStateProvider;
