/*
 * Runs a one-step guide that points at a plot to plant and opens the planting popup on a click.
 * Both entry points lead to tryShow, which hands GuideAttempts the checks, the start and the
 * retry. A normal run has to pass refusal before and after the wait for the target; a forced one,
 * switched on by a developer constant, only has to find a target.
 */
import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { DEV_SHOW_EMPTY_LAND_PLANT_GUIDE_ON_ENTER } from '#games/garden/farmDef';
import { dataCenter } from '#games/garden/models';
import { GuideAttempts } from '#games/garden/tasks/guides/GuideAttempts';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { firstPlot, getPlotState, ownPlots } from '#games/garden/tasks/guides/GuidePlotState';
import type { GuideStep } from '#games/garden/tasks/guides/GuideStep';
import type { GuideTargetKey } from '#games/garden/tasks/guides/GuideTargetKey';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { HAND_SWING } from '#games/garden/tasks/guides/guideStyles';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';

export const EMPTY_LAND_PLANT_GUIDE_TARGET = 'daduzaru.land.first_available';
export const EMPTY_LAND_PLANT_GUIDE_SKIN = 'prefab/daduzaru/guide/skin/EmptyLandPlantGuideSkin';

/**
 * Made anew for each program and not once at import, so it can't be used before eachProgram has
 * run its callback.
 */
let attempts: GuideAttempts;
eachProgram(() => {
  attempts = new GuideAttempts('[EmptyLandPlantGuide]');
});

const step: GuideStep = {
  id: 'empty_land_plant',
  targetKey: EMPTY_LAND_PLANT_GUIDE_TARGET,
  skinPrefabPath: EMPTY_LAND_PLANT_GUIDE_SKIN,
  dismissOnMiss: true,
  style: {
    highlight: { shape: 'none' },
    gesture: { autoAlignToTarget: true, anchor: 'center', offset: { x: 24, y: -20 }, animation: HAND_SWING },
  },
  onTargetClick() {
    // The first own plot stands in when none is merely purchased, as can happen in a forced run,
    // which skips refusal.
    const plot = firstPlot(GardenPlotStatus.Purchased) ?? ownPlots()[0];
    if (!plot) return console.warn('[EmptyLandPlantGuide] click but no plot');
    console.log('[EmptyLandPlantGuide] click → open GardenPlantRecommendPopup', { plotIndex: plot.index });
    return App.instance.uiManager.open('GardenPlantRecommendPopup', { plot });
  },
};

/** Points at an empty plot when the owner looks at a garden in which nothing grows. */
export class EmptyLandPlantGuideController {
  static tryShowOnGardenTabVisible(reason = 'garden_tab_visible'): Promise<void> {
    return tryShow(reason, false);
  }

  static tryShowOnEnter(reason = 'enter_scene'): Promise<void> {
    return tryShow(reason, DEV_SHOW_EMPTY_LAND_PLANT_GUIDE_ON_ENTER);
  }
}

function tryShow(reason: string, force: boolean): Promise<void> {
  // Shared by the closures below: findTarget may change it, and start reads it afterwards.
  let targetKey: GuideTargetKey = EMPTY_LAND_PLANT_GUIDE_TARGET;
  // Waits up to 3 seconds for the usual target. Only a forced run then waits up to 2 more for plot
  // 0, so it gives up after 5 seconds at the latest.
  const findTarget = async () => {
    if (await GuideTargetRegistry.waitFor(targetKey, 3000)) return true;
    targetKey = 'daduzaru.land.0';
    if (force && (await GuideTargetRegistry.waitFor(targetKey, 2000))) return true;
    console.warn('[EmptyLandPlantGuide] 空地目标未注册，跳过', { reason });
    return false;
  };
  // Returns a function so that refusal looks at the garden when the stage runs, not when the list
  // of stages is built.
  const check = (when: string) => () => attempts.allows(when, refusal());
  if (force) console.log('[EmptyLandPlantGuide] force show');
  // The second check is there because a flower may have been planted, or a friend's garden opened,
  // while findTarget waited.
  return attempts.make({
    reason,
    interrupts: force,
    stages: force ? [findTarget] : [check(reason), findTarget, check(`${reason}:pre_start`)],
    start() {
      console.log('[EmptyLandPlantGuide] start', { reason, force });
      // Copies the shared step, so that a fallback target doesn't stick to later runs.
      return GuideManager.start('empty_land_plant_guide', [{ ...step, targetKey }]);
    },
    // Each retry lengthens the reason: enter_scene becomes enter_scene:idle, and its last check
    // reports enter_scene:idle:pre_start.
    retry: () => tryShow(`${reason}:idle`, force),
  });
}

/**
 * Gives the first reason against showing the guide, or undefined when nothing stands in its way.
 * Growing and harvestable flowers both count as planted.
 */
function refusal(): string | undefined {
  if (dataCenter().gardenSceneMode.isVisitorMode) return 'visitor_mode';
  if (NewbieGuide.instance?.isGuideActive()) return 'newbie_guide_period';
  const { hasPlantedFlower, hasHarvestableFlower, hasFirstAvailableLand } = getPlotState();
  if (hasPlantedFlower || hasHarvestableFlower) return 'has_plant';
  return hasFirstAvailableLand ? undefined : 'no_purchased_land';
}
