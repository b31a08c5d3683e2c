import { expect, test } from 'vitest';
import { createDemoOrderItems } from '#games/restaurant/orders/DemoOrderItems';
import {
  isPrepSlotDto,
  mapOrderBagItem,
  mapOrderBagList,
  type OrderMapContext,
  orderCookIconPath,
  orderFishIconPath,
} from '#games/restaurant/orders/OrderBagMapper';
import type { OrderDto } from '#games/restaurant/orders/OrderDto';

const valid = (row: OrderDto, context: Partial<OrderMapContext> = {}) =>
  mapOrderBagItem(row, { listTab: 'all', ...context });
const invalid = (row: OrderDto) => mapOrderBagItem(row, { listTab: 'expired' });

test('maps an order that nobody has claimed', () => {
  const row: OrderDto = {
    order_id: '9007199254740993',
    state: 1,
    order_type: 2,
    cook_type: '3',
    fish: { fish_id: 5, name: '鲈鱼', count: '12', icon: 'fish/5' },
    base_amount: 880,
    remain_seconds: 90,
  };
  expect(valid(row)).toMatchObject({
    id: '9007199254740993',
    kind: 'mystery',
    state: 'ready',
    dishName: '鲈鱼',
    qty: 12,
    revenue: 880,
    remainSec: 90,
    cookType: 3,
    fishId: '5',
    dishPath: 'fish/5',
    cookPath: 'restaurant/ui/order/ic_order_cook_boil',
    claimed: false,
    isMine: false,
    putBackRemain: undefined,
  });
  expect(valid({ order_id: 1, state: 1 }).dishName).toBe('订单');
});

test.each<[OrderDto, boolean]>([
  [{ state: 0, order_id: 42 }, true],
  [{ state: null, order_id: 42 }, true],
  [{ order_id: 42 }, false],
  [{ order_id: 0, refresh_remain_seconds: 300 }, true],
  [{ slot_id: 3 }, true],
  [{ slot_id: 3, fish: {} }, false],
  [{ order_id: 42, refresh_remain_seconds: 300 }, false],
])('%j is a preparing slot: %j', (row, slot) => {
  expect(isPrepSlotDto(row)).toBe(slot);
});

test('a preparing slot counts down to its next order', () => {
  const slot = { state: 0, order_id: 42, slot_id: 7, refresh_remain_seconds: 300 };
  expect(valid(slot)).toMatchObject({ id: 'slot:7', state: 'preparing', remainSec: 300 });
  expect(valid({ refresh_remain_seconds: -5 })).toMatchObject({ id: 'slot:0', remainSec: 0 });
});

test.each<[OrderDto, number | undefined]>([
  [{ state: 2, put_back_count: 1 }, 1],
  [{ state: 8, max_put_back: 0 }, 2],
  [{ state: 2, max_put_back: 5, put_back_count: '2' }, 3],
  [{ state: 2, put_back_count: 3 }, 0],
  [{ state: 1, put_back_count: 1 }, undefined],
])('%j leaves %j put-backs', (row, left) => {
  expect(valid({ order_id: 1, ...row }).putBackRemain).toBe(left);
});

test.each<[OrderDto, string, boolean]>([
  [{ state: 2, claimer_id: 77 }, ' 77 ', true],
  [{ state: 2, claimer: { member_id: '8', id: 'enc77' } }, 'enc77', true],
  [{ state: 2, claimer: { member_id: '8' }, claimer_id: 77 }, '77', false],
  [{ state: 2, claimer: { member_id: 0 }, claimer_id: 77 }, '77', true],
  [{ state: 2, claimer: { member_id: 0 } }, '0', false],
  [{ state: 2 }, '', false],
  [{ state: 2, claimer_id: -1 }, '-1', false],
  [{ state: 1, claimer_id: 77 }, '77', false],
])('%j is the order of %j: %j', (row, selfMemberId, isMine) => {
  expect(valid({ order_id: 1, ...row }, { selfMemberId }).isMine).toBe(isMine);
});

test('shows the face of a claimer only while the order is claimed', () => {
  const row = { order_id: 1, claimer: { member_id: 8, avatar: 'mia.png' } };
  expect(valid({ ...row, state: 8 })).toMatchObject({
    claimed: true,
    claimerMemberId: '8',
    claimerAvatarUrl: 'mia.png',
  });
  expect(valid({ ...row, state: 1 }).claimerAvatarUrl).toBeUndefined();
});

const fish = { fish_id: 5, count: 10 };
test.each<[OrderDto, number, boolean]>([
  [{ stock_enough: '0', fish }, 99, false],
  [{ stockEnough: false, fish }, 99, false],
  [{ is_stock_enough: 0, fish }, 99, false],
  [{ material_enough: 1, fish }, 0, true],
  [{ fish: { ...fish, stock_enough: true } }, 0, true],
  [{ stock_enough: 'maybe', fish }, 10, true],
  [{ fish }, 9, false],
  [{ fish: { fish_id: 5 } }, 1, true],
  [{ fish: { fish_id: 5 } }, 0, false],
  [{ fish: { count: 1 } }, 9, false],
  [{ state: 2, stock_enough: true, fish }, 99, false],
])('%j with %j fish in the bag can be supplied: %j', (row, held, enough) => {
  const item = valid(
    { order_id: 1, state: 1, ...row },
    {
      stockByFishId: new Map([
        ['5', held],
        ['', held],
      ]),
    },
  );
  expect(item.stockEnough).toBe(enough);
});

test('tells how an order ended, and by whom, only among the invalid ones', () => {
  const row = {
    order_id: 1,
    state: 6,
    remain_seconds: 50,
    invalid_member: { member_id: '0', nickname: ' ' },
  };
  expect(valid(row)).toMatchObject({
    state: 'ready',
    claimed: false,
    invalidStatus: undefined,
    remainSec: 50,
  });
  expect(invalid(row)).toMatchObject({ invalidStatus: 'expired', invalidMember: undefined, remainSec: 0 });
  const left = invalid({ order_id: 1, state: 7, invalid_member: { member_id: 4, nickname: 'Mia' } });
  expect(left.invalidStatus).toBe('abandoned');
  expect(left.invalidMember).toEqual({ memberId: '4', nickname: 'Mia', avatarUrl: '' });
});

test('maps no list, and lists with holes', () => {
  expect(mapOrderBagList(null, { listTab: 'all' })).toEqual([]);
  expect(mapOrderBagList({} as never, { listTab: 'all' })).toEqual([]);
  expect(mapOrderBagList([null as never, { order_id: 1 }], { listTab: 'all' })).toHaveLength(1);
});

test('finds the pictures', () => {
  const icons = [1, 2, '3', 9, 0, undefined].map((type) => orderCookIconPath(type)?.split('_').at(-1));
  expect(icons).toEqual(['deepfry', 'fry', 'boil', 'steam', undefined, undefined]);
  expect(orderFishIconPath('  ')).toMatch(/img_order_dish_fish_card$/);
  expect(orderFishIconPath('HTTPS://a.b/c.png')).toMatch(/^HTTPS:\/\/a\.b\/c\.png\?.*m_lfit,h_160,w_160$/);
});

test('the demo has an order of every sort', () => {
  const items = createDemoOrderItems();
  const summary = items.map((i) => [
    i.tab,
    i.kind,
    i.stockEnough,
    i.isMine,
    i.putBackRemain,
    i.invalidStatus,
  ]);
  expect(summary).toEqual([
    ['all', 'mystery', true, false, undefined, undefined],
    ['all', 'normal', true, false, undefined, undefined],
    ['all', 'normal', true, false, undefined, undefined],
    ['all', 'mystery', false, true, 2, undefined],
    ['all', 'normal', false, true, 0, undefined],
    ['all', 'normal', false, false, 1, undefined],
    ['expired', 'normal', false, false, undefined, 'expired'],
  ]);
});
