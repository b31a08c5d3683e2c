import { GFM } from '#framework/core/GFM';
import { type Fields, numberOf, optionalNumber } from '#framework/core/helpers/record';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { boostSummary, speedAfter } from '#games/restaurant/cook/order/speed';
import { dataCenter } from '#games/restaurant/models';
import {
  COOK_AMOUNT_CHANGED,
  COOK_EVENT_TIP_CHANGED,
  COOK_ORDER_FINISHED,
} from '#games/restaurant/session/cooking/CookEventModel';
import { holdsOrder, orderIdOf, stampOf } from '#games/restaurant/session/cooking/CookRoomSeat';
import {
  COOK_SEAT_ROOM_EVENT,
  COOK_SPEED_EVENT,
  type CookSpeedChange,
} from '#games/restaurant/session/cooking/CookSeatRoomModel';
import type { TipChange } from '#games/restaurant/session/cooking/TipTable';
import { RESTAURANT_SESSION_REFRESHED } from '#games/restaurant/session/sessionEvents';
import { followSeats } from './followSeats';

/**
 * What the room's models tell an open station. While its order is being fetched, news waits in a queue: the answer
 * may be older than a push that overtook it.
 */
export class StationUpdates {
  private readonly _station: CookStationPopup;
  private readonly _queue: (() => void)[] = [];
  private _isHeld = false;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  listen(): void {
    const station = this._station;
    const { cookSeatRoom, cookEvent } = dataCenter();
    // The models were emptied, and only the panel tells what the viewer's pot asks for.
    station.listen(GFM.EventMgr, RESTAURANT_SESSION_REFRESHED, () => station.refreshOpenData());
    station.listen(cookSeatRoom, COOK_SEAT_ROOM_EVENT, () => this.whenResolved(() => followSeats(station)));
    station.listen(cookSeatRoom, COOK_SPEED_EVENT, (change) =>
      this.whenResolved(() => this._onSpeed(change)),
    );
    station.listen(cookEvent, COOK_EVENT_TIP_CHANGED, (change) =>
      this.whenResolved(() => this._onTips(change)),
    );
    station.listen(cookEvent, COOK_ORDER_FINISHED, (push) => this.whenResolved(() => this._onFinished(push)));
    station.listen(cookEvent, COOK_AMOUNT_CHANGED, (push) => {
      // A push that tells only a difference is dropped while an order is fetched: the answer may include it already.
      if (!this._isHeld || totalOf(push) !== undefined) this.whenResolved(() => this._onAmount(push));
    });
  }

  hold(): void {
    this._isHeld = true;
  }

  release(): void {
    this._isHeld = false;
    // One of them may turn the station to another order, and the rest then wait again.
    for (const work of this._queue.splice(0)) this.whenResolved(work);
  }

  whenResolved(work: () => void): void {
    if (this._station.isClosing) return;
    if (this._isHeld) this._queue.push(work);
    else work();
  }

  /** Clears late tips of the order that ended last, unless it is on a stove again, with whichever cook. */
  clearEndedTips(): void {
    const { lastEnded, id } = this._station.order;
    if (!lastEnded || lastEnded.orderId === id) return;
    const { cookSeatRoom, cookEvent } = dataCenter();
    const seat = cookSeatRoom.findByOrderId(lastEnded.orderId);
    if (!seat || !holdsOrder(seat)) cookEvent.clearTipsForFinishedOrder(lastEnded.orderId, lastEnded.micNum);
  }

  private _onTips(change: TipChange): void {
    const station = this._station;
    station.micStrip.refreshSoon();
    if (!station.hasOrder) {
      this.clearEndedTips();
      return;
    }
    station.bugs.countCatches(change);
    station.events.queueSync();
  }

  /** Closes the station. The shell opens the settlement. */
  private _onFinished(push: Fields): void {
    const station = this._station;
    const finished = orderIdOf(push);
    if (!finished || finished !== (station.order.id || station.order.finishCloseOrderId)) return;
    station.endOrder();
    station.closeSelf();
  }

  private _onAmount(push: Fields): void {
    const { order, earnings, hasOrder } = this._station;
    const orderId = orderIdOf(push);
    if (!hasOrder || (orderId && order.id && orderId !== order.id)) return;
    earnings.update(totalOf(push) ?? Math.max(0, earnings.amount + numberOf(push, 'delta')));
  }

  private _onSpeed(change: CookSpeedChange | null): void {
    const { order, consoleView, hasOrder } = this._station;
    if (!hasOrder || !change || change.orderId !== order.id) return;
    const { payload } = change;
    const seconds = optionalNumber(payload, 'remain_seconds', 'remainSeconds');
    if (seconds !== undefined) consoleView.setRemainSec(seconds, stampOf(payload));
    order.speed = speedAfter(order.speed, payload);
    consoleView.setBoost(boostSummary(order.speed));
  }
}

function totalOf(push: Fields): number | undefined {
  const total = optionalNumber(push, 'current_amount', 'currentAmount');
  return total !== undefined && total >= 0 ? total : undefined;
}
