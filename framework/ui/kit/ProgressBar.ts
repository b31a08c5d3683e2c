import { Component } from '#engine/scene/Component';
import { component, type NodeSpec } from '#engine/view/build';
import { clamp } from '#framework/core/helpers/numbers';
import type { Place, ToneName } from './specs';

/** A bar that fills its node's width from the left. `share` can be tweened. */
export class ProgressBar extends Component {
  /** The child that is stretched. */
  fillName = 'ProgressFill';

  private _share = 0;

  /** From 0 to 1. What is no number, such as 0 / 0, counts as 0. */
  get share(): number {
    return this._share;
  }

  set share(share: number) {
    this._share = clamp(share || 0, 0, 1);
    const fill = this.node.child(this.fillName);
    if (fill) fill.width = this.node.width * this._share;
  }

  /** Shows so many of a total; empty if there is no total. */
  show(done: number, total: number): void {
    this.share = total > 0 ? done / total : 0;
  }
}

interface ProgressLook extends Partial<NodeSpec> {
  tone?: ToneName;
  fillName?: string;
  /** How far the groove shows around the full bar. */
  rim?: number;
}

/** An empty `ProgressBar` in its groove. The place is that of the full bar; `children` lie on top. */
export function progressBar(name: string, [x, y, width, height]: Place, look: ProgressLook = {}): NodeSpec {
  const { tone = 'green', fillName = 'ProgressFill', rim = 4, children = [], ...more } = look;
  return {
    name,
    x,
    y,
    size: [width, height],
    with: [component(ProgressBar, { fillName })],
    ...more,
    children: [
      { name: 'Groove', size: [width + 2 * rim, height + 2 * rim], sprite: 'common/bar' },
      { name: fillName, x: -width / 2, anchor: [0, 0.5], size: [0, height], sprite: `common/bar_${tone}` },
      ...children,
    ],
  };
}
