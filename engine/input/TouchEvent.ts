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
  /** The node that the touch belongs to. */
  readonly target: Node;
  /** Keeps the event from the nodes that would still get it. */
  stop(): void;
  /**
   * Makes the touch another node's from now on. The former owner and the nodes around it get a "touch-cancel",
   * as far as they still exist: a drag may outlive the popup in which it began.
   */
  giveTo(node: Node): void;
}
