/*
 * Greys a drawing, writes it out as SVG and searches the markup for leftover colour and for
 * gradients without a definition.
 */
import { expect, test } from 'vitest';
import { grey, tone } from './colours';
import { recoloured, svg } from './paint';
import { coin } from './props';
import { sticker } from './shapes';
import { slab } from './ui';

test('a greyed drawing has no colour left, gradients and rims included', () => {
  const drawing = slab(100, 40, tone.red) + sticker(coin(), 4, tone.blue[1]);
  const markup = svg(100, 40, { x: -50, y: -20, width: 100, height: 40 }, recoloured(drawing, grey));

  const colours = Array.from(markup.matchAll(/(?<=[#_])[0-9a-f]{6}/g), ([digits]) => digits);
  // With no matches, the loop below would pass without checking anything.
  expect(colours.length).toBeGreaterThan(20);
  for (const digits of colours) {
    const channels = digits.match(/../g)!.map((pair) => Number.parseInt(pair, 16));
    expect(Math.max(...channels) - Math.min(...channels), digits).toBeLessThan(26);
  }
  // Recolouring also rewrites the ids inside `url(...)`, so `svg` has to build its definitions
  // from the changed ones.
  for (const [, id] of markup.matchAll(/url\(#([^)]+)\)/g)) expect(markup).toContain(`id="${id}"`);
});
