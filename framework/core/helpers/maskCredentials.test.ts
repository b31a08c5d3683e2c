import { inspect } from 'node:util';
import { expect, test } from 'vitest';
import { maskCredentials } from './maskCredentials';

const secret = 'S3CR3T';

test.each([
  ['a nested record', { data: [{ uid: secret, auth: { id: secret } }], member_id: 7 }],
  ['JSON text', JSON.stringify({ data: { token: secret }, member_id: 7 })],
  ['JSON text in JSON text', { eventData: JSON.stringify({ body: JSON.stringify({ apikey: secret }) }) }],
  ['a failed answer', { code: 401, error: `Request error  responseText:{"access_token":"${secret}"}` }],
  ['JSON text that was cut off', `{"a":1,"self_uid" : "x\\"${secret}","b":{"token":"${secret}`],
  ['escaped JSON text that was cut off', `{"a":"{\\"api_key\\":\\"${secret}\\",\\"b\\":1`],
  [
    'a value with quotes in escaped JSON text that was cut off',
    JSON.stringify({ body: JSON.stringify({ token: `"${secret}` }) }).slice(0, -2),
  ],
  ['an address', `https://host/login?uid=${secret}&page=2`],
  ['the complaint of a JSON parser', parseError(`token ${secret}`)],
  ['an error that names an address', new TypeError(`Failed: /login?token=${secret}`)],
  ['a line that names one', `login failed, token=${secret} page=2`],
  ['the cause of an error', new Error('No room', { cause: new Error(`{"uid":"${secret}"}`) })],
  ['the fields of an error', Object.assign(new Error('Refused'), { answer: { token: secret } })],
])('hides credentials in %s', (_, value) => {
  const masked = maskCredentials(value);
  expect(`${masked} ${inspect(masked, { depth: null })}`).not.toContain(secret);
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

test('a masked error still says what and where, and masking twice changes nothing', () => {
  const masked = maskCredentials(new TypeError(`Failed: /login?token=${secret}`)) as Error;
  expect(String(masked)).toBe('TypeError: Failed: /login?token=***');
  expect(masked.stack).toContain('maskCredentials.test.ts');
  const line = [{ token: '(empty)', uid: '***' }, 'ready, token=(empty)'];
  expect(maskCredentials(line)).toEqual(line);
});

test.each([
  '\\',
  '"',
  ' ',
  '%',
  '{',
  '[',
  'token',
  '"token"',
  '"token":',
  '"token":"',
  '&token=',
  '\\"token\\"',
])('masks a long row of %s without hanging', (unit) => {
  const row = unit.repeat(300_000 / unit.length);
  for (const text of [`${row} token=${secret}`, `{"token":"${secret}"}"token"${row}`])
    expect(maskCredentials(text)).not.toContain(secret);
});

function parseError(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    return error;
  }
}

test('an instance of a class is named and not walked into, wherever it lies', () => {
  class Sprite {
    token = secret;
  }
  const node = Object.defineProperty(new Sprite(), 'parent', {
    enumerable: true,
    get: () => expect.unreachable('This leads to the whole game'),
  });
  const bare = Object.assign(Object.create(null), { token: secret });
  const at = new Date(0);
  expect(maskCredentials({ step: { node }, nodes: [node], bare, at })).toEqual({
    step: { node: '(Sprite)' },
    nodes: ['(Sprite)'],
    bare: { token: '***' },
    at,
  });
});
