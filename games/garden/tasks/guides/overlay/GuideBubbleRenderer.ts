/*
 * Draws a white text bubble at a chosen point of the highlighted target. The text is settled
 * first, then the node is built, added to the overlay and moved to where it can be seen.
 */
import type { Rect } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import type { GuideBubbleStyle } from '#games/garden/tasks/guides/GuideStep';
import { getAnchorPosition } from './GuideGeometry';
import { keepOnScreen } from './keepOnScreen';

/**
 * A text in the style wins; the key is translated only when there is none.
 */
export function bubbleText({ text, textKey }: GuideBubbleStyle = {}): string {
  return text ?? (textKey ? App.instance.i18nManager.t(textKey) : '');
}

/** The plain bubble of a step that has no skin. */
export class GuideBubbleRenderer {
  static render(overlay: Node, target: Rect, style: GuideBubbleStyle = {}): void {
    const text = bubbleText(style);
    if (!text) return;
    const { anchor = 'top', offset, maxWidth = 260 } = style;
    // The anchor gives the bubble's position before the offset: a target at (100, 200) sized 80 by
    // 60 has its top at (140, 260). The label is 24 narrower than the bubble, 236 at the default
    // width of 260.
    const bubble = build({
      name: 'GuideBubble',
      ...getAnchorPosition(target, anchor, offset),
      size: [maxWidth, 58],
      graphics: (pen) => pen.box(16).fill('#ffffff', 245),
      children: [
        {
          name: 'GuideBubbleText',
          size: [maxWidth - 24, 42],
          label: { text, fontSize: 22, lineHeight: 28, color: '#7e5222', overflow: 'shrink' },
        },
      ],
    });
    // Added to the overlay first, then shifted if needed, so a target near the edge doesn't push
    // the bubble off the screen.
    keepOnScreen(overlay.addChild(bubble));
  }
}
