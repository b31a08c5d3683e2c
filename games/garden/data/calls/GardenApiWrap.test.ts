/*
 * Pins down what `gardenApiCall` and `gardenSilentGet` give back and what the player reads for
 * each kind of answer. The fixture is started anew before each test and collects the toasts, so
 * most tests compare both the returned value and `garden.toasts`. Failures must come back as null
 * and never as a rejection of `gardenApiCall`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type GardenFixture, startGarden } from '#games/garden/data/samples/gardenFixture';
import { gardenApiCall, gardenSilentGet, type OnCode } from './GardenApiWrap';

let garden: GardenFixture;
beforeEach(() => {
  garden = startGarden();
  vi.spyOn(console, 'error').mockReturnValue();
});

const call = (answer: unknown, onCode?: OnCode) => gardenApiCall(Promise.resolve(answer), '种植失败', onCode);

// Code 0 without data is still a success, hence null but no toast.
test('gives the data of a success, and null without a word when there is none', async () => {
  expect(await call({ code: 0, data: { land: 1 } })).toEqual({ land: 1 });
  expect(await call({ code: 0 })).toBeNull();
  expect(garden.toasts).toEqual([]);
});

// The rows follow the order in which a text is chosen: the code's own toast, then the first
// message field that the answer has, then the fallback. The text '0' isn't the number 0, so it
// doesn't pass as a success.
test.each([
  ['a known code', { code: 5102, error: 'no coins' }, ['花朵币不足']],
  ['a code that the server must explain', { code: 5703, msg: 'already hosting' }, ['already hosting']],
  ['a code as text', { code: '0', errmsg: 'odd' }, ['odd']],
  ['nothing to go by', { code: 7 }, ['种植失败']],
  ['an empty message, which shows nothing', { code: 7, error: '', msg: 'hidden' }, ['']],
  ['no code', { data: {} }, ['种植失败']],
  ['no answer', undefined, ['种植失败']],
  [
    "a proxy's page",
    { code: 502, error: 'Request error  status:502  responseText:<html>' },
    ['Request error  status:502'],
  ],
  ['a time-out', { code: -9999, error: 'Request timeout' }, ['Request timeout']],
])('tells the player once of %s', async (_, answer, toasts) => {
  expect(await call(answer)).toBeNull();
  expect(garden.toasts).toEqual(toasts);
});

test('a request that fails outright counts as a network error', async () => {
  expect(await gardenApiCall(Promise.reject(new Error('broken')))).toBeNull();
  expect(garden.toasts).toEqual(['网络异常，请稍后重试']);
});

test('a caller may deal with a refusal itself, but only by saying true', async () => {
  const answer = { code: 5106, data: { server_now: 5 } };
  const onCode = vi.fn(() => true);
  await call(answer, onCode);
  expect(onCode).toHaveBeenCalledWith(5106, answer);
  expect(garden.toasts).toEqual([]);

  // Both calls must fall back to the usual toast: 1 is truthy but not true, and a hook that throws
  // counts as one that didn't handle the refusal.
  await call(answer, (() => 1) as never);
  await call(answer, () => {
    throw new Error('hook');
  });
  expect(garden.toasts).toEqual(['花朵尚未成熟', '花朵尚未成熟']);
});

test('neither toast nor log shows a token', async () => {
  // The secret stands both inside the message and in a field of its own, because the toast shows
  // the one and the log contains both.
  await call({ code: 500, error: 'refused: {"access_token":"s3cret"}', token: 's3cret' });
  expect(garden.toasts[0]).toContain('***');
  expect(JSON.stringify([garden.toasts, vi.mocked(console.warn).mock.calls])).not.toContain('s3cret');
});

test('a silent read says nothing when it fails', async () => {
  // One answer for each of the three reads: data, a success without data, and a refusal.
  garden.answers['seed/list'] = [{ code: 0, data: { items: [] } }, { code: 0 }, { code: 5100 }];
  const read = () => gardenSilentGet('/live/v1/qz_garden/seed/list', '[Test] seed/list');
  expect([await read(), await read(), await read()]).toEqual([{ items: [] }, null, null]);
  expect(garden.toasts).toEqual([]);
});
