/*
 * Checks what a player sees while downloads fail or stall, and that everything still comes once
 * the line is back. Each test scripts the coming downloads in `line`, builds a view or asks for an
 * asset, and moves time on with `game.play`. The loader has no `copy`, so files are read straight
 * from their address, with 20 seconds for an attempt and pauses of 0.5, 1.5 and 4 seconds between
 * attempts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';
import { Skeleton } from '#engine/view/Skeleton';

type Manner = 'answers' | 'fails' | 'stalls';

/**
 * The dog's atlas names the manifest's sheet as its page, so the dog needs a third download after
 * its two texts.
 */
const texts: Record<string, string> = {
  'cat.json': '{"bones":[{"name":"root"}]}',
  'cat.atlas': '',
  'dog.json': '{"bones":[{"name":"root"}]}',
  'dog.atlas': 'sheet\nsize:8,8\n',
};

let game: TestGame;
/** How the line treats the next downloads; the last one holds for all that follow. */
let line: Manner[];
/**
 * One entry for each attempt, in order, so its length also tells how many downloads there were.
 */
let signals: (AbortSignal | undefined)[];

/**
 * Uses up `line` from the front but keeps its last entry: `['stalls', 'answers']` stalls once and
 * answers from then on.
 */
function download<T>(answer: T, signal?: AbortSignal): Promise<T> {
  signals.push(signal);
  const manner = line.length > 1 ? line.shift() : line[0];
  // Ignores the signal, so the time limit itself must make the attempt fail.
  if (manner === 'stalls') return new Promise(() => {});
  return manner === 'fails' ? Promise.reject(new Error('503')) : Promise.resolve(answer);
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  signals = [];
  game = new TestGame({
    assets: {
      manifest: {
        sheets: [{ file: 'sheet', width: 8, height: 8 }],
        pictures: { card: { width: 8, height: 8, sheet: 0, x: 0, y: 0, w: 8, h: 8 } },
        skeletons: {
          cat: { json: 'cat.json', atlas: 'cat.atlas' },
          dog: { json: 'dog.json', atlas: 'dog.atlas' },
        },
        sounds: {},
        data: {},
      },
      loader: {
        image: (_, signal) => download({ width: 8, height: 8, image: 'pixels' }, signal),
        text: (file, signal) => download(texts[file]!, signal),
      },
    },
  });
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

test.each<[Manner, number, boolean]>([
  ['fails', 0.5, true],
  ['stalls', 2, false],
])('a card whose sheet %s once is seen after %d seconds', async (manner, seconds, hasPicture) => {
  // Set before `build`, which already asks for the sheet.
  line = [manner, 'answers'];
  const words = { name: 'Words', label: 'Hello' };
  const card = build({ name: 'Card', children: [{ name: 'Back', sprite: 'card' }, words] });
  const picture = game.assets.frame('card')!;
  await game.play(seconds - 0.1);
  expect(card.veiled).toBe(true);
  await game.play(0.2);
  expect([card.veiled, picture.pixels.image === 'pixels']).toEqual([false, hasPicture]);
  // A stalled first attempt is given up at 20 seconds and repeated at 20.5, which this reaches at
  // 21.1. Only that attempt's signal is aborted.
  await game.play(19);
  expect([picture.pixels.image, signals.map((signal) => signal?.aborted)]).toEqual([
    'pixels',
    [manner === 'stalls', false],
  ]);
  expect(build({ name: 'Another', sprite: 'card' }).veiled).toBe(false);
});

test('a sheet that is late holds up the first who waits for it, and nobody after', async () => {
  line = ['stalls'];
  const cards = [build({ name: 'First', sprite: 'card' })];
  await game.play(2.1);
  // The two seconds of patience are shared and already over, so this card is shown without
  // waiting.
  cards.push(build({ name: 'Second', sprite: 'card' }));
  await game.settle();
  expect(cards.map(({ veiled }) => veiled)).toEqual([false, false]);
});

test('a figure that is late is missing after two seconds, in place of the one before, and comes all the same', async () => {
  line = ['answers'];
  const figure = game.root.addChild(build({ name: 'Pet', skeleton: 'cat' })).getComponent(Skeleton)!;
  await game.settle();
  const seen = [figure.skeleton !== null];
  line = ['stalls'];
  const isThere = figure.loadInTime('dog');
  // Until the two seconds are over, the cat stays in view.
  await game.play(1.9);
  seen.push(figure.skeleton !== null);
  await game.play(0.2);
  expect([...seen, await isThere, figure.skeleton]).toEqual([true, true, false, null]);
  line = ['answers'];
  // The stalled attempts don't revive; they run into their limit at 20 seconds and are then
  // repeated.
  await game.play(21);
  expect(figure.skeleton).not.toBeNull();
});

test.each([
  ['somebody asks for it again', () => void game.assets.frame('card'), 0],
  ['nobody does', () => {}, 15],
])("a sheet that couldn't be had comes when the line is back and %s", async (_, ask, seconds) => {
  line = ['fails'];
  const { pixels } = game.assets.frame('card')!;
  // The attempts at 0, 0.5, 2 and 6 seconds have failed by now, and the supply rests for eight
  // seconds. Unasked, it tries again at about 14, within the 15 seconds of the second case.
  await game.play(7);
  expect(await game.assets.ready()).toBe(false);
  line = ['answers'];
  ask();
  await game.play(seconds);
  expect([pixels.image, await game.assets.ready()]).toEqual(['pixels', true]);
});

test.each([
  ['somebody asks for it again', (figure: Skeleton) => figure.load('cat'), 0],
  ['nobody does', () => {}, 15],
])("a skeleton that couldn't be had comes when the line is back and %s", async (_, ask, seconds) => {
  line = ['fails'];
  const figure = game.root.addChild(build({ name: 'Cat', skeleton: 'cat' })).getComponent(Skeleton)!;
  await game.play(7);
  expect([figure.skeleton, await game.assets.ready()]).toEqual([null, false]);
  line = ['answers'];
  // Waiting for the load itself is enough in the first case, where no time is played afterwards.
  await ask(figure);
  await game.play(seconds);
  expect([figure.skeleton?.bones.length, await game.assets.ready()]).toEqual([1, true]);
});

test("a skeleton isn't there before its sheet", async () => {
  // Both texts arrive and the sheet stalls.
  line = ['answers', 'answers', 'stalls'];
  let isThere = false;
  void game.assets
    .skeleton('dog')!
    .ask()
    .then((data) => {
      isThere = data !== null;
    });
  await game.play(19);
  expect(isThere).toBe(false);
  // The sheet is given up at 20 seconds and comes at 20.5, before the 21 reached here.
  line = ['answers'];
  await game.play(2);
  expect(isThere).toBe(true);
});
