/*
 * Loads the flower-coin shop in the shape that its view needs, and buys from it. `fetchShop` and
 * `refetchShop` both go through `loadShop`, which sorts the server's list, converts each entry
 * with `toShopItem` and splits the result into seed fragments and speed-up items. The maps at the
 * top translate the server's categories, ids and picture names into the garden's own. A purchase
 * puts the new balance into the garden model but doesn't reload the list.
 */
import { Toast } from '#framework/ui/Toast';
import { clientRequestId, isRequestIdRefused } from '#games/garden/data/clientRequestId';
import { DaDuzaruAPI } from '#games/garden/data/DaDuzaruAPI';
import { gardenApiCall, gardenGet, type OnCode } from '#games/garden/data/GardenApiWrap';
import type { GardenFlowerCoinShopData, GardenShopItem } from '#games/garden/data/GardenFlowerCoinShopData';
import { gardenPost } from '#games/garden/data/gardenPost';
import { pictureName } from '#games/garden/data/pictureName';
import { QzGardenErrorCode } from '#games/garden/data/QzGardenErrorCode';
import { dataCenter } from '#games/garden/models';

interface ShopList {
  user_balance?: number;
  items?: ShopListItem[] | null;
}

interface ShopListItem {
  id: number;
  /** "fragment" or "prop"; the shop doesn't show others. */
  category: string;
  name: string;
  price_coins: number;
  /** 0 or missing: no limit. */
  daily_limit?: number | null;
  today_purchased?: number | null;
  sort_order?: number | null;
  image_url?: string | null;
}

export interface Purchase {
  new_balance: number;
  purchased_count: number;
  /** What was bought; either of the two. */
  grant_items?: Grant[];
  reward_items?: Grant[];
  new_limits?: { today_purchased: number; daily_limit: number };
}

interface Grant {
  type: string;
  amount?: number;
  count?: number;
}

/**
 * Also decides what is shown: `toShopItem` drops an item whose category has no entry here.
 */
const TYPES = new Map<string, GardenShopItem['type']>([
  ['fragment', 'seedFragment'],
  ['prop', 'speedItem'],
]);

/**
 * Keyed by category and server id, so item 4 of category "prop" becomes `speed_5min`. An item
 * without an entry gets `shop_` and its id, as in `shop_9`.
 */
const ITEM_IDS = new Map([
  ['fragment_101', 'fragment_low'],
  ['fragment_102', 'fragment_mid'],
  ['fragment_103', 'fragment_high'],
  ['prop_4', 'speed_5min'],
  ['prop_5', 'speed_15min'],
  ['prop_6', 'speed_instant'],
]);

const PICTURES = new Map([
  ['frag_a', 'garden_coin_shop_seed_basic'],
  ['frag_b', 'garden_coin_shop_seed_middle'],
  ['frag_c', 'garden_coin_shop_seed_advanced'],
  ['accel_5min', 'garden_coin_shop_speed_5min'],
  ['accel_15min', 'garden_coin_shop_speed_15min'],
  ['mature_now', 'garden_coin_shop_speed_instant'],
]);

/**
 * A type without an entry adds no text, so the toast then ends after "获得".
 */
const GRANT_TEXTS = new Map<string, (grant: Grant) => string>([
  ['flower_coin', ({ amount }) => `${amount} 花朵币`],
  ['red_packet', ({ amount }) => `${amount} 元红包`],
  ['flower', ({ count }) => `${count} 朵花`],
  ['fragment', ({ count }) => `${count} 个种子碎片`],
  ['prop', ({ count }) => `${count} 个道具`],
  ['seed_unlocked', () => '1 个新花种'],
]);

/** The flower-coin shop. Null means that a request failed and the player knows why. */
export class ShopService {
  /** Asks once more, a second later, when the server hasn't loaded its shop yet. */
  static async fetchShop(): Promise<GardenFlowerCoinShopData | null> {
    // Set by the hook while the request runs, and therefore read only after the await. It stays
    // false on a network error, as the hook isn't called for that.
    let isServerLoading = false;
    const shop = await loadShop((code) => {
      isServerLoading = code === QzGardenErrorCode.ShopList5205;
      return isServerLoading;
    });
    // Any outcome but "still loading" is final here. The first refusal was kept from the player
    // because the hook returned true; the second try has no hook, so its failure does show a
    // toast.
    if (!isServerLoading) return shop;
    await new Promise((resolve) => setTimeout(resolve, 1000));
    return ShopService.refetchShop();
  }

  static refetchShop(): Promise<GardenFlowerCoinShopData | null> {
    return loadShop();
  }

  static async purchaseItem(shopItemId: number, count: number): Promise<Purchase | null> {
    const request = gardenPost(DaDuzaruAPI.SHOP_PURCHASE, {
      shop_item_id: shopItemId,
      count,
      client_req_id: clientRequestId(shopItemId),
    });
    // A refused request id comes with code 5100, whose usual toast speaks of the state of the
    // land. The hook shows a fitting text instead and returns true to hold the usual one back.
    const purchase = await gardenApiCall<Purchase>(request, '购买失败', (code, answer) => {
      if (!isRequestIdRefused(code, answer)) return false;
      Toast.show('购买参数异常，请刷新后重试');
      return true;
    });
    if (!purchase) return null;
    // Only the first grant is told. `reward_items` counts only when `grant_items` is missing or
    // null; an empty `grant_items` leaves no grant, and the toast then gives the purchased count.
    const grant = (purchase.grant_items ?? purchase.reward_items)?.[0];
    const gained = grant && (GRANT_TEXTS.get(grant.type)?.(grant) ?? '');
    Toast.show(grant ? `购买成功 获得 ${gained}` : `购买成功 x${purchase.purchased_count}`);
    dataCenter().garden.updateFlowerCoin(purchase.new_balance);
    return purchase;
  }

  /**
   * A limit of 0 never sells out, whatever was bought. With a limit of 5, a fifth purchase makes
   * the item sold out.
   */
  static _isSoldOut(dailyLimit: number, purchased: number): boolean {
    return dailyLimit > 0 && purchased >= dailyLimit;
  }
}

async function loadShop(onCode?: OnCode): Promise<GardenFlowerCoinShopData | null> {
  const list = await gardenApiCall<ShopList>(gardenGet(DaDuzaruAPI.SHOP_LIST), '加载商城失败', onCode);
  if (!list) return null;
  // A missing balance counts as 0, so everything with a price above 0 then shows as not
  // affordable.
  const balance = list.user_balance ?? 0;
  // Sorts a copy, which leaves the server's answer in its own order. Items without `sort_order`
  // count as 0, and equal ones keep their order.
  const items = [...(list.items ?? [])]
    .sort((a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0))
    .flatMap((item) => toShopItem(item, balance));
  return {
    current: balance,
    target: 0,
    seedFragments: items.filter(({ type }) => type === 'seedFragment'),
    speedItems: items.filter(({ type }) => type === 'speedItem'),
  };
}

/**
 * Gives a list of one item, or an empty one for a category that isn't shown, so that `flatMap` can
 * convert and filter in one go.
 */
function toShopItem(item: ShopListItem, balance: number): GardenShopItem[] {
  const type = TYPES.get(item.category);
  if (!type) return [];
  const purchased = item.today_purchased ?? 0;
  const dailyLimit = item.daily_limit ?? 0;
  const sold_out = ShopService._isSoldOut(dailyLimit, purchased);
  return [
    {
      id: ITEM_IDS.get(`${item.category}_${item.id}`) ?? `shop_${item.id}`,
      shop_item_id: item.id,
      name: item.name,
      type,
      current: 0,
      target: 0,
      price: item.price_coins,
      purchased,
      dailyLimit,
      sold_out,
      canBuy: !sold_out && balance >= item.price_coins,
      imageResource: shopPicture(pictureName(item.image_url)),
      imageUrl: item.image_url ?? '',
    },
  ];
}

/**
 * A name from the map wins; any other that begins with `seed_` gets the basic icon, and the rest
 * are used as they are.
 */
function shopPicture(name: string): string {
  return PICTURES.get(name) ?? (name.startsWith('seed_') ? 'garden_coin_shop_item_icon_basic' : name);
}
