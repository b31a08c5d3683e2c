import { toNumber } from '#framework/core/helpers/record';
import { RoomJoin } from './RoomJoin';

/** For tests: the join as the restaurant's host speaks of it. */
export const restaurantJoin = new RoomJoin({
  name: 'RestaurantJoinRoom',
  event: 'qz_restaurant_join_room',
  answer: 'qz_restaurant_join_room_back',
  idPrefix: 'jr',
  acceptsUnmarked: true,
  timeoutMs: 8000,
  timedOut: (ms) => ({ msg: `join_room bridge timeout after ${ms}ms` }),
});

/** And as the mine's does. */
export const miningJoin = new RoomJoin({
  name: 'MiningJoinRoom',
  event: 'qz_join_room',
  answer: 'qz_join_room_back',
  idPrefix: 'mining_join',
  timeoutMs: 12_000,
  timedOut: () => ({ code: 3, msg: 'join_room timeout', degraded: true }),
  readCode: (code) => toNumber(code ?? 0, 2),
  familyIdAsText: true,
});
