import { expect, test } from 'vitest';
import { base64ToBytes, bytesToBase64 } from './base64';

test('writes what any other base64 reader reads', () => {
  const bytes = Uint8Array.from({ length: 301 }, (_, i) => i % 256);
  expect(bytesToBase64(bytes)).toBe(Buffer.from(bytes).toString('base64'));
  expect(base64ToBytes(bytesToBase64(bytes))).toEqual(bytes);
});

test.each([
  [' AQ\nID ', [1, 2, 3]],
  ['AQI=', [1, 2]],
  ['AQI', [1, 2]],
  ['AQ', [1]],
])('reads %j', (text, bytes) => {
  expect(base64ToBytes(text)).toEqual(Uint8Array.from(bytes));
});

test.each(['', '  ', 'A', 'AQ-D', 'AQ_D', 'AQ=D', 'A===', 'AQI===', 'é'])('takes %j for nothing', (text) => {
  expect(base64ToBytes(text)).toBeUndefined();
});
