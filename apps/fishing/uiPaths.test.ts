import { expect, test } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { FISHING_POND_FX_BY_BG_NAME, FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { profile } from './profile';

const playing = playEachTest(profile);

const GLYPHS = ['orange', 'yellow', 'green', 'red', 'purple'].flatMap((color) =>
  [...'0123456789', 'plus', 'minus'].map((name) => `${color}/${name}`),
);

test('every path of the catalogue leads to a picture, a skeleton or a prefab', () => {
  const { marqueeDigitDir, ...others } = FishingUiPaths;
  const paths = [
    ...Object.values(others),
    ...Object.values(FISHING_POND_FX_BY_BG_NAME),
    ...GLYPHS.map((glyph) => `${marqueeDigitDir}/${glyph}`),
  ];
  const known = Object.values(playing.game.assets.paths()).flat();
  expect(paths.filter((path) => !known.includes(path))).toEqual([]);
});
