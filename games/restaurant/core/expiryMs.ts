import { toNumber } from '#framework/core/helpers/record';

/** The server gives expiry times in seconds or in milliseconds; undefined when there is none. */
export function expiryMs(value: unknown): number | undefined {
  const expiry = toNumber(value);
  if (expiry <= 0) return undefined;
  return expiry < 1e10 ? expiry * 1000 : expiry;
}
