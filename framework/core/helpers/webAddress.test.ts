/*
 * Checks which addresses get resize parameters, how these are joined to an existing query, and
 * which addresses come back without them.
 */
import { expect, test } from 'vitest';
import { withOssImageFill, withOssImageLfit } from './webAddress';

/**
 * The height stands before the width here, although the functions take the width first.
 */
const FIT = 'x-oss-process=image/format,png/resize,m_lfit,h_120,w_200';

test.each([
  [' https://a.b/c.png ', `https://a.b/c.png?${FIT}`],
  ['https://a.b/c.png?v=2', `https://a.b/c.png?v=2&${FIT}`],
  [`https://a.b/c.png?${FIT}`, `https://a.b/c.png?${FIT}`],
  ['  ', ''],
  [' NULL ', ''],
  ['common/gift', 'common/gift'],
])('asks for a smaller picture of %j', (address, resized) => {
  expect(withOssImageLfit(address, 'w_200', 'h_120')).toBe(resized);
});

test('crops to a square by default', () => {
  expect(withOssImageFill('https://a.b/c')).toMatch(/resize,m_fill,h_60,w_60$/);
});
