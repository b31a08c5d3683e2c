/*
 * Settles a finished order: works out the ending and the amount, books the sale, pays the cook and
 * tells the room. finish leaves a Sale record with the cook, and for the endings "burst" and
 * "premium" that record can later be closed once for extra money, through deliverBurst or
 * sellRecipe. Both go through openSale for the checks and close for the payment.
 */
import type { Person } from '#apps/host/server/people';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import { calcBonusAmount } from '#games/restaurant/events/PersonalEvent';
import type { FinishPopupPayload } from '#games/restaurant/orders/FinishPopupMapper';
import { clearPot, takeOffBoard } from './board';
import { booksOf, earn } from './books';
import { cookOf, type Sale, useUp } from './Cook';
import { ENDINGS, type Ending } from './catalogue';
import type { ClaimedOrder } from './Order';
import type { Restaurant } from './Restaurant';
import { refuse } from './refuse';
import { announce, gradeOf, ownerFields } from './reports';
import { BURST_FISH, RECIPE_MULTIPLE, storyOf } from './story';
import { openStoves, startRelease } from './stoves';

const COINS_PER_ORDER = 20;

function drawEnding({ world }: Restaurant, { cook, seasoning }: ClaimedOrder): Ending {
  // Without seasoning the only ending is "normal". A fixedEnding on the cook goes before the draw,
  // seasoned or not. Endings repeated in a list would be drawn more often.
  const endings = seasoning?.endings ?? ['normal'];
  return cookOf(world, cook).fixedEnding ?? endings[Math.floor(world.random() * endings.length)]!;
}

/**
 * The ending is drawn only if the caller passes none.
 */
export function finish(restaurant: Restaurant, order: ClaimedOrder, ending = drawEnding(restaurant, order)) {
  const { world, family } = restaurant;
  const cook = cookOf(world, order.cook);
  clearPot(restaurant, order);
  const story = storyOf(restaurant, order, ending);
  // Each loss is applied to what the one before has left, so losses compound: after 20 percent
  // off, a further 50 percent takes half of the remainder, not half of the full amount.
  const amount = story.reduce((left, { loss }) => calcBonusAmount(left, 100 - loss), order.amount);
  const popup: FinishPopupPayload = {
    final_amount: amount,
    grade: gradeOf(order),
    seasoning_result: ENDINGS.indexOf(ending),
    burst_pending: ending === 'burst',
    burst_fish: ending === 'burst' ? { qty: BURST_FISH } : undefined,
    event_items: story.map(({ loss: _, ...item }) => item),
  };

  takeOffBoard(restaurant, order);
  booksOf(world, family).orders++;
  // Newest first. The record keeps the order itself, because deliverBurst still needs its fish and
  // count after it has left the board.
  cook.sales.unshift({ order, at: world.now(), ending, amount, isOpen: true });
  cook.ordersToday++;
  cook.coins += COINS_PER_ORDER;
  const payload = { ...ownerFields(order), to_member_id: order.cook.member_id, finish_popup: popup };
  announce(restaurant, 'order_finished', payload);
  startRelease(restaurant, order.cook);
  earn(restaurant, order.cook, amount);
  openStoves(restaurant);
}

function openSale({ world }: Restaurant, person: Person, orderId: unknown, ending: Ending): Sale {
  const sale = cookOf(world, person).sales.find(({ order }) => order.id === toNumber(orderId));
  // An unknown order id gives undefined here, which differs from every ending, so it is refused
  // with the same words as a wrong ending.
  if (sale?.ending !== ending) refuse('这一单不能这样交付');
  return sale.isOpen ? sale : refuse('这一单已经交付过了');
}

function close(home: Restaurant, person: Person, sale: Sale, extra: number): Fields {
  // Makes a second delivery fail in openSale, so the extra is paid once.
  sale.isOpen = false;
  sale.amount += extra;
  earn(home, person, extra);
  return { ok: true, extra_amount: extra };
}

/** The extra fish are paid at the price of the others. */
export function deliverBurst(home: Restaurant, person: Person, orderId: unknown): Fields {
  const sale = openSale(home, person, orderId, 'burst');
  useUp(cookOf(home.world, person), sale.order.fish, BURST_FISH);
  // Reads the amount before close raises it. For 30 fish sold at 600, the 10 extra bring 600 * 10
  // / 30 = 200.
  return close(home, person, sale, Math.round((sale.amount * BURST_FISH) / sale.order.count));
}

export function sellRecipe(home: Restaurant, person: Person, orderId: unknown): Fields {
  const sale = openSale(home, person, orderId, 'premium');
  // The first share was paid in finish, so only the rest is added: an amount of 500 brings 1000
  // more, 1500 in total.
  return { ...close(home, person, sale, sale.amount * (RECIPE_MULTIPLE - 1)), multiplier: RECIPE_MULTIPLE };
}
