import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';

/** Fades a node in and out for a component. Each fade replaces the one under way. */
export class Fader {
  private readonly _owner: Component;
  private _tween: Tween<Node> | null = null;

  constructor(owner: Component) {
    this._owner = owner;
  }

  /** At once where it has no time to take. */
  async fade(node: Node | null, opacity: number, seconds = 0): Promise<void> {
    this._tween?.stop();
    if (!node) return;
    if (seconds <= 0) {
      node.opacity = opacity;
      return;
    }
    this._tween = this._owner.tween(node).to(seconds, { opacity });
    await this._tween.run();
  }
}
