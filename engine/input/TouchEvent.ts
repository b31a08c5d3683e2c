import type { Node } from '#engine/scene/Node';

/** One finger or mouse button, from its press to its release. Positions are in world space. */
export interface TouchEvent {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  readonly startX: number;
  readonly startY: number;
  /** The move since the last event of this finger. */
  readonly dx: number;
  readonly dy: number;
  /** The topmost node that took the touch. */
  readonly target: Node;
  /** Keeps the event from the nodes that would still get it. */
  stop(): void;
}
