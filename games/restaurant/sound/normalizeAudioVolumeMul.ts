import { toNumber } from '#framework/core/helpers/record';

/** The server's factor for a volume. It sends 0 for "not set", so that counts as 1, like all that is unreadable. */
export function normalizeAudioVolumeMul(value: unknown): number {
  const factor = toNumber(value);
  return factor > 0 ? factor : 1;
}
