/**
 * The wire format of Protocol Buffers, as far as realtime protocols and movies need it. Numbers are doubles, so
 * whole numbers are exact up to 2^53 - 1. Reading never fails: it ends at the first field that makes no
 * sense and keeps what came before.
 */

const VARINT = 0;
const FIXED64 = 1;
const BYTES = 2;
const FIXED32 = 5;

const MAX_VARINT_BYTES = 9;

/** Fields that hold zero, false or nothing are left out, as their reader takes the default for them. */
export class PbWriter {
  private _buf = new Uint8Array(128);
  private _len = 0;

  get length(): number {
    return this._len;
  }

  bytes(): Uint8Array {
    return this._buf.slice(0, this._len);
  }

  uint32(field: number, value: number | undefined): this {
    return value && Number.isFinite(value) ? this._varintField(field, value) : this;
  }

  /** Leaves out a number that a double can't hold exactly. */
  uint64(field: number, value: number | string | undefined): this {
    const number = Number(value);
    return number && Number.isSafeInteger(number) ? this._varintField(field, number) : this;
  }

  int32(field: number, value: number | undefined): this {
    return this.uint32(field, value);
  }

  bool(field: number, value: boolean | undefined): this {
    return value ? this._varintField(field, 1) : this;
  }

  double(field: number, value: number | undefined): this {
    if (!value || !Number.isFinite(value)) return this;
    this._tag(field, FIXED64);
    this._ensure(8);
    new DataView(this._buf.buffer).setFloat64(this._len, value, true);
    this._len += 8;
    return this;
  }

  string(field: number, text: string | undefined): this {
    return text ? this.bytesField(field, new TextEncoder().encode(text)) : this;
  }

  bytesField(field: number, bytes: Uint8Array | undefined): this {
    if (!bytes?.length) return this;
    this._tag(field, BYTES);
    this._varint(bytes.length);
    this._ensure(bytes.length);
    this._buf.set(bytes, this._len);
    this._len += bytes.length;
    return this;
  }

  message(field: number, writer: PbWriter | undefined): this {
    return writer ? this.bytesField(field, writer._buf.subarray(0, writer._len)) : this;
  }

  private _varintField(field: number, value: number): this {
    this._tag(field, VARINT);
    this._varint(value);
    return this;
  }

  private _tag(field: number, wire: number): void {
    this._varint(field * 8 + wire);
  }

  private _varint(value: number): void {
    let rest = Math.trunc(Math.abs(value));
    do {
      this._ensure(1);
      const low = rest % 128;
      rest = Math.floor(rest / 128);
      this._buf[this._len++] = rest > 0 ? low + 128 : low;
    } while (rest > 0);
  }

  private _ensure(more: number): void {
    let capacity = this._buf.length;
    while (capacity < this._len + more) capacity *= 2;
    if (capacity === this._buf.length) return;
    const grown = new Uint8Array(capacity);
    grown.set(this._buf);
    this._buf = grown;
  }
}

export type PbField =
  | { field: number; wire: typeof VARINT | typeof FIXED64 | typeof FIXED32; value: number }
  | { field: number; wire: typeof BYTES; value: Uint8Array };

/** The fields in wire order. Their bytes are views into the input, which must stay as it is. */
export function readFields(bytes: Uint8Array | undefined): PbField[] {
  const fields: PbField[] = [];
  if (!bytes) return fields;
  let at = 0;

  const varint = (): number | undefined => {
    const end = Math.min(at + MAX_VARINT_BYTES, bytes.length);
    let value = 0;
    for (let weight = 1; at < end; weight *= 128) {
      const byte = bytes[at++]!;
      value += (byte & 127) * weight;
      if (byte < 128) return value;
    }
    return undefined;
  };

  while (at < bytes.length) {
    const tag = varint();
    if (tag === undefined || tag < 8) break;
    const field = Math.floor(tag / 8);
    const wire = tag % 8;
    if (wire === VARINT) {
      const value = varint();
      if (value === undefined) break;
      fields.push({ field, wire, value });
    } else if (wire === FIXED64 && at + 8 <= bytes.length) {
      fields.push({ field, wire, value: viewOf(bytes, at, 8).getFloat64(0, true) });
      at += 8;
    } else if (wire === FIXED32 && at + 4 <= bytes.length) {
      fields.push({ field, wire, value: viewOf(bytes, at, 4).getFloat32(0, true) });
      at += 4;
    } else if (wire === BYTES) {
      const length = varint();
      if (length === undefined || at + length > bytes.length) break;
      fields.push({ field, wire, value: bytes.subarray(at, at + length) });
      at += length;
    } else break;
  }
  return fields;
}

const scratch = new DataView(new ArrayBuffer(8));

/** A shared view, valid until the next call: a new one for each of a frame's many small messages costs far more. */
function viewOf(bytes: Uint8Array, at: number, length: number): DataView {
  for (let i = 0; i < length; i++) scratch.setUint8(i, bytes[at + i]!);
  return scratch;
}

/** The first number of that field, in whichever form it was sent. */
export function pbNumber(fields: PbField[], field: number, fallback = 0): number {
  for (const entry of fields) if (entry.field === field && entry.wire !== BYTES) return entry.value;
  return fallback;
}

export function pbBytes(fields: PbField[], field: number): Uint8Array | undefined {
  for (const entry of fields) if (entry.field === field && entry.wire === BYTES) return entry.value;
  return undefined;
}

export function pbString(fields: PbField[], field: number, fallback = ''): string {
  const bytes = pbBytes(fields, field);
  return bytes ? utf8(bytes) : fallback;
}

export function pbBool(fields: PbField[], field: number): boolean {
  return pbNumber(fields, field) !== 0;
}

export function pbBytesFields(fields: PbField[], field: number): Uint8Array[] {
  const values: Uint8Array[] = [];
  for (const entry of fields) if (entry.field === field && entry.wire === BYTES) values.push(entry.value);
  return values;
}

export function pbStringFields(fields: PbField[], field: number): string[] {
  return pbBytesFields(fields, field).map(utf8);
}

const decoder = new TextDecoder('utf-8', { ignoreBOM: true });

function utf8(bytes: Uint8Array): string {
  return decoder.decode(bytes);
}
