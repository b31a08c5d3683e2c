import type { GardenShopItem } from '#games/garden/data/records/GardenFlowerCoinShopData';

/** Whether the coins are enough for so many. Today's limit is left to `largestQuantity`. */
export function canBuy({ price, sold_out }: GardenShopItem, quantity: number, balance: number): boolean {
  return quantity > 0 && !sold_out && balance >= price * quantity;
}

/** How many the player may choose: at least one, also when not even that can be bought. */
export function largestQuantity(item: GardenShopItem, balance: number): number {
  const { price, purchased, dailyLimit } = item;
  const allowed = dailyLimit > 0 ? dailyLimit - purchased : Number.POSITIVE_INFINITY;
  const affordable = price > 0 ? Math.floor(balance / price) : 1;
  return Math.max(1, Math.min(allowed, affordable));
}

const sooner = (minutes: number) =>
  `使用时，指定的种植中的花朵成熟时间-${minutes}min，\n若当前成熟时间＜${minutes}min，则立即成熟`;

const SPEED_CARDS = new Map([
  ['speed_5min', sooner(5)],
  ['speed_15min', sooner(15)],
  ['speed_instant', '使用后，可使指定的种植中花朵立即成熟'],
]);

export function describeWare({ id, type, name }: GardenShopItem): string {
  return type === 'speedItem'
    ? (SPEED_CARDS.get(id) ?? `${name}可用于缩短花朵成熟时间。`)
    : `${name}可用于合成对应花种，收集足够碎片后即可解锁。`;
}
