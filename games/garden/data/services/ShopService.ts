import { type Fields, numberOf, optionalNumber, recordsOf, textOf } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { clientRequestId, isRequestIdRefused } from '#games/garden/data/calls/clientRequestId';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet, type OnCode } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { QzGardenErrorCode } from '#games/garden/data/calls/QzGardenErrorCode';
import type {
  GardenFlowerCoinShopData,
  GardenShopItem,
} from '#games/garden/data/records/GardenFlowerCoinShopData';
import { pictureName } from '#games/garden/data/records/pictureName';
import { takeBalance } from './takeBalance';

export interface Purchase {
  new_balance?: number;
  purchased_count: number;
  new_limits?: { today_purchased: number; daily_limit: number };
}

interface Grant {
  amount: number;
  count: number;
}

/** By the server's category; the shop doesn't show others. */
const TYPES = new Map<string, GardenShopItem['type']>([
  ['fragment', 'seedFragment'],
  ['prop', 'speedItem'],
]);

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
    let isServerLoading = false;
    const shop = await loadShop((code) => {
      isServerLoading = code === QzGardenErrorCode.ShopList5205;
      return isServerLoading;
    });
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
    const data = await gardenApiCall(request, '购买失败', (code, answer) => {
      if (!isRequestIdRefused(code, answer)) return false;
      Toast.show('购买参数异常，请刷新后重试');
      return true;
    });
    if (!data) return null;
    const purchase = toPurchase(data, count);
    const [grant] = recordsOf(data, 'grant_items', 'reward_items');
    const describe = GRANT_TEXTS.get(textOf(grant, 'type'));
    const gained = describe?.({ amount: numberOf(grant, 'amount'), count: numberOf(grant, 'count') }) ?? '';
    Toast.show(grant ? `购买成功 获得 ${gained}` : `购买成功 x${purchase.purchased_count}`);
    takeBalance(purchase.new_balance);
    return purchase;
  }

  static _isSoldOut(dailyLimit: number, purchased: number): boolean {
    return dailyLimit > 0 && purchased >= dailyLimit;
  }
}

function toPurchase(data: Fields, count: number): Purchase {
  const today_purchased = optionalNumber(data.new_limits, 'today_purchased');
  const daily_limit = optionalNumber(data.new_limits, 'daily_limit');
  const hasLimits = today_purchased !== undefined && daily_limit !== undefined;
  return {
    new_balance: optionalNumber(data, 'new_balance'),
    purchased_count: numberOf(data, 'purchased_count', count),
    new_limits: hasLimits ? { today_purchased, daily_limit } : undefined,
  };
}

async function loadShop(onCode?: OnCode): Promise<GardenFlowerCoinShopData | null> {
  const list = await gardenApiCall(gardenGet(DaDuzaruAPI.SHOP_LIST), '加载商城失败', onCode);
  if (!list) return null;
  const balance = numberOf(list, 'user_balance');
  const items = recordsOf(list, 'items')
    .sort((a, b) => numberOf(a, 'sort_order') - numberOf(b, 'sort_order'))
    .flatMap((item) => toShopItem(item, balance));
  return {
    current: balance,
    target: 0,
    seedFragments: items.filter(({ type }) => type === 'seedFragment'),
    speedItems: items.filter(({ type }) => type === 'speedItem'),
  };
}

/** Nothing for an item that can't be bought, or whose price can't be told. */
function toShopItem(item: Fields, balance: number): GardenShopItem[] {
  const category = textOf(item, 'category');
  const type = TYPES.get(category);
  const id = optionalNumber(item, 'id');
  const price = optionalNumber(item, 'price_coins');
  if (!type || id === undefined || price === undefined) return [];
  const imageUrl = textOf(item, 'image_url');
  const purchased = numberOf(item, 'today_purchased');
  const dailyLimit = numberOf(item, 'daily_limit');
  const sold_out = ShopService._isSoldOut(dailyLimit, purchased);
  return [
    {
      id: ITEM_IDS.get(`${category}_${id}`) ?? `shop_${id}`,
      shop_item_id: id,
      name: textOf(item, 'name'),
      type,
      current: 0,
      target: 0,
      price,
      purchased,
      dailyLimit,
      sold_out,
      canBuy: !sold_out && balance >= price,
      imageResource: shopPicture(pictureName(imageUrl)),
      imageUrl,
    },
  ];
}

function shopPicture(name: string): string {
  return PICTURES.get(name) ?? (name.startsWith('seed_') ? 'garden_coin_shop_item_icon_basic' : name);
}
