import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { dataCenter } from '#games/restaurant/models';

/** The viewer's mic seat; null off the mic. */
export function ownSeat(): MicSeatData | null {
  const { mic, restaurant } = dataCenter();
  return mic.findSelfSeat(restaurant.selfUid, restaurant.selfMemberId);
}
