import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { mapOrderBagList } from '#games/restaurant/orders/OrderBagMapper';
import { type OrderDto, OrderState } from '#games/restaurant/orders/OrderDto';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';

const SELF = 'demo-self';

/** Orders for the developer's demo of the order board. No server order can have their ids. */
export function createDemoOrderItems(): OrderItem[] {
  const mystery = { order_type: 2 };
  const inStock = { state: OrderState.Unclaimed, stock_enough: true };
  const mine = { state: OrderState.Cooking, claimer: { member_id: SELF } };
  const valid: OrderDto[] = [
    { ...order(1, '清蒸石斑', 40, 8800, MicCookType.Steam), ...mystery, ...inStock },
    { ...order(2, '煎三文鱼', 30, 1200, MicCookType.Pan), ...inStock },
    { ...order(3, '炸小黄鱼', 50, 1600, MicCookType.Fry), ...inStock },
    { ...order(4, '烤鳗鱼', 60, 9999, MicCookType.Roast), ...mystery, ...mine },
    { ...order(5, '水煮鲈鱼', 20, 900, MicCookType.Boil), ...mine, put_back_count: 2 },
    {
      ...order(6, '煎带鱼', 35, 1300, MicCookType.Pan),
      state: OrderState.Cooking,
      claimer: { member_id: 'demo-other' },
      put_back_count: 1,
    },
  ];
  const invalid = [{ ...order(7, '烤秋刀鱼', 25, 1000, MicCookType.Roast), state: OrderState.Expired }];
  return [
    ...mapOrderBagList(valid, { listTab: 'all', selfMemberId: SELF }),
    ...mapOrderBagList(invalid, { listTab: 'expired' }),
  ];
}

function order(n: number, name: string, count: number, amount: number, cookType: MicCookType): OrderDto {
  return {
    order_id: `demo-${n}`,
    fish: { name, count },
    base_amount: amount,
    cook_type: cookType,
    remain_seconds: 180,
  };
}
