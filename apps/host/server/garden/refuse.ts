import { fail } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { GARDEN_ERROR_TOAST } from '#games/garden/data/calls/QzGardenErrorCode';

/** Ends the request with one of the garden's refusals, in the words that players know. */
export function refuse(code: number, data?: Fields): never {
  return fail(code, GARDEN_ERROR_TOAST.get(code) ?? `Refused with ${code}`, data);
}
