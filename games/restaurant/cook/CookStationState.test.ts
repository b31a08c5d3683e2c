import { expect, test } from 'vitest';
import {
  createDemoCookStationOrder,
  formatCookRemain,
  formatMoney,
  serverTimestampMs,
} from '#games/restaurant/cook/CookStationState';

test.each([
  [192, '03:12'],
  [59.9, '00:59'],
  [-5, '00:00'],
  [6000, '100:00'],
])('%d seconds read %s', (seconds, text) => {
  expect(formatCookRemain(seconds)).toBe(text);
});

test.each([
  [1.7e9, 1.7e12],
  [1.7e12, 1.7e12],
  [1e12, 1e12],
  ['1700000000', 1.7e12],
  [0, undefined],
  [-1, undefined],
  ['soon', undefined],
])('the stamp %j is the time %j', (stamp, ms) => {
  expect(serverTimestampMs(stamp)).toBe(ms);
});

test('a stand-in order takes over what is known', () => {
  const order = createDemoCookStationOrder({ earnAmount: 300, qty: undefined });
  expect(order).toMatchObject({ dishName: '煎三文鱼', qty: 90, earnAmount: 300 });
  expect(formatMoney(order.earnAmount)).toBe('300 元');
});
