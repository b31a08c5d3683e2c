/*
 * Shows the stove that suits a seat's kind and moves its two puffs of steam while it is lit. The
 * owner calls show whenever the seat or its cooking changes, and update then works out each puff
 * from one running age.
 */
import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import type { MicCookKind } from '#games/restaurant/mic/MicCookType';
import { STOVE_DROP } from './floorPlans.art';

const RISE_SECONDS = 1.8;

/** The stove in front of a cook, which is lit and steams while an order is on it. */
export class MapStoveView extends Component {
  /**
   * Counted in rises, not seconds: it grows by 1 in 1.8 seconds, and only its fraction matters.
   */
  private _age = 0;

  show(kind: MicCookKind | null, isLit: boolean): void {
    this.node.active = kind !== null && kind !== 'hang';
    if (!this.node.active) return;
    void setPicture(this.node, `restaurant/map/stove_${kind}${isLit ? '_lit' : ''}`);
    this.enabled = isLit;
    nodeIn(this.node, 'Steam')!.active = isLit;
  }

  override update(seconds: number): void {
    this._age += seconds / RISE_SECONDS;
    // Neighbours don't puff in step.
    const lead = Math.abs(this.node.parent?.x ?? 0) / 170;
    this.node.child('Steam')?.children.forEach((puff, i) => {
      // The two puffs are half a rise apart. Opacity is 0 at both ends of a rise, which hides the
      // jump from y 34 back to 0; halfway a puff is at y 17, scale 0.9 and opacity 235.
      const age = (this._age + lead + i / 2) % 1;
      puff.y = 34 * age;
      puff.scale = 0.6 + 0.6 * age;
      puff.opacity = 235 * Math.sin(Math.PI * age);
    });
  }
}

const puff = (x: number): NodeSpec => ({ name: 'Puff', x, sprite: 'restaurant/map/steam' });

export const mapStove: NodeSpec = {
  name: 'Stove',
  y: -STOVE_DROP,
  size: [104, 96],
  active: false,
  with: [MapStoveView],
  children: [{ name: 'Steam', y: 16, active: false, children: [puff(-26), puff(26)] }],
};
