import { Component } from '#engine/scene/Component';
import { Button } from '#engine/view/Button';
import { App } from '#framework/core/App';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { dataCenter } from '#games/garden/models';
import { GardenSceneModeEvents } from '#games/garden/scene/GardenSceneModeModel';
import { t } from '#games/garden/ui/words';
import { SignMicEvents } from './SignMicModel';
import { formatMicRewardFenToYuan, MIC_REWARD_FULL_MINS } from './SignMicTypes';

/** The pavilion that tells the owner what time on the mic can still bring today: money first, then a fishing ticket. */
export class GardenMicPavilionCtrl extends Component {
  static instance: GardenMicPavilionCtrl | null = null;

  override onLoad(): void {
    GardenMicPavilionCtrl.instance = this;
    const { signMic, gardenSceneMode } = dataCenter();
    onTap(
      this,
      this.node,
      () => gardenSceneMode.isOwnerMode && App.instance.uiManager.open('GardenMicRewardPopup'),
    );
    // The bubbles reach out over the pavilion.
    for (const bubble of ['MicRedPacketTip', 'MicFishingTip'])
      onTap(this, this.node.child(bubble), () => this.node.emit('click'));
    this.listen(signMic, SignMicEvents.Updated, this.refresh);
    this.listen(gardenSceneMode, GardenSceneModeEvents.ModeChanged, this.refresh);
    this.refresh();
  }

  override onDestroy(): void {
    if (GardenMicPavilionCtrl.instance === this) GardenMicPavilionCtrl.instance = null;
  }

  refresh(): void {
    const { signMic, gardenSceneMode } = dataCenter();
    const data = gardenSceneMode.isOwnerMode ? signMic.data : null;
    const today = data?.micRewardDailyList.find(({ isToday }) => isToday);
    const hasMoneyLeft = today !== undefined && today.liveMins < MIC_REWARD_FULL_MINS;
    const { fishingTicketNeedMins: need = 0, fishingTicketLiveMins: live = 0 } = data ?? {};
    this.node.ensure(Button).interactable = gardenSceneMode.isOwnerMode;
    setShown(this.node, 'MicRedPacketTip', hasMoneyLeft);
    setShown(this.node, 'MicFishingTip', !hasMoneyLeft && need > 0 && live < need);
    if (!data || !today) return;
    const amount = formatMicRewardFenToYuan(data.micDailyTotalReward - today.claimedReward);
    writeMarkup(this.node, 'TipLabel', t('daduzaru_mic_pavilion_redpacket_tip_rich', { amount }));
  }
}
