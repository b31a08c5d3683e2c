/*
 * Shows one kind of seat and reports taps on it. bind stores the entry and paints the cell from
 * it; the touch listeners set up in onLoad read whichever entry is stored when the finger lifts,
 * so a cell can be bound again without new listeners. Whether a kind suits the viewer and has room
 * decides both the colours and the taps, except that a locked kind also takes taps and the
 * viewer's own kind is also lit.
 */
import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { toCount } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { kindToMicCookType, micCookTypeLabel } from '#games/restaurant/mic/MicCookType';
import type { MicKindSummary } from '#games/restaurant/mic/MicSeatData';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { kindIcon, kindInk, kindTag } from '#games/restaurant/ui/specs';

/**
 * The farthest a finger may stray on either axis and still tap. The axes are compared singly, so a
 * move of 12 by 12 counts as a tap.
 */
const TAP_SLOP = 12;
const GREY_INK = '#6c7690';

/** One kind of seat, as the seat popup offers it. */
export interface CookSeatEntry extends MicKindSummary {
  /** The viewer's order is cooked in this way. */
  hasMatchedOrder?: boolean;
  /** Set if the viewer sits on a seat of this kind. */
  selfAvatarUrl?: string;
}

/**
 * A chat seat needs no order; a stove needs one that is cooked in its way.
 */
const suits = ({ kind, hasMatchedOrder }: CookSeatEntry) => kind === 'hang' || hasMatchedOrder === true;
const canBeTaken = (entry: CookSeatEntry) => suits(entry) && entry.remain > 0;

/** A cell of the seat popup's grid. */
export class CookSeatCellView extends Component {
  private _entry: CookSeatEntry | null = null;
  private _onClick: ((entry: CookSeatEntry) => unknown) | null = null;

  get data(): CookSeatEntry | null {
    return this._entry;
  }

  override onLoad(): void {
    // Shared by the three listeners below and reset at each touch start, so one drag doesn't spoil
    // the next tap.
    let hasMoved = false;
    this.listen(this.node, 'touch-start', () => {
      hasMoved = false;
    });
    this.listen(this.node, 'touch-move', ({ x, y, startX, startY }) => {
      // Once set, this stays set until the next touch: a finger that strays 30 and comes back is
      // still a drag, not a tap.
      hasMoved ||= Math.max(Math.abs(x - startX), Math.abs(y - startY)) > TAP_SLOP;
    });
    this.listen(this.node, 'touch-end', () => {
      const entry = this._entry;
      // A locked kind takes the tap, to tell how it is unlocked.
      if (entry && !hasMoved && (entry.locked || canBeTaken(entry))) this._onClick?.(entry);
    });
  }

  setClickHandler(handler: (entry: CookSeatEntry) => unknown): void {
    this._onClick = handler;
  }

  /**
   * Sets every part that depends on the entry, including the empty hint and the hidden avatar, so
   * nothing of an earlier entry shows through when the cell is reused.
   */
  bind(entry: CookSeatEntry): void {
    this._entry = entry;
    const { node } = this;
    const { kind, selfAvatarUrl = '' } = entry;
    // The viewer's own kind stays lit even when it is full: with an avatar and remain 0 it is
    // coloured, though a tap on it does nothing unless it is locked.
    const isLit = selfAvatarUrl !== '' || canBeTaken(entry);
    const { seatFrame, seatFrameGray } = RestaurantUiPaths.cook;
    void setPicture(nodeIn(node, 'AvatarFrame'), isLit ? seatFrame : seatFrameGray);
    void setPicture(nodeIn(node, 'Cooker'), kindIcon(kind, isLit));
    void setPicture(nodeIn(node, 'Tag'), kindTag(kind, isLit));
    componentIn(node, 'TagName', Label).set({
      text: micCookTypeLabel(kindToMicCookType(kind)) || '闲聊',
      outline: { color: isLit ? kindInk[kind] : GREY_INK, width: 3 },
    });
    write(node, 'Prefix', '剩余');
    write(node, 'Num', toCount(entry.remain));
    // The hint speaks only of the order. A suitable kind that is full turns grey without it.
    write(node, 'NoOrderTip', suits(entry) ? '' : '无对应订单');
    setShown(node, 'SelfAvatar', selfAvatarUrl !== '');
    if (selfAvatarUrl) void componentIn(node, 'SelfAvatar', RoundAvatar).show(selfAvatarUrl);
  }

  /**
   * Dropping the entry also silences the cell, as the touch-end listener ignores taps without one.
   * The click handler stays for the next bind.
   */
  unbind(): void {
    this._entry = null;
    for (const name of ['Prefix', 'Num', 'NoOrderTip']) write(this.node, name, '');
    setShown(this.node, 'SelfAvatar', false);
  }
}
