/*
 * Checks how files are copied into memory, stocked ahead of need and fetched again after silence
 * or a lost line. The tests steer a fake loader through `isOnline` and `silent`, move time on with
 * `game.play`, then read what the loader noted in `fetched` and `freed`. All of this state is set
 * afresh before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';

let game: TestGame;
/** What travelled, in order. */
let fetched: string[];
/** Files that never answer. */
let silent: Set<string>;
let isOnline: boolean;
let freed: number;

const picture = (sheet: number) => ({ width: 8, height: 8, sheet, x: 0, y: 0, w: 8, h: 8 });

/** A game with three sheets and a figure, on a line that brings each file in a second, half after half. */
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  fetched = [];
  silent = new Set();
  isOnline = true;
  freed = 0;
  const half = () => new Promise((resolve) => setTimeout(resolve, 500));
  game = new TestGame({
    assets: {
      base: 'art/',
      manifest: {
        sheets: ['a', 'b', 'c'].map((file) => ({ file, width: 8, height: 8 })),
        pictures: { apple: picture(0), bread: picture(1), cake: picture(2) },
        skeletons: { cat: { json: 'cat.json', atlas: 'cat.atlas' } },
        sounds: {},
        data: {},
      },
      loader: {
        async copy(address, signal, onPart) {
          // Noted before anything can fail, so failed attempts count too.
          fetched.push(address);
          if (!isOnline) throw new Error('offline');
          // Only the abort signal ends this wait. Clearing `silent` helps later attempts, not this
          // one.
          if (silent.has(address)) await new Promise((_, reject) => signal.addEventListener('abort', reject));
          await half();
          onPart();
          await half();
          // The prefix lets a test see that a sheet was read from its copy.
          return { address: `memory:${address}`, free: () => freed++ };
        },
        image: async (address) => ({ width: 8, height: 8, image: address }),
        text: async (address) => (address.endsWith('json') ? '{"bones":[{"name":"root"}]}' : ''),
      },
    },
  });
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

test('what has been stocked up is there without a line, and is fetched only once', async () => {
  void game.assets.stockUp(['cat', 'bread']);
  await game.play(10);
  expect(fetched).toEqual(['b', 'cat.json', 'cat.atlas', 'a', 'c'].map((file) => `art/${file}`));
  isOnline = false;
  expect(await game.assets.loadPixels(['apple', 'bread'])).toBe(true);
  expect(game.assets.frame('bread')?.pixels.image).toBe('memory:art/b');
  expect(await game.assets.skeleton('cat')?.ask()).not.toBeNull();
  // Five files were fetched and four of them read and freed; the copy of `c` is still in stock.
  expect([fetched.length, freed]).toEqual([5, 4]);
});

test('the stock makes way for a picture that is wanted now, and for none that has stalled', async () => {
  silent.add('art/c');
  void game.assets.loadPixels(['cake']);
  void game.assets.stockUp();
  await game.play(1);
  expect(fetched).toEqual(['art/c']);
  // The stock waits at most five seconds for the stalled `c`, then fetches `a`.
  await game.play(5);
  expect(fetched).toContain('art/a');
  // Joined, not fetched twice.
  const card = build({ name: 'Card', sprite: 'apple' });
  await game.play(1);
  expect([card.veiled, fetched.filter((file) => file === 'art/a').length]).toEqual([false, 1]);
});

test.each([3, 14, 33, 47, 60])(
  'a file that was silent for %d seconds is drawn at most 20 seconds after that',
  async (seconds) => {
    silent.add('art/a');
    const { pixels } = game.assets.frame('apple')!;
    await game.play(seconds);
    expect(pixels.image).toBeUndefined();
    // After 14 seconds, for example, the attempt begun at 10.5 is given up at 20.5. The next
    // begins at 22 and its two halves end at 23, nine seconds after the silence.
    silent.clear();
    await game.play(20);
    expect(pixels.image).toBe('memory:art/a');
  },
);

test('files that are gone for good are asked for about once a minute', async () => {
  isOnline = false;
  void game.assets.stockUp(['apple']);
  await game.play(3600);
  // Rests of 5, 10, 20 and 40 seconds, then of 60, make about 63 rounds in the hour.
  expect(fetched.filter((file) => file === 'art/a').length).toBeLessThan(70);
});

test('what fails is stocked up later, after the rest', async () => {
  isOnline = false;
  void game.assets.stockUp();
  // The first round fails at once; the next begins at second 5 and takes a second for each file.
  await game.play(3);
  isOnline = true;
  await game.play(20);
  isOnline = false;
  expect(await game.assets.loadPixels(['apple', 'bread', 'cake'])).toBe(true);
});
