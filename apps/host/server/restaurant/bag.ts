/*
 * Shows what a cook owns and adds to it, by fishing or by buying with family coins. Stock is read
 * through `stockOf` and raised through `add`, so the cook's bag is the one place that holds the
 * counts. The lists are built afresh from the catalogue on each call.
 */
import { type Fields, textOf, toNumber } from '#framework/core/helpers/record';
import type { FishBagEntry } from '#games/restaurant/orders/fish/FishItem';
import { add, type Cook, stockOf } from './Cook';
import { BUG, COUPON, type Fish, fishes, PROPS, rareFishes, tableFishes, wares } from './catalogue';
import { refuse } from './refuse';
import { fishFields } from './reports';

/** The tabs of the fish bag, by rarity. */
const TABS = ['normal', 'a', 's', 'ss', 'sss'];
const FAMILY_COINS = 1;
/**
 * How many of each kind one trip brings; every trip brings the same.
 */
const HAUL: [Fish[], number][] = [
  [tableFishes, 30],
  [Object.values(rareFishes), 1],
];

export function fishBag(cook: Cook, query: Fields): Fields {
  const tab = textOf(query, 'tab') || 'all';
  const orders = new Map<unknown, (a: Fish, b: Fish) => number>([
    ['coin_asc', (a, b) => a.coin - b.coin],
    ['coin_desc', (a, b) => b.coin - a.coin],
    ['qty_desc', (a, b) => stockOf(cook, b) - stockOf(cook, a)],
  ]);
  // The first filter makes a new array, so sorting leaves the shared catalogue in its order. An
  // unknown `sort` compares all as equal and keeps that order; an unknown tab matches no rarity
  // and gives an empty list.
  const list = fishes
    .filter((fish) => stockOf(cook, fish) > 0 && fish.name.includes(textOf(query, 'keyword')))
    .filter((fish) => tab === 'all' || tab === TABS[fish.rarity])
    .sort(orders.get(query.sort) ?? (() => 0))
    .map(
      (fish): FishBagEntry => ({
        ...fishFields(fish),
        coin: fish.coin,
        quantity: stockOf(cook, fish),
        rarity_level: fish.rarity,
      }),
    );
  return { list };
}

/** Stands for a trip to the pond, and gives what was caught. */
export function goFishing(cook: Cook): Fields[] {
  return HAUL.flatMap(([kinds, quantity]) =>
    kinds.map((fish) => {
      add(cook, fish, quantity);
      return { ...fishFields(fish), quantity };
    }),
  );
}

/**
 * The type is the kind's place in `PROPS`, counted from 1, so reordering `PROPS` changes what is
 * sent. Wares with no stock are listed too.
 */
export const propsBag = (cook: Cook): Fields => ({
  list: PROPS.flatMap((kind, i) =>
    kind.map((ware) => ({
      prop_type: i + 1,
      prop_id: ware.id,
      name: ware.name,
      quantity: stockOf(cook, ware),
    })),
  ),
});

export function buyPreview(cook: Cook, itemKind: unknown): Fields {
  // Kind 1 is the coupon and 2 the bug; 0 looks up index -1, finds nothing and is refused.
  const ware = [COUPON, BUG][toNumber(itemKind) - 1] ?? refuse('商品无效');
  return {
    item_kind: toNumber(itemKind),
    product_id: ware.id,
    cost_type: FAMILY_COINS,
    buy_qty: ware.pack,
    use_qty: 1,
    cost: ware.cost,
    stock_qty: stockOf(cook, ware),
    icon: ware.icon,
  };
}

export function buy(cook: Cook, wareId: unknown): Fields {
  const ware = wares.find(({ id }) => id === toNumber(wareId)) ?? refuse('商品无效');
  // Coins equal to the cost are enough and leave 0. The cost is for the whole pack, not for one
  // piece.
  if (cook.coins < ware.cost) refuse('家族币不够，完成订单可以再赚');
  cook.coins -= ware.cost;
  add(cook, ware, ware.pack);
  return { tips: '购买成功' };
}
