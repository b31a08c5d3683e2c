/*
 * Asks the server for the rewards that greet a member of a family, and reads the reply into
 * `HallRewardsData`.
 */
import { RestaurantAPI } from '#games/restaurant/api/RestaurantAPI';
import { call, type Id, realId, resultOf } from '#games/restaurant/api/restaurantCall';
import { readHallRewards } from './HallRewardsData';

export const HallRewardsApi = {
  fetch: call({
    send: 'json',
    path: RestaurantAPI.HALL_REWARDS,
    tag: 'hall_rewards',
    tips: true,
    // Gives the reason if there is no usable id, and false if the call may go ahead.
    refusal: ({ familyId }: { familyId?: Id }) => realId(familyId) === undefined && 'missing family_id',
    fields: ({ familyId }: { familyId?: Id }) => ({ family_id: realId(familyId) }),
    read: (reply) => resultOf(reply, { data: readHallRewards(reply.data) }),
  }),
};
