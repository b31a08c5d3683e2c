import type { TouchEvent } from '#engine/input/TouchEvent';
import type { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { clamp } from '#framework/core/helpers/numbers';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';

export type DockSide = 'left' | 'right';

export interface FloatMagnetGrip {
  node: Node;
  onTap(): void;
}

/** Heights are those of the target's middle, from the middle of the screen. */
export interface FloatMagnetOptions {
  grips: readonly FloatMagnetGrip[];
  yBounds(): { min: number; max: number };
  defaultDockY(): number;
  onDock(side: DockSide): void;
}

const EDGE_MARGIN = 16;
const TAP_SLOP = 10;
const SNAP_SECONDS = 0.28;

/** Lets a finger drag its owner's node by a grip, and docks it at the nearer side of the screen. A short touch is a tap. */
export class FloatMagnetDrag {
  private readonly _owner: Component;
  private readonly _options: FloatMagnetOptions;
  private _dockSide: DockSide = 'right';
  /** Null until the member has moved it. */
  private _dockY: number | null = null;
  private _held: { finger: number; from: Point; isDragging: boolean } | null = null;
  private _snap: Tween<Node> | null = null;

  constructor(owner: Component, options: FloatMagnetOptions) {
    this._owner = owner;
    this._options = options;
    for (const grip of options.grips) {
      owner.listen(grip.node, 'touch-start', (touch) => this._press(touch));
      owner.listen(grip.node, 'touch-move', (touch) => this._move(touch));
      for (const end of ['touch-end', 'touch-cancel'] as const)
        owner.listen(grip.node, end, (touch) => this._release(touch, grip));
    }
  }

  /** Puts it where the member left it, as far as the screen allows, or else at its default place. */
  applyDock(animate = false): void {
    if (this._held?.isDragging) return;
    const { node } = this._owner;
    const edge = (LayoutMetrics.visibleWidth - node.width) / 2 - EDGE_MARGIN;
    const x = this._dockSide === 'left' ? -edge : edge;
    const y = this._bounded(this._dockY ?? this._options.defaultDockY());
    this._snap?.stop();
    this._snap = animate ? this._owner.tween(node).to(SNAP_SECONDS, { x, y }, 'sineOut') : null;
    if (this._snap) void this._snap.run();
    else node.setPosition(x, y);
    this._options.onDock(this._dockSide);
  }

  private _press({ id }: TouchEvent): void {
    if (this._held) return;
    const { x, y } = this._owner.node;
    this._snap?.stop();
    this._held = { finger: id, from: { x, y }, isDragging: false };
  }

  private _move({ id, x, y, startX, startY }: TouchEvent): void {
    const held = this._held;
    if (held?.finger !== id) return;
    held.isDragging ||= Math.hypot(x - startX, y - startY) >= TAP_SLOP;
    if (held.isDragging)
      this._owner.node.setPosition(held.from.x + x - startX, this._bounded(held.from.y + y - startY));
  }

  private _release({ id }: TouchEvent, grip: FloatMagnetGrip): void {
    const held = this._held;
    if (held?.finger !== id) return;
    this._held = null;
    if (held.isDragging) {
      this._dockSide = this._owner.node.x <= 0 ? 'left' : 'right';
      this._dockY = this._owner.node.y;
    }
    // Also after a tap, which may have caught it on its way to the edge.
    this.applyDock(true);
    if (!held.isDragging) grip.onTap();
  }

  private _bounded(y: number): number {
    const { min, max } = this._options.yBounds();
    return clamp(y, min, Math.max(min, max));
  }
}
