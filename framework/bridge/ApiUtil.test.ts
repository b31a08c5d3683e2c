/*
 * Checks how ApiUtil judges answers, what the player gets to see of a refusal and what reaches the
 * log. Most tests begin with `start`, which opens a program with strict or lenient answers and
 * collects its toasts in the returned list.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ApiUtil, toastTextOf } from '#framework/bridge/ApiUtil';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { program } from '#framework/core/program';

let written: () => string;

beforeEach(() => {
  written = captureConsole();
});

afterEach(() => vi.restoreAllMocks());

function start(strictAnswers: boolean): string[] {
  const toasts: string[] = [];
  GFM.reset({ strictAnswers });
  // Set after the reset, so that it belongs to the program under test.
  program.showToast = (text) => toasts.push(text);
  return toasts;
}

// The last two columns are the toasts for a refusal without a message and for a failed connection.
// Lenient programs show nothing for the first and the error's own message for the second.
describe.each([
  ['strict', true, '请求失败', '网络异常，请稍后重试'],
  ['lenient', false, undefined, 'offline'],
])('%s answers', (_, strict, refusal, offline) => {
  // Strict takes only the number 0. Lenient also takes a missing code and one that is no number,
  // such as "ok".
  test.each([
    [{ code: 0 }, true, true],
    [{ code: '0' }, false, true],
    [{}, false, true],
    [{ code: '' }, false, true],
    [{ code: 'ok' }, false, true],
    [{ code: 1001 }, false, false],
    [null, false, false],
    ['ok', false, false],
  ])('judge %j', (answer, whenStrict, whenLenient) => {
    const toasts = start(strict);
    const success = strict ? whenStrict : whenLenient;
    expect(ApiUtil.checkResp(answer)).toBe(success);
    expect(toasts).toEqual(success || !refusal ? [] : [refusal]);
  });

  test('show the first message that says something', () => {
    const toasts = start(strict);
    ApiUtil.checkResp({ code: 5, error: ' ', errmsg: ' sold out ' });
    ApiUtil.checkResp({ code: 5, error: null, msg: 'later' });
    // A blank `error` is passed over, and `msg` is read only when answers are strict.
    expect(toasts).toEqual(strict ? ['sold out', 'later'] : ['sold out']);
  });

  test('unwrap to their data, and to null whatever goes wrong', async () => {
    const toasts = start(strict);
    expect(await ApiUtil.wrap(Promise.resolve({ code: 0, data: [1] }))).toEqual([1]);
    expect(await ApiUtil.wrap(Promise.resolve({ code: 0 }))).toBeNull();
    expect(await ApiUtil.wrap(Promise.reject(new Error('offline')))).toBeNull();
    expect(toasts).toEqual([offline]);
  });
});

test('neither the log nor the toast of a whole answer shows a credential', () => {
  const toasts = start(true);
  ApiUtil.checkResp({
    code: 401,
    error: 'Request error  responseText:{"token":"S3CR3T"}',
    data: { uid: 'S3CR3T' },
  });
  // Proves that something was logged at all; otherwise the next check would pass on an empty log.
  expect(written()).toContain('[ApiUtil] api error:');
  expect(toasts.join() + written()).not.toContain('S3CR3T');
});

test('a refusal full of blanks does not freeze the game', () => {
  // A pattern for trailing blanks would start again at each of them and take quadratic time, as
  // the text ends in "!".
  const text = `${' '.repeat(300_000)}!`;
  expect(toastTextOf(text)).toBe(text);
});

test.each([true, false])(
  'the toast of a failed request has its status and not its body (strict: %j)',
  (strict) => {
    const toasts = start(strict);
    ApiUtil.checkResp({
      code: 502,
      error: 'Request error  status:502  responseText:<html>\n<h1>Bad Gateway',
    });
    expect(toasts).toEqual(['Request error  status:502']);
  },
);
