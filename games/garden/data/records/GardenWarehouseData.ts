/** What the owner has in store. */
export interface GardenWarehouseData {
  flowers: GardenWarehouseItem[];
  fragments: GardenWarehouseItem[];
  props: GardenWarehouseItem[];
  /** Together they decide what a sale brings on top; the server may leave both out. */
  growth_direction?: number;
  core_bonus_percent?: number;
}

export interface GardenWarehouseItem {
  /** "flower_1001", "fragment_low" or "prop_4". */
  id: string;
  type: 'flower' | 'seedFragment' | 'prop';
  name: string;
  count: number;
  /** The words on the item's button. */
  actionText: string;
  /** Names the picture to show where the remote one can't be had. */
  imageResource: string;
  image_url: string;
  desc: string;
  /** How to get more of it. */
  source: string;

  /** Flowers only. */
  flower_id?: number;
  unit_sell_price?: number;
  /** Fragments only: "low", "mid" or "high", and the id under which the tasks know them. */
  fragment_type?: string;
  resourceTaskId?: number;
  /** Props only; both hold the same. */
  prop_id?: number;
  shop_id?: number;
}
