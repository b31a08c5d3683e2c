import { Color } from 'pixi.js';
import type { Tint } from './Shape';

/** `#rrggbb`, or `#rrggbbaa` to be seen through. */
export function tintOf(color: string, opacity = 1): Tint {
  const { alpha } = Color.shared.setValue(color);
  return { bgr: Color.shared.toBgrNumber(), opacity: opacity * alpha };
}
