/*
 * Builds a small game for picture tests in which a loader promise stays open until the test
 * answers it. A request goes into `asked` and its resolver into `waiting`; `arrives` and `fails`
 * then settle it and let the game catch up. The tests of a file share one page object, refilled
 * before each test and disposed of after it.
 */
import { afterEach, beforeEach, vi } from 'vitest';
import type { LoadedImage } from '#engine/assets/AssetLoader';
import type { Assets } from '#engine/assets/Assets';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Sprite } from '#engine/view/Sprite';
import { startProgram } from '#framework/core/program';

/** Some resources, all 10 × 10. */
const PATHS = ['common/avatar_1', 'common/avatar_ring', 'common/disc', 'gift'];
const info = { width: 10, height: 10, sheet: 0, x: 0, y: 0, w: 10, h: 10 };

/** Starts a `pictureGame` for each test of a file. What it returns is the running test's. */
export function pictureGameEachTest() {
  // This object stays the same while its fields are replaced, so tests read `page.game` and the
  // like when they run; a field taken out at file level would be undefined.
  const page = {} as ReturnType<typeof pictureGame>;
  beforeEach(() => {
    Object.assign(page, pictureGame());
  });
  afterEach(() => {
    page.game.dispose();
    vi.restoreAllMocks();
  });
  return page;
}

/** A game whose pictures from servers come when the test says so, as does the sheet "cakes", and what was asked for and freed. */
function pictureGame() {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const asked: string[] = [];
  const waiting = new Map<string, (image: LoadedImage | null) => void>();
  const image = (address: string) => {
    // The sheet with the common pictures comes at once, whereas "cakes" waits like any address.
    if (address === 'sheet') return Promise.resolve({ width: 10, height: 10, image: 'pixels' });
    asked.push(address);
    return new Promise<LoadedImage>((resolve, reject) => {
      waiting.set(address, (found) => (found ? resolve(found) : reject(new Error('404'))));
    });
  };
  startProgram();
  const game = new TestGame({
    assets: {
      loader: { image, text: () => Promise.reject(new Error('none')) },
      manifest: {
        sheets: ['sheet', 'cakes'].map((file) => ({ file, width: 10, height: 10 })),
        pictures: { ...Object.fromEntries(PATHS.map((path) => [path, info])), cake: { ...info, sheet: 1 } },
        skeletons: {},
        sounds: {},
        data: {},
      },
    },
  });
  const freed: string[] = [];
  // Bound before the spy takes its place; otherwise the mock would call itself without end.
  const free = game.assets.free.bind(game.assets);
  vi.spyOn(game.assets, 'free').mockImplementation((frame: Parameters<Assets['free']>[0]) => {
    freed.push(frame.name);
    free(frame);
  });
  const answer = async (address: string, found: LoadedImage | null) => {
    // An address that nobody asked for has no resolver, and answering it does nothing.
    waiting.get(address)?.(found);
    await game.settle();
  };
  return {
    game,
    asked,
    freed,
    newSprite: () => game.root.addChild(new Node('Picture')).addComponent(Sprite),
    arrives: (address: string, width = 20, height = 20) =>
      answer(address, { width, height, image: 'pixels' }),
    fails: (address: string) => answer(address, null),
  };
}
