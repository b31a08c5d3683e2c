import { eachProgram } from '#framework/core/program';
import { type OrderClaimResult, RestaurantOrderApi } from '#games/restaurant/api/RestaurantOrderApi';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import type { OrderItem } from './OrderItem';

type Order = Pick<OrderItem, 'id'>;

/**
 * Orders that the viewer finished, put back or lost, and hasn't claimed again since, each with the server's time of its
 * end. Late news that still names one doesn't bring it back.
 */
export const releasedOrders = new Map<string, number>();
/** Orders that the viewer has asked for, and not asked to put back since. */
const claimedOrders = new Set<string>();
eachProgram(() => {
  releasedOrders.clear();
  claimedOrders.clear();
});

const byViewer = ({ id }: Order) => ({ orderId: id, memberId: resolveOrderSessionIds().memberId });

/** What the viewer can do with an order. Nothing here rejects or shows anything. */
export const OrderActions = {
  claim({ id }: Order, { confirm = false } = {}): Promise<OrderClaimResult> {
    // Not only once it is granted, since that answer may get lost.
    releasedOrders.delete(id);
    claimedOrders.add(id);
    return RestaurantOrderApi.claim({ orderId: id, ...resolveOrderSessionIds(), confirm });
  },

  /** Also abandons: the server decides by the put-backs that are left. A late answer may follow the next claim. */
  async putBack(order: Order) {
    claimedOrders.delete(order.id);
    const result = await RestaurantOrderApi.putBack(byViewer(order));
    return { ...result, isClaimedAgain: claimedOrders.has(order.id) };
  },

  delete: (order: Order) => RestaurantOrderApi.delete(byViewer(order)),
};
