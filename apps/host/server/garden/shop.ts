/*
 * Trades flower coins for wares and harvested flowers for coins, and lists the shop and the
 * owner's bag. Purchases and sales first look up the item, then check the count and what the
 * garden can afford or owns, and change balances only after the last check. The day's purchases
 * are kept per ware in garden.today.bought, which the shop list and the purchase limit both read.
 */
import { type Fields, toCount } from '#framework/core/helpers/record';
import { flowerOf, flowers, type Ware, wareOf, wares } from './catalogue';
import type { GardenState } from './GardenState';
import { bonusPercent, coreBonus, Direction } from './growthDirection';
import { refuse } from './refuse';
import { addWare, did } from './tasks';

const categoryOf = (ware: Ware) => (ware.grade ? 'fragment' : 'prop');
/**
 * Number.isSafeInteger doesn't convert, so a count sent as text fails. Zero and negative counts
 * must fail too: a negative one would turn a purchase into a payout.
 */
const isWhole = (count: unknown): count is number => Number.isSafeInteger(count) && Number(count) > 0;

export function shopList(garden: GardenState): Fields {
  return {
    user_balance: garden.coins,
    items: wares.map((ware, i) => ({
      id: ware.id,
      category: categoryOf(ware),
      name: ware.name,
      price_coins: ware.price,
      daily_limit: ware.dailyLimit,
      today_purchased: toCount(garden.today.bought[ware.id]),
      sort_order: i + 1,
      image_url: ware.shopPicture,
    })),
  };
}

export function purchase(garden: GardenState, wareId: unknown, count: unknown): Fields {
  const ware = wareOf(wareId) ?? refuse(5210);
  if (!isWhole(count)) return refuse(5214);
  const bought = toCount(garden.today.bought[ware.id]) + count;
  // The limit itself may be reached: with a limit of 5 and 3 bought, 2 more pass and 3 are refused
  // whole, not cut down to 2.
  if (bought > ware.dailyLimit) return refuse(5212);
  if (ware.price * count > garden.coins) return refuse(5211);
  garden.coins -= ware.price * count;
  garden.today.bought[ware.id] = bought;
  addWare(garden, ware.id, count);
  did(garden, 'buy', count);
  return {
    new_balance: garden.coins,
    purchased_count: count,
    grant_items: [{ type: categoryOf(ware), count }],
    new_limits: { today_purchased: bought, daily_limit: ware.dailyLimit },
  };
}

const wareRecord = (ware: Ware, count: number): Fields => ({
  shop_id: ware.id,
  name: ware.name,
  count,
  image_url: ware.bagPicture,
  description: ware.description,
  obtain_source: '花朵币商城、资源任务',
});

export function propList(garden: GardenState): Fields {
  return {
    items: wares
      .filter((ware) => garden.props[ware.id])
      .map((ware) => wareRecord(ware, toCount(garden.props[ware.id]))),
  };
}

/**
 * Fragments are counted by grade, flowers and props by id. Entries with a count of 0 are left out.
 * The props arrive under items, the key that propList returns.
 */
export function bagList(garden: GardenState): Fields {
  return {
    flowers: flowers
      .filter(({ id }) => garden.flowers[id])
      .map(({ id, name, bagPicture, price, description }) => ({
        flower_id: id,
        name,
        count: garden.flowers[id],
        image_url: bagPicture,
        unit_sell_price: price,
        description,
        obtain_source: '种植并收获',
      })),
    fragments: wares
      .filter(({ grade }) => grade && garden.fragments[grade])
      .map((ware) => ({ ...wareRecord(ware, garden.fragments[ware.grade!]), fragment_type: ware.grade })),
    ...propList(garden),
    growth_direction: garden.growthDirection,
    core_bonus_percent: coreBonus(garden),
  };
}

export function sell(garden: GardenState, flowerId: unknown, count: unknown): Fields {
  const flower = flowerOf(flowerId) ?? refuse(5201);
  if (!isWhole(count)) return refuse(5203);
  const owned = toCount(garden.flowers[flower.id]);
  if (count > owned) return refuse(5202);
  const price = flower.price * count;
  // The bonus is rounded once for the whole sale, not per flower: 3 flowers at 15 coins make 45,
  // and 10 percent of that, 4.5, becomes 5. The balance grows by 50, while gained_coins reports
  // the 45 without the bonus.
  const bonus = Math.round((price * bonusPercent(garden, Direction.Prosperity)) / 100);
  garden.flowers[flower.id] = owned - count;
  garden.coins += price + bonus;
  did(garden, 'sell', count);
  return {
    new_balance: garden.coins,
    gained_coins: price,
    prosperity_bonus_coins: bonus,
    sold_count: count,
  };
}
