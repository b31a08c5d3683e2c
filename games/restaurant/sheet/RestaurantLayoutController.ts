import { clamp } from '#framework/core/helpers/numbers';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { LayoutMode } from '#framework/room/layout/LayoutMode';

const { Mini, Half, Full } = LayoutMode;
const MODES: readonly LayoutMode[] = [Mini, Half, Full];
/** Units per second. */
const FLING_SPEED = 600;

/** Steps the sheet through its three heights, and decides where a drag leaves it. */
export class RestaurantLayoutController {
  private _mode: LayoutMode = Half;
  private _dragStartHeight: number | null = null;

  get mode(): LayoutMode {
    return this._mode;
  }

  get isDragging(): boolean {
    return this._dragStartHeight !== null;
  }

  setMode(mode: LayoutMode): void {
    this._mode = mode;
  }

  jumpTo(mode: LayoutMode): LayoutMode {
    this.setMode(mode);
    return mode;
  }

  expand(): LayoutMode {
    return this.jumpTo(MODES[MODES.indexOf(this._mode) + 1] ?? Full);
  }

  collapse(): LayoutMode {
    return this.jumpTo(MODES[MODES.indexOf(this._mode) - 1] ?? Mini);
  }

  beginDrag(): void {
    this._dragStartHeight = LayoutMetrics.sheetHeight(this._mode);
  }

  /** The sheet's height for a finger that has gone so far up since the drag began. */
  dragBy(dy: number): number {
    this._dragStartHeight ??= LayoutMetrics.sheetHeight(this._mode);
    return clamp(
      this._dragStartHeight + dy,
      LayoutMetrics.sheetHeight(Mini),
      LayoutMetrics.sheetHeight(Full),
    );
  }

  endDrag(height: number, velocity = 0): LayoutMode {
    this._dragStartHeight = null;
    return Math.abs(velocity) > FLING_SPEED ? this.fling(velocity) : this.jumpTo(this.snapToNearest(height));
  }

  /** On a tie the lower one wins. */
  snapToNearest(height: number): LayoutMode {
    const distance = (mode: LayoutMode) => Math.abs(LayoutMetrics.sheetHeight(mode) - height);
    return MODES.reduce((best, mode) => (distance(mode) < distance(best) ? mode : best));
  }

  fling(velocity: number): LayoutMode {
    if (Math.abs(velocity) <= FLING_SPEED) return this._mode;
    return velocity > 0 ? this.expand() : this.collapse();
  }
}
