import { mkdir, writeFile } from 'node:fs/promises';
import { renderAsync } from '@resvg/resvg-js';
import { svg } from '#art/paint';
import type { PictureRecipe } from '#art/recipes';
import { at, box, clipped } from '#art/shapes';
import { drawing, rasterise } from './addPictures';
import { collectArt } from './collectArt';

const CELL = 150;
const LABEL = 22;

/** Whether a drawing runs over an edge of its picture. One that touches all four is meant to fill it. */
async function isCut(recipe: PictureRecipe): Promise<boolean> {
  const { width, height, pixels } = await rasterise(drawing('', { ...recipe, resolution: 1 }));
  const touches = (count: number, pixel: (i: number) => number) =>
    Array.from({ length: count }, (_, i) => pixels[pixel(i) * 4 + 3]!).some((opacity) => opacity > 60);
  const sides = [
    touches(width, (x) => x),
    touches(width, (x) => (height - 1) * width + x),
    touches(height, (y) => y * width),
    touches(height, (y) => y * width + width - 1),
  ];
  return sides.includes(true) && sides.includes(false);
}

/**
 * Draws all pictures of a game whose path contains `filter` onto one page, for the eye. Small ones keep
 * their size, so that line widths can be compared; the names of those that are cut off are red. Gives the
 * file's name.
 */
export async function contactSheet(game: string, filter = ''): Promise<string> {
  const { pictures } = collectArt(game);
  const keys = Object.keys(pictures)
    .filter((key) => key.includes(filter))
    .sort();
  const columns = Math.min(10, Math.ceil(Math.sqrt(keys.length * 1.5)));
  const cut = await Promise.all(keys.map((key) => isCut(pictures[key]!)));
  const cells = keys.map((key, i) => {
    const { width, height, draw } = pictures[key]!;
    const scale = Math.min(1, (CELL - 10) / width, (CELL - 10) / height);
    const [x, y] = [((i % columns) + 0.5) * CELL, (Math.floor(i / columns) + 0.5) * (CELL + LABEL)];
    const name = key.slice(key.lastIndexOf('/') + 1).slice(-26);
    const label = `<text x="${x}" y="${y + CELL / 2 + 4}" font-size="10" text-anchor="middle" fill="${cut[i] ? '#e00000' : '#5b3a29'}">${name}</text>`;
    const background = box(x, y - LABEL / 2, CELL - 4, CELL - 4, 8, i % 2 ? '#d9efb8' : '#f7ead2');
    return (
      background +
      at(x, y - LABEL / 2, clipped(box(0, 0, width, height, 0, '#000000'), draw()), scale) +
      label
    );
  });
  const size = { width: columns * CELL, height: Math.ceil(keys.length / columns) * (CELL + LABEL) };
  const page = svg(size.width, size.height, { x: 0, y: 0, ...size }, cells.join(''));
  const image = await renderAsync(page, {
    fitTo: { mode: 'width', value: 1500 },
    background: '#fffaf0',
    font: { defaultFontFamily: 'DejaVu Sans' },
  });
  await mkdir('.screens', { recursive: true });
  const file = `.screens/art-${[game, ...filter.split('/')].filter(Boolean).join('-')}.png`;
  await writeFile(file, image.asPng());
  return file;
}
