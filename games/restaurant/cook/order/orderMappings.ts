/** The three sources of an order (its panel, the center, its seat) as the console and the bench read them. */
import { type Fields, numberOf, recordOf, textOf, toId, withoutGaps } from '#framework/core/helpers/record';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import {
  type CookStationOrderState,
  type CookStationOwnerFields,
  noBoost,
} from '#games/restaurant/cook/CookStationState';
import { dataCenter } from '#games/restaurant/models';
import { OrderState } from '#games/restaurant/orders/OrderDto';
import { type CookRoomSeat, isIdle, isPaused, stampOf } from '#games/restaurant/session/cooking/CookRoomSeat';
import { boostSummary, type CookSpeed, NO_SPEED, readSpeed, speedAfter } from './speed';

const UNKNOWN_DISH = '订单';

/** All that the station knows of what it shows. */
export interface ResolvedOrder {
  hasOrder: boolean;
  state: CookStationOrderState;
  /** The order's panel, for the bench: the server's, or one made of the center's or the seat's record. */
  panel?: CookPanel;
  speed?: CookSpeed;
  /**
   * The seat's record that was known before the order was fetched. The order is newer, so this record isn't applied to
   * it.
   */
  seat?: CookRoomSeat | null;
  /** The server couldn't be asked, so the figures are those of the stove, or made up. */
  isGuess?: boolean;
}

/** The server has told that the order's fish have run out, and its time hasn't begun anew. */
function wasToldStockEmpty(order: unknown): boolean {
  const id = toId(textOf(order, 'order_id'));
  return numberOf(order, 'remain_seconds') <= 0 && id !== '' && dataCenter().cookEvent.isStockEmptyIdle(id);
}

export function mapPanelToOrder(
  panel: CookPanel,
  owner: CookStationOwnerFields,
  center?: Fields,
): ResolvedOrder {
  const speed = readSpeed(panel.speed);
  const supplied = recordOf(recordOf(panel.fish_supply, 'normal'), 'fish');
  const stockEmpty = wasToldStockEmpty(panel);
  const state: CookStationOrderState = {
    orderId: toId(panel.order_id),
    dishName: textOf(panel.fish, 'name') || textOf(supplied, 'name') || UNKNOWN_DISH,
    qty: Math.max(1, numberOf(panel.fish, 'count') || numberOf(panel, 'cooked_count')),
    remainSec: Math.max(0, numberOf(panel, 'remain_seconds')),
    remainAtMs: stampOf(panel) ?? stampOf(center),
    paused: numberOf(panel, 'state') === OrderState.Paused || stockEmpty,
    stockEmpty,
    earnAmount: Math.max(0, numberOf(panel, 'current_amount')),
    fishIcon: textOf(panel.fish, 'icon') || textOf(supplied, 'icon'),
    cookType: numberOf(panel, 'cook_type'),
    ...boostSummary(speed),
    ...owner,
  };
  return { hasOrder: true, state, panel, speed };
}

/** Null if the center knows of no order. */
export function mapCenterToOrder(center: Fields, owner: CookStationOwnerFields): ResolvedOrder | null {
  const order = recordOf(center, 'my_order');
  if (!toId(order.order_id)) return null;
  const orderState = numberOf(order, 'state') || OrderState.Cooking;
  const panel: CookPanel = withoutGaps({
    order_id: toId(order.order_id),
    state: orderState,
    cook_state: orderState === OrderState.Paused || wasToldStockEmpty(order) ? 'paused' : 'cooking',
    cook_type: numberOf(order, 'cook_type'),
    remain_seconds: Math.max(0, numberOf(order, 'remain_seconds')),
    current_amount: Math.max(0, numberOf(order, 'expect_amount')),
    pot_qty: wasToldStockEmpty(order) ? 0 : undefined,
    fish: recordOf(order, 'fish'),
  });
  const dishName = textOf(order.fish, 'name') || textOf(order, 'cook_type_name') || UNKNOWN_DISH;
  return { hasOrder: true, panel, state: { ...mapPanelToOrder(panel, owner, center).state, dishName } };
}

export function mapSeatToOrder(seat: CookRoomSeat, owner: CookStationOwnerFields): ResolvedOrder {
  const speed = speedAfter(NO_SPEED, dataCenter().cookSeatRoom.getLastSpeed(seat.orderId) ?? {});
  const blank = {
    orderId: seat.orderId,
    dishName: UNKNOWN_DISH,
    qty: 1,
    remainSec: 0,
    earnAmount: 0,
    ...noBoost(),
  };
  const state = stateAfterSeat({ ...blank, ...boostSummary(speed), ...owner }, seat);
  return { hasOrder: true, state, panel: panelOfSeat(seat), speed };
}

/** What the seat doesn't tell stays. */
export function stateAfterSeat(state: CookStationOrderState, seat: CookRoomSeat): CookStationOrderState {
  return {
    ...state,
    dishName: seat.fishName ?? state.dishName,
    qty: Math.max(1, seat.fishCount || seat.cookedCount || state.qty),
    remainSec: seat.remainSeconds,
    remainAtMs: seat.remainAtMs,
    paused: isPaused(seat),
    stockEmpty: Boolean(state.stockEmpty) && seat.remainSeconds === 0,
    earnAmount: seat.currentAmount || state.earnAmount,
    fishIcon: seat.fishIcon ?? state.fishIcon,
    cookType: seat.micCookType || state.cookType,
  };
}

/** The viewer's own panel keeps its supplies, which no seat tells of. */
export function panelAfterSeat(panel: CookPanel, seat: CookRoomSeat, amount: number): CookPanel {
  const { state, fish } = panelOfSeat(seat);
  const next: CookPanel = {
    ...panel,
    state,
    cook_state: isPaused(seat) ? 'paused' : 'cooking',
    cook_type: seat.micCookType || panel.cook_type,
    remain_seconds: seat.remainSeconds,
    current_amount: amount,
    fish: { ...panel.fish, ...fish },
  };
  if (isPaused(seat)) return next;
  if (seat.remainSeconds === 0) return { ...next, pot_qty: 0 };
  return numberOf(next, 'pot_qty') > 0 ? next : withoutGaps({ ...next, pot_qty: undefined });
}

export function panelOfSeat(seat: CookRoomSeat): CookPanel {
  const isCooking = !isPaused(seat) && !isIdle(seat) && seat.orderId !== '';
  return withoutGaps({
    order_id: seat.orderId,
    state: isPaused(seat) ? OrderState.Paused : OrderState.Cooking,
    cook_state: isCooking ? 'cooking' : seat.cookState.toLowerCase(),
    cook_type: seat.micCookType,
    remain_seconds: seat.remainSeconds,
    current_amount: seat.currentAmount,
    cooked_count: Math.max(0, seat.cookedCount ?? 0),
    pot_qty: isCooking ? 1 : 0,
    grade: seat.grade,
    fish: withoutGaps({
      name: seat.fishName,
      count: seat.fishCount,
      icon: seat.fishIcon,
      meat_raw_icon: seat.meatRawIcon,
      meat_cooked_icon: seat.meatCookedIcon,
      meat_type: seat.meatType,
      meat_skin: seat.meatSkin,
    }),
  });
}
