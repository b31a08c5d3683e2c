import { RestaurantAPI } from './RestaurantAPI';
import { readCenter } from './RestaurantCenterApi';
import { call, type ForFamily, type ForMember, familyAndMember, memberOf, withData } from './restaurantCall';

const query = { send: 'query', tag: 'hub api' } as const;

export const RestaurantHubApi = {
  fetchHubCenter: call({ ...query, path: RestaurantAPI.CENTER, fields: familyAndMember, read: readCenter }),

  fetchRankPreview: call({
    ...query,
    path: RestaurantAPI.RANK,
    fields: (rank: ForMember & { type: 'family' | 'personal'; size?: number }) => ({
      type: rank.type,
      size: rank.size ?? 3,
      member_id: memberOf(rank),
    }),
    read: withData,
  }),

  fetchOrderHistory: call({
    ...query,
    path: RestaurantAPI.CENTER_HISTORY,
    fields: (history?: ForFamily & { page?: number }) => ({
      page: history?.page ?? 1,
      ...familyAndMember(history),
    }),
    read: withData,
  }),
};
