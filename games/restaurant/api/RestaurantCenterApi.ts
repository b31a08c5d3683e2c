import { type Fields, isRecord, numberOf } from '#framework/core/helpers/record';
import { RestaurantAPI } from './RestaurantAPI';
import { call, type ForFamily, familyAndMember, type Reply, resultOf } from './restaurantCall';

/** The figures of the family or of one member. Both revenues hold the one that the screens show. */
export interface CenterFigures extends Fields {
  today_revenue: number;
  total_revenue: number;
}

/** The family's center. It also has `server_ts` and `audio`. */
export interface RestaurantCenter extends Fields {
  family?: CenterFigures;
  me?: CenterFigures;
  /** The member's running order; none unless it has an `order_id`. */
  my_order?: Fields;
}

/** Today's revenue, or the total where the server doesn't tell today's. */
export function pickCenterRevenue(figures: unknown): number {
  return Math.max(0, numberOf(figures, ['today_revenue', 'total_revenue']));
}

function readFigures(figures: unknown): CenterFigures | undefined {
  const revenue = pickCenterRevenue(figures);
  return isRecord(figures) ? { ...figures, today_revenue: revenue, total_revenue: revenue } : undefined;
}

export function readCenter(reply: Reply) {
  const { family, me, my_order } = reply.data;
  const data: RestaurantCenter = {
    ...reply.data,
    family: readFigures(family),
    me: readFigures(me),
    my_order: isRecord(my_order) ? my_order : undefined,
  };
  return resultOf(reply, { data });
}

export const RestaurantCenterApi = {
  fetchCenter: call({
    send: 'query',
    path: RestaurantAPI.CENTER,
    tag: 'center',
    // The running order must never come from a cache.
    fields: (ids?: ForFamily) => ({ ...familyAndMember(ids), _ts: Date.now() }),
    read: readCenter,
  }),
};
