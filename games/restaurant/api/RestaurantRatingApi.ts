import { twoDigits } from '#framework/core/helpers/format';
import { toNumber } from '#framework/core/helpers/record';
import { RestaurantAPI } from './RestaurantAPI';
import { call, familyAndMember, withData } from './restaurantCall';

export const RestaurantRatingApi = {
  fetchRating: call({
    send: 'query',
    path: RestaurantAPI.RATING,
    tag: 'rating',
    fields: familyAndMember,
    read: withData,
  }),
};

/** "今天 09:05" or "3-7 09:05" for a time in seconds; "" for none. */
export function formatRatingTime(seconds: unknown): string {
  const time = new Date(toNumber(seconds) * 1000);
  if (!(time.getTime() > 0)) return '';
  const isToday = time.toDateString() === new Date().toDateString();
  const day = isToday ? '今天' : `${time.getMonth() + 1}-${time.getDate()}`;
  return `${day} ${twoDigits(time.getHours())}:${twoDigits(time.getMinutes())}`;
}
