import { Component } from '#engine/scene/Component';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { formatSignRewardYuan } from '#games/garden/social/signIn/SignMicTypes';

/** On the guide's button: promises what the sign-in popup then offers, which may differ from day to day. */
export class SignRewardLabel extends Component {
  override onLoad(): void {
    const next = dataCenter().signMic.days.find(({ signed }) => !signed);
    if (next?.rewardScore) write(this.node, 'Label', `签到得${formatSignRewardYuan(next.rewardScore)}`);
  }
}
