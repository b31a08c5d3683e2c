import { ApiUtil } from '#framework/bridge/ApiUtil';
import { type Fields, isRecord, toNumber } from '#framework/core/helpers/record';
import { apiCalls } from '#framework/room/http/apiCalls';

/** An answer as the server gave it, or `{ code: -1, error }`. `ApiUtil` judges it. */
export type Answer = Fields;

/** A room's or a seat's number, also as text. */
export type Numeric = number | string;

export const call = apiCalls((answer): Answer => (isRecord(answer) ? answer : { code: -1 }));

/** The same request, telling whether it succeeded and showing the server's reason if not. */
export const withToast =
  <Args extends unknown[]>(request: (...args: Args) => Promise<Answer>) =>
  async (...args: Args): Promise<boolean> =>
    ApiUtil.checkResp(await request(...args));

export const refuseRoom = (roomId: Numeric) => toNumber(roomId) <= 0 && '房间无效';

/** Makes the ids by which the server tells a repeated request from a new one. */
export function requestIds(): (...parts: Numeric[]) => string {
  let count = 0;
  return (...parts) => {
    count += 1;
    return [...parts, Date.now(), count].join('-');
  };
}
