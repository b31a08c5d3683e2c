import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { buildArt } from './buildArt';

test('art is made when a source has changed, and only then', { timeout: 60_000 }, async () => {
  const folder = await mkdtemp(path.join(tmpdir(), 'art-'));
  const options = {
    pixels: false,
    resources: path.join(folder, 'resources'),
    into: path.join(folder, 'made'),
  };
  const manifest = path.join(options.into, 'manifest.json');
  try {
    const first = await buildArt('none', options);
    expect(first.pictures).toHaveProperty(['common/coin']);
    await writeFile(manifest, '"as it was"');
    expect(await buildArt('none', options)).toBe('as it was');

    await mkdir(options.resources);
    await writeFile(path.join(options.resources, 'broken.png'), 'no picture');
    await expect(buildArt('none', options)).rejects.toThrow('broken is neither a png, jpg nor webp picture');
  } finally {
    await rm(folder, { recursive: true });
  }
});

test('a name that leads elsewhere is refused', async () => {
  await expect(buildArt('../elsewhere')).rejects.toThrow('no game');
});
