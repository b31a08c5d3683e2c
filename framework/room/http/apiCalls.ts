import { ApiConfig } from '#framework/bridge/ApiConfig';
import type { CallKind, CallPath } from '#framework/bridge/callPaths';
import { HTTP_POST_CONTENT_TYPE } from '#framework/bridge/HttpUtil';
import { GFM } from '#framework/core/GFM';
import { errorText } from '#framework/core/helpers/errorText';
import { type Fields, withoutGaps } from '#framework/core/helpers/record';

/** How a request is sent, and a path that is called in this way. */
type Call = { [Kind in CallKind]: { send: Kind; path: CallPath<Kind> } }[CallKind];

/** A request as a row of a client's table. */
export type ApiRequest<Args extends unknown[]> = Call & {
  /** What is sent, in this order; undefined values are left out. Texts are percent-encoded here, not by the row. */
  fields?: (...args: Args) => Fields;
  /** The error text for arguments that aren't worth a request. */
  refusal?: (...args: Args) => string | false | undefined;
};

/**
 * Makes the calls of HTTP clients out of rows. `judge` is a game's convention: it turns any answer into the game's
 * result, with the help of what the row says besides its request, and of the time of asking. A row's `read` then picks
 * what its caller wants.
 *
 *     const call = apiCalls(readVerdict);
 *     const OrderApi = {
 *       claim: call({ send: 'json', path: CLAIM, tag: 'claim', fields: (id: string) => ({ order_id: toWireId(id) }) }),
 *     };
 *
 * A request never rejects: one that is refused or can't be made has the answer `{ code: -1, error }`.
 */
export function apiCalls<Result, Rules = unknown>(
  judge: (answer: unknown, rules: Rules, askedAtMs: number) => Result,
) {
  return <Args extends unknown[] = [], Value = Result>(
    row: ApiRequest<Args> & Rules & { read?: (result: Result, args: NoInfer<Args>) => Value },
  ) =>
    async (...args: Args): Promise<Awaited<Value>> => {
      const askedAtMs = Date.now();
      const result = judge(await answerTo(row, args), row, askedAtMs);
      return await (row.read ? row.read(result, args) : (result as unknown as Value));
    };
}

async function answerTo<Args extends unknown[]>(row: ApiRequest<Args>, args: Args): Promise<unknown> {
  try {
    const error = row.refusal?.(...args);
    if (error) return { code: -1, error };
    return (await send(row, withoutGaps(row.fields?.(...args) ?? {}))) ?? { code: -1 };
  } catch (error) {
    return { code: -1, error: errorText(error) };
  }
}

function send({ send: form, path }: Call, fields: Fields): Promise<unknown> {
  const address = ApiConfig.buildUrl(path);
  if (form === 'json') return GFM.HttpUtil.post(address, fields, HTTP_POST_CONTENT_TYPE.JSON);
  // `HttpUtil` writes values as they are, where an "&" or a "#" would change the request.
  const pairs = Object.entries(fields).map(([name, value]) => [name, encodeURIComponent(String(value))]);
  const encoded = Object.fromEntries(pairs);
  if (form === 'form') return GFM.HttpUtil.post(address, encoded, HTTP_POST_CONTENT_TYPE.URLENCODED);
  return GFM.HttpUtil.get(address, pairs.length > 0 ? encoded : null);
}
