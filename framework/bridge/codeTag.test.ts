import { expect, test } from 'vitest';
import { compareCodeTags } from './codeTag';

test.each([
  [' VARNO-3.0.940.0 ', [], 0],
  ['varno-3.1', [], 1],
  ['varno-3.0.940.1', [], 1],
  ['varno-3.0.95', [], -1],
  ['krelvandor-3.0.950', ['varno', 'krelvandor'], 1],
  ['krelvandor-3.0.950', [], Number.NaN],
  ['other-3.0.950', ['varno', 'krelvandor'], Number.NaN],
  ...['', '3.0.950', 'varno_3.0.950', 'varno-', 'varno-3.'].map((tag): [string, string[], number] => [
    tag,
    [],
    Number.NaN,
  ]),
])('"%s" against varno-3.0.940, with the compatible brands %j: %d', (own, brands, sign) => {
  expect(Math.sign(compareCodeTags(own, 'varno-3.0.940', brands))).toBe(sign);
});
