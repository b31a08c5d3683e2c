import { expect, test } from 'vitest';
import { compareDecimal, firstOf, numberOf, textOf, toCount, toId, toWireId } from './record';

test('takes the first field that holds something', () => {
  const record = { order_id: null, orderId: 7, name: '  ', nickname: ' Mia ' };
  expect(firstOf(record, 'order_id', 'orderId')).toBe(7);
  expect(textOf(record, 'name', 'nickname')).toBe('Mia');
  expect(numberOf('not a record', 'order_id', 3)).toBe(3);
});

test.each([
  ['12', 12],
  ['', 0],
  ['x', 0],
  [Number.NaN, 0],
  [-4, 0],
  [3.9, 3],
])('counts %j as %j', (value, count) => {
  expect(toCount(value)).toBe(count);
});

test('keeps long identifiers exact', () => {
  expect(toWireId('9007199254740993')).toBe('9007199254740993');
  expect(toWireId('0012')).toBe(12);
  const asGiven = ['12a', '0', 0, '', undefined];
  expect(asGiven.map(toWireId)).toEqual(asGiven);
  expect(toId(0)).toBe('');
  expect(compareDecimal('0099', '100')).toBeLessThan(0);
  expect(compareDecimal('9007199254740993', '9007199254740992')).toBeGreaterThan(0);
});
