import { onLongPress } from '#engine/input/onLongPress';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';

export interface LongPressOptions {
  durationMs?: number;
  /** A finger that moves further than this doesn't rest. */
  moveCancelPx?: number;
  /** Asked when the finger comes down, and again when it has rested long enough. */
  shouldAllow?: () => boolean;
  /** The press has become something else, so the click at its end must not count. */
  onSuppressClick?: () => void;
  /** With where the finger came down. */
  onLongPress: (touchId: number, start: Point) => void;
}

/** Calls back when a finger rests on a node. Returns what ends that. */
export function bindNodeLongPress(node: Node, options: LongPressOptions): () => void {
  const { durationMs = 200, moveCancelPx = 12, shouldAllow = () => true } = options;
  return onLongPress(node, {
    ms: durationMs,
    slop: moveCancelPx,
    allows: shouldAllow,
    pressed(touchId, start) {
      options.onSuppressClick?.();
      options.onLongPress(touchId, start);
    },
  });
}
