import { expect, test } from 'vitest';
import { pictureSize, soundSeconds } from './fileFacts';

const hex = (...parts: string[]) => Buffer.from(parts.join('').replaceAll(' ', ''), 'hex');

// The first bytes of files that a browser wrote, all of a picture 300 wide and 20 high.
test.each([
  ['png', hex('89504e470d0a1a0a 0000000d 49484452 0000012c 00000014 08060000')],
  [
    'jpg',
    hex('ffd8 ffe0 0010 4a46494600010100000100010000 ffc4 0004 0001 ffc0 0011 08 0014 012c 03 01220002'),
  ],
  ['webp, lossy', hex('524946464602000057454250 56503820 58000000 100500 9d012a 2c01 1400 3f71')],
  ['webp, lossless', hex('524946461b00000057454250 5650384c 0f000000 2f 2bc10400 0710fd8f')],
  ['webp, extended', hex('524946464602000057454250 56503858 0a000000 20000000 2b0100 130000')],
])('the size of a %s file', (_, file) => {
  expect(pictureSize(file)).toEqual({ width: 300, height: 20 });
});

const ogg = (codec: string) =>
  Buffer.concat([
    hex('4f676753 0002 0000000000000000'),
    hex(codec),
    hex(
      '4f676753 0004',
      (96000).toString(16).padStart(6, '0').match(/../g)!.reverse().join(''),
      '0000000000',
    ),
  ]);

test.each([
  [
    'wav',
    hex(
      '52494646 00000000 57415645 666d7420 10000000 0100 0100 2256 0000 44ac0000 0200 1000 64617461 88580100',
    ),
    2,
  ],
  ['ogg with vorbis', ogg('01766f72626973 00000000 02 80bb0000'), 2],
  ['ogg with opus', ogg('4f70757348656164'), 2],
  [
    'mp3',
    Buffer.concat([hex('494433 030000 00000201'), Buffer.alloc(257), hex('fffb9000'), Buffer.alloc(31996)]),
    2,
  ],
])('the length of a %s file', (_, file, seconds) => {
  expect(soundSeconds(file)).toBeCloseTo(seconds, 2);
});

test('what is neither picture nor sound is refused', () => {
  const text = Buffer.from('<html>No such file</html>');
  expect(() => pictureSize(text)).toThrow('picture');
  expect(() => soundSeconds(text)).toThrow('sound');
});
