import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';

export interface LongPressOptions {
  durationMs?: number;
  moveCancelPx?: number;
  shouldAllow?: () => boolean;
  onSuppressClick?: () => void;
  onLongPress: (touchId: number, start: Point) => void;
}

/** Calls back when a finger rests on a node. Returns what ends that. Nothing is bound yet. */
export function bindNodeLongPress(_node: Node, _options: LongPressOptions): () => void {
  return () => {};
}
