/*
 * Judges from the garden's present state whether a newbie step can be shown, and how far the
 * newcomer has come. The decision for a step combines registered targets, plots and completed
 * progress, while the other two functions look at progress alone. Nothing is stored here, so an
 * answer holds only for the moment of the call.
 */
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import type { GuideV2StateProvider } from './DaDuzaruNewbieGuideV2RealStateProvider';
import {
  DaDuzaruNewbieGuideV2ProgressNodes,
  DaDuzaruNewbieGuideV2Steps,
  DaDuzaruNewbieGuideV2TargetKeys,
  type GuideV2StepId,
} from './DaDuzaruNewbieGuideV2Types';

export interface GuideV2StepDecision {
  canShow: boolean;
  /** For the log. */
  reason: string;
}

const yes = (reason: string) => ({ canShow: true, reason });
const no = (reason: string) => ({ canShow: false, reason });

/** Whether the garden is ready for a step. */
export function decideStep(stepId: GuideV2StepId, state: GuideV2StateProvider): GuideV2StepDecision {
  const key = DaDuzaruNewbieGuideV2TargetKeys[stepId];
  const isRegistered = GuideTargetRegistry.get(key) !== null;
  const { hasFirstAvailableLand, hasHarvestableFlower } = state.getPlotState();
  switch (stepId) {
    case 'plant_seed':
      return isRegistered && hasFirstAvailableLand
        ? yes(`首块可种植土地已注册 (${key})`)
        : no('首块可种植土地 target 未注册');
    case 'harvest_flower':
      // The checks run one by one, so the reason names the first condition that failed.
      if (!hasHarvestableFlower) return no('没有可收获地块');
      if (!state.hasCompletedProgress('plant')) return no('种植进度未完成');
      return isRegistered ? yes('可收获地块已注册') : no('可收获 target 未注册');
    case 'fountain_build':
      return state.hasCompletedProgress('harvest')
        ? yes('收获已完成，准备打开简化建造卡')
        : no('收获进度未完成');
    case 'withdraw_entry':
      return state.hasCompletedProgress('build')
        ? yes('建造已完成，准备高亮顶部提现入口')
        : no('建造进度未完成');
  }
}

/** The step after the last thing that the newcomer got done. Those before it have nothing left to teach. */
export function reachedStep(state: GuideV2StateProvider): GuideV2StepId {
  // With nothing done lastIndexOf gives -1, which leads to the first step. Gaps are passed over:
  // [true, false, true] gives 2 and so the step at index 3. The list of steps must therefore be
  // longer than the list of progress nodes.
  const done = DaDuzaruNewbieGuideV2ProgressNodes.map((node) => state.hasCompletedProgress(node));
  return DaDuzaruNewbieGuideV2Steps[done.lastIndexOf(true) + 1]!;
}

/**
 * Counts gaps as not done, so [true, false, true] gives 2 here although reachedStep has moved on
 * to index 3.
 */
export const completedCount = (state: GuideV2StateProvider) =>
  DaDuzaruNewbieGuideV2ProgressNodes.filter((node) => state.hasCompletedProgress(node)).length;
