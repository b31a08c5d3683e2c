/*
 * Sends requests through `GFM.HttpUtil` to a `fetch` that replies as each test tells, and checks
 * what goes out and what comes back. `serve` starts a program with such replies, `installHost`
 * adds a host that may renew the token, and `finish` runs the timers until a request has its
 * result. Failures are expected as results with a code, not as rejections. After each test the log
 * is searched for the credentials used.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { HTTP_POST_CONTENT_TYPE } from '#framework/bridge/HttpUtil';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';

/**
 * Renamed, as `JSON` would hide the global object of that name.
 */
const { JSON: AS_JSON, FORMDATA, URLENCODED } = HTTP_POST_CONTENT_TYPE;

let written: () => string;

beforeEach(() => {
  vi.useFakeTimers();
  written = captureConsole();
});

afterEach(() => {
  // Covers the whole file, since the credentials used here contain this text. It reads the log
  // before the mocks are restored.
  expect(written()).not.toContain('S3CR3T');
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** Starts a program whose servers answer as told, one reply after the other, the last one for good. */
function serve(...replies: (() => Response | Promise<Response>)[]) {
  const fetch = vi.fn(async (_address: string, _init?: RequestInit) => {
    // The last reply is never taken off the list, so a single `refused` answers all further sends.
    const reply = replies.length > 1 ? replies.shift() : replies[0];
    return reply?.() ?? Response.error();
  });
  GFM.reset({ fetch });
  return fetch;
}

/**
 * A function, because the body of a `Response` can be read only once and a reply may be needed for
 * several sends.
 */
const refused = () => new Response('no', { status: 401 });
const fine = () => Response.json({ code: 0 });
const never = () => new Promise<Response>(() => {});

async function finish<T>(request: Promise<T>): Promise<T> {
  // The timers come first: awaiting the request before them would hang wherever it waits for a
  // timeout.
  await vi.runAllTimersAsync();
  return request;
}

describe('a request', () => {
  // The "&" in "x&y" isn't escaped, and an empty query still leaves its "?".
  test('carries the session headers and its query as it stands', async () => {
    const fetch = serve(fine);
    GFM.HttpUtil.addHeader('MEMBERID', 'S3CR3T');
    await GFM.HttpUtil.get('https://a/b', { name: 'x&y', n: 1 });
    await GFM.HttpUtil.get('https://a/b', {});
    expect(fetch.mock.calls.map(([address]) => address)).toEqual([
      'https://a/b?name=x&y&n=1',
      'https://a/b?',
    ]);
    expect(fetch.mock.calls[0]?.[1]?.headers).toEqual({ MEMBERID: 'S3CR3T' });
  });

  // The empty line before the closing boundary is the further line break that `GFMFormData` puts
  // there.
  test.each([
    [AS_JSON, 'application/json;charset=utf-8', '{"a":1,"b":"花"}'],
    [URLENCODED, 'application/x-www-form-urlencoded', 'a=1&b=花'],
    [
      FORMDATA,
      'multipart/form-data; boundary=gfmformdata;charset=utf-8',
      [
        ...['--gfmformdata', 'Content-Disposition: form-data; name="a"', '', '1'],
        ...['--gfmformdata', 'Content-Disposition: form-data; name="b"', '', '花', '', '--gfmformdata--'],
      ].join('\r\n'),
    ],
  ])('posts fields in encoding %j', async (encoding, type, text) => {
    const fetch = serve(fine);
    await GFM.HttpUtil.post('https://a/b', { a: 1, b: '花' }, encoding);
    // Reading the recorded call back through a `Request` compares the body as sent, whether it was
    // a text or bytes.
    const request = new Request('https://a/b', fetch.mock.calls[0]?.[1]);
    expect(request.headers.get('Content-Type')).toBe(type);
    expect(await request.text()).toBe(text);
  });

  // The status becomes the code, even 200 when the body is no JSON. Negative codes stand for cases
  // without a status: -10000 for status 0, -10001 for a rejected `fetch`, -9999 for silence.
  test.each([
    ['an answer of any form', () => Response.json([1]), [1]],
    ['an answer of null', () => Response.json(null), null],
    ['an empty answer', () => new Response(null, { status: 204 }), failure(204, '')],
    ['a page instead of an answer', () => new Response('<p>'), failure(200, '<p>')],
    ['a server that fails', () => new Response('oh', { status: 502 }), failure(502, 'oh')],
    ['an answer without a status', () => Response.error(), { ...failure(0, ''), code: -10000 }],
    ['no connection', () => Promise.reject(new TypeError()), { ...failure(0, ''), code: -10001 }],
    ['silence', never, { code: -9999, error: 'Request timeout' }],
  ])('ends in a result after %s', async (_, reply, result) => {
    serve(reply);
    expect(await finish(GFM.HttpUtil.get('https://a/b'))).toEqual(result);
  });

  test('that cannot be written is a result too', async () => {
    serve(fine);
    // `JSON.stringify` throws on a BigInt, and that has to end in a result as well.
    expect(await GFM.HttpUtil.post('https://a/b', { n: 1n }, AS_JSON)).toMatchObject({ code: -10000 });
  });

  function failure(status: number, text: string) {
    return { code: status, error: `Request error  status:${status}  responseText:${text}` };
  }
});

describe('a refused token', () => {
  // Two sends mean that the token was taken and the request repeated. One send means that the 401
  // was final, as when `success` is false although a token is named.
  test.each([
    ['bare text', 'S3CR3T', 2],
    ['a record', { auth: 'S3CR3T', success: true }, 2],
    ['a refusal that still names a token', { access_token: 'S3CR3T', success: false }, 1],
    ['a record without a token', {}, 1],
  ])('is renewed when the host answers with %s', async (_, answer, sends) => {
    const fetch = serve(refused, fine);
    installHost(() => hostSays('DaDuzaru_AuthRefreshBack', answer));
    const result = await finish(GFM.HttpUtil.get('https://a/b'));
    expect(result).toMatchObject({ code: sends === 2 ? 0 : 401 });
    expect(fetch).toHaveBeenCalledTimes(sends);
    expect(GFM.HttpUtil.headers.Authorization).toBe(sends === 2 ? 'S3CR3T' : undefined);
  });

  test('is given up after three sends, or when the host stays silent', async () => {
    const fetch = serve(refused);
    const sent = installHost(() => hostSays('DaDuzaru_AuthRefreshBack', 'S3CR3T'));
    expect(await finish(GFM.HttpUtil.get('https://a/b'))).toMatchObject({ code: 401 });
    // Three sends need only two renewals, because the host isn't asked again after the last
    // refusal.
    expect([fetch.mock.calls.length, sent.length]).toEqual([3, 2]);

    serve(refused);
    installHost();
    const start = Date.now();
    expect(await finish(GFM.HttpUtil.get('https://a/b'))).toMatchObject({ code: 401 });
    // Exact, since the clock moves only with the timers: the wait for the silent host lasts 8000
    // ms.
    expect(Date.now() - start).toBe(8000);
  });

  test('is renewed by the developer login where there is no host', async () => {
    // Plays three parts: the properties file, the login server, and a server that accepts nothing
    // but the new token. A final code of 0 thus shows that the repeated request carried it.
    const fetch = vi.fn(async (address: string, init?: RequestInit) => {
      if (address === 'local/local.properties.txt') {
        return new Response(
          'qz.base_url=https://dev/\nqz.refresh.code=S3CR3T-c\nqz.uid=S3CR3T-u\nqz.channel=web',
        );
      }
      if (address.endsWith('/auth/v1/login')) return Response.json({ data: { token: 'S3CR3T-new' } });
      return new Headers(init?.headers).get('Authorization') === 'S3CR3T-new' ? fine() : refused();
    });
    GFM.reset({ fetch });
    expect(await finish(GFM.HttpUtil.get('https://a/b'))).toEqual({ code: 0 });
    const [address, init] = fetch.mock.calls.find(([to]) => to.includes('login')) ?? [];
    expect(address).toBe('https://dev/auth/v1/login');
    // What the properties leave out is sent as empty text, and the login itself carries no token.
    expect(init).toMatchObject({
      method: 'POST',
      body: '{"code":"S3CR3T-c","id":"S3CR3T-u","scene":""}',
      headers: { apikey: '', codetag: '', channel: 'web', Authorization: '', MEMBERID: 'S3CR3T-u' },
    });
  });
});
