/** A turn of the mouse wheel, or a swipe on a touch pad. */
export interface WheelTurn {
  /** Where the pointer is, in world space. */
  readonly x: number;
  readonly y: number;
  /** The way, in world space, that a finger would have gone to scroll as far. */
  readonly dx: number;
  readonly dy: number;
  /** Keeps it from the nodes further out, and from the page. */
  stop(): void;
}
