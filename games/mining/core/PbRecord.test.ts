/*
 * Checks the hand-written message records against protobufjs, which works from the `.proto`
 * schema. For each exported record the library encodes a filled sample; the record must read the
 * same values from it and write the same bytes back. Two more tests put the codec's outgoing shot
 * and incoming package through the same comparison. Values are compared only after `plain` has
 * brought both sides into one form.
 */
import protobuf from 'protobufjs';
import { expect, test } from 'vitest';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import { PbRecord } from '#framework/core/protobuf/PbRecord';
import * as mining from './MiningMessages';
import { decodeCommandPackage, encodeMiningFire, encodeRealtimeInput } from './MiningRealtimeCodec';
import * as realtime from './RealtimeMessages';
import * as stacking from './StackingMessages';

const schema = protobuf.loadSync(new URL('./realtime.proto', import.meta.url).pathname);
/**
 * Picks the records out of everything the modules export, so a new one is tested without being
 * listed. Its export name must be the message's name in the schema, because the test looks the
 * type up by it.
 */
const records = Object.entries<unknown>({ ...realtime, ...mining, ...stacking }).filter(
  (entry): entry is [string, PbRecord<object>] => entry[1] instanceof PbRecord,
);

const LIKE_OURS = { longs: Number, enums: String, bytes: String };

/** Fields whose records keep certain values only. */
const CHOSEN: Record<string, number> = { direction: -1, extraKind: 2 };

/** A message with something different in every field. */
function sampleOf(type: protobuf.Type, next: { value: number }): Record<string, unknown> {
  const valueFor = (field: protobuf.Field): unknown => {
    const value = next.value++;
    if (field.resolvedType instanceof protobuf.Type) return sampleOf(field.resolvedType, next);
    if (field.resolvedType instanceof protobuf.Enum) {
      // Leaves out 0, which reads the same as a missing field. With four words numbered 0 to 3, a
      // value of 5 gives 1 + 5 % 3 = 3. This needs enums numbered without gaps.
      return 1 + (value % (Object.keys(field.resolvedType.values).length - 1));
    }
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
      // Fills in `resolvedType`, which `valueFor` relies on to tell messages and enums from simple
      // fields.
      field.resolve();
      return [field.name, field.repeated ? [valueFor(field), valueFor(field)] : valueFor(field)];
    }),
  );
}

/** Both sides as plain texts: a record's ids are texts where the library has numbers. */
function plain(value: unknown): unknown {
  // Base64, as `LIKE_OURS` makes the library give its bytes.
  if (value instanceof Uint8Array) return bytesToBase64(value);
  if (Array.isArray(value)) return value.map(plain);
  if (typeof value !== 'object' || value === null) return String(value);
  // The schema nests the gift, while the records keep its fields flat under longer names. The
  // nested form is flattened here; a value without a gift passes unchanged.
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

/**
 * In Node the library's writer returns a Buffer; the copy makes it a plain Uint8Array.
 */
const encode = (type: protobuf.Type, fields: object) =>
  Uint8Array.from(type.encode(type.fromObject(fields)).finish());
const decode = (type: protobuf.Type, bytes: Uint8Array) => type.toObject(type.decode(bytes), LIKE_OURS);

test.each(records)('%s reads what the public library writes, and writes the same bytes', (name, record) => {
  const type = schema.lookupType(name);
  // Four samples, so that every word of the longest enum has its turn.
  for (const value of [1, 2, 3, 4]) {
    const theirs = encode(type, sampleOf(type, { value }));
    const read = record.read(theirs);
    expect(plain(read)).toEqual(plain(decode(type, theirs)));
    // Equal bytes also prove the field numbers and their order, which equal values alone would
    // not.
    expect(record.encode(read)).toEqual(theirs);
  }
});

test('the public library reads a shot', () => {
  // 300 takes more than one byte on the wire, and the 2 ** 40 below doesn't fit into 32 bits.
  const input = { sessionId: 's', instanceId: 'i', epoch: 2, inputSeq: 300, gameKind: 2, commandType: 1 };
  const stream = { streamId: 'player:7', lastEventSeq: 2 ** 40 };
  const bytes = encodeRealtimeInput({ ...input, ...stream, payload: encodeMiningFire(4) });
  // The two versions aren't in the input; the encoder has to add them.
  expect(decode(schema.lookupType('RealtimeInput'), bytes)).toEqual({
    ...input,
    ...stream,
    protocolVersion: 1,
    payloadVersion: 1,
    payload: bytesToBase64(encode(schema.lookupType('MiningFire'), { sceneEpoch: 4 })),
  });
});

test('a package of the public library gives its frame', () => {
  const type = schema.lookupType('CommandPackage');
  const bytes = encode(type, sampleOf(type, { value: 1 }));
  expect(plain(decodeCommandPackage(bytes))).toEqual(plain(decode(type, bytes).frame));
});
