import { type OrderClaimResult, RestaurantOrderApi } from '#games/restaurant/api/RestaurantOrderApi';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import type { OrderItem } from './OrderItem';

type Order = Pick<OrderItem, 'id'>;

const byViewer = ({ id }: Order) => ({ orderId: id, memberId: resolveOrderSessionIds().memberId });

/** What the viewer can do with an order. Nothing here rejects or shows anything. */
export const OrderActions = {
  claim: ({ id }: Order, { confirm = false } = {}): Promise<OrderClaimResult> =>
    RestaurantOrderApi.claim({ orderId: id, ...resolveOrderSessionIds(), confirm }),

  /** Also abandons: the server decides by the put-backs that are left. */
  putBack: (order: Order) => RestaurantOrderApi.putBack(byViewer(order)),

  delete: (order: Order) => RestaurantOrderApi.delete(byViewer(order)),
};
