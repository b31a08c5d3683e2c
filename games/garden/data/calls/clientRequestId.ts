import type { Fields } from '#framework/core/helpers/record';
import { QzGardenErrorCode } from './QzGardenErrorCode';

/** By it the server knows one purchase or sale from the next. */
export function clientRequestId(itemId: number): string {
  return `${Date.now()}_${itemId}_${Math.floor(Math.random() * 1_000_000)}`;
}

/** Whether the server refused the request's id. Its code is one that mostly means something else. */
export function isRequestIdRefused(code: number, answer: Fields): boolean {
  return code === QzGardenErrorCode.Common5100 && String(answer.error).includes('ClientReqID');
}
