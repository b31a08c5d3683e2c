/** The `state` of a row. States 0 to 2 and 8 come in the list of valid orders, the others in that of invalid ones. */
export enum OrderState {
  Preparing = 0,
  Unclaimed = 1,
  Cooking = 2,
  Deleted = 4,
  Abandoned = 5,
  Expired = 6,
  /** Another way of abandoning; it shows the same. */
  GivenUp = 7,
  Paused = 8,
}

type Flag = boolean | number | string;

/** One row of the orders endpoint. Any field may be missing, and numbers may come as text. */
export interface OrderDto {
  order_id?: number | string;
  state?: OrderState | string | null;
  /** 2 is a mystery order. */
  order_type?: number | string;
  /** A slot has no order yet; it gets one after `refresh_remain_seconds`. */
  slot_id?: number | string;
  refresh_remain_seconds?: number | string;
  cook_type?: number | string;
  cook_type_name?: string;
  fish?: {
    fish_id?: number | string;
    name?: string;
    count?: number | string;
    /** A resource path or a web address. */
    icon?: string;
    stock_enough?: Flag;
    material_enough?: Flag;
  };
  base_amount?: number | string;
  amount_mult?: number | string;
  remain_seconds?: number | string;
  claimer?: { member_id?: number | string; id?: number | string; avatar?: string };
  claimer_id?: number | string;
  max_put_back?: number | string;
  put_back_count?: number | string;
  /** Whether the viewer's fish bag can supply the order; the field has had many names. */
  stock_enough?: Flag;
  material_enough?: Flag;
  is_stock_enough?: Flag;
  stockEnough?: Flag;
  materialEnough?: Flag;
  /** Who deleted or abandoned an invalid order. */
  invalid_member?: { member_id?: number | string; nickname?: string; avatar?: string };
}
