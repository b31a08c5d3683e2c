import { Component } from '#engine/scene/Component';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import { UILayer } from '#framework/ui/UILayer';
import { dataCenter } from '#games/fishing/models';
import { pullTip } from './tips.prefab';

let tip: FishingReelPullTip | null;
eachProgram(() => {
  tip = null;
});

/** The prompt that asks the reeler to pull. There is one at most, and the model tells the pond of it. */
export class FishingReelPullTip extends Component {
  static show(): void {
    if (tip?.isValid) return;
    const node = App.instance.uiManager.getLayerRoot(UILayer.Dialog).addChild(build(pullTip));
    tip = node.addComponent(FishingReelPullTip);
  }

  static hide(): void {
    if (tip?.isValid) tip.node.destroy();
    else dataCenter().fishing.emitPullTip(false);
  }

  override onLoad(): void {
    const { fishing } = dataCenter();
    void this.tween(this.node).to(0.18, { opacity: 255 }).run();
    fishing.emitPullTip(true);
    this.atEnd(() => fishing.emitPullTip(false));
  }
}
