import { fail } from '#apps/host/server/routes';

/** The two codes that the client knows. All other refusals it shows, or tells apart by their words. */
export const NO_FREE_STOVE = 5545;
export const ALREADY_SEASONED = 5550;

export function refuse(message: string): never {
  return fail(5500, message);
}
