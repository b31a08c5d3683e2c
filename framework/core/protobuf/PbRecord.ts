import {
  type PbField,
  PbWriter,
  pbBool,
  pbBytes,
  pbBytesFields,
  pbNumber,
  pbString,
  pbStringFields,
  readFields,
} from './RealtimePb';

/** How one entry of a record lies in its message. */
export interface Field<T> {
  read(fields: PbField[]): T;
  write(out: PbWriter, value: T): void;
}

/**
 * A message as a table of its record's entries, each with its field number. The game reads the messages that
 * come down and writes those that go up; a server does the opposite with the same tables.
 */
export class PbRecord<T> {
  constructor(
    private readonly _entries: { readonly [K in keyof T]: Field<T[K]> },
    private readonly _options: { emptyIsNone?: boolean } = {},
  ) {}

  /** What the bytes don't hold gets its default. */
  read(bytes: Uint8Array | undefined): T {
    const fields = readFields(bytes);
    const record = {} as T;
    for (const name in this._entries) record[name] = this._entries[name].read(fields);
    return record;
  }

  /** Undefined when there is no message. With `emptyIsNone`, also when it has no bytes. */
  decode(bytes: Uint8Array | undefined): T | undefined {
    return bytes && (bytes.length > 0 || !this._options.emptyIsNone) ? this.read(bytes) : undefined;
  }

  encode(record: Partial<T>): Uint8Array {
    return this.write(record).bytes();
  }

  write(record: Partial<T>): PbWriter {
    const out = new PbWriter();
    for (const name in this._entries) {
      const value = record[name];
      if (value !== undefined) this._entries[name].write(out, value as T[typeof name]);
    }
    return out;
  }
}

export type RecordOf<M> = M extends PbRecord<infer T> ? T : never;

/** An event's record also says where the event stands in its stream. */
export type EventOf<M> = RecordOf<M> & { eventSeq: number };

export const number = (no: number): Field<number> => ({
  read: (fields) => pbNumber(fields, no),
  write: (out, value) => out.uint64(no, value),
});

/** An identifier: a number on the wire, text in the record, "0" when it is missing. */
export const id = (no: number): Field<string> => ({
  read: (fields) => String(pbNumber(fields, no)),
  write: (out, value) => out.uint64(no, value),
});

/** Only the 64-bit form counts. */
export const double = (no: number): Field<number> => ({
  read: (fields) => {
    for (const entry of fields) if (entry.field === no && entry.wire === 1) return entry.value;
    return 0;
  },
  write: (out, value) => out.double(no, value),
});

export const bool = (no: number): Field<boolean> => ({
  read: (fields) => pbBool(fields, no),
  write: (out, value) => out.bool(no, value),
});

export const text = (no: number): Field<string> => ({
  read: (fields) => pbString(fields, no),
  write: (out, value) => out.string(no, value),
});

export const texts = (no: number): Field<string[]> => ({
  read: (fields) => pbStringFields(fields, no),
  write: (out, values) => {
    for (const value of values) out.string(no, value);
  },
});

export const bytes = (no: number): Field<Uint8Array> => ({
  read: (fields) => pbBytes(fields, no) ?? new Uint8Array(),
  write: (out, value) => out.bytesField(no, value),
});

/** A word that travels as its place in the list, counted from 1. Unknown numbers give the fallback. */
export const oneOf = <const T extends string>(
  no: number,
  words: readonly T[],
  fallback = words[0]!,
): Field<T> => ({
  read: (fields) => words[pbNumber(fields, no) - 1] ?? fallback,
  write: (out, value) => out.uint64(no, words.indexOf(value) + 1),
});

/** A nested record that is always there, if need be with defaults only. */
export const part = <T>(no: number, of: PbRecord<T>): Field<T> => ({
  read: (fields) => of.read(pbBytes(fields, no)),
  write: (out, value) => out.message(no, of.write(value)),
});

export const optional = <T>(no: number, of: PbRecord<T>): Field<T | undefined> => ({
  read: (fields) => of.decode(pbBytes(fields, no)),
  write: (out, value) => out.message(no, value && of.write(value)),
});

export const list = <T>(no: number, of: PbRecord<T>): Field<T[]> => ({
  read: (fields) =>
    pbBytesFields(fields, no)
      .map((entry) => of.decode(entry))
      .filter((record) => record !== undefined),
  write: (out, values) => {
    for (const value of values) out.message(no, of.write(value));
  },
});
