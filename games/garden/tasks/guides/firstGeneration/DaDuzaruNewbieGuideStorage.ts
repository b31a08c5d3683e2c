import { onReset } from '#framework/core/program';
import type { NewbieStepId } from './DaDuzaruNewbieGuideTypes';

/** The steps that the first-generation guide has shown in this run of the program. */
export const DaDuzaruNewbieGuideStorage = new Set<NewbieStepId>();

onReset(() => DaDuzaruNewbieGuideStorage.clear());
