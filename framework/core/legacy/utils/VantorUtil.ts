import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { Tween } from '#engine/tween/Tween';
import { stopTweens } from '#engine/tween/tweens';
import { program } from '#framework/core/program';

/** The width of the phone that layouts were measured on. */
const MOCKUP_WIDTH = 414;
const FLIP_SKEW = 20;

/** The older helpers for sizes, colours, points and two stock animations. */
export const VantorUtil = {
  get uiScale(): number {
    return program.profile.designSize[0] / MOCKUP_WIDTH;
  },

  S: (value: number): number => value * VantorUtil.uiScale,

  /** Six hexadecimal digits, with or without "#", as an opaque colour of the engine. */
  hex2color: (hex: string): string => `#${hex.replace('#', '').slice(0, 6).toLowerCase()}`,

  /** The angle of the slope in radians, from −π/2 to π/2: it doesn't tell a direction from its opposite. */
  getAngle: (a: Point, b: Point): number => Math.atan((b.y - a.y) / (b.x - a.x)),

  getDistance: (a: Point, b: Point): number => Math.hypot(b.x - a.x, b.y - a.y),

  /** Stops the node's tweens and, when `on`, lets it pulse around its present scale. */
  tween_ScaleForever(node: Node | null, on = true, factor = 1.1, halfPeriod = 0.5): void {
    if (!node?.isValid) return;
    stopTweens(node);
    if (!on) return;
    const { scaleX, scaleY } = node;
    void new Tween(node, node)
      .to(halfPeriod, { scaleX: scaleX * factor, scaleY: scaleY * factor })
      .to(halfPeriod, { scaleX, scaleY })
      .forever()
      .run();
  },

  /** Turns a card over; `onHalf` is called while it is seen edge-on. */
  tween_Flip(node: Node, duration: number, onHalf?: () => void, onEnd?: () => void): Promise<void> {
    const half = duration / 2;
    const { scaleX } = node;
    const tween = () => new Tween(node, node);
    return tween()
      .parallel(
        tween().to(half, { scaleX: 0 }, 'quadIn'),
        tween().to(half, { skewY: scaleX < 0 ? FLIP_SKEW : -FLIP_SKEW }, 'quadOut'),
      )
      .call(() => onHalf?.())
      .parallel(tween().to(half, { scaleX: -scaleX }, 'quadOut'), tween().to(half, { skewY: 0 }, 'quadIn'))
      .call(() => onEnd?.())
      .run();
  },
};
