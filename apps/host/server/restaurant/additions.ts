/*
 * Moves plates, seasonings and rare fish from a cook's bag into the order on their stove. Each
 * function first makes sure that the order is cooking and that the item may go in, then uses up
 * stock, and only then writes to the order, so a refusal leaves both as they were. Plates and rare
 * fish also raise the amount through `raise`.
 */
import { fail } from '#apps/host/server/routes';
import { type Fields, numberOf, recordsOf, toNumber } from '#framework/core/helpers/record';
import { calcBonusAmount } from '#games/restaurant/events/PersonalEvent';
import { raise } from './books';
import { cookOf, needStock, useUp } from './Cook';
import { plates, rareFishes, seasonings } from './catalogue';
import { type ClaimedOrder, countOf } from './Order';
import { needCooking } from './potEvents';
import type { Restaurant } from './Restaurant';
import { ALREADY_SEASONED, refuse } from './refuse';
import { fishSupply, gradeOf } from './reports';

/** What a cook can add to an order: one plate, one seasoning and a few rare fish. */

export function addPlate(restaurant: Restaurant, order: ClaimedOrder, body: Fields): Fields {
  needCooking(order);
  if (order.plate) refuse('本单已加过盘子');
  const plate = plates.find(({ id }) => id === toNumber(body.plate_id)) ?? refuse('没有这种盘子');
  useUp(cookOf(restaurant.world, order.cook), plate);
  order.plate = plate;
  // Reckoned from the amount as it stands, with earlier gains in it, whereas rare fish go by the
  // fixed base amount.
  order.gains.plate = calcBonusAmount(order.amount, plate.percent);
  return raise(restaurant, order, order.gains.plate);
}

export function addSeasoning({ world }: Restaurant, order: ClaimedOrder, body: Fields): Fields {
  needCooking(order);
  if (order.seasoning) fail(ALREADY_SEASONED, '本单已加过调料');
  const seasoning = seasonings.find(({ id }) => id === toNumber(body.seasoning_id)) ?? refuse('没有这种调料');
  useUp(cookOf(world, order.cook), seasoning);
  order.seasoning = seasoning;
  // Seasoning leaves the amount alone here.
  return { current_amount: order.amount };
}

/** All of them go in, or none. */
export function addRareFish(restaurant: Restaurant, order: ClaimedOrder, body: Fields): Fields {
  needCooking(order);
  const cook = cookOf(restaurant.world, order.cook);
  const wanted = new Map(Object.values(rareFishes).map((fish) => [fish, 0]));
  for (const item of recordsOf(body, 'items')) {
    const qty = numberOf(item, 'qty');
    const entry = [...wanted].find(([{ id }]) => id === numberOf(item, 'fish_id'));
    if (!entry || !Number.isInteger(qty) || qty < 1) refuse('请选择稀有鱼');
    // The same fish may come in several items, which add up: 2 and then 1 count as 3 in the checks
    // below.
    wanted.set(entry[0], entry[1] + qty);
  }
  // Checks every kind before the first fish is used up. With 1 of a fish already in the order and
  // 2 more wanted, 3 is held against its `max`.
  for (const [fish, qty] of wanted) {
    if (countOf(order, fish) + qty > fish.max) refuse(`每单最多加 ${fish.max} 条${fish.name}`);
    needStock(cook, fish, qty);
  }
  const added = [...wanted].flatMap(([fish, qty]) => Array.from({ length: qty }, () => fish));
  if (added.length === 0) refuse('请选择稀有鱼');
  for (const fish of added) useUp(cook, fish);
  order.rareFish.push(...added);
  const percent = added.reduce((sum, fish) => sum + fish.percent, 0);
  const change = raise(restaurant, order, calcBonusAmount(order.baseAmount, percent));
  order.gains.rareFish += change.delta;
  return { ...change, grade: gradeOf(order), fish_supply: fishSupply(cook, order) };
}
