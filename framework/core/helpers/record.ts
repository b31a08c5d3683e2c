/**
 * Readers for records from a server or the host, whose fields may be missing, renamed or of another type.
 * All of them accept any value as the record and never throw.
 */

export type Fields = Record<string, unknown>;

export function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function asRecord(value: unknown): Fields {
  return isRecord(value) ? value : {};
}

/** The value of a JSON text; any other text, and what is no text, as it is. */
export function parsed(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}

/** The first of the named fields that is neither missing nor null. */
export function firstOf(record: unknown, ...names: string[]): unknown {
  if (!isRecord(record)) return undefined;
  for (const name of names) {
    const value = record[name];
    if (value !== undefined && value !== null) return value;
  }
  return undefined;
}

/** Undefined for a missing or null value. */
export function ifPresent<T>(value: unknown, read: (value: unknown) => T): T | undefined {
  return value === undefined || value === null ? undefined : read(value);
}

/** A copy without the fields that are undefined, to lay over a record that keeps its own values there. */
export function withoutGaps<T extends object>(fields: T): T {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as T;
}

/** The first named field that holds a record. */
export function recordOf(record: unknown, ...names: string[]): Fields {
  const value = names.map((name) => asRecord(record)[name]).find(isRecord);
  return value ?? {};
}

/** The first named field that holds a list. */
export function listOf(record: unknown, ...names: string[]): unknown[] {
  const value = names.map((name) => asRecord(record)[name]).find(Array.isArray);
  return value ?? [];
}

/** The records in the first named list, without its holes. */
export function recordsOf(record: unknown, ...names: string[]): Fields[] {
  return listOf(record, ...names).filter(isRecord);
}

/** Trimmed text of a text or a finite number, else "". */
export function toText(value: unknown): string {
  if (typeof value === 'string') return value.trim();
  return typeof value === 'number' && Number.isFinite(value) ? String(value) : '';
}

/** The first named field with a non-empty text. */
export function textOf(record: unknown, ...names: string[]): string {
  for (const name of names) {
    const text = toText(asRecord(record)[name]);
    if (text) return text;
  }
  return '';
}

/** A finite number, also from text; else the fallback. */
export function toNumber(value: unknown, fallback = 0): number {
  if (typeof value === 'number') return Number.isFinite(value) ? value : fallback;
  if (typeof value !== 'string' || value.trim() === '') return fallback;
  const number = Number(value);
  return Number.isFinite(number) ? number : fallback;
}

/** A number or a text, whichever was given; undefined if it is blank. */
export function toNumberOrText(value: unknown): number | string | undefined {
  return typeof value === 'number' ? value : toText(value) || undefined;
}

export function numberOf(record: unknown, names: string | string[], fallback = 0): number {
  return toNumber(firstOf(record, ...[names].flat()), fallback);
}

/** The first named field that holds a number; undefined where 0 would be a wrong guess. */
export function optionalNumber(record: unknown, ...names: string[]): number | undefined {
  return names.map((name) => numberOf(record, name, Number.NaN)).find(Number.isFinite);
}

/** A whole number that is at least 0. */
export function toCount(value: unknown, fallback = 0): number {
  return Math.max(0, Math.floor(toNumber(value, fallback)));
}

/** True for true, 1, "1" and "true". */
export function toFlag(value: unknown): boolean {
  return value === true || value === 1 || value === '1' || value === 'true';
}

/** Identifiers are text, and "" and "0" both mean none. */
export function toId(value: unknown): string {
  const text = typeof value === 'bigint' ? String(value) : toText(value);
  return text === '0' ? '' : text;
}

/**
 * An identifier in the form a request sends: a number where it is exact, else its own text, so that a long
 * identifier never turns into another one. One that means none (0, "0", "" or undefined) goes as it was given.
 */
export function toWireId(id: number | string | undefined): number | string | undefined {
  const number = Number(id);
  return number !== 0 && Number.isSafeInteger(number) ? number : id;
}

/** Compares decimal texts of any length: negative, 0 or positive. */
export function compareDecimal(a: string, b: string): number {
  const [x, y] = [a, b].map((text) => text.replace(/^0+(?=\d)/, '')) as [string, string];
  return x.length - y.length || (x < y ? -1 : x > y ? 1 : 0);
}
