/*
 * Pastes a small picture into a larger sheet and compares all pixels, then saves the sheet as a
 * PNG and has a separate renderer draw it. `rows` brings both results into the same form.
 */
import { Resvg } from '@resvg/resvg-js';
import { expect, test } from 'vitest';
import { Bitmap } from './Bitmap';

/** Colours as hex digits, row by row. */
const rows = ({ width, pixels }: Pick<Bitmap, 'width' | 'pixels'>) =>
  pixels
    .toString('hex')
    .match(new RegExp(`.{${width * 8}}`, 'g'))!
    .map((row) => row.match(/.{8}/g)!);

test('a pasted picture repeats its edge, and other programs read the file alike', async () => {
  const [a, b, half] = ['ff0000ff', '00ff00ff', '00000080'];
  const picture = new Bitmap(2, 2, Buffer.from(a + b + half + half, 'hex'));
  const sheet = new Bitmap(6, 5);
  // The picture lies at column 2, row 1, with a border of 1: its two columns fill 1 to 4 and its
  // two rows 0 to 3.
  sheet.paste(picture, 2, 1, 1);

  const none = '00000000';
  expect(rows(sheet)).toEqual([
    [none, a, a, b, b, none],
    [none, a, a, b, b, none],
    [none, half, half, half, half, none],
    [none, half, half, half, half, none],
    [none, none, none, none, none, none],
  ]);
  const file = (await sheet.png()).toString('base64');
  // The page has the sheet's own size, so no scaling blends the pixels.
  const page = `<svg xmlns="http://www.w3.org/2000/svg" width="6" height="5"><image width="6" height="5" href="data:image/png;base64,${file}"/></svg>`;
  expect(rows(new Resvg(page).render())).toEqual(rows(sheet));
});
