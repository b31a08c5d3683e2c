import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Easing } from './easing';
import type { Tween } from './Tween';

const STEP_SECONDS = 0.08;

/** The nodes that are away from their resting scale just now. */
const swinging = new WeakMap<Node, { rest: readonly [number, number]; tween: Tween<Node> }>();

/**
 * Takes a node through these multiples of its resting scale: a button's press, a counter's spring. A swing replaces
 * the one under way and shares its resting scale, so however they overlap, the node ends at its own size.
 */
export function swingScale(owner: Component, node: Node, shares: readonly number[], easing: Easing): void {
  const earlier = swinging.get(node);
  earlier?.tween.stop();
  const rest = earlier?.rest ?? ([node.scaleX, node.scaleY] as const);
  const tween = owner.tween(node);
  for (const share of shares)
    tween.to(STEP_SECONDS, { scaleX: rest[0] * share, scaleY: rest[1] * share }, easing);
  // Back at rest, it may be given another scale.
  if (shares.at(-1) === 1) tween.call(() => swinging.delete(node));
  swinging.set(node, { rest, tween });
  void tween.run();
}
