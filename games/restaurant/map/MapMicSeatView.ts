/*
 * Shows one seat on the map and remembers which seat it shows. MapMicAnchor calls bind with a seat
 * or null, then reads data back to choose the stove and to answer taps. Changes in speaking go
 * straight to the cell without a new bind.
 */
import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { MicSeatCellView, micSeatCell } from '#games/restaurant/mic/seat/MicSeatCellView';
import { MicSeatCellMetrics } from '#games/restaurant/mic/seat/MicSeatItem';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { CHEF_HAT, overKitchen } from '#games/restaurant/ui/specs';

/** A seat on the map: its cell, which may lean, and below it the level nickname. The stove tells its kind. */
export class MapMicSeatView extends Component {
  private _seat: MicSeatData | null = null;

  get data(): MicSeatData | null {
    return this._seat;
  }

  private get _cell(): MicSeatCellView {
    return componentIn(this.node, 'MicSeatCell', MicSeatCellView);
  }

  bind(seat: MicSeatData | null): void {
    this._seat = seat;
    // The cell gets a copy without its kind, while the stored seat keeps it for the stove and the
    // hat.
    if (seat) this._cell.bind({ ...seat, kind: null });
    else this._cell.unbind();
    // A uid or an avatar makes a seat taken; a name alone does not, and is then not shown.
    const sitter = seat?.uid || seat?.avatarUrl ? seat : null;
    const nick = sitter?.name.trim() ?? '';
    write(this.node, 'Nick', nick);
    setShown(this.node, 'Nick', nick !== '');
    // A member's own avatar frame has the better right to the place.
    setShown(this.node, 'Hat', sitter !== null && sitter.kind !== 'hang' && !sitter.frameUrl);
    // A locked seat with somebody on it shows no lock.
    setShown(this.node, 'Lock', !sitter && seat?.locked === true);
  }

  setSpeaking(isSpeaking: boolean): void {
    this._cell.setSpeaking(isSpeaking);
  }
}

/**
 * Only RotatedVisual leans. The nickname is its sibling, so it stays upright and needs the scale
 * for itself; at 0.72 its top edge lies at -32.8 and the text runs down from there.
 */
export function mapMicSeat(slantDeg: number, scale: number): NodeSpec {
  const empty = [RestaurantUiPaths.mic.mapAvatarEmpty, MicSeatCellMetrics.avatar] as const;
  return {
    name: 'Visual',
    with: [MapMicSeatView],
    children: [
      {
        name: 'RotatedVisual',
        angle: slantDeg,
        scale,
        children: [
          micSeatCell({ avatarLocalY: 0, empty, cookEventTipEnabled: false }),
          { name: 'Hat', x: -26, y: 46, size: [54, 54], angle: 28, active: false, sprite: CHEF_HAT },
          { name: 'Lock', size: [56, 56], active: false, sprite: 'common/lock' },
        ],
      },
      {
        name: 'Nick',
        y: -40 * scale - 4,
        size: [136, 58],
        anchor: [0.5, 1],
        scale,
        active: false,
        label: overKitchen('', 26, { lineHeight: 27, valign: 'top', overflow: 'clamp', wrap: true }),
      },
    ],
  };
}
