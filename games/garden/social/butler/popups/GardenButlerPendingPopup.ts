import type { Node } from '#engine/scene/Node';
import { ListView } from '#engine/view/ListView';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { enableButton } from '#framework/ui/kit/enableButton';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { ownerScene } from '#games/garden/social/butler/ButlerRounds';
import { type ButlerClaim, ButlerService } from '#games/garden/social/butler/ButlerService';
import {
  type ButlerPendingFlower,
  ButlerPendingState,
  type ButlerPendingSummary,
} from '#games/garden/social/butler/ButlerTypes';
import { showButler } from '#games/garden/social/butler/butlerArt';
import { ANY_FLOWER } from '#games/garden/ui/itemPictures';
import { t, writeTexts } from '#games/garden/ui/words';

export interface ButlerPendingOpenData {
  /** Null for nothing; without it, what the model holds is shown. */
  pending?: ButlerPendingSummary | null;
}

const { Empty, Ready, Confirming, Failed } = ButlerPendingState;

/** Shows what the butler harvested while the owner was away, and lets them claim it. */
export class GardenButlerPendingPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerPendingPopup';
  override closeOnMaskClick = false;
  override ignoresStrayTaps = true;
  override maskOpacity = 120;

  override onOpen(data: ButlerPendingOpenData = {}): Promise<void> {
    const { pending = dataCenter().butler.pending } = data;
    this._drawHarvest(pending);
    this._enter(pending ? Ready : Empty);
    this.onTap('ConfirmButton', () => pending && this._claim());
    return super.onOpen(data);
  }

  /** The claim goes on when the popup is closed meanwhile. */
  private async _claim(): Promise<void> {
    this._enter(Confirming);
    const sentAt = performance.now();
    const claim = await ButlerService.confirmPending();
    if (claim) applyClaim(claim, sentAt);
    if (this.isClosing) return;
    if (claim) this.closeSelf();
    else this._enter(Failed);
  }

  private _enter(state: ButlerPendingState): void {
    const key = state === Failed ? 'daduzaru_butler_pending_retry' : 'daduzaru_butler_pending_confirm';
    write(this.node, 'Content/ConfirmButton/Label', t(key));
    enableButton(this.node, 'ConfirmButton', state === Ready || state === Failed);
    setShown(this.node, 'RetryTip', state === Failed);
  }

  private _drawHarvest(pending: ButlerPendingSummary | null): void {
    const { hostTimes = 0, expBase = 0, expBonus = 0, flowers = [] } = pending ?? {};
    const { level, levelName = '' } = dataCenter().butler.info ?? {};
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_butler_pending_title',
      DescLabel: 'daduzaru_butler_pending_desc',
      ExpTitleLabel: 'daduzaru_butler_pending_exp_title',
      ExpHintLabel: 'daduzaru_butler_pending_exp_hint',
      RetryTip: 'daduzaru_butler_pending_retry_tip',
    });
    showButler(this.node, level);
    setShown(this.node, 'LevelBadge', levelName !== '');
    write(this.node, 'Content/LevelBadge/Label', levelName);
    write(this.node, 'HostTimesLabel', t('daduzaru_butler_pending_host_times', { count: hostTimes }));
    write(this.node, 'ExpBaseLabel', t('daduzaru_butler_pending_exp_base', { exp: expBase }));
    write(this.node, 'ExpBonusLabel', t('daduzaru_butler_pending_exp_bonus', { exp: expBonus }));
    setShown(this.node, 'EmptyBasket', flowers.length === 0);
    const list = componentIn(this.node, 'FlowerList', ListView);
    // A single row stands in the middle.
    if (flowers.length <= list.columns) list.padding = [(list.node.height - list.cell[1]) / 2, 0];
    list.show = (item, index) => drawFlower(item, flowers[index]!);
    list.fill(flowers.length);
  }
}

function drawFlower(item: Node, { name, count, iconUrl }: ButlerPendingFlower): void {
  write(item, 'NameLabel', name);
  write(item, 'CountLabel', `x${count}`);
  void showPicture(item.find('Icon'), iconUrl, iconUrl, ANY_FLOWER);
}

function applyClaim({ exp_total, level_up }: ButlerClaim, sentAt: number): void {
  const { garden } = dataCenter();
  if (!garden.mayHoldExp(sentAt, level_up)) {
    ownerScene()?.getTopHudCtrl()?.applyExpGained(exp_total, level_up);
    garden.applyExpGained(exp_total, level_up);
  }
  if (level_up) PopupQueue.enqueue('GardenBuildingLevelUpPopup', { level_up, source: 'butler_pending' });
  // The answer doesn't tell what else changed, such as the coins of a new level.
  void GardenInfoRefreshService.requestRefresh('butler:pendingConfirmed');
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenButlerPendingPopup: GardenButlerPendingPopup;
  }
}
