/*
 * Follows a sprite through `setPicture`: what it shows before, during and after a download, in
 * which size, and what the returned promise says. The fixture holds each download back, so a test
 * can look at the sprite between the call and the answer. Later tests count requests and freed
 * frames to pin down retries, sharing and the cache's limit.
 */
import { expect, test } from 'vitest';
import type { Sprite } from '#engine/view/Sprite';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { pictureGameEachTest } from './pictureFixture';
import { loadPicture, setPicture } from './setPicture';

const address = (name: string | number) => `https://pictures.test/${name}.png`;

const page = pictureGameEachTest();

const shown = (sprite: Sprite) => sprite.frame?.name ?? null;

test('shows a stand-in, then the picture from the server in the wanted size', async () => {
  const sprite = page.newSprite();
  const done = setPicture(sprite, address('a'), { meanwhile: 'gift', inside: [100, 50] });
  expect([shown(sprite), sprite.node.width, sprite.node.height]).toEqual(['gift', 50, 50]);
  await page.arrives(address('a'), 40, 10);
  expect(await done).toBe(true);
  // For 40 × 10 the scales are 2.5 and 5; the smaller gives 100 × 25.
  expect([shown(sprite), sprite.node.width, sprite.node.height]).toEqual([address('a'), 100, 25]);
  void setPicture(sprite, address('a'), { cover: [100, 50] });
  // Covering takes the larger scale, 5, hence 200 × 50. No wait is needed, as the picture is
  // already loaded.
  expect([sprite.node.width, sprite.node.height]).toEqual([200, 50]);
});

test.each([
  ['a resource path stands in', { meanwhile: 'common/disc' }, 'common/disc'],
  ['the stand-in is missing too', { meanwhile: 'missing' }, 'gift'],
  ['nothing stands in', {}, 'gift'],
  ['nothing shall be seen', { meanwhile: null }, null],
])('without the picture, when %s', async (_, options, expected) => {
  const sprite = page.newSprite();
  await setPicture(sprite, 'gift');
  void setPicture(sprite, address('a'), options);
  await page.fails(address('a'));
  expect(shown(sprite)).toBe(expected);
  // A word for nothing is no address, so it ends in the same look without a second request.
  expect(await setPicture(sprite, ' None ', options)).toBe(false);
  expect(shown(sprite)).toBe(expected);
  expect(page.asked).toEqual([address('a')]);
});

test("something stands in until a picture of the game's own can be drawn", async () => {
  const sprite = page.newSprite();
  await page.game.assets.loadPixels(['gift']);
  const done = setPicture(sprite, 'cake', { meanwhile: 'gift' });
  await page.game.play(1);
  expect(shown(sprite)).toBe('gift');
  await page.arrives('cakes');
  expect([await done, shown(sprite)]).toEqual([true, 'cake']);
});

test('an overtaken picture is dropped', async () => {
  const sprite = page.newSprite();
  const first = setPicture(sprite, address('first'));
  const second = setPicture(sprite, address('second'));
  await page.arrives(address('second'));
  // The older download ends last, yet must not replace the newer picture.
  await page.arrives(address('first'));
  expect([await first, await second, shown(sprite)]).toEqual([false, true, address('second')]);
  const late = setPicture(sprite, address('late'));
  sprite.node.destroy();
  await page.arrives(address('late'));
  expect(await late).toBe(false);
});

test('whoever waits for a picture that never comes goes on when the sprite is to show something else', async () => {
  const sprite = page.newSprite();
  const redraws = [1, 2, 3].map(() => setPicture(sprite, address('gone'), { meanwhile: 'gift' }));
  await page.fails(address('gone'));
  // A miss doesn't settle the last redraw's promise, since the picture may still come; only this
  // new request does.
  void setPicture(sprite, 'cake');
  expect(await Promise.all(redraws)).toEqual([false, false, false]);
});

test('however long the line was dead, a picture is asked for within a minute', async () => {
  const sprite = page.newSprite();
  void setPicture(sprite, address('a'));
  for (let minute = 0; minute < 20; minute++) {
    // Where no new request was made, this does nothing, because the old promise is settled
    // already. The arrival after the loop therefore shows the picture only if the last minute
    // brought another request.
    await page.fails(address('a'));
    await page.game.play(60);
  }
  await page.arrives(address('a'));
  expect(shown(sprite)).toBe(address('a'));
  expect(page.asked.length).toBeLessThan(25);
});

test.each([
  ['last', withOssImageFill(`${address('a')}?v=2`)],
  ['first', `${withOssImageFill(address('a'))}&v=2`],
])(
  'falls back to the picture itself where its small copy fails, asked for %s in the query',
  async (_, small) => {
    const sprite = page.newSprite();
    const plain = `${address('a')}?v=2`;
    const done = setPicture(sprite, small);
    await page.fails(small);
    await page.fails(plain);
    await page.arrives(address('a'));
    expect(await done).toBe(true);
    // Each miss leads to a plainer address: first without the resizing, then without any query.
    expect(page.asked).toEqual([small, plain, address('a')]);
  },
);

test('loads a picture once for all, and frees it when nobody shows it and 48 newer ones are there', async () => {
  const [one, other] = [page.newSprite(), page.newSprite()];
  void setPicture(one, address('shared'));
  void setPicture(other, address('shared'));
  await page.arrives(address('shared'));
  expect(page.asked).toEqual([address('shared')]);
  const browse = async (from: number, to: number) => {
    const passing = page.newSprite();
    for (let i = from; i < to; i++) {
      void setPicture(passing, address(i));
      await page.arrives(address(i));
    }
    passing.node.destroy();
  };
  await browse(0, 50);
  // The shared picture and 0 to 49 make 51, and 48 remain. The shared one is the oldest but is
  // still shown, so the next three go.
  expect(page.freed).toEqual([address(0), address(1), address(2)]);
  expect(one.frame?.pixels.image).toBe('pixels');
  one.node.destroy();
  void setPicture(other, 'gift');
  // Nobody shows the shared picture now. With 3 to 49 it makes 48, and number 50 is one too many,
  // which pushes it out as the oldest.
  await browse(50, 51);
  expect(page.freed.at(-1)).toBe(address('shared'));
  expect(shown(other)).toBe('gift');
});

test('a picture that was given away is never freed under its users', async () => {
  const frame = loadPicture(address('icon'));
  await page.arrives(address('icon'));
  const sprite = page.newSprite();
  // Sixty pictures are well past the limit of 48, but `loadPicture` marked the icon as lent, since
  // it can't know how long its caller draws it.
  for (let i = 0; i < 60; i++) {
    void setPicture(sprite, address(i));
    await page.arrives(address(i));
  }
  expect((await frame)?.pixels.image).toBe('pixels');
  expect(page.freed).not.toContain(address('icon'));
  expect((await loadPicture('gift'))?.name).toBe('gift');
});
