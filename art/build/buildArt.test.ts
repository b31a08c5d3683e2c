import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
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
    await writeFile(path.join(options.resources, 'unseen.txt'), 'Hello?');
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    onTestFinished(() => warn.mockRestore());
    for (let start = 1; start <= 2; start++) {
      vi.resetModules();
      await (await import('./buildArt')).buildArt('none', options);
      expect(warn).toHaveBeenCalledTimes(start);
      expect(warn).toHaveBeenLastCalledWith(expect.stringContaining('resources/unseen.txt replaces nothing'));
    }

    await writeFile(path.join(options.resources, 'broken.png'), 'no picture');
    const fault = /^\S+resources\/broken\.png can't be used: This is neither a png, jpg nor webp picture$/;
    await expect(buildArt('none', options)).rejects.toThrow(fault);
    await expect(buildArt('none', options)).rejects.toThrow(fault);
  } finally {
    await rm(folder, { recursive: true });
  }
});

test('a name that leads elsewhere is refused', async () => {
  await expect(buildArt('../elsewhere')).rejects.toThrow('no game');
});
