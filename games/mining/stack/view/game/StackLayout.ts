import { clamp } from '#framework/core/helpers/numbers';

/** The size that the stage's nodes are placed for. */
export const STAGE_WIDTH = 720;
export const STAGE_HEIGHT = 1440;

export interface StackInsets {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

export interface StackLayoutBox {
  scale: number;
  /** In stage units. */
  width: number;
  height: number;
  /** In the parent's units. */
  centerX: number;
  centerY: number;
  /** How far upper and lower nodes must move to keep their distance from the real edges. */
  topShift: number;
  bottomShift: number;
}

/** Fits a stage of at least 720 × `designHeight` units into an area, clear of its insets. */
export function calculateStackLayout(
  width: number,
  height: number,
  insets: Partial<StackInsets> = {},
  designHeight = 1280,
): StackLayoutBox {
  const limited = (inset = 0, side: number) => (Number.isFinite(inset) ? clamp(inset, 0, side / 4) : 0);
  const [left, right] = [limited(insets.left, width), limited(insets.right, width)];
  const [top, bottom] = [limited(insets.top, height), limited(insets.bottom, height)];
  const freeWidth = Math.max(1, width - left - right);
  const freeHeight = Math.max(1, height - top - bottom);
  const scale = Math.min(freeWidth / STAGE_WIDTH, freeHeight / designHeight);
  const topShift = (freeHeight / scale - STAGE_HEIGHT) / 2;
  return {
    scale,
    width: freeWidth / scale,
    height: freeHeight / scale,
    centerX: (left - right) / 2,
    centerY: (bottom - top) / 2,
    topShift,
    bottomShift: -topShift,
  };
}
