import type { Component } from '#engine/scene/Component';
import { guarded } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { ownPlots } from '#games/garden/tasks/guides/GuidePlotState';
import type { GuideStep } from '#games/garden/tasks/guides/GuideStep';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { SignPavilionGuideController } from '#games/garden/tasks/guides/oneStep/SignPavilionGuideController';
import { installConsoleHooks } from './consoleHooks';
import {
  DaDuzaruNewbieGuideV2RealStateProvider,
  type GuideV2StateProvider,
} from './DaDuzaruNewbieGuideV2RealStateProvider';
import {
  DaDuzaruNewbieGuideV2SkinPaths,
  DaDuzaruNewbieGuideV2TargetKeys,
  GUIDE_V2_FADE_SEC,
  type GuideV2ProgressNode,
  type GuideV2StepId,
  GuideV2TrackStep,
  GuideV2TrackStepByClick,
  GuideV2TrackStepByShow,
} from './DaDuzaruNewbieGuideV2Types';
import { flyBuildRewards } from './flyBuildRewards';
import { GuideSession } from './GuideSession';
import { harvestPlant } from './harvestPlant';
import { log, track } from './newbieReports';
import { prepareStep } from './prepareStep';
import { completedCount, decideStep, reachedStep } from './stepDecisions';
import { STEP_STYLES, STEP_TIMEOUT_MS } from './stepLooks';
import { jumpWithdrawWithGuide } from './withdraw/jumpWithdrawWithGuide';
import { Withdraw188Hint } from './withdraw/Withdraw188Hint';

/**
 * Leads a newcomer from the first seed over harvest and first building to the withdrawal. Each step is a guide of its
 * own; between them a session keeps the garden dimmed, but only while a further step can still come.
 */
export class DaDuzaruNewbieGuideV2Controller extends NewbieGuide {
  private readonly _owner: Component;
  private readonly _provider: GuideV2StateProvider;
  private readonly _session = new GuideSession(App.instance.uiManager);
  private readonly _hint: Withdraw188Hint;
  /** The profile came with a newcomer's gift box. Others see only the reminder of the payout. */
  private _isNewcomer = false;
  /** When the guide's own build was sent; null while no answer to it is awaited. */
  private _buildSentAt: number | null = null;
  /** How many things are under way that may lead to a step, beside the guide that runs. */
  private _workCount = 0;
  /** Steps that were started at least once, whether they came to be shown or not. */
  private readonly _tried = new Set<GuideV2StepId>();

  /** It lasts as long as its owner. */
  constructor(owner: Component, provider = DaDuzaruNewbieGuideV2RealStateProvider) {
    super();
    this._owner = owner;
    this._provider = provider;
    this._hint = new Withdraw188Hint({
      isOver: () => provider.hasShown('withdraw_entry'),
      isWithdrawDue: () =>
        this.shouldSkipPostBuildPopups() || (this.isGuideActive() && provider.hasCompletedProgress('build')),
    });
    NewbieGuide.instance = this;
    installConsoleHooks(owner, {
      jumpTo: (stepId) => {
        this._isNewcomer = true;
        log('manualMockJump', { stepId });
        return this.tryShowByTrigger(stepId, 'console __daDuzaruGuideV2JumpTo', true);
      },
      showWithdraw188: () => {
        this._isNewcomer = false;
        log('manualMockJump');
        return this._hint.tryShowAgain();
      },
    });
    owner.atEnd(() => {
      if (NewbieGuide.instance === this) NewbieGuide.instance = null;
      this._session.end();
    });
  }

  tryStart(): void {
    this._isNewcomer = this._provider.hasGuideEntry();
    log('tryStart', { hasEntry: this._isNewcomer });
    if (this.isGuideActive()) this._keepSessionDuring(() => this._bootstrap());
    else log('tryStartSkipped');
    void this.tryShowWithdraw188Resident();
  }

  async tryShowByTrigger(stepId: GuideV2StepId, reason = '', force = false): Promise<void> {
    if (!this._owner.isValid) return;
    const decision = decideStep(stepId, this._provider);
    const shouldStart = force || (decision.canShow && this._isDue(stepId));
    log('triggerStep', { stepId, reason, force, decision, shouldStart });
    if (!shouldStart) return;
    if (GuideManager.isRunning()) {
      log('triggerStepDeferred', { stepId });
      GuideManager.onceIdle(() => this.tryShowByTrigger(stepId, reason || '当前引导结束后重试', force));
      return;
    }
    this._tried.add(stepId);
    await GuideManager.start(`daduzaru_newbie_v2_${stepId}`, [this._buildStep(stepId)]);
    this.reviewSession();
  }

  tryShowWithdraw188Resident(): Promise<void> {
    return this._hint.tryShow();
  }

  tryShowWithdraw188ResidentOnGardenTabVisible(): Promise<void> {
    return this._hint.tryShowAgain();
  }

  /** Once nothing is under way: goes on with the step that is due, waits for the flower, or frees the garden. */
  reviewSession(): void {
    if (!this._session.isActive) return;
    if (GuideManager.isRunning()) {
      GuideManager.onceIdle(() => this.reviewSession());
      return;
    }
    if (this._workCount > 0) return;
    const stepId = reachedStep(this._provider);
    const isOpen = this._isDue(stepId) && !this._tried.has(stepId);
    if (isOpen && decideStep(stepId, this._provider).canShow)
      void this.tryShowByTrigger(stepId, '继续未完成的引导');
    else if (!(isOpen && stepId === 'harvest_flower' && isFlowerRipening())) this._session.end();
  }

  // --- what the garden tells and asks

  override isGuideActive(): boolean {
    return this._isNewcomer && !this._provider.hasShown('withdraw_entry');
  }

  override holdsGarden(): boolean {
    return this._session.isActive;
  }

  override notifyPlantSeedClick(): void {
    track(GuideV2TrackStepByClick.plant_seed);
  }

  override notifyPlantSeedSuccess(): void {
    if (this._isNewcomer) this._complete('plant');
  }

  override notifyHarvestSuccess(): void {
    if (!this._isNewcomer) return;
    this._complete('harvest');
    void this.tryShowByTrigger('fountain_build', '收获成功后进入喷泉建造引导');
  }

  override beginAwaitingBuildResult(): void {
    if (this._buildSentAt === null) track(GuideV2TrackStep.buildClick);
    this._buildSentAt ??= performance.now();
  }

  override cancelAwaitingBuildResult(): void {
    this._buildSentAt = null;
  }

  override shouldSkipPostBuildPopups(): boolean {
    return this._buildSentAt !== null;
  }

  override notifyBuildSuccess(categoryId: number, reply: unknown): void {
    const sentAt = this._buildSentAt;
    if (sentAt === null) return;
    this._buildSentAt = null;
    this._complete('build');
    this._session.hideProgress();
    this._keepSessionDuring(async () => {
      await flyBuildRewards({ categoryId, reply, sentAt }, await this._session.begin());
      await this.tryShowByTrigger('withdraw_entry', '建造成功红包飞入后进入提现引导');
    });
  }

  // --- the steps

  private async _bootstrap(): Promise<void> {
    await this._session.begin();
    if (!this._isDue('plant_seed') || !this._provider.getPlotState().hasFirstAvailableLand)
      return log('bootstrapSkipped');
    await GuideTargetRegistry.waitFor(DaDuzaruNewbieGuideV2TargetKeys.plant_seed, STEP_TIMEOUT_MS);
    // The scene puts the map in its place when it has drawn the plots.
    await this._owner.wait(0);
    await this.tryShowByTrigger('plant_seed', '进园后自动进入种植引导');
  }

  private _isDue(stepId: GuideV2StepId): boolean {
    if (!this._isNewcomer || dataCenter().gardenSceneMode.isVisitorMode) return false;
    return stepId === reachedStep(this._provider) && !this._provider.hasShown(stepId);
  }

  private _buildStep(stepId: GuideV2StepId): GuideStep {
    const session = this._session;
    return {
      id: stepId,
      targetKey: DaDuzaruNewbieGuideV2TargetKeys[stepId],
      skinPrefabPath: DaDuzaruNewbieGuideV2SkinPaths[stepId],
      style: STEP_STYLES[stepId],
      timeoutMs: STEP_TIMEOUT_MS,
      // The panels move on themselves, when they have something to send.
      advanceOn: stepId === 'plant_seed' || stepId === 'fountain_build' ? 'manual' : 'targetClick',
      clickAnywhere: true,
      overlayFadeSec: GUIDE_V2_FADE_SEC,
      onBeforeShow: async () => {
        await session.begin();
        const panel = await prepareStep(stepId, session);
        if (panel) this._keepSessionDuring(() => panel.whenClosing());
      },
      onShow: () => {
        this._provider.markShown(stepId);
        track(GuideV2TrackStepByShow[stepId]);
        log('shown', { stepId });
        return stepId !== 'withdraw_entry' && session.showProgress(completedCount(this._provider));
      },
      onOverlayVisible: (isVisible) => session.onOverlayVisible(isVisible),
      onTargetClick: (target) => this._onTap(stepId, target),
      onAfterHide: () => {
        // From the harvest on the steps follow each other at once, and the bar would only flicker.
        if (reachedStep(this._provider) !== 'fountain_build') session.hideProgress();
      },
    };
  }

  private _onTap(stepId: GuideV2StepId, target: Node): unknown {
    if (stepId === 'plant_seed') return this._session.plantPanel?.triggerPlantFromGuide();
    if (stepId === 'fountain_build') return this._session.buildCard?.triggerConfirmFromGuide();
    track(GuideV2TrackStepByClick[stepId]);
    if (stepId === 'harvest_flower') return this._keepSessionDuring(() => harvestPlant(target));
    jumpWithdrawWithGuide();
    SignPavilionGuideController.tryShowAfterNewbieWithdraw(1000);
    return this._session.end();
  }

  private _complete(node: GuideV2ProgressNode): void {
    this._provider.markProgressCompleted(node);
    this._session.refreshProgress(completedCount(this._provider));
    log(`${node}Success`);
  }

  private _keepSessionDuring(work: () => Promise<unknown>): void {
    this._workCount++;
    const done = () => {
      this._workCount--;
      this.reviewSession();
    };
    guarded(
      () => work().finally(done),
      () => 'The newbie guide',
    );
  }
}

/** A flower without a time would never ripen on this device. */
function isFlowerRipening(): boolean {
  return ownPlots().some(({ status, matureAt }) => status === GardenPlotStatus.Planted && matureAt);
}
