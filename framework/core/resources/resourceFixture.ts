import { afterEach, beforeEach, type MockInstance, vi } from 'vitest';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { TestGame } from '#engine/testing/TestGame';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { legacyServices } from '#framework/core/legacy/legacyServices';

const PICTURES = ['ui/shop/coin', 'ui/shop/tags/new', 'ui/shopping/cart', 'battle/sprite/sword'];
const SOUNDS = ['audio/a', 'audio/b', 'audio/ding'];

const each = <T>(paths: string[], info: (path: string) => T) =>
  Object.fromEntries(paths.map((path) => [path, info(path)]));

interface Resources {
  game: TestGame;
  /** The console so far. */
  written: () => string;
  /** The downloads of pictures; an address with "broken" in it fails. */
  image: MockInstance<AssetLoader['image']>;
}

/** A fresh program and a game with a few resources for each test of a file. Its sounds last a second. */
export function resourcesEachTest(): Resources {
  const resources = {} as Resources;
  beforeEach(() => {
    const image = vi.fn(async (address: string) => {
      if (address.includes('broken')) throw new Error('404');
      return { width: 8, height: 8, image: address };
    });
    const manifest = {
      sheets: [{ file: 'sheet.png', width: 8, height: 8 }],
      pictures: each(PICTURES, () => ({ width: 8, height: 8, sheet: 0, x: 0, y: 0, w: 8, h: 8 })),
      skeletons: {},
      sounds: each(SOUNDS, (path) => ({ file: `${path}.wav`, seconds: 1 })),
      data: { 'battle/sprite/notes': 'notes.json', 'battle/json/rules': 'rules.json' },
    };
    const prefabs = each(['scene/Home', 'scene/Away', 'scene/Fight'], (path) => ({ name: path.slice(6) }));
    const loader = { image, text: async () => '{"rounds":3}' };
    GFM.reset({ legacyServices });
    Object.assign(resources, {
      written: captureConsole(),
      game: new TestGame({ assets: { manifest, prefabs, loader } }),
      image,
    });
  });
  afterEach(() => {
    resources.game.dispose();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
  return resources;
}
