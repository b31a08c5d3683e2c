/*
 * Packs small movies with the field numbers that the reader expects and checks which ones it
 * refuses.
 */
import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { number, PbRecord, part } from '#framework/core/protobuf/PbRecord';
import { readMovie } from './readMovie';

const params = new PbRecord({ width: number(1), height: number(2), fps: number(3), frames: number(4) });
const movie = new PbRecord({ params: part(2, params) });
const packed = (values: object) => deflateSync(movie.encode({ params: { ...whole, ...values } }));
const whole = { width: 200, height: 200, fps: 20, frames: 40 };

test.each([
  ['without frames', { frames: 0 }, 'no SVGA movie'],
  ['without a speed', { fps: 0 }, 'no SVGA movie'],
  ['larger than any texture', { height: 30_000 }, 'too large'],
])('a movie %s is refused', (_, wrong, reason) => {
  // The unchanged movie has to pass, so a refusal can only come from the one value replaced.
  expect(readMovie(packed({})).params).toEqual(whole);
  expect(() => readMovie(packed(wrong))).toThrow(reason);
});

test('a small file that unpacks to 70 megabytes is refused', () => {
  // Zeros pack very small, while 70,000,000 bytes exceed the limit of 67,108,864.
  expect(() => readMovie(deflateSync(Buffer.alloc(70e6)))).toThrow('too large');
});
