import { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';

/** A hand that points again and again at a pulsing light, for as long as its page shows. */
export class GuideHand extends Component {
  override onEnable(): void {
    const hand = this.node.child('Hand')!;
    const { x, y } = hand;
    void this.tween(hand)
      .to(0.45, { x: x + 18, y: y + 28 }, 'sineOut')
      .to(0.45, { x, y }, 'sineIn')
      .forever()
      .run();
    void this.tween(this.node.child('Light')!)
      .to(0.55, { scaleX: 1.28, scaleY: 1.28 }, 'sineOut')
      .to(0.55, { scaleX: 1, scaleY: 1 }, 'sineIn')
      .forever()
      .run();
  }

  override onDisable(): void {
    for (const part of this.node.children) stopTweens(part);
  }
}
