import { toId, toText } from '#framework/core/helpers/record';
import { RestaurantCenterApi } from '#games/restaurant/api/RestaurantCenterApi';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import type { CookStationOpenOptions } from '#games/restaurant/cook/CookStationOpenOptions';
import {
  type CookStationOwnerFields,
  createDemoCookStationOrder,
  withoutOrder,
} from '#games/restaurant/cook/CookStationState';
import { dataCenter } from '#games/restaurant/models';
import { refreshCookRoomSeats } from '#games/restaurant/session/cooking/refreshCookRoomSeats';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { mapCenterToOrder, mapPanelToOrder, mapSeatToOrder, type ResolvedOrder } from './orderMappings';
import { isSelfCookStation, ownerFields } from './ownerProfile';

/**
 * Finds the order that these options mean: by its panel, else by the center or the room's seats. It changes nothing
 * in the station, so a result that was overtaken can be dropped. Null if it is no longer wanted.
 */
export async function resolveOrder(
  options: CookStationOpenOptions,
  isWanted: () => boolean,
): Promise<ResolvedOrder | null> {
  if (options.useDemo) return options.hasOrder ? madeUpOrder(options) : noOrder(ownerFields(options));
  if (options.order && options.hasOrder !== false && !toId(options.orderId)) return madeUpOrder(options);

  const ids = resolveOrderSessionIds();
  const targetId = isSelfCookStation(options) ? undefined : toText(options.targetMemberId);
  const olderSeats = dataCenter().cookSeatRoom.seats;
  const [panel, center] = await Promise.all([
    RestaurantCookApi.fetchPanel({ memberId: ids.memberId, targetId, orderId: options.orderId }),
    RestaurantCenterApi.fetchCenter({ ...ids, memberId: targetId ?? ids.memberId }),
  ]);
  if (!isWanted()) return null;
  const owner = ownerFields(options, center.data);
  const withOlderSeat = (found: ResolvedOrder): ResolvedOrder => ({
    ...found,
    seat: olderSeats.find(
      ({ orderId }) => orderId && orderId === toId(found.state.orderId ?? options.orderId),
    ),
  });
  if (panel.ok && toId(panel.data.order_id))
    return withOlderSeat(mapPanelToOrder(panel.data, owner, center.data));

  if (!targetId) {
    if (center.ok) return withOlderSeat(mapCenterToOrder(center.data, owner) ?? noOrder(owner));
    if (!options.hasOrder) return noOrder(owner);
    // The seat's figures may be old, but they aren't made up.
    const seated = orderFromRoomSeat({ ...options, targetMemberId: ids.memberId }, owner);
    return { ...(seated ?? madeUpOrder(options, owner)), isGuess: true };
  }

  if (!orderFromRoomSeat(options, owner)) await refreshCookRoomSeats();
  if (!isWanted()) return null;
  const seated = orderFromRoomSeat(options, owner);
  if (seated) return seated;
  const miss = { hostMemberId: targetId, orderId: options.orderId, panelError: panel.error };
  console.warn('[CookStation] guest panel/seat miss', miss);
  return noOrder(owner);
}

function noOrder(owner: CookStationOwnerFields): ResolvedOrder {
  return { hasOrder: false, state: withoutOrder(owner) };
}

function madeUpOrder(
  { order, orderAmount }: CookStationOpenOptions,
  owner?: CookStationOwnerFields,
): ResolvedOrder {
  return {
    hasOrder: true,
    state: createDemoCookStationOrder({ earnAmount: orderAmount, ...order, ...owner }),
  };
}

function orderFromRoomSeat(
  options: CookStationOpenOptions,
  owner: CookStationOwnerFields,
): ResolvedOrder | null {
  const { cookSeatRoom: seats } = dataCenter();
  const { micNum, targetMemberId } = options;
  const seat = micNum ? seats.getByMic(micNum) : seats.findByMemberId(targetMemberId);
  const orderId = toId(options.orderId) || seat?.orderId;
  if (!seat || !orderId || (seat.orderId !== orderId && !seats.isCookingActive(seat.micNum))) return null;
  // A seat that shows its cook's next order already is news that the station has yet to follow.
  return { ...mapSeatToOrder({ ...seat, orderId }, owner), seat: seat.orderId === orderId ? seat : null };
}
