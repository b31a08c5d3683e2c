import { Component } from '#engine/scene/Component';
import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import { BaseUI } from '#framework/ui/BaseUI';
import { UILayer } from '#framework/ui/UILayer';
import { write } from '#framework/ui/write';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import type { FishingInviteWaitInfo } from '#games/fishing/core/FishingTypes';
import { dataCenter } from '#games/fishing/models';
import { Overlay } from '#games/fishing/ui/Overlay';

export const INVITE_WAIT_PREFAB = 'prefab/fishing/FishingInviteWait';

let overlay: Overlay;
eachProgram(() => {
  overlay = new Overlay(INVITE_WAIT_PREFAB);
});

/** The banner that counts down while the room waits for an invited member. */
export class FishingInviteWait extends Component {
  static sync({ inviteWait, phase }: FishingModel): void {
    const isWanted = inviteWait && (phase === FishingPhase.Idle || phase === FishingPhase.Ready);
    if (!isWanted) overlay.hide();
    else if (!overlay.isWanted) void overlay.show();
  }

  static hide(): void {
    overlay.hide();
  }

  override update(): void {
    // It would lie across what is read there, such as the last match's settlement.
    const popups = App.instance.uiManager.getLayerRoot(UILayer.Popup).children;
    this.node.opacity = popups.some((node) => node.getComponent(BaseUI)) ? 0 : 255;
    const { inviteWait } = dataCenter().fishing;
    if (inviteWait) write(this.node, 'Text', describeWait(inviteWait));
  }
}

function describeWait({ nickname, remainingMs, receivedAt }: FishingInviteWaitInfo): string {
  const left = remainingMs - (performance.now() - receivedAt);
  // "0s" gets its second too.
  if (left <= -1000) return `别着急，@${nickname} 还没到达，正在推荐其他钓友`;
  return `正在等待@ ${nickname}到来，${Math.max(0, Math.ceil(left / 1000))}s`;
}
