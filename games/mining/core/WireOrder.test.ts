import { expect, test } from 'vitest';
import { WireOrder, wireIntKey, wireNs } from './WireOrder';

test.each([
  [undefined, ''],
  [null, ''],
  [' 12 ', '12'],
  [-3.9, '-3'],
  [1e21, '1000000000000000000000'],
  [Number.NaN, ''],
  [9007199254740993n, '9007199254740993'],
  [{}, ''],
  [{ toString: () => '7' }, '7'],
])('writes %s as %j', (value, key) => {
  expect(wireIntKey(value)).toBe(key);
});

test('a missing time is no time', () => {
  expect([wireNs(''), wireNs('0'), wireNs('12')]).toEqual([Number.NaN, 0, 12]);
});

test('takes each message once and in order, however long its number', () => {
  const order = new WireOrder();
  const seqs = [
    '-2',
    -1,
    0,
    '007',
    7,
    6,
    undefined,
    '9007199254740993',
    '9007199254740992',
    9007199254740994n,
  ];
  expect(seqs.map((seq) => order.take(seq))).toEqual([
    true,
    true,
    true,
    true,
    false,
    false,
    true,
    true,
    false,
    true,
  ]);
  expect(order.last).toBe('9007199254740994');
});
