import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { COOK_BENCH_H } from '#games/restaurant/bench/CookBenchAssets';

/** The station's measures. Heights on the console count from its middle. */
export const STAGE = {
  width: 720,
  chromeHeight: 450,
  consoleHeight: 450 + COOK_BENCH_H,
  stripHeight: 120,
  stripGap: 8,
  /** What the small chat sheet and the input bar need below the station. */
  bottomReserve: 190,
  benchY: -213,
  cardY: -313,
  stockEmptyTipY: -381,
} as const;

const { TOP_BAR_INSET, TOP_BAR_HEIGHT, topChromeHeight, TOP_CHROME_GAP } = LayoutMetrics;
const TOP_BAR_FOOT = TOP_BAR_INSET + TOP_BAR_HEIGHT;
const RATING_ROOM = topChromeHeight + TOP_CHROME_GAP - TOP_BAR_FOOT;

/** How the station stands on a screen: as large as fits above the reserve. */
export function stageOn(screen: { width: number; height: number }, hasStrip: boolean) {
  const height = STAGE.consoleHeight + (hasStrip ? STAGE.stripHeight + STAGE.stripGap : 0);
  const scale = Math.min(
    screen.width / STAGE.width,
    Math.max(0, (screen.height - STAGE.bottomReserve) / height),
  );
  const free = screen.height - STAGE.bottomReserve - height * scale - TOP_BAR_FOOT;
  return {
    height,
    scale,
    y: STAGE.bottomReserve + (height * scale - screen.height) / 2,
    /** The console's backdrop spans the screen at any scale. */
    backdropWidth: scale > 0 ? Math.max(STAGE.width, screen.width / scale) : STAGE.width,
    /** How far the backdrop rises above the station, so that it never ends halfway up the rating's sign. */
    backdropRise: scale > 0 && free > 0 && free < RATING_ROOM ? free / scale : 0,
  };
}
