import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import type { ScreenName } from '#framework/ui/screens';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { SpeedupPropId } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { DaDuzaruNewbieGuideMock, DaDuzaruNewbieGuideMockStateProvider } from './DaDuzaruNewbieGuideMock';
import { DaDuzaruNewbieGuideStateProvider } from './DaDuzaruNewbieGuideStateProvider';
import { DaDuzaruNewbieGuideStorage } from './DaDuzaruNewbieGuideStorage';
import {
  DaDuzaruNewbieGuideSteps,
  DaDuzaruNewbieGuideTargetKeys,
  type NewbieStepId,
} from './DaDuzaruNewbieGuideTypes';
import { newbieStep } from './newbieSteps';

/** These would hide a target that lies in the garden itself. */
const COVERING_POPUPS: readonly ScreenName[] = [
  'GardenNewbieGiftPopup',
  'GardenTaskRewardPopup',
  'GardenBuildingExchangePopup',
  'GardenBuildingBuildSuccessPopup',
  'GardenBuildingLevelUpPopup',
  'GardenBuildingGrowthDirectionV2Popup',
  'GardenGrowthDirectionInfoPopup',
  'GardenPlantFlowerSelectPopup',
  'GardenPlantDetailPopup',
];

/**
 * The first-generation newbie guide, sixteen steps through the garden's own popups. Nothing creates it, so `instance`
 * is null and what screens offer it has no effect; newcomers get the guide in `../newbie`.
 */
export class DaDuzaruNewbieGuideController {
  static instance: DaDuzaruNewbieGuideController | null;

  private readonly _provider: DaDuzaruNewbieGuideStateProvider;
  private _isEnabled = false;
  private _isStarting = false;
  private _hasPendingTrigger = false;

  constructor(
    provider = DaDuzaruNewbieGuideMock.enabled
      ? new DaDuzaruNewbieGuideMockStateProvider()
      : new DaDuzaruNewbieGuideStateProvider(),
  ) {
    this._provider = provider;
    DaDuzaruNewbieGuideController.instance = this;
  }

  async tryStart(): Promise<void> {
    this._isEnabled = Boolean(this._provider.getNewbieGiftbox());
    const { enabled, firstStep } = DaDuzaruNewbieGuideMock;
    if (enabled) {
      DaDuzaruNewbieGuideMock.installDebugHooks();
      DaDuzaruNewbieGuideMock.prepareStep(firstStep);
    }
    await this.tryShowByTrigger(enabled ? firstStep : 'newbie_gift_accept');
  }

  async tryShowNext(): Promise<void> {
    const next = DaDuzaruNewbieGuideSteps.find((stepId) => this._isDue(stepId));
    if (next) await this.tryShowByTrigger(next);
  }

  async tryShowByTrigger(stepId: NewbieStepId, reason = '', force = false): Promise<void> {
    if (this._isStarting || !(force || this._isDue(stepId))) return;
    if (GuideManager.isRunning()) return this._defer(() => this.tryShowByTrigger(stepId, reason, force));
    console.log('[NewbieGuide] triggerStep', { stepId, reason, force });
    this._isStarting = true;
    const step = { ...newbieStep(stepId), onBeforeShow: () => this._prepare(stepId) };
    await GuideManager.start(`daduzaru_newbie_${stepId}`, [step]);
    this._isStarting = false;
  }

  private _defer(trigger: () => unknown): void {
    if (this._hasPendingTrigger) return;
    this._hasPendingTrigger = true;
    GuideManager.onceIdle(() => {
      this._hasPendingTrigger = false;
      return trigger();
    });
  }

  private async _prepare(stepId: NewbieStepId): Promise<void> {
    const { uiManager } = App.instance;
    if (stepId === 'newbie_gift_accept') {
      const gift = await uiManager.open('GardenNewbieGiftPopup', {
        newbieGiftbox: this._provider.getNewbieGiftbox(),
      });
      // Its button has no place to point at until it has popped in.
      await gift.wait(0.35);
    }
    if (DaDuzaruNewbieGuideTargetKeys[stepId].startsWith('popup.')) return;
    const covering = COVERING_POPUPS.flatMap((name) => uiManager.getUI(name) ?? []);
    await Promise.all(covering.map((screen) => screen.isClosing || uiManager.close(screen)));
  }

  private _isDue(stepId: NewbieStepId): boolean {
    return this._isEnabled && !DaDuzaruNewbieGuideStorage.has(stepId) && this._canShow(stepId);
  }

  private _canShow(stepId: NewbieStepId): boolean {
    const plots = this._provider.getPlotState();
    const hasTarget = GuideTargetRegistry.get(DaDuzaruNewbieGuideTargetKeys[stepId]) !== null;
    switch (stepId) {
      case 'newbie_gift_accept':
        return hasTarget || Boolean(this._provider.getNewbieGiftbox());
      case 'land_click':
        return plots.hasFirstAvailableLand;
      case 'task1_claim':
        return hasTarget && this._provider.getCurrentTask()?.status === 'finished';
      case 'planted_flower_click':
        return plots.hasPlantedFlower;
      case 'use_speed_card':
        return hasTarget && fiveMinuteCards() > 0;
      case 'harvest_flower':
        return plots.hasHarvestableFlower;
      case 'build_entry':
        return hasTarget && dataCenter().gardenSceneMode.can('canBuild');
      case 'growth_direction_confirm':
        return hasTarget && GardenContext.growthDirection === 0;
      case 'enter_garden':
        return hasTarget && !GuideTargetRegistry.get('popup.growthDirectionInfo.confirmButton');
      default:
        return hasTarget;
    }
  }
}

function fiveMinuteCards(): number {
  const popup = App.instance.uiManager.getUI('GardenPlantDetailPopup');
  return popup?.getSpeedPropCount(SpeedupPropId.Min5) ?? 0;
}

eachProgram(() => {
  DaDuzaruNewbieGuideController.instance = null;
});
