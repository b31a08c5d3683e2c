import { eachProgram } from '#framework/core/program';
import {
  EMPTIED_PLOT,
  type GardenHomeData,
  type GardenPlot,
  GardenPlotStatus,
} from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { DEV_NEWBIE_GUIDE_MOCK_STEP, DEV_USE_NEWBIE_GUIDE_MOCK } from '#games/garden/farmDef';
import { dataCenter } from '#games/garden/models';
import type { GardenCurrentTask } from '#games/garden/tasks/GardenTaskTypes';
import type { GuidePlotState } from '#games/garden/tasks/guides/GuidePlotState';
import { DaDuzaruNewbieGuideStateProvider } from './DaDuzaruNewbieGuideStateProvider';
import { DaDuzaruNewbieGuideStorage } from './DaDuzaruNewbieGuideStorage';
import {
  DaDuzaruNewbieGuideSteps,
  DaDuzaruNewbieGuideTargetKeys,
  type NewbieStepId,
} from './DaDuzaruNewbieGuideTypes';

const { Purchased, Planted, CanHarvest } = GardenPlotStatus;

const TASK: GardenCurrentTask = {
  taskId: 1,
  name: '新手引导任务',
  description: '新手引导任务',
  progress: 1,
  total: 1,
  status: 'finished',
  jumpRoute: '',
  rewards: [],
};

/** How the first plot has to be for the steps that are about plots. */
const FIRST_PLOT: Partial<Record<NewbieStepId, GardenPlotStatus>> = {
  land_click: Purchased,
  seed_select: Purchased,
  planted_flower_click: Planted,
  use_speed_card: Planted,
  harvest_flower: CanHarvest,
};

/** For developers: puts the garden into the state that one step of the first-generation guide expects. */
export class DaDuzaruNewbieGuideMock {
  static readonly enabled = DEV_USE_NEWBIE_GUIDE_MOCK;
  static readonly firstStep =
    DaDuzaruNewbieGuideSteps[(DEV_NEWBIE_GUIDE_MOCK_STEP ?? 1) - 1] ?? 'newbie_gift_accept';
  static currentStep: NewbieStepId | null;

  static installDebugHooks(): void {
    Object.assign(globalThis, { __daDuzaruGuideReset: DaDuzaruNewbieGuideMock.resetShownRecords });
  }

  static resetShownRecords(): void {
    DaDuzaruNewbieGuideStorage.clear();
    console.log('NewbieGuideStep mockReset', {});
  }

  /** False for an unknown step. */
  static prepareStep(stepId: string): boolean {
    const step = DaDuzaruNewbieGuideSteps.find((known) => known === stepId);
    if (!step) {
      console.warn('NewbieGuideStep mockUnknownStep', { stepId });
      return false;
    }
    DaDuzaruNewbieGuideMock.applyStepState(step);
    DaDuzaruNewbieGuideStorage.clear();
    return true;
  }

  static applyStepState(stepId: NewbieStepId): void {
    DaDuzaruNewbieGuideMock.currentStep = stepId;
    const { garden } = dataCenter();
    if (FIRST_PLOT[stepId])
      garden.updateFromServer(gardenFor(stepId, garden.homeData ?? createMockGardenHomeData()));
    console.log('NewbieGuideStep mockApply', {
      stepId,
      targetExpected: DaDuzaruNewbieGuideTargetKeys[stepId],
      hasTask: true,
      plotState: DaDuzaruNewbieGuideMock.getMockPlotState(),
    });
  }

  static getMockTaskForCurrentStep(): GardenCurrentTask | null {
    return DaDuzaruNewbieGuideMock.currentStep && TASK;
  }

  static getMockPlotState(): GuidePlotState | null {
    const { currentStep } = DaDuzaruNewbieGuideMock;
    if (!currentStep) return null;
    const status = FIRST_PLOT[currentStep];
    return {
      hasFirstAvailableLand: status === Purchased,
      hasPlantedFlower: status === Planted,
      hasHarvestableFlower: status === CanHarvest,
    };
  }

  static getMockNewbieGiftbox() {
    const items = [
      { type: 'seed_unlocked', flower_id: 1001 },
      { type: 'prop', prop_id: 1, count: 1 },
      { type: 'flower_coin', amount: 100 },
    ];
    return { config_id: 90001, name: '新手礼包', items };
  }
}

/** Answers from the mock, and from the real garden until a step is applied. */
export class DaDuzaruNewbieGuideMockStateProvider extends DaDuzaruNewbieGuideStateProvider {
  override getNewbieGiftbox(): unknown {
    return DaDuzaruNewbieGuideMock.getMockNewbieGiftbox();
  }

  override getCurrentTask(): GardenCurrentTask | null {
    return DaDuzaruNewbieGuideMock.getMockTaskForCurrentStep() ?? super.getCurrentTask();
  }

  override getPlotState(): GuidePlotState {
    return DaDuzaruNewbieGuideMock.getMockPlotState() ?? super.getPlotState();
  }
}

function gardenFor(stepId: NewbieStepId, home: GardenHomeData): GardenHomeData {
  const plots = home.plots.map((plot) => {
    if (plot.index > 3) return plot;
    const flower = plot.index === 0 && tulip(FIRST_PLOT[stepId]);
    return { ...plot, ...EMPTIED_PLOT, unlocked: true, cropId: String(plot.index + 1), ...flower };
  });
  const lacksSeed = stepId === 'seed_select' && !home.unlocked_seeds?.length;
  return { ...home, plots, ...(lacksSeed && { unlocked_seeds: [1001] }) };
}

function tulip(status: GardenPlotStatus | undefined): Partial<GardenPlot> {
  const now = Math.floor(Date.now() / 1000);
  const flower = { status, flowerId: 1001, cropName: '郁金香' };
  if (status === Planted)
    return { ...flower, plantedAt: now - 60, matureAt: now + 600, remainingTime: '00:10:00' };
  return status === CanHarvest ? { ...flower, plantedAt: now - 900, matureAt: now - 1 } : {};
}

eachProgram(() => {
  DaDuzaruNewbieGuideMock.currentStep = null;
});
