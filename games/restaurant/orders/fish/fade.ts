import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';

/** Fades a node in from nothing, or out and then off; at once for 0 seconds. Takes over from a running fade. */
export function fade(owner: Component, node: Node, isShown: boolean, seconds: number): void {
  stopTweens(node);
  const finish = () => {
    node.active = isShown;
    node.opacity = isShown ? 255 : 0;
  };
  if (seconds === 0) {
    finish();
    return;
  }
  if (isShown) {
    node.active = true;
    node.opacity = 0;
  }
  void owner
    .tween(node)
    .to(seconds, { opacity: isShown ? 255 : 0 })
    .call(finish)
    .run();
}
