import { eachProgram } from '#framework/core/program';
import type { NewbieStepId } from './DaDuzaruNewbieGuideTypes';

/** The steps that the first-generation guide has shown in this run of the program. */
export let DaDuzaruNewbieGuideStorage: Set<NewbieStepId>;
eachProgram(() => {
  DaDuzaruNewbieGuideStorage = new Set();
});
