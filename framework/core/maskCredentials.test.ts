import { expect, test } from 'vitest';
import { maskCredentials } from '#framework/core/maskCredentials';

const secret = 'S3CR3T';

test.each([
  ['a nested record', { data: [{ uid: secret, auth: { id: secret } }], member_id: 7 }],
  ['JSON text', JSON.stringify({ data: { token: secret }, member_id: 7 })],
  ['JSON text in JSON text', { eventData: JSON.stringify({ body: JSON.stringify({ apikey: secret }) }) }],
  ['a failed answer', { code: 401, error: `Request error  responseText:{"access_token":"${secret}"}` }],
  ['JSON text that was cut off', `{"a":1,"self_uid" : "x\\"${secret}","b":{"token":"${secret}`],
  ['escaped JSON text that was cut off', `{"a":"{\\"api_key\\":\\"${secret}\\",\\"b\\":1`],
  ['an address', `https://host/login?uid=${secret}&page=2`],
  ['the complaint of a JSON parser', parseError(`token ${secret}`)],
  ['an error that names an address', new TypeError(`Failed: /login?token=${secret}`)],
])('hides credentials in %s', (_, value) => {
  const masked = maskCredentials(value);
  expect(`${masked} ${JSON.stringify(masked)}`).not.toContain(secret);
});

test('shows everything else, and whether a credential was set', () => {
  const record = { token: '', uid: 0, list: [1, 'a, [b]'], note: null, text: '{"page":2}' };
  expect(maskCredentials(record)).toEqual({ ...record, token: '(empty)', uid: '***' });
  expect(record.uid).toBe(0);
  expect(maskCredentials('token expired')).toBe('token expired');
  const loop: Record<string, unknown> = { token: secret };
  loop.self = loop;
  expect(maskCredentials(loop)).toEqual({ token: '***', self: '(circular)' });
});

function parseError(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    return error;
  }
}
