import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { TouchEvent } from './TouchEvent';

export interface LongPress {
  /** How long the finger must rest, by the wall clock. */
  ms: number;
  /** A finger that moves further than this doesn't rest. */
  slop: number;
  /** Asked when the finger comes down, and again when it has rested long enough. */
  allows(): boolean;
  /** With where the finger came down. */
  pressed(touchId: number, start: Point): void;
}

/**
 * Recognises that the latest finger on a node rests there. What it pressed inside the node isn't tapped then. Returns
 * what ends that.
 */
export function onLongPress(node: Node, { ms, slop, allows, pressed }: LongPress): () => void {
  let finger: number | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const press = ({ id, x, y, giveTo }: TouchEvent) => {
    if (!allows()) return;
    finger = id;
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (!node.isValid || !allows()) return;
      giveTo(node);
      pressed(id, { x, y });
    }, ms);
  };
  const release = ({ id }: TouchEvent) => {
    if (id === finger) clearTimeout(timer);
  };
  const move = (touch: TouchEvent) => {
    if (Math.hypot(touch.x - touch.startX, touch.y - touch.startY) > slop) release(touch);
  };

  const binding = {};
  node.on('touch-start', press, binding);
  node.on('touch-move', move, binding);
  node.on('touch-end', release, binding);
  node.on('touch-cancel', release, binding);
  return () => {
    clearTimeout(timer);
    node.targetOff(binding);
  };
}
