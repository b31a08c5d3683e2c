/*
 * Slides the banner in from the right, holds it and slides it out to the left, 3.34 seconds in
 * all. A new call cuts off the one that is running.
 */
import { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';
import { write } from '#framework/ui/write';
import type { MineTier } from '#games/mining/match/MiningChallengePolicy';

const SHOWN_SECONDS = 3;

/** The banner that slides through when the score opens a better mine. */
export class StackMineTierToastView extends Component {
  private _homeX: number | null = null;

  show(tier: MineTier): void {
    const { node } = this;
    // Must come before reading `node.x`: it stops the old tweens and puts the node back home, even
    // in the middle of a slide.
    this.hide();
    const homeX = node.x;
    write(node, 'Title', `恭喜进入${tier.name}`);
    node.x = homeX + 640;
    node.active = true;
    void this.tween(node).to(0.2, { opacity: 255 }).run();
    void this.tween(node)
      .to(0.5, { x: homeX }, 'cubicOut')
      .delay(SHOWN_SECONDS - 0.5)
      .to(0.34, { x: homeX - 300, opacity: 0 }, 'quadIn')
      .call(() => this.hide())
      .run();
  }

  hide(): void {
    const { node } = this;
    stopTweens(node);
    this._homeX ??= node.x;
    node.x = this._homeX;
    node.opacity = 0;
    node.active = false;
  }
}
