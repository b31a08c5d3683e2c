/*
 * Gets the screen ready for one step of the guide. It looks up the step's target, closes the
 * session's panels, and then scrolls to a plot, opens a panel or hides the progress bar, depending
 * on the step.
 */
import { App } from '#framework/core/App';
import type { BaseUI } from '#framework/ui/BaseUI';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { bringIntoView } from '#games/garden/tasks/guides/bringIntoView';
import { firstPlot } from '#games/garden/tasks/guides/GuidePlotState';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { DaDuzaruNewbieGuideV2TargetKeys, type GuideV2StepId } from './DaDuzaruNewbieGuideV2Types';
import type { GuideSession } from './GuideSession';
import { log } from './newbieReports';
import { NewbieGuideV2FlowerSelectPanel } from './screens/NewbieGuideV2FlowerSelectPanel';
import { NewbieGuideV2FountainBuildCard } from './screens/NewbieGuideV2FountainBuildCard';

/** Brings what a step points at onto the screen. Gives the panel that it has opened for that, if any. */
export async function prepareStep(stepId: GuideV2StepId, session: GuideSession): Promise<BaseUI | null> {
  const { uiManager } = App.instance;
  const target = GuideTargetRegistry.get(DaDuzaruNewbieGuideV2TargetKeys[stepId]);
  log('prepareUi', { stepId });
  session.closePanels();
  switch (stepId) {
    case 'plant_seed': {
      const plot = firstPlot(GardenPlotStatus.Purchased);
      await bringIntoView(target, 120);
      // Scrolling takes time, and the session may have ended meanwhile. Its end closes the panels
      // just once, so one opened afterwards would be left standing.
      return plot && session.isActive ? uiManager.open(NewbieGuideV2FlowerSelectPanel, { plot }) : null;
    }
    case 'harvest_flower':
      await bringIntoView(target, 180);
      return null;
    case 'fountain_build':
      return uiManager.open(NewbieGuideV2FountainBuildCard);
    case 'withdraw_entry':
      // This also withdraws the wish for a bar, so one that is still opening gets hidden as soon
      // as showProgress has filled it.
      session.hideProgress();
      return null;
  }
}
