/*
 * Flattens the catalogue, whose entries are single paths or records of paths, into one list and
 * expects the game's assets to know each of them.
 */
import { expect, test } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { profile } from './profile';

const playing = playEachTest(profile);

test('every path of the catalogue leads to a picture, a skeleton or a prefab', () => {
  // The digit prefix is no path by itself. It is replaced by ten paths, the prefix followed by 0
  // to 9, before the lookup.
  const { scoreDigitPrefix } = MiningUiPaths.stack;
  const paths = Object.values(MiningUiPaths)
    .flatMap((entry): string[] => (typeof entry === 'string' ? [entry] : Object.values(entry)))
    .flatMap((path) => (path === scoreDigitPrefix ? [...'0123456789'].map((digit) => path + digit) : path));
  const known = Object.values(playing.game.assets.paths()).flat();
  expect(paths.filter((path) => !known.includes(path))).toEqual([]);
});
