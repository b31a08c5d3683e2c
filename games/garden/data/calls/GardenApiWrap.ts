import { ApiConfig } from '#framework/bridge/ApiConfig';
import { toastTextOf } from '#framework/bridge/ApiUtil';
import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord, type Fields, firstOf, isRecord, numberOf, toText } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import type { GardenPath } from './DaDuzaruAPI';
import { GARDEN_ERROR_TOAST } from './QzGardenErrorCode';

/** Deals with a refusal in the caller's own way; true when the player needs no toast any more. */
export type OnCode = (code: number, answer: Fields) => boolean;

export function gardenGet(path: GardenPath<'query'>, query?: Fields): Promise<unknown> {
  return GFM.HttpUtil.get(ApiConfig.buildUrl(path), query);
}

/**
 * The data of the server's answer, or null after telling the player what went wrong. Never fails, so callers
 * leave everything as it is on null and need not say anything themselves.
 */
export async function gardenApiCall(
  request: Promise<unknown>,
  fallback = '请求失败',
  onCode?: OnCode,
): Promise<Fields | null> {
  let answer: Fields;
  try {
    answer = asRecord(await request);
  } catch (error) {
    console.error('[gardenApiCall] network error:', maskCredentials(error));
    Toast.show('网络异常，请稍后重试');
    return null;
  }
  if (answer.code === 0) return isRecord(answer.data) ? answer.data : null;

  const code = numberOf(answer, 'code', -1);
  if (!isHandled(code, answer, onCode)) {
    const text =
      GARDEN_ERROR_TOAST.get(code) ?? toText(firstOf(answer, 'error', 'errmsg', 'msg') ?? fallback);
    Toast.show(toastTextOf(text));
  }
  console.warn('[gardenApiCall] api error:', maskCredentials(answer));
  return null;
}

function isHandled(code: number, answer: Fields, onCode?: OnCode): boolean {
  try {
    return onCode?.(code, answer) === true;
  } catch (error) {
    console.error('[gardenApiCall] onCode hook threw:', error);
    return false;
  }
}

/** For reads whose failure is only logged, under `label`: the data of a successful answer, else null. */
export async function gardenSilentGet(
  path: GardenPath<'query'>,
  label: string,
  query?: Fields,
): Promise<Fields | null> {
  const answer = asRecord(await gardenGet(path, query));
  if (answer.code === 0 && isRecord(answer.data)) return answer.data;
  console.warn(`${label} bad resp:`, maskCredentials(answer));
  return null;
}
