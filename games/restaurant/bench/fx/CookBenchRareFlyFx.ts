/*
 * Flies a copy of the rare fish from its tool to a target and destroys it on arrival, while the
 * tool itself stays put. The copy is a child of the bench, so the target must be in the bench's
 * coordinates.
 */
import type { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { build } from '#engine/view/build';
import { Sprite } from '#engine/view/Sprite';
import { lerp } from '#framework/core/helpers/numbers';

const ARC = 110;

/** The rare fish's flight from its place on the bench into the pot. */
export class CookBenchRareFlyFx {
  private readonly _bench: Component;
  private readonly _tool: Node;
  private _flyer: Node | null = null;

  constructor(bench: Component, rareTool: Node) {
    this._bench = bench;
    this._tool = rareTool;
  }

  get busy(): boolean {
    // The field keeps its node after landing, so validity decides and not mere presence.
    return this._flyer?.isValid ?? false;
  }

  /** Settles when it has landed or was stopped; at once during another flight. */
  async play(target: Point): Promise<void> {
    if (this.busy || !this._bench.isValid) return;
    const [root, tool] = [this._bench.node, this._tool];
    const world = tool.toWorld();
    // The tool may sit deeper in the tree, so its place goes through world coordinates.
    const start = root.toLocal(world.x, world.y);
    const sprite = { frame: tool.getComponent(Sprite)?.frame ?? null };
    const flyer = root.addChild(
      build({ name: 'RareFishFlyer', x: start.x, y: start.y, size: [tool.width, tool.height], sprite }),
    );
    this._flyer = flyer;

    // The nested `lerp` only bends towards this height: between two ends at 0 the peak is 110, but
    // the flight tops out at 55.
    const peak = Math.max(start.y, target.y) + ARC;
    const fly = (t: number) => {
      flyer.setPosition(lerp(start.x, target.x, t), lerp(lerp(start.y, peak, t), lerp(peak, target.y, t), t));
      // Grows to 1.12 halfway and shrinks to 0.88, without a jump where the halves meet.
      flyer.scale = t < 0.5 ? 1 + 0.24 * t : 1.12 - 0.48 * (t - 0.5);
    };
    await this._bench
      .tween(flyer)
      .to(0.72, {}, 'sineInOut', fly)
      .to(0.1, { scale: 1.2 }, 'sineOut')
      .to(0.14, { scale: 0.2 }, 'sineIn')
      .run();
    flyer.destroy();
  }

  stop(): void {
    if (!this._flyer) return;
    stopTweens(this._flyer);
    this._flyer.destroy();
  }
}
