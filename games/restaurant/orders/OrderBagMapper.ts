import { firstOf, isRecord, textOf, toCount, toId, toNumber, toText } from '#framework/core/helpers/record';
import { looksLikeHttpUrl, withOssImageLfit } from '#framework/core/helpers/webAddress';
import { type OrderDto, OrderState } from '#games/restaurant/orders/OrderDto';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';

export interface OrderMapContext {
  listTab: OrderItem['tab'];
  /** Without it no order is the viewer's. */
  selfMemberId?: string;
  /** The viewer's fish bag: how many of each fish id. */
  stockByFishId?: ReadonlyMap<string, number>;
}

/** Put-backs that an order allows when the server doesn't say. */
export const ORDER_MAX_PUT_BACK = 2;

export const PLAIN_DISH = 'restaurant/ui/order/img_order_dish_fish_card';

const INVALID_STATUS: Partial<Record<number, OrderItem['invalidStatus']>> = {
  [OrderState.Deleted]: 'deleted',
  [OrderState.Abandoned]: 'abandoned',
  [OrderState.GivenUp]: 'abandoned',
  [OrderState.Expired]: 'expired',
};

// By cook type. The picture of deep-frying is named so; "fry" is the pan.
const COOK_ICONS = ['', 'deepfry', 'fry', 'boil', 'steam', 'roast'];

export function mapOrderBagList(rows: OrderDto[] | null | undefined, context: OrderMapContext): OrderItem[] {
  return Array.isArray(rows) ? rows.filter(isRecord).map((row) => mapOrderBagItem(row, context)) : [];
}

export function mapOrderBagItem(row: OrderDto, context: OrderMapContext): OrderItem {
  const item = {
    kind: toNumber(row.order_type) === 2 ? 'mystery' : 'normal',
    tab: context.listTab,
    amountMult: toNumber(row.amount_mult),
  } as const;
  if (isPrepSlotDto(row)) {
    return {
      ...item,
      id: `slot:${toText(row.slot_id) || 0}`,
      state: 'preparing',
      dishName: '',
      qty: 0,
      revenue: 0,
      remainSec: toCount(row.refresh_remain_seconds),
      orderState: OrderState.Preparing,
    };
  }
  const expired = context.listTab === 'expired';
  const orderState = toNumber(row.state);
  const claimed = orderState === OrderState.Cooking || orderState === OrderState.Paused;
  return {
    ...item,
    id: toText(row.order_id),
    state: 'ready',
    dishName: textOf(row.fish, 'name') || textOf(row, 'cook_type_name') || '订单',
    qty: toNumber(row.fish?.count),
    revenue: toNumber(row.base_amount),
    remainSec: expired ? 0 : toCount(row.remain_seconds),
    fishId: toText(row.fish?.fish_id) || undefined,
    dishPath: orderFishIconPath(row.fish?.icon),
    cookPath: orderCookIconPath(row.cook_type),
    cookType: toNumber(row.cook_type) || undefined,
    stockEnough: !claimed && isStockEnough(row, context.stockByFishId),
    orderState,
    claimed,
    isMine: claimed && isClaimer(row, context.selfMemberId),
    claimerMemberId: claimerMemberId(row) || undefined,
    claimerAvatarUrl: claimed ? textOf(row.claimer, 'avatar') : undefined,
    putBackCount: toNumber(row.put_back_count),
    putBackRemain: claimed ? putBackRemain(row) : undefined,
    invalidStatus: expired ? INVALID_STATUS[orderState] : undefined,
    invalidMember: expired ? invalidMember(row) : undefined,
  };
}

export function isPrepSlotDto(row: OrderDto): boolean {
  // An empty state counts as 0, a missing one doesn't.
  if (Number(row.state) === OrderState.Preparing) return true;
  if (toNumber(row.order_id) > 0) return false;
  return row.refresh_remain_seconds != null || (row.slot_id != null && !row.fish);
}

function claimerMemberId(row: OrderDto): string {
  return toId(row.claimer?.member_id) || (toNumber(row.claimer_id) > 0 ? toText(row.claimer_id) : '');
}

function isClaimer(row: OrderDto, selfMemberId: string | undefined): boolean {
  const self = toId(selfMemberId);
  return self !== '' && (self === claimerMemberId(row) || self === textOf(row.claimer, 'id'));
}

function putBackRemain(row: OrderDto): number {
  const allowed = toNumber(row.max_put_back);
  return Math.max(0, (allowed > 0 ? allowed : ORDER_MAX_PUT_BACK) - toCount(row.put_back_count));
}

function isStockEnough(row: OrderDto, stockByFishId: OrderMapContext['stockByFishId']): boolean {
  const verdict =
    firstOf(row, 'stock_enough', 'material_enough', 'is_stock_enough', 'stockEnough', 'materialEnough') ??
    firstOf(row.fish, 'stock_enough', 'material_enough');
  if (verdict === true || verdict === 1 || verdict === '1') return true;
  if (verdict === false || verdict === 0 || verdict === '0') return false;
  const fishId = toText(row.fish?.fish_id);
  // The bag may hold fish without an id too, and they are not the same fish.
  if (!fishId) return false;
  const held = stockByFishId?.get(fishId) ?? 0;
  return held >= Math.max(1, toNumber(row.fish?.count));
}

function invalidMember(row: OrderDto): OrderItem['invalidMember'] {
  const member = row.invalid_member;
  const nickname = textOf(member, 'nickname');
  const avatarUrl = textOf(member, 'avatar');
  const memberId = toId(member?.member_id);
  return memberId || nickname || avatarUrl ? { memberId, nickname, avatarUrl } : undefined;
}

export function orderCookIconPath(cookType: unknown): string | undefined {
  const type = toNumber(cookType);
  return type > 0 ? `restaurant/ui/order/ic_order_cook_${COOK_ICONS[type] ?? 'steam'}` : undefined;
}

/** A resource path or a web address. */
export function orderFishIconPath(icon: unknown): string {
  const path = toText(icon) || PLAIN_DISH;
  return looksLikeHttpUrl(path) ? withOssImageLfit(path) : path;
}
