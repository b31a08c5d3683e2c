import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { component, type NodeSpec } from '#engine/view/build';
import { twoDigits } from '#framework/core/helpers/format';
import { componentIn } from '#framework/ui/componentIn';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { SeatNotices } from '#games/restaurant/mic/seat/SeatNotices';
import { dataCenter } from '#games/restaurant/models';
import { type SeatSpot, STOVE_DROP } from './floorPlans.art';
import { MapMicSeatView, mapMicSeat } from './MapMicSeatView';
import { MapStoveView, mapStove } from './MapStoveView';

const VISUAL_SCALE = 0.72;
/** As large as neighbours leave room for. */
const NOTICE_SCALE = 0.78;

/** One seat's place on a map, with its stove, its sitter and the notices over them. */
export class MapMicAnchor extends Component {
  micNum = 1;
  hitRadius = 42;
  /** The middle of what takes taps: at a stove, between the cook and the pot. */
  hitY = 0;

  get view(): MapMicSeatView {
    return componentIn(this.node, 'Visual', MapMicSeatView);
  }

  /** Null hides the place. */
  show(seat: MicSeatData | null): void {
    this.node.active = seat !== null;
    this.view.bind(seat);
    this.showStove();
    this._notices.follow(this.micNum);
  }

  showStove(): void {
    const isLit = dataCenter().cookSeatRoom.isCookingActive(this.micNum);
    componentIn(this.node, 'Stove', MapStoveView).show(this.view.data?.kind ?? null, isLit);
  }

  /** How far a world point is from it, in the map's units. Its tip belongs to it, though that covers the stove above. */
  distanceTo(point: Point): number {
    if (this._notices.hasTipAt(point)) return 0;
    const { x, y } = this.node.toLocal(point.x, point.y);
    return Math.hypot(x, y - this.hitY);
  }

  private get _notices(): SeatNotices {
    return componentIn(this.node, 'SeatNotices', SeatNotices);
  }
}

export function mapMicAnchor({ micNum, x, y, isStove }: SeatSpot): NodeSpec {
  const reach = isStove ? { hitRadius: 82, hitY: -STOVE_DROP / 2 - 4 } : { hitRadius: 54, hitY: -6 };
  // Those at a table lean towards each other.
  const slantDeg = isStove ? 0 : micNum % 2 ? 5 : -5;
  return {
    name: `Mic_${twoDigits(micNum)}`,
    x,
    y,
    active: false,
    with: [component(MapMicAnchor, { micNum, ...reach })],
    children: [
      mapStove,
      mapMicSeat(slantDeg, VISUAL_SCALE),
      { name: 'SeatNotices', y: 68 * VISUAL_SCALE, scale: NOTICE_SCALE, with: [SeatNotices] },
    ],
  };
}
