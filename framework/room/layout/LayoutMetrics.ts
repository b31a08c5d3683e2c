import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { LayoutMode } from './LayoutMode';

/**
 * Where things stand in a live room, in design units. From top to bottom: status bar, top bar, rating entry, mic
 * strip, stage, sheet, input bar. What depends on the screen is worked out anew at each call.
 */
export class LayoutMetrics {
  static readonly DESIGN_WIDTH = 720;
  /** The status bar's room above the top bar. */
  static readonly TOP_BAR_INSET = 44;
  static readonly TOP_BAR_HEIGHT = 88;
  static readonly RATING_ENTRY_HEIGHT = 40;
  static readonly TOP_CHROME_GAP = 8;
  static readonly TOP_RESERVE = 188;
  /** On a screen of the design width. */
  static readonly MIC_STRIP_HEIGHT = 120;
  /** Also the least height of a sheet that isn't in its mini mode. */
  static readonly SHEET_HEADER_HEIGHT = 91;
  static readonly SHEET_MINI_HEIGHT = 84;
  /** Without the safe area below it. */
  static readonly INPUT_BAR_HEIGHT = 112;
  /** The share of the screen that a sheet takes where there is room. */
  static readonly SHEET_RATIO = { full: 0.68, half: 0.47, mini: 0 };
  static readonly SNAP_THRESHOLD = 48;
  static readonly INPUT_IMAGE_BTN_X = 74;
  static readonly LAYOUT_ZOOM_BTN_X = 228;
  static readonly LAYOUT_MINI_BTN_X = 316;

  static readonly topChromeHeight =
    LayoutMetrics.TOP_BAR_INSET +
    LayoutMetrics.TOP_BAR_HEIGHT +
    LayoutMetrics.TOP_CHROME_GAP +
    LayoutMetrics.RATING_ENTRY_HEIGHT;
  static readonly micStripTop = LayoutMetrics.topChromeHeight + LayoutMetrics.TOP_CHROME_GAP;

  static get visibleWidth(): number {
    return Game.running.screen.width;
  }

  static get visibleHeight(): number {
    return Game.running.screen.height;
  }

  static get uiScale(): number {
    return Math.max(1, LayoutMetrics.visibleWidth / LayoutMetrics.DESIGN_WIDTH);
  }

  static get micStripHeight(): number {
    return Math.round(LayoutMetrics.MIC_STRIP_HEIGHT * LayoutMetrics.uiScale);
  }

  static get bottomSafeInset(): number {
    return Math.max(0, Math.round(Game.running.screen.safeArea.y));
  }

  static get inputBarTotalHeight(): number {
    return LayoutMetrics.INPUT_BAR_HEIGHT + LayoutMetrics.bottomSafeInset;
  }

  /** The width that a bar's contents may use, also before the bar itself has been stretched. */
  static layoutWidth(node?: Node | null): number {
    const widths = [node?.width ?? 0, node?.parent?.width ?? 0];
    return Math.max(LayoutMetrics.visibleWidth, LayoutMetrics.DESIGN_WIDTH, ...widths);
  }

  /** How far what stands at a side moves outward on a wide screen. */
  static edgeSpread(width = LayoutMetrics.visibleWidth): number {
    return Math.max(0, (width - LayoutMetrics.DESIGN_WIDTH) / 2);
  }

  /** What the keyboard takes at the bottom, or without a keyboard the input bar. */
  static bottomPad(keyboardInset = 0): number {
    return keyboardInset > 0 ? keyboardInset : LayoutMetrics.inputBarTotalHeight;
  }

  /** A length that the host measured in the device's pixels; more exact with the height of its view. */
  static nativePxToDesign(px: number, viewHeightPx = 0): number {
    if (!(px > 0)) return 0;
    const { height, scale } = Game.running.screen;
    if (viewHeightPx > 0) return Math.round((px / viewHeightPx) * height);
    return Math.round(px / (globalThis.devicePixelRatio || 1) / scale);
  }

  static sheetHeight(mode: LayoutMode): number {
    if (mode === LayoutMode.Mini) return LayoutMetrics.SHEET_MINI_HEIGHT;
    const { visibleHeight, inputBarTotalHeight, TOP_CHROME_GAP, SHEET_HEADER_HEIGHT } = LayoutMetrics;
    const room = visibleHeight - sheetTop(mode) - inputBarTotalHeight - TOP_CHROME_GAP;
    return Math.min(visibleHeight * LayoutMetrics.SHEET_RATIO[mode], Math.max(SHEET_HEADER_HEIGHT, room));
  }

  /** The height that is left of a wanted one, given the keyboard. */
  static effectiveSheetHeight(mode: LayoutMode, wanted: number, keyboardInset = 0): number {
    const { visibleHeight, micStripTop, micStripHeight, TOP_CHROME_GAP } = LayoutMetrics;
    const above = mode === LayoutMode.Full ? micStripTop + micStripHeight + 4 : TOP_CHROME_GAP;
    const room = visibleHeight - above - LayoutMetrics.bottomPad(keyboardInset);
    return Math.min(wanted, Math.max(LayoutMetrics.SHEET_HEADER_HEIGHT, room));
  }

  static sheetHeaderHeight(mode: LayoutMode): number {
    return mode === LayoutMode.Mini ? LayoutMetrics.SHEET_MINI_HEIGHT : LayoutMetrics.SHEET_HEADER_HEIGHT;
  }

  static sheetContentHeight(mode: LayoutMode): number {
    return Math.max(0, LayoutMetrics.sheetHeight(mode) - LayoutMetrics.sheetHeaderHeight(mode));
  }

  /** What the sheet and the input bar leave of the screen. */
  static stageHeight(mode: LayoutMode): number {
    const { visibleHeight, inputBarTotalHeight } = LayoutMetrics;
    return Math.max(0, visibleHeight - LayoutMetrics.sheetHeight(mode) - inputBarTotalHeight);
  }
}

/** The lowest edge that a sheet must leave free above it. */
function sheetTop(mode: LayoutMode): number {
  const { micStripTop, micStripHeight } = LayoutMetrics;
  return mode === LayoutMode.Full ? micStripTop + micStripHeight : micStripTop;
}
