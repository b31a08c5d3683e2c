import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { Mask } from '#engine/view/Mask';
import { clamp } from '#framework/core/helpers/numbers';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { everywhere } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { MicSeatCellView, micSeatCell } from '#games/restaurant/mic/seat/MicSeatCellView';
import { MicSeatCellMetrics, scaledMicSeatMetrics } from '#games/restaurant/mic/seat/MicSeatItem';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { kitchen } from '#games/restaurant/ui/specs';

/** A row of seats that follows the finger sideways. Only the cells near what is in sight exist. */
export class MicStripView extends Component {
  /** A finger that has moved further than this no longer taps. */
  static readonly TAP_SLOP = 12;

  /** Cells kept beyond each edge. */
  bufferCols = 1;

  private _seats: MicSeatData[] = [];
  private _scrollX = 0;
  /** The place in the row that no seat takes. */
  private _gap = Number.POSITIVE_INFINITY;
  private _isPinned = false;
  private _onSeatClick: ((seat: MicSeatData, index: number) => void) | null = null;
  /** By their place in the list. */
  private readonly _cells = new Map<number, MicSeatCellView>();
  private readonly _pool: MicSeatCellView[] = [];
  private _press: { id: number; index: number; hasMoved: boolean } | null = null;

  get data(): readonly MicSeatData[] {
    return this._seats;
  }

  get activeCellCount(): number {
    return this._cells.size;
  }

  get pooledCellCount(): number {
    return this._pool.length;
  }

  override onLoad(): void {
    this.listen(this.node, 'touch-start', this._beginPress);
    this.listen(this.node, 'touch-move', this._drag);
    this.listen(this.node, 'touch-end', this._endPress);
    this.listen(this.node, 'touch-cancel', ({ id }) => {
      if (id === this._press?.id) this._press = null;
    });
    this.listen(this.node, 'resized', this._layOut);
    this._layOut();
  }

  override onDisable(): void {
    this._press = null;
  }

  setSeatClickHandler(handler: (seat: MicSeatData, index: number) => void): void {
    this._onSeatClick = handler;
  }

  /** Keeps the scroll position as far as the new list allows. */
  setSeats(seats: readonly MicSeatData[]): void {
    this._seats = [...seats];
    for (const [index, cell] of this._cells) {
      const seat = this._seats[index];
      if (seat) cell.bind(seat);
    }
    this._layOut();
  }

  /** Takes over who speaks, without changing the order. */
  applySpeaking(seats: readonly MicSeatData[]): void {
    const keysOf = ({ memberId, uid, id }: MicSeatData) => [memberId, uid, id].filter(Boolean);
    const flags = new Map(seats.flatMap((seat) => keysOf(seat).map((key) => [key, seat.speaking] as const)));
    this._seats.forEach((seat, index) => {
      const key = keysOf(seat).find((one) => flags.has(one));
      seat.speaking = flags.get(key) ?? seats[index]?.speaking ?? false;
      this._cells.get(index)?.setSpeaking(seat.speaking);
    });
  }

  applyLayout(width: number, height = 0): void {
    this.node.setSize(Math.max(0, width), Math.max(height, scaledMicSeatMetrics(width).height));
    this._layOut();
  }

  /** Unless it is pinned, the strip shows only while the sheet covers the map. */
  applyLayoutMode(mode: LayoutMode): void {
    this.node.active = this._isPinned || mode === LayoutMode.Full;
    if (this.node.active) this.applyLayout(LayoutMetrics.visibleWidth, LayoutMetrics.micStripHeight);
  }

  setPinned(isPinned: boolean): void {
    this._isPinned = isPinned;
    if (isPinned) this.node.active = true;
  }

  /** While a node stands over the strip, the row has a gap there, until it is scrolled. */
  keepClearOf(cover: Node | null): void {
    const { y, height } = this.node.worldBounds();
    const over = cover?.activeInHierarchy ? cover.worldBounds() : null;
    const isCovered = over !== null && over.y < y + height && over.y + over.height > y;
    const gap = isCovered ? this._placeAt(over.x + over.width / 2, -this._scrollX) : Number.POSITIVE_INFINITY;
    if (gap === this._gap) return;
    this._gap = gap;
    this._layOut();
  }

  private get _metrics() {
    return scaledMicSeatMetrics(this.node.width);
  }

  /** The place in the row at a world x. */
  private _placeAt(worldX: number, shift = 0): number {
    const { width, pitch, padL } = this._metrics;
    const x = nodeIn(this.node, 'content')!.toLocal(worldX, 0).x + shift;
    return Math.floor((x - padL - width / 2) / pitch + 0.5);
  }

  private _layOut(): void {
    const { width: viewW, height: viewH, box } = this.node;
    const { width, pitch, padL, padR } = this._metrics;
    const count = this._seats.length;
    const places = count > this._gap ? count + 1 : count;
    const scrollMax = Math.max(0, padL + padR + width + (places - 1) * pitch - viewW);
    this._scrollX = clamp(this._scrollX, 0, scrollMax);

    // Sets the faces off from the busy kitchen behind them. Whoever pins the strip has a backdrop of its own.
    setShown(this.node, 'Band', count > 0 && !this._isPinned);
    const clip = nodeIn(this.node, 'clip')!;
    clip.setPosition(box.x + viewW / 2, box.y + viewH / 2);
    // Only the sides cut: a speaker's ripples reach beyond the strip's height.
    clip.setSize(viewW, viewH * 2);
    clip.ensure(Mask).enabled = scrollMax > 0 && viewW < LayoutMetrics.visibleWidth - 1;
    nodeIn(this.node, 'content')!.x = -viewW / 2 - this._scrollX;

    // Beyond the gap a cell stands one place further, so it may be one too many.
    const first = Math.max(0, Math.floor(this._scrollX / pitch) - this.bufferCols - (places - count));
    const last = Math.min(count - 1, Math.ceil((this._scrollX + viewW) / pitch) + this.bufferCols);
    for (const [index, cell] of this._cells) if (index < first || index > last) this._recycle(index, cell);
    for (let index = first; index <= last; index++) {
      const { node } = this._cells.get(index) ?? this._takeCell(index);
      node.x = padL + width / 2 + (index < this._gap ? index : index + 1) * pitch;
      node.scale = width / MicSeatCellMetrics.width;
    }
  }

  private _takeCell(index: number): MicSeatCellView {
    const cell =
      this._pool.pop() ??
      nodeIn(this.node, 'content')!.addChild(build(micSeatCell())).ensure(MicSeatCellView);
    cell.bind(this._seats[index]!);
    cell.node.active = true;
    this._cells.set(index, cell);
    return cell;
  }

  /** Cells are made only when the pool is empty, so it never holds more than were in sight at once. */
  private _recycle(index: number, cell: MicSeatCellView): void {
    this._cells.delete(index);
    cell.unbind();
    cell.node.active = false;
    this._pool.push(cell);
  }

  private _beginPress(touch: TouchEvent): void {
    touch.stop();
    const place = this._placeAt(touch.x);
    const index = place < this._gap ? place : place - 1;
    this._press ??= { id: touch.id, index: place === this._gap ? -1 : index, hasMoved: false };
  }

  private _drag(touch: TouchEvent): void {
    touch.stop();
    if (touch.id !== this._press?.id) return;
    if (Math.abs(touch.x - touch.startX) > MicStripView.TAP_SLOP) this._press.hasMoved = true;
    this._scrollX += this.node.toLocal(touch.x - touch.dx, 0).x - this.node.toLocal(touch.x, 0).x;
    this._layOut();
  }

  private _endPress(touch: TouchEvent): void {
    if (touch.id !== this._press?.id) return;
    const { index, hasMoved } = this._press;
    this._press = null;
    const seat = this._seats[index];
    const isTap = !hasMoved && Math.abs(touch.y - touch.startY) <= MicStripView.TAP_SLOP;
    if (seat && isTap) this._onSeatClick?.(seat, index);
  }
}

export const micStrip: NodeSpec = {
  name: 'MicStrip',
  size: [LayoutMetrics.DESIGN_WIDTH, LayoutMetrics.MIC_STRIP_HEIGHT],
  with: [MicStripView],
  children: [
    {
      name: 'Band',
      active: false,
      opacity: 225,
      sprite: { frame: 'common/white', color: kitchen.cocoa },
      pin: { ...everywhere, top: -4, bottom: -4 },
      // A hard edge would cut through the figures on the plaque behind it.
      children: [
        {
          name: 'Shade',
          size: [LayoutMetrics.DESIGN_WIDTH, 56],
          sprite: { frame: RestaurantUiPaths.mic.stripShade, color: kitchen.cocoa },
          pin: { left: 0, right: 0, top: -56 },
        },
      ],
    },
    { name: 'clip', mask: {}, children: [{ name: 'content' }] },
  ],
};
