import type { FishBagQuery } from '#games/restaurant/orders/fish/FishBagQuery';
import type { FishBagEntry } from '#games/restaurant/orders/fish/FishItem';
import { RestaurantAPI } from './RestaurantAPI';
import { call, entriesOf, type ForMember, memberOf, withList } from './restaurantCall';

export const RestaurantFishApi = {
  fetchBag: call({
    send: 'query',
    path: RestaurantAPI.FISH_BAG,
    tag: 'fish_bag',
    fields: (query: ForMember & Partial<FishBagQuery> = {}) => ({
      tab: query.tab ?? 'all',
      sort: query.sort || undefined,
      member_id: memberOf(query),
      keyword: query.keyword?.trim() || undefined,
    }),
    read: (reply) => withList<FishBagEntry>(reply, entriesOf(reply)),
  }),
};
