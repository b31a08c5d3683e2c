import { Component } from '#engine/scene/Component';
import { GFM } from '#framework/core/GFM';
import { DADUZARU_GARDEN_TAB_VISIBLE_INTERNAL } from '#games/garden/hostEvents';
import { dataCenter } from '#games/garden/models';
import { GardenSceneModeEvents } from '#games/garden/scene/GardenSceneModeModel';
import { GardenTaskEvents } from '#games/garden/tasks/GardenTaskModel';
import { DaDuzaruNewbieGuideController } from './firstGeneration/DaDuzaruNewbieGuideController';
import { GuideManager } from './GuideManager';
import { getPlotState } from './GuidePlotState';
import { DaDuzaruNewbieGuideV2Controller } from './newbie/DaDuzaruNewbieGuideV2Controller';
import { EmptyLandPlantGuideController } from './oneStep/EmptyLandPlantGuideController';

/** The guides' part of the scene: gives them their cues from the models and the host, and ends them with it. */
export class GardenGuides extends Component {
  private _newbie!: DaDuzaruNewbieGuideV2Controller;
  private _hasStarted = false;

  override onLoad(): void {
    const { garden, gardenSceneMode, gardenTask } = dataCenter();
    this._newbie = new DaDuzaruNewbieGuideV2Controller(this);
    this.listen(garden, 'garden:newbieGiftboxUpdated', this._startAtHome);
    // Who started in a friend's garden comes home only after that load. A first garden is announced before its giftbox.
    this.listen(gardenSceneMode, GardenSceneModeEvents.ModeChanged, () =>
      this.nextFrame(() => this._startAtHome()),
    );
    this.listen(garden, 'garden:updated', this._onPlotsChanged);
    this.listen(garden, 'garden:plotUpdated', this._onPlotsChanged);
    this.listen(GFM.EventMgr, DADUZARU_GARDEN_TAB_VISIBLE_INTERNAL, this._onTabVisible);
    this.listen(gardenTask, GardenTaskEvents.CurrentUpdated, () =>
      DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('task1_claim'),
    );
    this.listen(gardenTask, GardenTaskEvents.RewardClaimed, () =>
      DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('flower_coin_reward_accept'),
    );
  }

  override onDestroy(): void {
    void GuideManager.stop();
  }

  /** Begins once, with the first home data in the player's own garden: it tells whether they are a newcomer. */
  private _startAtHome(): void {
    const { garden, gardenSceneMode } = dataCenter();
    if (this._hasStarted || gardenSceneMode.isVisitorMode || !garden.homeData) return;
    this._hasStarted = true;
    this._newbie.tryStart();
  }

  private _onPlotsChanged(): void {
    if (!this._newbie.isGuideActive()) return;
    // By then the plots are drawn.
    this.nextFrame(() => {
      if (getPlotState().hasHarvestableFlower)
        void this._newbie.tryShowByTrigger('harvest_flower', '地块刷新为成熟状态后检查收获引导');
      this._newbie.reviewSession();
    });
  }

  private _onTabVisible(): void {
    if (!dataCenter().gardenSceneMode.can('canShowOwnerAssets')) return;
    void this._newbie.tryShowWithdraw188ResidentOnGardenTabVisible();
    void EmptyLandPlantGuideController.tryShowOnGardenTabVisible();
  }
}
