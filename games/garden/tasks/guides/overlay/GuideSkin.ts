/*
 * Fits a designed guide skin to a target. `GuideOverlayUI` first asks `getHighlightStyle` which
 * highlight to draw, then hands the measured target to `applyRuntime`, which centres the skin on
 * it, fills in the text, places the parts and starts the hand. Parts are looked up by name below
 * the skin's node.
 */
import { Component } from '#engine/scene/Component';
import type { Rect } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { readMarkup } from '#engine/text/markup';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';
import type {
  GuideGestureStyle,
  GuideHighlightStyle,
  GuideStepStyle,
} from '#games/garden/tasks/guides/GuideStep';
import { GUIDE_DIM } from '#games/garden/tasks/guides/guideStyles';
import { bubbleText } from './GuideBubbleRenderer';
import { type GuideTargetRect, getAnchorPosition } from './GuideGeometry';
import { keepOnScreen } from './keepOnScreen';
import { swingHand } from './swingHand';

/**
 * The designed look of a guide's step, laid out around the middle of its target. Of its children, each of which may
 * be missing, "Bubble" gets the step's text, "Gesture" holds the swinging "Hand", and "DecorationRoot" all else that
 * has to stay on the screen.
 */
export class GuideSkin extends Component {
  /** Whether the values below take the place of the step's own. */
  overrideHighlight = false;
  highlightShape: GuideHighlightStyle['shape'] = 'roundedRect';
  paddingLeft = 0;
  paddingRight = 0;
  paddingTop = 0;
  paddingBottom = 0;
  /**
   * Matters only for `roundedRect`, and is cut to half the shorter side of the hole's box when
   * drawn.
   */
  cornerRadius = 16;
  dimColor = GUIDE_DIM;
  borderColor = '#ffe88a';
  borderWidth = 4;

  getHighlightStyle(style: GuideHighlightStyle = {}): GuideHighlightStyle {
    if (!this.overrideHighlight) return style;
    // Fields without a counterpart here, such as `softEdge` and `unionTargetKeys`, keep the step's
    // values.
    return {
      ...style,
      shape: this.highlightShape,
      padding: {
        left: this.paddingLeft,
        right: this.paddingRight,
        top: this.paddingTop,
        bottom: this.paddingBottom,
      },
      cornerRadius: this.cornerRadius,
      dimColor: this.dimColor,
      border: { color: this.borderColor, width: this.borderWidth },
    };
  }

  applyRuntime({ localRect }: GuideTargetRect, { bubble, gesture = {} }: GuideStepStyle = {}): void {
    const { x, y } = getAnchorPosition(localRect);
    // Has to come first: the parts hang from this node, so their places on the screen are settled
    // only once it stands.
    this.node.setPosition(x, y);
    this._writeBubble(bubbleText(bubble));
    const gestureNode = this.node.child('Gesture');
    if (gestureNode && gesture.autoAlignToTarget) this._align(gestureNode, localRect, gesture);
    else keepOnScreen(gestureNode);
    keepOnScreen(this.node.child('Bubble'));
    keepOnScreen(this.node.child('DecorationRoot'));
    swingHand(this, this.node.child('Gesture/Hand'), gesture.animation);
  }

  private _writeBubble(text: string): void {
    // Without a text, the words designed into the skin stay.
    if (!text) return;
    const nodes = [...(this.node.child('Bubble')?.walk() ?? [])];
    const [rich] = nodes.flatMap((node) => node.getComponent(RichText) ?? []);
    const [plain] = nodes.flatMap((node) => node.getComponent(Label) ?? []);
    if (rich) rich.runs = readMarkup(text);
    else plain?.set({ text });
  }

  private _align(gesture: Node, target: Rect, { anchor, offset, verticalAlign }: GuideGestureStyle): void {
    const { x, y } = getAnchorPosition(target, anchor, offset);
    // The height at which the gesture's upper edge meets the target's: with height 100, `anchorY`
    // 0.5, no offset and the target's top at 50, y is 50 - 100 * 0.5 = 0.
    const levelWithTop = getAnchorPosition(target, 'top', offset).y - gesture.height * (1 - gesture.anchorY);
    // Both points count from the screen's middle, but the gesture is placed relative to the skin,
    // hence the subtraction.
    gesture.setPosition(x - this.node.x, (verticalAlign ? levelWithTop : y) - this.node.y);
  }
}
