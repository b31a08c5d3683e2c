/*
 * Checks the art recipes without comparing images. The art files are first read as plain text to
 * inspect their imports; then, for each game, `collectArt` supplies the recipes, which are drawn,
 * read or built, and a failure names the resource path.
 */
import { describe, expect, test } from 'vitest';
import { namesMissing } from './build/checkFiles';
import { collectArt } from './build/collectArt';
import { readSkeleton } from './build/readSkeleton';

const sources = import.meta.glob<string>(
  ['/framework/**/*.art.ts', '/games/**/*.art.ts', '/apps/**/*.art.ts'],
  {
    eager: true,
    query: '?raw',
    import: 'default',
  },
);

// Whether art is up to date is told from art/, the art files and the 3D library alone.
test.each(Object.entries(sources))('%s imports nothing but art', (_, source) => {
  // Type imports are skipped, as they vanish when compiled. Of the rest, `three` passes but a path
  // below it does not, because the pattern is anchored at both ends.
  const imports = Array.from(source.matchAll(/^import (?!type )[^;]*?'(.+)'/gm), (found) => found[1]!);
  expect(imports.filter((name) => !/^#art\/|\.art$|^three$/.test(name))).toEqual([]);
});

describe.each(['garden', 'restaurant', 'mining', 'fishing'])('%s', (game) => {
  const { pictures, skeletons, models } = collectArt(game);

  test('pictures can be drawn, hold no words and leave room between their borders', () => {
    for (const [path, { width, height, slice, draw }] of Object.entries(pictures)) {
      const [left, top, right, bottom] = slice ?? [0, 0, 0, 0];
      // A missing number or value doesn't throw inside a template string; it leaves one of these
      // words in the markup.
      expect(draw(), path).not.toMatch(/<text|NaN|undefined/);
      expect(Math.min(width - left - right, height - top - bottom), path).toBeGreaterThan(0);
    }
  });

  test('skeletons can be read', () => {
    for (const [path, recipe] of Object.entries(skeletons))
      expect(readSkeleton(path, recipe).animations.map(({ name }) => name)).toEqual(
        Object.keys(recipe.animations),
      );
  });

  test('skeletons and models have what is asked of real ones', () => {
    for (const [path, recipe] of Object.entries(skeletons))
      expect(namesMissing(readSkeleton(path, recipe), recipe), path).toEqual([]);
    for (const [path, { usedByCode = [], build }] of Object.entries(models)) {
      const model = build();
      expect(
        usedByCode.filter((name) => !model.getObjectByName(name)),
        path,
      ).toEqual([]);
    }
  });
});
