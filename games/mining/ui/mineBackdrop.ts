import { clamp } from '#framework/core/helpers/numbers';

/** A mine's backdrop, and how far above its middle the miners' ground lies. */
const ART = { width: 720, height: 1600, ground: 108 };
/** At the design size, the ground lies this far below the board's top edge. */
const GROUND_BELOW_BOARD_TOP = 24;

/**
 * Where a mine's backdrop covers the screen, and where its ground is then. Heights count from the screen's middle.
 * On a wide screen it sinks, or the miners would stand before the players' seats.
 */
export function placeMineBackdrop(screen: { width: number; height: number }, boardTop: number) {
  const scale = Math.max(screen.width / ART.width, screen.height / ART.height);
  const overhang = (ART.height * scale - screen.height) / 2;
  const sinking = clamp(ART.ground * scale - (boardTop - GROUND_BELOW_BOARD_TOP), 0, overhang);
  return { scale, y: -sinking, ground: ART.ground * scale - sinking };
}
