import type { MicCookKind } from '#games/restaurant/mic/MicCookType';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

/** A seat's cell on a screen 720 units wide. */
export const MicSeatCellMetrics = {
  width: 112,
  height: 120,
  avatar: 90,
  /** The picture of an empty seat; what lies outside the avatar's circle is clear. */
  avatarEmptyDraw: 125,
  frame: 133,
  /** From one cell of the strip to the next. */
  pitch: 128,
  padL: 32,
  padR: 32,
  tagW: 82,
  tagH: 38,
  tagY: -34,
  speakBadge: 46,
} as const;

/** The strip's measures, which grow with a wider screen and never shrink. */
export function scaledMicSeatMetrics(viewWidth: number) {
  const factor = Math.max(1, viewWidth / 720);
  const { width, height, avatar, pitch, padL, padR } = MicSeatCellMetrics;
  return {
    width: width * factor,
    height: height * factor,
    avatar: avatar * factor,
    pitch: pitch * factor,
    padL: padL * factor,
    padR: padR * factor,
  };
}

export const MIC_SEAT_TAG_PATH: Record<MicCookKind, string> = {
  steam: RestaurantUiPaths.mic.tagSteam,
  pan: RestaurantUiPaths.mic.tagPan,
  fry: RestaurantUiPaths.mic.tagFry,
  boil: RestaurantUiPaths.mic.tagBoil,
  roast: RestaurantUiPaths.mic.tagRoast,
  hang: RestaurantUiPaths.mic.tagHang,
};
