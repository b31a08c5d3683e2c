/**
 * The server's record of a running order. Numbers may come as text and names in camel case, so read the fields
 * with the helpers of `record`.
 */
export interface CookPanel {
  order_id?: number | string;
  /** 2 cooking, 8 paused. */
  state?: number | string;
  /** "cooking", "paused" or "idle". */
  cook_state?: string;
  cook_type?: number | string;
  /** Valid at `server_ts`, which is in seconds or in milliseconds. */
  remain_seconds?: number | string;
  server_ts?: number | string;
  current_amount?: number | string;
  cooked_count?: number | string;
  /** Fish left in the pot. */
  pot_qty?: number | string;
  grade?: number | string;
  /** Put-backs that the order still allows. */
  remain_put_back?: number | string;
  fish?: CookPanelFish;
  fish_supply?: { normal?: FishSupply; supreme?: FishSupply; rainbow?: FishSupply };
  /** What this order already got; 0 when nothing. */
  plate_id?: number | string;
  seasoning_id?: number | string;
  /** What the cook has in stock. */
  plates?: CookPanelPlate[];
  seasonings?: CookPanelSeasoning[];
  speed?: { members?: unknown[]; total_reduced_seconds?: number | string };
  event?: CookPanelEvent | null;
  rescue?: CookPanelRescue | null;
}

/** The personal event that waits for the cook's answer. */
export interface CookPanelEvent {
  /** 1 flip, 2 oil, 3 less fire. */
  event_type?: number | string;
  event_id?: number | string;
  /** In seconds or in milliseconds. */
  expire_at?: number | string;
  tips?: string;
}

/** The cook's call for help. */
export interface CookPanelRescue {
  /** "ask" or "pending" while it is open. */
  state?: string;
  event_id?: number | string;
  /** Numbered like an event's type. */
  help_type?: number | string;
  expire_at?: number | string;
}

export interface CookPanelFish {
  fish_id?: number | string;
  name?: string;
  count?: number | string;
  icon?: string;
  meat_raw_icon?: string;
  meat_cooked_icon?: string;
  meat_kind?: number | string;
  meat_type?: number | string;
  meat_skin?: number | string;
  meat_shape?: number | string;
}

export interface CookPanelPlate {
  plate_id?: number | string;
  name?: string;
  icon?: string;
  quantity?: number | string;
  /** Percent that the plate adds to the order's amount. */
  bonus_pct?: number | string;
}

export interface CookPanelSeasoning {
  seasoning_id?: number | string;
  name?: string;
  icon?: string;
  quantity?: number | string;
  used?: boolean | number | string;
}

export interface FishSupply {
  fish?: { fish_id?: number | string; name?: string; icon?: string };
  /** Fish of this kind in the cook's bag. */
  stock?: number | string;
  /** How many the order needs; only for the normal fish. */
  need?: number | string;
  /** How many more this order may take, of `max`. */
  remain_quota?: number | string;
  max?: number | string;
  added?: number | string;
  /** Percent that each fish adds to the order's amount. */
  bonus_pct_per?: number | string;
  hint?: string;
}
