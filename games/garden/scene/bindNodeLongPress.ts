import type { TouchEvent } from '#engine/input/TouchEvent';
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
  let heldId: number | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const press = ({ id, x, y }: TouchEvent) => {
    if (!shouldAllow()) return;
    heldId = id;
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (!node.isValid || !shouldAllow()) return;
      options.onSuppressClick?.();
      options.onLongPress(id, { x, y });
    }, durationMs);
  };
  const move = (touch: TouchEvent) => {
    const way = Math.hypot(touch.x - touch.startX, touch.y - touch.startY);
    if (touch.id === heldId && way > moveCancelPx) clearTimeout(timer);
  };
  const release = ({ id }: TouchEvent) => {
    if (id === heldId) clearTimeout(timer);
  };

  const listeners = {
    'touch-start': press,
    'touch-move': move,
    'touch-end': release,
    'touch-cancel': release,
  } as const;
  const names = Object.keys(listeners) as (keyof typeof listeners)[];
  for (const name of names) node.on(name, listeners[name]);
  return () => {
    clearTimeout(timer);
    for (const name of names) node.off(name, listeners[name]);
  };
}
