import { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { eachProgram } from '#framework/core/program';

/** Seconds that pass without the sign, which would only flicker for a shorter wait. */
const PATIENCE = 1;
/** Seconds in which each dot lights up once. */
const ROUND = 1.2;
const LIT = 0.3;
const DIM = 80;

/** Drawn without pictures, since those may be what the player waits for. */
const sign: NodeSpec = {
  name: 'WaitingSign',
  size: [124, 56],
  opacity: 0,
  graphics: (pen) => pen.box(28).fill('#241408', 190),
  children: [-26, 0, 26].map((x) => ({
    name: 'Dot',
    x,
    opacity: DIM,
    graphics: (pen) => pen.circle(0, 0, 7).fill('#fff3d2'),
  })),
};

/** Three dots in the middle of its node while any of the awaited promises is late. They take no touches. */
class WaitingPlace extends Component {
  /** The promises that are late, each with whether the player still waits for it. */
  private readonly _late = new Map<Promise<unknown>, () => boolean>();
  private _sign: Node | null = null;

  await(work: Promise<unknown>, isAwaited: () => boolean): void {
    const stopTimer = this.after(PATIENCE, () => {
      this._late.set(work, isAwaited);
      this._sign ??= this._show();
    });
    const end = () => {
      stopTimer();
      this._forget(work);
    };
    work.then(end, end);
  }

  override update(): void {
    for (const [work, isAwaited] of this._late) if (!isAwaited()) this._forget(work);
  }

  private _forget(work: Promise<unknown>): void {
    this._late.delete(work);
    if (this._late.size > 0) return;
    this._sign?.destroy();
    this._sign = null;
  }

  private _show(): Node {
    const node = this.node.addChild(build(sign));
    const look = node.addComponent(Component);
    void look.tween(node).to(0.25, { opacity: 255 }).run();
    for (const [i, dot] of node.children.entries()) {
      const before = i * LIT;
      const after = ROUND - before - 2 * LIT;
      const round = look.tween(dot).delay(before).to(LIT, { opacity: 255 }).to(LIT, { opacity: DIM });
      void round.delay(after).forever().run();
    }
    return node;
  }
}

let place: WaitingPlace | null;
eachProgram(() => {
  place = null;
});

/** Says in the middle of which node the sign is to stand. */
export function setupWaitingSign(screen: Node): void {
  place = screen.addChild(new Node('Waiting')).addComponent(WaitingPlace);
}

/**
 * Lets the player see that something is under way, from a second after this call until it settles, or until they wait
 * no longer: when the node from which they wait is gone or hidden, or the given function says so. The sign must not
 * stand over what came in its place. The UI manager calls it for each screen that it opens, and `onTap` at a second tap
 * on a button that is still at work.
 */
export function showWaitingSign(work: Promise<unknown>, from?: Node | (() => boolean)): void {
  place?.await(work, typeof from === 'function' ? from : () => from?.activeInHierarchy !== false);
}
