import { type Fields, isRecord } from '#framework/core/helpers/record';

/** The records of a payload's list by their key; undefined when the payload doesn't carry the list. */
export function mapOf<T, Key extends keyof T>(
  list: unknown,
  key: Key,
  read: (record: Fields) => T,
): Map<T[Key], T> | undefined {
  if (!Array.isArray(list)) return undefined;
  const records = list.filter(isRecord).map(read);
  return new Map(records.map((record) => [record[key], record]));
}

/** Seconds since the epoch, with their fraction. */
export const nowInSeconds = (): number => Date.now() / 1000;
