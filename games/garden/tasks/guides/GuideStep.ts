import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { GuideTargetKey } from './GuideTargetKey';

/** One step of a guide: a thing on the screen to point at, and what has to happen with it. */
export interface GuideStep {
  /** For its owner and the log. */
  id: string;
  targetKey: GuideTargetKey;
  /** The resource path of the prefab that explains the step; without it, the style's bubble does. */
  skinPrefabPath?: string;
  /** How long to wait for the target; 5000 where nothing is said. */
  timeoutMs?: number;
  /** What ends the step; "targetClick" where nothing is said. */
  advanceOn?: 'targetClick' | 'anyClick' | 'manual';
  /** Counts every touch as one on the target. */
  clickAnywhere?: boolean;
  /** Lets nothing but the highlight be tapped, also not the skin's own buttons. */
  clickOnlyHighlight?: boolean;
  /** Ends the step when the player touches something else. */
  dismissOnMiss?: boolean;
  /** These can be used while the step goes on. */
  passThroughTargetKeys?: GuideTargetKey[];
  /** Nodes of the skin that count as the target too. */
  extraSkinClickNodeNames?: string[];
  /** Seconds to fade in and out. */
  overlayFadeSec?: number;
  style?: GuideStepStyle;

  /** Before the wait for the target: the moment to bring it onto the screen. */
  onBeforeShow?(): unknown;
  // These get the node that was found for `targetKey`, whatever was touched.
  onShow?(target: Node): unknown;
  onTargetClick?(target: Node): unknown;
  onAnyClick?(target: Node): unknown;
  onAfterHide?(): unknown;
  /** True when the step is drawn, false when it begins to go. */
  onOverlayVisible?(isVisible: boolean): void;
}

export interface GuideStepStyle {
  highlight?: GuideHighlightStyle;
  gesture?: GuideGestureStyle;
  bubble?: GuideBubbleStyle;
  decorations?: GuideDecoration[];
}

/** A place on a box. */
export type GuideAnchor =
  'center' | 'top' | 'bottom' | 'left' | 'right' | 'topLeft' | 'topRight' | 'bottomLeft' | 'bottomRight';

/** The hole in the dimmed screen. Colours may have an opacity, as "#000000a5". */
export interface GuideHighlightStyle {
  /** "rect" where nothing is said. */
  shape?: 'rect' | 'roundedRect' | 'circle' | 'diamond' | 'parallelogram' | 'fullScreen' | 'none';
  /** Makes the hole larger than the target, or smaller when negative. */
  padding?: number | { left: number; right: number; top: number; bottom: number };
  cornerRadius?: number;
  dimColor?: string;
  border?: { color?: string; width?: number };
  softEdge?: { width?: number; steps?: number; cornerRadius?: number; cornerSegments?: number };
  /** More things inside the same hole. */
  unionTargetKeys?: GuideTargetKey[];
  /** The hole follows the diamonds inside the boxes; without it, it is the box around all of them. */
  unionMode?: 'diamondHull';
}

/** The pointing hand of a skin. */
export interface GuideGestureStyle {
  autoAlignToTarget?: boolean;
  anchor?: GuideAnchor;
  offset?: Point;
  /** Puts the hand's upper edge at the target's. */
  verticalAlign?: 'targetTopToGestureTop';
  animation?: {
    type: 'none' | 'moveDiagonalLoop';
    direction?: 'leftTopToRightBottom' | 'leftBottomToRightTop';
    distance?: Point;
    /** Seconds for one way. */
    duration?: number;
  };
}

export interface GuideBubbleStyle {
  /** May hold markup. */
  text?: string;
  /** The key of a text, used when there is no `text`. */
  textKey?: string;
  anchor?: GuideAnchor;
  offset?: Point;
  maxWidth?: number;
}

/** A picture beside the target, or a pointing hand. */
export interface GuideDecoration {
  type: 'gesture' | 'image';
  /** The picture's resource path; an image without one is shown as a hand. */
  res?: string;
  anchor?: GuideAnchor;
  offset?: Point;
  size?: readonly [width: number, height: number];
}
