import type { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { TouchEvent } from './TouchEvent';

/** A finger that has moved less than this may still mean a tap. */
const SLOP = 10;

export interface Drag {
  /** Whether a finger that has come this way from its press is dragging; by default, in any direction. */
  claims?(way: Point): boolean;
  /** Whether a finger drags from the moment it comes down, as one that catches something in flight. */
  catches?(): boolean;
  begin?(): void;
  /** The finger's step, in the space of the owner's node. */
  move(step: Point): void;
  /** The finger was lifted or lost. */
  end?(): void;
}

/**
 * Recognises one finger at a time that drags on the owner's node or on anything in it. The drag takes the touch
 * over, so a button under the finger is cancelled. Ends with the owner, and rests while that is disabled.
 */
export function onDrag(owner: Component, drag: Drag): void {
  const { node } = owner;
  let finger: number | null = null;

  const hold = (touch: TouchEvent) => {
    finger = touch.id;
    touch.giveTo(node);
    drag.begin?.();
  };
  const release = ({ id, target }: TouchEvent) => {
    // The cancel of the node that lost the finger to this drag comes by here too.
    if (id !== finger || target !== node) return;
    finger = null;
    drag.end?.();
  };

  owner.listen(node, 'capture-start', (touch) => {
    if (finger === null && owner.enabled && drag.catches?.()) hold(touch);
  });
  owner.listen(node, 'capture-move', (touch) => {
    if (!owner.enabled) return;
    const way = { x: touch.x - touch.startX, y: touch.y - touch.startY };
    if (finger === null && Math.hypot(way.x, way.y) > SLOP && (drag.claims?.(way) ?? true)) hold(touch);
    if (touch.id !== finger) return;
    const from = node.toLocal(touch.x - touch.dx, touch.y - touch.dy);
    const to = node.toLocal(touch.x, touch.y);
    const step = { x: to.x - from.x, y: to.y - from.y };
    // A node that is scaled to nothing has no space of its own.
    if (Number.isFinite(step.x)) drag.move(step);
  });
  owner.listen(node, 'capture-end', release);
  owner.listen(node, 'capture-cancel', release);
}
