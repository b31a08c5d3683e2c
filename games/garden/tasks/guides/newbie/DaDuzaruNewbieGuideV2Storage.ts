import { eachProgram } from '#framework/core/program';
import type { GuideV2ProgressNode, GuideV2StepId } from './DaDuzaruNewbieGuideV2Types';

let shown: Set<GuideV2StepId>;
let completed: Set<GuideV2ProgressNode>;
eachProgram(() => {
  shown = new Set();
  completed = new Set();
});

/** How far the newbie guide has come. In memory only: a new run of the game begins with the first step. */
export const DaDuzaruNewbieGuideV2Storage = {
  hasShown: (stepId: GuideV2StepId) => shown.has(stepId),
  markShown: (stepId: GuideV2StepId) => void shown.add(stepId),
  hasCompletedProgress: (node: GuideV2ProgressNode) => completed.has(node),
  markProgressCompleted: (node: GuideV2ProgressNode) => void completed.add(node),
};
