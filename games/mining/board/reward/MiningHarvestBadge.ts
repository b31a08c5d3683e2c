import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { toCount } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { mine } from '#games/mining/ui/specs';

/** The pill at a miner that tells the coins of this round. */
export class MiningHarvestBadge extends Component {
  override onLoad(): void {
    this._layOut();
  }

  setCoin(value: number): void {
    const label = componentIn(this.node, 'Value', Label);
    const text = String(toCount(value));
    if (text === label.text) return;
    label.text = text;
    this._layOut();
  }

  /** Title and number stand side by side, together in the middle. A long number is squeezed. */
  private _layOut(): void {
    const value = this.node.child('Value')!;
    const width = Math.min(84, value.width);
    value.scale = width / value.width;
    this.node.child('Title')!.x = -(width + 4) / 2;
  }
}

export const harvestBadge = (x: number, y: number): NodeSpec => ({
  name: 'HarvestBadge',
  x,
  y,
  sprite: 'mining/board/badge',
  with: [MiningHarvestBadge],
  children: [
    { name: 'Title', label: { text: '本局收获', fontSize: 20 } },
    { name: 'Value', x: 42, label: { text: '0', fontSize: 23, bold: true, color: mine.lamp } },
  ],
});
