/*
 * Draws a capsule with an icon and a text below a seat, green with a tick when ready and red with
 * a ring when not. The constructor adds it hidden; `render` then switches its visibility and
 * redraws it only when the readiness differs from what was last drawn.
 */
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';

const READY = { fill: ['#66bb6a', '#2e7d32'], border: '#81c784', text: '已准备', textX: 17 };
const WAITING = { fill: ['#ef5350', '#c62828'], border: '#e57373', text: '未准备', textX: 11 };

const spec: NodeSpec = {
  name: 'ReadyBadge',
  y: -164,
  size: [162, 52],
  active: false,
  with: [Graphics],
  children: [
    { name: 'ReadyIcon', x: -35, size: [24, 24], with: [Graphics] },
    { name: 'ReadyText', label: { fontSize: 20, lineHeight: 26, bold: true } },
  ],
};

/** The capsule below a player's seat that says whether they are ready. */
export class MicReadyBadge {
  private readonly _node: Node;
  /**
   * Null until the first drawing, so that "not ready" is drawn too when it comes first.
   */
  private _drawnReady: boolean | null = null;

  constructor(seat: Node) {
    this._node = seat.addChild(build(spec));
  }

  render(visible: boolean, ready: boolean): void {
    const node = this._node;
    node.active = visible;
    // A hidden badge keeps its old drawing and can reappear with it if the readiness is still the
    // same.
    if (!visible || ready === this._drawnReady) return;
    this._drawnReady = ready;
    const { fill, border, text, textX } = ready ? READY : WAITING;
    // The old shapes are cleared first, or the new ones would be added on top. 26 is half the
    // height of 52, which makes the ends round.
    node.ensure(Graphics).clear().box(26).fill(fill, 128).stroke(border, 1.3);
    componentIn(node, 'ReadyText', Label).set({ text }).node.x = textX;
    const icon = componentIn(node, 'ReadyIcon', Graphics).clear();
    if (ready) icon.circle(0, 0, 10).line(-4, 0, -1, -3, 5, 3).stroke('#ffffff', 1.95);
    else icon.circle(0, 0, 5).stroke('#cccccc', 2);
  }
}
