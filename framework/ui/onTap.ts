import type { Component } from '#engine/scene/Component';
import { guarded } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { warnOfMissing } from './nodeIn';
import { showWaitingSign } from './showWaitingSign';

const bound = new WeakMap<Node, () => void>();

/**
 * Runs `work` when the node is tapped, in place of what was bound to it before. Taps that come while an earlier
 * `work` still runs are ignored, so a quick double tap buys once. Ends with the owner.
 */
export function onTap(owner: Component, node: Node | null | undefined, work: () => unknown): void {
  if (!node) {
    warnOfMissing(owner.node, `node for a tap that ${owner.constructor.name} binds`);
    return;
  }
  node.ensure(Button);
  bound.get(node)?.();
  let running: Promise<unknown> | null = null;
  const end = () => {
    running = null;
  };
  const stop = owner.listen(node, 'click', () => {
    if (running) {
      // Whoever taps again wonders whether the first tap was heard.
      showWaitingSign(running, node);
      return;
    }
    running = (async () => work())();
    running.then(end, end);
    guarded(
      () => running,
      () => `A tap on "${node.name}"`,
    );
  });
  bound.set(node, stop);
}
