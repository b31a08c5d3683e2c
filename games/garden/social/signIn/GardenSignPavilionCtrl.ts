/*
 * Decides what the pavilion on the map shows and what a tap on it does. Changes of the sign-in
 * data, the garden or the scene mode lead to the same refresh, which sets the badge and whether
 * the button can be pressed. A tap opens the sign-in popup while there are days in the list, and
 * otherwise tells that they are done. After a failed load it first asks the server again.
 */
import { Component } from '#engine/scene/Component';
import { Button } from '#engine/view/Button';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { Toast } from '#framework/ui/Toast';
import { dataCenter } from '#games/garden/models';
import { GardenSceneModeEvents } from '#games/garden/scene/GardenSceneModeModel';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { t } from '#games/garden/ui/words';
import { SignMicEvents } from './SignMicModel';
import { SignMicService } from './SignMicService';

/**
 * Worked out anew at each call, since the mode changes as the player goes visiting.
 */
const isFemaleOwner = () => !dataCenter().gardenSceneMode.isVisitorMode && ApiConfig.sex === 1;
const hasDaysLeft = () => dataCenter().signMic.days.length > 0;

/** The pavilion at which a female owner signs in. For everybody else it only stands there. */
export class GardenSignPavilionCtrl extends Component {
  static instance: GardenSignPavilionCtrl | null = null;

  override onLoad(): void {
    GardenSignPavilionCtrl.instance = this;
    this.node.ensure(GuideTarget).setTargetKey('map.signPavilion');
    onTap(this, this.node, () => this._onClick());
    this.listen(dataCenter().signMic, SignMicEvents.Updated, this.refresh);
    // Each load of the garden has asked the host anew who plays.
    this.listen(dataCenter().garden, 'garden:updated', this.refresh);
    this.listen(dataCenter().gardenSceneMode, GardenSceneModeEvents.ModeChanged, this.refresh);
    this.refresh();
  }

  override onDestroy(): void {
    // A newer pavilion may have taken the place already, and must keep it.
    if (GardenSignPavilionCtrl.instance === this) GardenSignPavilionCtrl.instance = null;
  }

  refresh(): void {
    setShown(this.node, 'SignBadge', isFemaleOwner() && hasDaysLeft());
    this.node.ensure(Button).interactable = isFemaleOwner();
  }

  private async _onClick(): Promise<void> {
    const isStillThere = App.instance.uiManager.watchFront();
    // After a failed load nobody knows whether the days are done.
    if (isFemaleOwner() && SignMicService.hasLoadFailed) await SignMicService.loadInfo();
    // Everything is checked again because the load takes time: the pavilion may be gone, the
    // player may be visiting by now, or the load may have failed once more.
    if (!this.isValid || !isStillThere() || !isFemaleOwner() || SignMicService.hasLoadFailed) return;
    if (hasDaysLeft()) await App.instance.uiManager.open('GardenSignInPopup');
    else Toast.showOnce(t('daduzaru_sign_pavilion_completed_tip'));
  }
}
