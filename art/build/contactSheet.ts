import { mkdir, writeFile } from 'node:fs/promises';
import { renderAsync } from '@resvg/resvg-js';
import { svg } from '#art/paint';
import { at, box, clipped } from '#art/shapes';
import { collectArt } from './collectArt';

const CELL = 150;
const LABEL = 22;

/**
 * Draws all pictures of a game whose path contains `filter` onto one page, for the eye. Small ones keep
 * their size, so that line widths can be compared. Gives the file's name.
 */
export async function contactSheet(game: string, filter = ''): Promise<string> {
  const { pictures } = collectArt(game);
  const keys = Object.keys(pictures)
    .filter((key) => key.includes(filter))
    .sort();
  const columns = Math.min(10, Math.ceil(Math.sqrt(keys.length * 1.5)));
  const cells = keys.map((key, i) => {
    const { width, height, draw } = pictures[key]!;
    const scale = Math.min(1, (CELL - 10) / width, (CELL - 10) / height);
    const [x, y] = [((i % columns) + 0.5) * CELL, (Math.floor(i / columns) + 0.5) * (CELL + LABEL)];
    const name = key.slice(key.lastIndexOf('/') + 1).slice(-26);
    const label = `<text x="${x}" y="${y + CELL / 2 + 4}" font-size="10" text-anchor="middle" fill="#5b3a29">${name}</text>`;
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
