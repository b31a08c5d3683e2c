/** What flower coins buy. */
export interface GardenFlowerCoinShopData {
  /** The owner's flower coins. */
  current: number;
  target: number;
  seedFragments: GardenShopItem[];
  speedItems: GardenShopItem[];
}

export interface GardenShopItem {
  /** "fragment_low", "speed_5min" and the like; "shop_7" for one that this client doesn't know. */
  id: string;
  /** The server's id, by which it is bought. */
  shop_item_id: number;
  name: string;
  type: 'seedFragment' | 'speedItem';
  current: number;
  target: number;
  price: number;
  /** Bought today, of at most `dailyLimit`; 0 for no limit. */
  purchased: number;
  dailyLimit: number;
  sold_out: boolean;
  /** Not sold out, and the coins are enough for one. */
  canBuy: boolean;
  /** Names the picture to show where the remote one can't be had. */
  imageResource: string;
  imageUrl: string;
}
