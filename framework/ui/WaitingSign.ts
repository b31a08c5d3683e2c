import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';

/** A shorter wait passes without the sign, which would only flicker. */
const PATIENCE = 1;
/** Seconds in which each dot lights up once. */
const ROUND = 1.2;
const LIT = 0.3;
const DIM = 80;
const DOTS = [-26, 0, 26];

/** Drawn without pictures, since those may be what the player waits for. */
const sign: NodeSpec = {
  name: 'WaitingSign',
  size: [124, 56],
  opacity: 0,
  graphics: (pen) => pen.box(28).fill('#241408', 150),
  children: DOTS.map((x) => ({
    name: 'Dot',
    x,
    opacity: DIM,
    graphics: (pen) => pen.circle(0, 0, 7).fill('#fff3d2'),
  })),
};

/** Shows three dots in the middle of its node while something keeps the player waiting. They take no touches. */
export class WaitingSign extends Component {
  private readonly _late = new Set<Promise<unknown>>();
  private _shown: Node | null = null;

  /** Comes when `work` has taken longer than a moment, and goes when it settles. */
  showDuring(work: Promise<unknown>): void {
    const stopTimer = this.after(PATIENCE, () => {
      this._late.add(work);
      this._shown ??= this._show();
    });
    const end = () => {
      stopTimer();
      if (!this._late.delete(work) || this._late.size > 0) return;
      this._shown?.destroy();
      this._shown = null;
    };
    work.then(end, end);
  }

  private _show(): Node {
    const node = this.node.addChild(build(sign));
    const look = node.addComponent(Component);
    void look.tween(node).to(0.25, { opacity: 255 }).run();
    for (const [i, dot] of node.children.entries()) {
      const before = i * LIT;
      const light = look.tween(dot).delay(before).to(LIT, { opacity: 255 }).to(LIT, { opacity: DIM });
      void light
        .delay(ROUND - before - 2 * LIT)
        .forever()
        .run();
    }
    return node;
  }
}
