import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { toNumber } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import type { GardenPlot } from '#games/garden/data/records/GardenTypes';
import { bindNodeLongPress } from '#games/garden/scene/plots/bindNodeLongPress';
import { GardenLandDragController } from '#games/garden/scene/plots/GardenLandDragController';

export interface CardGestures {
  /** Uses the card on the popup's plot. */
  tap: () => unknown;
  canDrag: () => boolean;
  /** Lets the finger, which stays down, carry the card over the garden. */
  drag: (touchId: number, start: Point) => void;
}

export interface PlotOpenData {
  plot: GardenPlot;
}

/** The base of the popups that a plot opens. */
export class GardenPlantImagePopupBase extends BasePopup {
  override requirePrefab = true;
  protected _plot: GardenPlot | null = null;

  protected _takePlot(data?: Partial<PlotOpenData>): void {
    this._plot = data?.plot ?? null;
  }

  /** The server's id of the popup's plot; 0 for none. */
  protected get _landId(): number {
    return toNumber(this._plot?.cropId);
  }

  protected _bindCard(card: Node, { tap, canDrag, drag }: CardGestures): void {
    // The click at the end of a long press is none.
    let isClickSwallowed = false;
    this.listen(card, 'touch-start', () => {
      isClickSwallowed = false;
    });
    this.onTap(card, () => (isClickSwallowed ? undefined : tap()));
    const unbind = bindNodeLongPress(card, {
      shouldAllow: () => !this.isClosing && GardenLandDragController.canStartDrag() && canDrag(),
      onSuppressClick: () => {
        isClickSwallowed = true;
      },
      onLongPress: drag,
    });
    this.atEnd(unbind);
  }
}
