import type { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { TouchEvent } from './TouchEvent';

/** Points and steps are in the space of the owner's node, unless it says otherwise. */
export interface PanAndPinch {
  /** A finger that has moved less than this may still mean a tap. */
  readonly slop: number;
  /** Whether a finger that comes down at this world point counts. One that doesn't may still join a pinch. */
  accepts?(at: Point): boolean;
  pan(step: Point): void;
  beginPinch(middle: Point): void;
  /** `ratio` is how far the fingers are apart, compared with the pinch's beginning. */
  pinch(ratio: number, middle: Point): void;
  /** The last finger has left. If the whole gesture was one tap, this is its world point. */
  end?(tap: Point | null): void;
}

/**
 * Recognises one finger that pans and two that pinch, on the owner's node or on anything in it. Either takes the
 * touches over, so buttons under them are cancelled; a finger that is left of a pinch pans on. Ends with the owner,
 * and rests while that is disabled.
 */
export function onPanAndPinch(owner: Component, gesture: PanAndPinch): void {
  const { node } = owner;
  /** The last event of each finger that is down, in the order of their coming. */
  const fingers = new Map<number, TouchEvent>();
  let state: 'ignored' | 'pressed' | 'panning' | 'pinching' = 'ignored';
  let startSpan = 1;
  let isTakingOver = false;

  const counts = ({ startX, startY }: TouchEvent) => gesture.accepts?.({ x: startX, y: startY }) ?? true;
  const pair = () => {
    const [a, b] = [...fingers.values()] as [TouchEvent, TouchEvent];
    const span = Math.max(1, Math.hypot(a.x - b.x, a.y - b.y));
    return { span, middle: node.toLocal((a.x + b.x) / 2, (a.y + b.y) / 2) };
  };
  const takeOver = () => {
    isTakingOver = true;
    for (const touch of fingers.values()) touch.giveTo(node);
    isTakingOver = false;
  };
  const beginPinch = () => {
    state = 'pinching';
    takeOver();
    const { span, middle } = pair();
    startSpan = span;
    gesture.beginPinch(middle);
  };

  owner.listen(node, 'capture-start', (touch) => {
    if (!owner.enabled) return;
    fingers.set(touch.id, touch);
    if (fingers.size === 1) state = counts(touch) ? 'pressed' : 'ignored';
    else if (state !== 'ignored' || counts(touch)) beginPinch();
  });

  owner.listen(node, 'capture-move', (touch) => {
    if (!fingers.has(touch.id)) return;
    fingers.set(touch.id, touch);
    if (!owner.enabled) state = 'ignored';
    if (state === 'pinching') {
      const { span, middle } = pair();
      return gesture.pinch(span / startSpan, middle);
    }
    const begins =
      state === 'pressed' && Math.hypot(touch.x - touch.startX, touch.y - touch.startY) >= gesture.slop;
    if (begins) {
      state = 'panning';
      takeOver();
    }
    if (state !== 'panning') return;
    // The first step makes up for the slop, so that what was pressed stays under the finger.
    const from = begins
      ? node.toLocal(touch.startX, touch.startY)
      : node.toLocal(touch.x - touch.dx, touch.y - touch.dy);
    const to = node.toLocal(touch.x, touch.y);
    gesture.pan({ x: to.x - from.x, y: to.y - from.y });
  });

  const release = (touch: TouchEvent, isLifted: boolean) => {
    // The cancel of a node that loses its finger to this gesture comes by here too.
    if (isTakingOver || !fingers.delete(touch.id) || state === 'ignored') return;
    if (fingers.size > 1) beginPinch();
    else if (fingers.size === 1) state = 'panning';
    else gesture.end?.(state === 'pressed' && isLifted ? { x: touch.x, y: touch.y } : null);
  };
  owner.listen(node, 'capture-end', (touch) => release(touch, true));
  owner.listen(node, 'capture-cancel', (touch) => release(touch, false));
}
