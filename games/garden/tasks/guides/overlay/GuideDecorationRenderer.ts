/*
 * Places a node on the overlay for each decoration of a step, either a picture or a pulsing ring
 * with a tap label, and keeps it on screen.
 */
import { Component } from '#engine/scene/Component';
import type { Rect } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import type { GuideDecoration } from '#games/garden/tasks/guides/GuideStep';
import { getAnchorPosition } from './GuideGeometry';
import { keepOnScreen } from './keepOnScreen';

class Pulse extends Component {
  override onLoad(): void {
    // One beat takes 0.9 seconds, half growing to 1.15 and half shrinking back. It repeats without
    // end, so nothing waits for it.
    void this.tween(this.node).to(0.45, { scale: 1.15 }).to(0.45, { scale: 1 }).forever().run();
  }
}

const gesture: NodeSpec = {
  name: 'GuideGesture',
  size: [74, 74],
  graphics: (pen) => pen.circle(0, 0, 28).stroke('#ffd850', 5),
  with: [Pulse],
  children: [
    { name: 'GuideGestureLabel', size: [80, 32], label: { text: '点击', fontSize: 22, lineHeight: 28 } },
  ],
};

/** The pictures and tap signs of a step that has no skin. */
export class GuideDecorationRenderer {
  static render(overlay: Node, target: Rect, decorations: readonly GuideDecoration[] = []): void {
    for (const { type, res, anchor, offset, size } of decorations) {
      // A decoration of another type but without a picture also falls back to the tap sign.
      const spec: NodeSpec =
        type !== 'gesture' && res ? { name: 'GuideDecorationImage', size: [120, 80], sprite: res } : gesture;
      // Position and size come after the spread to override the spec. Without a size the ring gets
      // 74 by 74 and a picture 120 by 80; the ring's drawn radius stays 28 whatever the size.
      const node = build({ ...spec, ...getAnchorPosition(target, anchor, offset), size: size ?? spec.size });
      keepOnScreen(overlay.addChild(node));
    }
  }
}
