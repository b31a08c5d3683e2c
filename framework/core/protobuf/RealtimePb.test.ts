import { expect, test } from 'vitest';
import {
  PbWriter,
  pbBool,
  pbBytes,
  pbBytesFields,
  pbNumber,
  pbString,
  pbStringFields,
  readFields,
} from './RealtimePb';

const bytes = (...values: number[]) => Uint8Array.from(values);

test('leaves out what a reader takes for granted', () => {
  const writer = new PbWriter()
    .uint32(1, 0)
    .uint32(1, Number.NaN)
    .uint64(2, '')
    .uint64(2, 'twelve')
    .uint64(2, 2.5)
    .uint64(2, 2 ** 53)
    .int32(3, undefined)
    .bool(4, false)
    .double(5, -0)
    .string(6, '')
    .bytesField(7, bytes())
    .message(8, new PbWriter());
  expect([writer.length, writer.bytes()]).toEqual([0, bytes()]);
});

test.each([
  ['a text of digits', new PbWriter().uint64(1, '12'), [8, 12]],
  ['a magnitude', new PbWriter().uint32(1, -3), [8, 3]],
  ['the largest safe integer', new PbWriter().uint64(1, 2 ** 53 - 1), [8, ...Array(7).fill(255), 15]],
  ['a nested message', new PbWriter().message(2, new PbWriter().bool(1, true)), [18, 2, 8, 1]],
  ['a field above 15', new PbWriter().uint32(200, 300), [192, 12, 172, 2]],
])('writes %s', (_, writer, expected) => {
  expect([...writer.bytes()]).toEqual(expected);
});

test('grows with what it holds', () => {
  const long = Uint8Array.from({ length: 300 }, (_, i) => i);
  const fields = readFields(new PbWriter().string(1, 'first').bytesField(2, long).bytes());
  expect([pbString(fields, 1), pbBytes(fields, 2)]).toEqual(['first', long]);
});

test('the first of several counts, and only in the shape that is asked for', () => {
  const fields = readFields(
    new PbWriter().string(1, 'text').uint32(1, 7).uint32(1, 9).string(1, '矿').double(2, -1.5).bytes(),
  );
  expect([pbNumber(fields, 1), pbNumber(fields, 2), pbNumber(fields, 3, 5)]).toEqual([7, -1.5, 5]);
  expect([pbString(fields, 1), pbString(fields, 2, 'none'), pbStringFields(fields, 1)]).toEqual([
    'text',
    'none',
    ['text', '矿'],
  ]);
  expect([pbBool(fields, 1), pbBool(fields, 3), pbBytesFields(fields, 1).length]).toEqual([true, false, 2]);
});

test('a present but empty text is no missing one', () => {
  expect(pbString(readFields(bytes(10, 0)), 1, 'none')).toBe('');
});

const VALID = [8, 1];
test.each([
  ['a ten-byte varint', [16, ...Array(9).fill(255), 1, ...VALID]],
  ['a varint that is cut off', [16, 128]],
  ['a length beyond the end', [18, 9, ...VALID]],
  ['a fixed number that is cut off', [17, 1, 2, 3]],
  ['field number 0', [0, 1, ...VALID]],
  ['a group', [19, ...VALID]],
])('ends at %s and keeps what came before', (_, rest) => {
  expect(readFields(bytes(...VALID, ...rest))).toEqual([{ field: 1, wire: 0, value: 1 }]);
});

test('reads varints of nine bytes', () => {
  expect(pbNumber(readFields(bytes(8, ...Array(8).fill(255), 127)), 1)).toBe(2 ** 63);
});
