import { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import type { FishingAction } from '#games/fishing/core/FishingHitLogic';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';

const LOOKS = {
  cast: { picture: FishingUiPaths.hudTurnTipCast, action: '开始抛竿' },
  reel: { picture: FishingUiPaths.hudTurnTipReel, action: '开始拉杆' },
};

/** The banner that says whose turn begins. It takes no touches. */
export class FishingTurnTip extends Component {
  get playing(): boolean {
    return this.node.active;
  }

  /** Settles when the banner has gone, or is cut short by a newer one, by `stop` or by its end. */
  play(kind: FishingAction, nickname: string, avatarUrl: string): Promise<void> {
    const { node } = this;
    const name = nickname.trim() || '玩家';
    stopTweens(node);
    Object.assign(node, { active: true, opacity: 0, scale: 0.86 });
    void setPicture(nodeIn(node, 'Bg'), LOOKS[kind].picture);
    write(node, 'NickLabel', name);
    write(node, 'ActionLabel', LOOKS[kind].action);
    void componentIn(node, 'Avatar', RoundAvatar).show(avatarUrl, name);
    void this.tween(node)
      .to(0.24, { scale: 1 }, 'backOut')
      .delay(1.94)
      .to(0.35, { scale: 0.94 }, 'sineIn')
      .run();
    return this.tween(node)
      .to(0.18, { opacity: 255 })
      .delay(2)
      .to(0.35, { opacity: 0 })
      .call(() => this.stop())
      .run();
  }

  stop(): void {
    stopTweens(this.node);
    this.node.active = false;
  }
}
