import { type Person, people } from '#apps/host/server/people';
import { join } from '#apps/host/server/room/presence';
import { memberOf } from '#apps/host/server/room/Room';
import { freeSeats, moveTo, speak } from '#apps/host/server/room/seats';
import { newOrder } from './board';
import { COOK_TYPES } from './catalogue';
import { EVENT_KINDS, startEvent } from './potEvents';
import type { Restaurant } from './Restaurant';
import { placeOrder } from './stoves';

const NAMES = [...'桃杏梨柚橙莓瓜枣栗橘荔芒椰柠榴葡蕉樱豆米麦茶糖糕'];
const FACES = 15;

/** The stand-in knows too few people for a large kitchen. These can't sign in and do nothing by themselves. */
const extra = (seatNumber: number): Person => ({
  ...people[0]!,
  member_id: 1_300_000 + seatNumber,
  uid: `extra-${seatNumber}`,
  nickname: `小${NAMES[(seatNumber - 1) % NAMES.length]}`,
  avatar: `/pictures/host/common/avatar_${1 + (seatNumber % FACES)}.png?extra=${seatNumber}`,
  code: '',
});

/** Puts somebody on every free seat. With `areBusy` they cook, every other pot has an event, and some speak. */
export function fillSeats(restaurant: Restaurant, areBusy: boolean): void {
  const { room, slots } = restaurant;
  for (const seat of freeSeats(room)) {
    const cook = extra(seat.number);
    join(room, cook, true);
    moveTo(room, memberOf(room, cook), seat);
    if (!areBusy) continue;
    if (seat.number % 3 === 0) speak(room, memberOf(room, cook));
    const cookType = COOK_TYPES.find((type) => type === seat.cookType);
    if (!cookType) continue;
    const order = Object.assign(newOrder(restaurant, cookType), { cook });
    slots.push({ ...slots[0]!, order });
    placeOrder(restaurant, order);
    if (seat.number % 2) startEvent(restaurant, order, EVENT_KINDS[(seat.number >> 1) % EVENT_KINDS.length]!);
  }
}
