/*
 * Pops up the points of a drop as a plus sign and up to three digit pictures, lets them float up
 * 90 and hides them. A new gain cuts off the last one and starts again from the same place unless
 * given another.
 */
import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { stopTweens } from '#engine/tween/tweens';
import { clamp } from '#framework/core/helpers/numbers';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';

export const DELTA_DIGITS = ['Digit0', 'Digit1', 'Digit2'];
const PITCH = 72;

/** The points of a drop, which pop up beside the tower and float away. */
export class StackScoreDeltaView extends Component {
  /**
   * Kept apart from the node's position, which ends up higher after each float.
   */
  private _home: Point | null = null;

  /** A position becomes the place of all later ones too. */
  play(delta: number, position: Point | null = null): void {
    const { node } = this;
    this.hide();
    this._home = position ?? this._home ?? { x: node.x, y: node.y };
    // Rounds and limits to what three digits can show: 0 becomes 1 and 1234 becomes 999. NaN and
    // infinities also count as 1.
    this._compose(String(Number.isFinite(delta) ? clamp(Math.round(delta), 1, 999) : 1));
    node.setPosition(this._home.x, this._home.y);
    node.scale = 0.55;
    node.active = true;
    void this.tween(node).to(0.1, { opacity: 255 }).delay(0.3825).to(0.4675, { opacity: 0 }).run();
    void this.tween(node).to(0.12, { scale: 1 }, 'backOut').run();
    void this.tween(node)
      .delay(0.05)
      .to(0.85, { y: node.y + 90 }, 'quadOut')
      .call(() => this.hide())
      .run();
  }

  hide(): void {
    stopTweens(this.node);
    this.node.opacity = 0;
    this.node.active = false;
  }

  /**
   * The size is set first, because `left` is read from the resulting box. Two digits make it 216
   * wide, with the plus at 36 from the left edge and the digits at 100 and 172.
   */
  private _compose(digits: string): void {
    this.node.setSize(PITCH * (1 + digits.length), 96);
    const left = this.node.box.x;
    nodeIn(this.node, 'Plus')!.x = left + 36;
    DELTA_DIGITS.forEach((name, i) => {
      const node = nodeIn(this.node, name)!;
      node.active = i < digits.length;
      node.x = left + 100 + PITCH * i;
      if (node.active) void setPicture(node, MiningUiPaths.stack.scoreDigitPrefix + digits[i]);
    });
  }
}
