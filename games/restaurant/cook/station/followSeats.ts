import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { panelAfterSeat, panelOfSeat, stateAfterSeat } from '#games/restaurant/cook/order/orderMappings';
import { dataCenter } from '#games/restaurant/models';
import { type CookRoomSeat, holdsOrder, isIdle } from '#games/restaurant/session/cooking/CookRoomSeat';

/** After a change of the room's seats: refreshes the station's order, ends it, or moves on to the owner's next one. */
export function followSeats(station: CookStationPopup): void {
  const { cookSeatRoom: seats } = dataCenter();
  const { id, options, ownerId } = station.order;
  if (options.useDemo) return;
  const ownersSeat = seats.findByMemberId(ownerId);
  const seat =
    seats.findByOrderId(id) ?? seats.findByMemberId(options.targetMemberId) ?? seats.getByMic(options.micNum);

  if (station.hasOrder && id && seat?.orderId === id && !isIdle(seat)) {
    refreshFromSeat(station, seat);
    return;
  }
  // Else its stove is yet to be told: of an order just claimed, or in a room that was entered again under the station.
  const hasLeft = id !== '' && station.order.seat !== null && seats.hasShown(id);
  if (hasLeft && (seat || !ownersSeat)) station.endOrder({ mayStillFinish: true });
  const next = ownersSeat ?? (id ? null : seat);
  // The record that the station has taken already is no news: its order has gone since.
  if (next && holdsOrder(next) && next !== station.order.seat) rebindTo(station, next);
  else if (!id) station.endOrder({ mayStillFinish: true });
}

function refreshFromSeat(station: CookStationPopup, seat: CookRoomSeat): void {
  const { order, consoleView, earnings } = station;
  const shown = consoleView.state;
  // Another seat has changed. This one's record may be older than the amount and the time that were pushed since.
  if (!shown || seat === order.seat) return;
  order.seat = seat;
  // The amount goes by way of the earnings, which may be holding it back.
  consoleView.applyHasOrder(true, { ...stateAfterSeat(shown, seat), earnAmount: shown.earnAmount });
  if (seat.currentAmount > 0) earnings.update(seat.currentAmount, { pulse: false });
  if (!order.isOwn) order.panel = panelOfSeat(seat);
  else if (order.panel) order.panel = panelAfterSeat(order.panel, seat, earnings.amount);
  // Until now an event on any seat could be the owner's.
  if (!order.options.micNum) station.events.queueSync();
  order.options = { ...order.options, micNum: seat.micNum };
  void station.bench.sync();
  station.stockEmpty.sync();
}

function rebindTo(station: CookStationPopup, { orderId, micNum, memberId }: CookRoomSeat): void {
  const { options, isOwn } = station.order;
  const targetMemberId = (!isOwn && memberId) || options.targetMemberId;
  station
    .turnTo({ ...options, hasOrder: true, orderId, micNum, targetMemberId })
    .catch((error) => console.error('[CookStation] rebind fail', error));
}
