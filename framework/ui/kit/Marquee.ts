import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import type { NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { type Look, type Place, words } from './specs';

/** Time to read the beginning. */
const PAUSE_SECONDS = 0.8;
/** In units a second. The first way out takes it easier. */
const SPEED = 60;
const FIRST_SPEED = 30;

/** Lets its node's label, anchored at the left, run through the parent's box when it is too long for it. */
export class Marquee extends Component {
  private _motion: Tween<Node> | null = null;

  /** The text that it already shows keeps running. */
  show(text: string): void {
    const { node } = this;
    const label = node.ensure(Label);
    if (!node.parent || label.text === text) return;
    const { x: left, width: room } = node.parent.box;
    this._motion?.stop();
    label.text = text;
    node.x = left;
    if (node.width <= room) return;

    const gone = { x: left - node.width };
    const comeRound = () => {
      const round = this.tween(node).call(() => node.setPosition(left + room, node.y));
      this._run(round.to(Math.max(1, (room + node.width) / SPEED), gone).forever());
    };
    const seconds = Math.max(1, node.width / FIRST_SPEED);
    this._run(this.tween(node).delay(PAUSE_SECONDS).to(seconds, gone).call(comeRound));
  }

  private _run(motion: Tween<Node>): void {
    this._motion = motion;
    void motion.run();
  }
}

/** A window of this size, in which the label of this name runs as a `Marquee`. */
export function marquee(name: string, place: Place, fontSize: number, look: Look = {}): NodeSpec {
  const [x, y, ...size] = place;
  const label = words(name, [-size[0] / 2, 0, ...size], fontSize, {
    align: 'left',
    ...look,
    overflow: 'none',
  });
  return {
    name: `${name}Clip`,
    x,
    y,
    size,
    mask: {},
    children: [{ ...label, anchor: [0, 0.5], with: [Marquee] }],
  };
}
