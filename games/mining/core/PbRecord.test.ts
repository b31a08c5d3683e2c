import protobuf from 'protobufjs';
import { expect, test } from 'vitest';
import { bytesToBase64 } from '#framework/core/base64';
import * as mining from './MiningMessages';
import { PbRecord } from './PbRecord';
import * as realtime from './RealtimeMessages';
import * as stacking from './StackingMessages';

const schema = protobuf.loadSync(new URL('./realtime.proto', import.meta.url).pathname);
const records = Object.entries<unknown>({ ...realtime, ...mining, ...stacking }).filter(
  (entry): entry is [string, PbRecord<object>] => entry[1] instanceof PbRecord,
);

const LIKE_OURS = { longs: Number, enums: String, bytes: String };

/** Fields whose records keep certain values only. */
const CHOSEN: Record<string, number> = { direction: -1, extraKind: 2 };

/** A message with something different in every field. */
function sampleOf(type: protobuf.Type, next = { value: 1 }): Record<string, unknown> {
  const valueFor = (field: protobuf.Field): unknown => {
    const value = next.value++;
    if (field.resolvedType instanceof protobuf.Type) return sampleOf(field.resolvedType, next);
    if (field.resolvedType instanceof protobuf.Enum) return 1 + (value % 2);
    const byType: Record<string, unknown> = {
      string: `${field.name} 矿 ${value}`,
      bytes: Uint8Array.of(value % 256, 0, 255),
      bool: true,
      double: -value / 8,
      uint32: value,
    };
    // Whole numbers up to 2^53 - 1 stay exact.
    return CHOSEN[field.name] ?? byType[field.type] ?? 2 ** 53 - value;
  };
  return Object.fromEntries(
    type.fieldsArray.map((field) => {
      field.resolve();
      return [field.name, field.repeated ? [valueFor(field), valueFor(field)] : valueFor(field)];
    }),
  );
}

/** Both sides as plain texts: a record's ids are texts where the library has numbers. */
function plain(value: unknown): unknown {
  if (value instanceof Uint8Array) return bytesToBase64(value);
  if (Array.isArray(value)) return value.map(plain);
  if (typeof value !== 'object' || value === null) return String(value);
  const { gift, ...rest } = value as { gift?: Record<string, unknown> };
  const inside = gift && {
    giftId: gift.giftId,
    giftSilver: gift.silver,
    giftName: gift.name,
    giftIcon: gift.icon,
  };
  return Object.fromEntries(
    Object.entries({ ...rest, ...inside }).map(([name, entry]) => [name, plain(entry)]),
  );
}

test.each(records)('%s reads and writes like the public library', (name, record) => {
  const type = schema.lookupType(name);
  const toObject = (bytes: Uint8Array) => type.toObject(type.decode(bytes), LIKE_OURS);
  const theirs = type.encode(type.fromObject(sampleOf(type))).finish();

  const read = record.read(theirs);
  const written = record.encode(read);
  expect(toObject(written)).toEqual(toObject(theirs));
  expect(plain(read)).toEqual(plain(toObject(theirs)));
});
