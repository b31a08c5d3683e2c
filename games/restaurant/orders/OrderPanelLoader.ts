import { settledOrLate } from '#engine/scene/settledOrLate';
import { numberOf, textOf, toNumber, withoutGaps } from '#framework/core/helpers/record';
import { RestaurantFishApi } from '#games/restaurant/api/RestaurantFishApi';
import { RestaurantOrderApi } from '#games/restaurant/api/RestaurantOrderApi';
import {
  type OrderSessionIds,
  resolveOrderSessionIds,
} from '#games/restaurant/session/resolveOrderSessionIds';
import type { FishBagEntry } from './fish/FishItem';
import { mapOrderBagList } from './OrderBagMapper';
import { type OrderDto, OrderState } from './OrderDto';
import type { OrderItem } from './OrderItem';

export interface OrderPanelLoadResult {
  /** False only when neither list came; `error` then says why. */
  ok: boolean;
  all: OrderItem[];
  expired: OrderItem[];
  unclaimedCount: number;
  error?: string;
  /** Set when the valid list alone failed: `all` is then empty for want of an answer, not of orders. */
  validListError?: string;
}

/** Fetches the family's orders. The ids are the session's unless others are given. */
export const OrderPanelLoader = {
  async load(given: Partial<OrderSessionIds> = {}): Promise<OrderPanelLoadResult> {
    const ids = sessionIdsWith(given);
    let bag: readonly FishBagEntry[] = [];
    const bagFetched = RestaurantFishApi.fetchBag({ tab: 'all', memberId: ids.memberId }).then(({ list }) => {
      bag = list;
    });
    const [valid, invalid] = await Promise.all([
      RestaurantOrderApi.fetchList({ tab: 'valid', ...ids }),
      RestaurantOrderApi.fetchList({ tab: 'invalid', ...ids }),
    ]);
    if (!valid.ok && !invalid.ok) {
      const error = valid.error || invalid.error || 'orders fail';
      return { ok: false, all: [], expired: [], unclaimedCount: 0, error };
    }
    // The bag only marks the orders for which there are enough fish, so they don't wait long for it.
    await settledOrLate(bagFetched);
    const viewer = { selfMemberId: ids.memberId, stockByFishId: stockOf(bag) };
    return {
      ok: true,
      all: mapOrderBagList(valid.list, { listTab: 'all', ...viewer }),
      expired: mapOrderBagList(invalid.list, { listTab: 'expired', ...viewer }),
      unclaimedCount: countUnclaimed(valid.list),
      ...(!valid.ok && { validListError: valid.error }),
    };
  },

  /** `whenFailed` when the request fails. */
  async fetchUnclaimedCount(
    given: Partial<OrderSessionIds> = {},
    whenFailed: number | null = 0,
  ): Promise<number | null> {
    const { ok, list } = await RestaurantOrderApi.fetchList({ tab: 'valid', ...sessionIdsWith(given) });
    return ok ? countUnclaimed(list) : whenFailed;
  },
};

function sessionIdsWith(given: Partial<OrderSessionIds>): OrderSessionIds {
  return { ...resolveOrderSessionIds(), ...withoutGaps(given) };
}

function countUnclaimed(rows: readonly OrderDto[]): number {
  return rows.filter((row) => toNumber(row.state) === OrderState.Unclaimed).length;
}

/** How many of each fish id; a bag may list one fish in several rows. */
function stockOf(bag: readonly FishBagEntry[]): Map<string, number> {
  const stock = new Map<string, number>();
  for (const row of bag) {
    const fishId = textOf(row, 'fish_id');
    if (fishId) stock.set(fishId, (stock.get(fishId) ?? 0) + numberOf(row, ['quantity', 'qty']));
  }
  return stock;
}
