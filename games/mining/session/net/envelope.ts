import { asRecord, type Fields, firstOf, isRecord, parsed, toText } from '#framework/core/helpers/record';

/** A relayed push. A `data` that came as JSON text has its fields merged into it. */
export function asEnvelope(message: unknown): Fields | undefined {
  const outer = parsed(message);
  if (!isRecord(outer)) return undefined;
  const inner = typeof outer.data === 'string' && parsed(outer.data);
  return isRecord(inner) ? { ...outer, ...inner, msgType: outer.msgType ?? inner.msgType } : outer;
}

export const pushTypeOf = (envelope: Fields) => toText(firstOf(envelope, 'msgType', 'msg_type'));

/** The room that a push names, wherever it does so; empty if it names none. */
export function roomOfPush(envelope: Fields): string {
  const data = asRecord(envelope.data);
  return toText(
    firstOf(envelope, 'room_id', 'roomId', 'belong_room_id') ??
      firstOf(envelope.room, 'id') ??
      data.room_id ??
      firstOf(data.room, 'id') ??
      firstOf(envelope.qz_mining, 'room_id') ??
      firstOf(data.qz_mining, 'room_id'),
  );
}

/** The push's own fields: its `data`, unless that was text and is merged into the envelope. */
export const bodyOf = (envelope: Fields) => (isRecord(envelope.data) ? envelope.data : envelope);

/** The record that the mining server wrapped its push in, if it did. */
export const miningRecordOf = (envelope: Fields) =>
  [envelope.qz_mining, firstOf(envelope.data, 'qz_mining')].find(isRecord);
