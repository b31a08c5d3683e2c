import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { FlyMoneyFxView } from './FlyMoneyFxView';

/** Flies money to a node on the owner's effect of this name. It starts a frame later, when the node has its place. */
export function flyFromMidScreen(owner: Component, fxName: string, target: Node, land: () => void): void {
  owner.nextFrame(async () => {
    if (!target.isValid) return land();
    const start = { x: 0.5 * LayoutMetrics.visibleWidth, y: 0.55 * LayoutMetrics.visibleHeight };
    await FlyMoneyFxView.on(owner.node, fxName).playWorld(start, target.toWorld(), land);
  });
}
